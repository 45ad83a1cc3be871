#pragma once

#include "VLTextBox.h"

#include <cstddef>

// Reveals a marked-up text character by character, as an NPC speaks. A mark appears whole, together with the
// character it belongs to.
class VerbatimDisplay : public VLEngine::VLTextBox {
public:
    // Width and height are in points, the font size is in pixels.
    static VerbatimDisplay* newVerbatimDisplay(int width, int height, const char* font, float fontSize);

    // Intervals are in seconds. The old text stays until the new one starts.
    void setVerbatimText(const char* text, bool startsNow, float interval = 0.06F);
    void startVerbatim(float interval);
    // Shows the rest at once. Returns true when nothing was being revealed.
    bool stopVerbatim();
    // Called with the display's tag at the end of each text and at every stop.
    void luaDialogueEnd(int handler) { ended_.set(handler); }

private:
    void revealNext();

    VLEngine::VLString text_;
    std::size_t shown_ = 0;  // bytes
    bool stopped_ = true;
    engine::ScriptHandler ended_;
};
