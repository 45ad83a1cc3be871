#pragma once

#include "UI/ModalPanel.h"

namespace VLEngine {
class VLLabel;
class VLTextBox;
}  // namespace VLEngine

// tolua_begin
enum {
    WIN_CANCEL,
    WIN_YES,
    WIN_YES_NO,
    WIN_AUTO_CLOSE,
    WIN_NULL,
    WIN_CLOSE_BY_OTHER,
    WIN_ONLY_CLOSE,
    WIN_AUTO_CLOSE_YES,
    WIN_AUTO_CLOSE_YES_NO
};
enum { kErrorImgType, kRightImgType, kWarmImgType, kNullImgTyp };
// tolua_end

// The game's message box. Its window type (WIN_…) says which buttons it has and whether it closes by itself;
// its image type (k…ImgType) says which icon stands before the text. Set both before the text.
//
// The answer is the box's tag when the callbacks run.
class MessageWindow : public ModalPanel {
public:
    enum Answer {
        kNo,            // or closed, or tapped away
        kYes,           // or the time is over
        kNoAnswer = 5,  // the box was taken away; only native code hears of it
    };
    using Callback = VLEngine::VLEvent<MessageWindow>::Native;

    MessageWindow();
    ~MessageWindow() override;
    // Also hides the close button of WIN_ONLY_CLOSE, which setWindowType() shows.
    static MessageWindow* windowWithContentType(const char* text, int windowType);
    bool init() override;

    void setWindowType(int type);
    void setImgType(int type) { imageType_ = type; }
    // Marked-up text (UI/RichText.h). It scrolls when it is long.
    void setContent(const char* text);
    void ajustWindow();

    void setReturnSelector(const Callback& callback) { answered_.setNative(callback); }
    void luaSetYesOrNoClicked(int handler) { answered_.setScript(handler); }
    // Whether "yes" and the end of the time close the box. "No" always does.
    void setIsRemoveWindow(bool removes) { closesOnYes_ = removes; }

    // Starts to count down. With 0 or less, the box never closes by itself.
    void setAutoClose(float seconds);
    void setAutoCloseTime(int seconds) { setAutoClose(static_cast<float>(seconds)); }
    // For WIN_AUTO_CLOSE, before the window type; 0 for the usual time.
    void setAutoCloseTimeSimple(int seconds) { secondsOpen_ = seconds; }
    // Shows a text in place of the count-down, until its next second.
    void setAutoRemoveLabel(const char* text);

    // Only for WIN_YES. The button grows with the number of characters.
    void setOneButtonName(const char* text, int length);
    // Null keeps a name.
    void setTwoBtnName(const char* yes, const char* no);
    void setCloseBtnVisible(bool visible);

    // The box has one size.
    void setContentSize(engine::Size size) override { ajustWindow(); }
    void onExit() override;

protected:
    void onTapped(bool inside) override;

private:
    void addCloseButton();
    void applyStyle();
    void addTextBox();
    bool addIcon(float center);
    void showSecondsLeft();

    void onClickOk();
    void onClickCancel();
    void onTimeToClose();
    void endWindow(int answer, bool alwaysCloses = false);

    VLEngine::VLEvent<MessageWindow> answered_;
    engine::Ref<VLEngine::VLButton> yes_;
    engine::Ref<VLEngine::VLButton> no_;
    engine::Ref<VLEngine::VLButton> close_;
    engine::Ref<VLEngine::VLLabel> countdown_;
    engine::Ref<VLEngine::VLTextBox> text_;
    int windowType_ = WIN_CLOSE_BY_OTHER;
    int imageType_ = kNullImgTyp;
    int secondsOpen_ = 0;
    float secondsLeft_ = 0;
    bool closesOnYes_ = true;
};
