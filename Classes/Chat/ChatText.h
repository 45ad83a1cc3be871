#pragma once

#include "VLText.h"

#include <deque>

// The ticker of the main screen: the newest chat lines over a background. It grows upwards from its position.
class ChatText : public VLEngine::VLText {
public:
    // The width is in design units. The ticker sizes, places, shows and hides the background, which may be
    // null.
    static ChatText* chatText(unsigned width, const char* font, float fontSize, VLNode* background);

    ChatText();
    ~ChatText() override;
    bool init(unsigned width, const char* font, float fontSize, VLNode* background);

    void setMaxShowLine(int count) { maxLines_ = count; }
    // Drops the oldest line when it has been that for so long; an empty ticker hides itself.
    void setRemoveBottomLineInterval(float seconds);
    // Shows only the first rows of a player's line.
    void addShowChatMsg(const VLEngine::VLString& text, bool isOfPlayer = false);

    using VLText::setPosition;
    void setPosition(engine::Point bottomLeft) override;
    void setIsVisible(bool visible) override;

private:
    VLEngine::VLString firstRowsOf(const VLEngine::VLString& line);
    void addRows(const VLEngine::VLString& line);
    void removeBottomLine();
    void place();

    std::deque<VLEngine::VLString> messages_;  // oldest first
    int maxLines_ = 1;
    float removeInterval_ = 0;  // seconds; 0 keeps the lines
    engine::Point bottomLeft_;
    engine::Weak<VLNode> background_;
    // Never shown: a text reports clicks on links through its box.
    engine::Ref<VLEngine::VLTextBox> linkBox_;
};
