#pragma once

#include "UI/FrameWindow.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLEdit;
}

// Asks the player for a line of text.
class EditWindow : public FrameWindow {
public:
    using Callback = VLEngine::VLEvent<EditWindow>::Native;

    EditWindow();
    ~EditWindow() override;
    static EditWindow* editWnd() { return engine::make<EditWindow>(); }
    bool init() override;

    // Shows the dialog.
    void addToCurWnd();
    // The callback runs when the dialog closes, for whatever reason; the text is ready then.
    void setEdiEndSelector(const Callback& callback) { ended_.setNative(callback); }
    void luaSetReturnSelector(int handler) { ended_.setScript(handler); }

    // Returns the text of the last dialog that was closed.
    static const char* getContentText() { return m_strContent.c_str(); }

    void onClickOk() { removeSelfFromParentAndCleanup(); }
    // Closes the window even while touches are off.
    void onClickClose(VLNode* button) override { removeSelfFromParentAndCleanup(); }
    void onExit() override;

private:
    static VLEngine::VLString m_strContent;

    VLEngine::VLEvent<EditWindow> ended_;
    engine::Ref<VLEngine::VLEdit> edit_;
};
