#pragma once

#include "UI/FrameWindow.h"

// The base of small pop-ups with a title and one or two buttons. What the buttons do is up to the subclass.
class InternalWindow : public FrameWindow {
public:
    InternalWindow();
    ~InternalWindow() override;
    static InternalWindow* window() { return engine::make<InternalWindow>(); }
    // Returns false when the title's image is missing.
    bool init() override;

    void showWindow();
    void endWindow() { removeSelfFromParentAndCleanup(); }

    // The buttons at the bottom appear with the first of these three calls.
    // Type 0 shows only the second button; any other type shows both.
    void setWindowType(int type);
    // The size is in design units.
    void resetContentSize(engine::Size size);
    // The type alone says which buttons there are, whatever the flag.
    void setButtonIsVisible(bool /*visible*/) { showButtons(); }

    void setTitleIsVisible(bool visible);
    void setCloseButtonIsVisible(bool visible) { setCloseBtnVisible(visible); }
    void setButtonTitle(const char* first, const char* second);
    void setTitle(const char* text);

    virtual void onClickFirstBtn(VLNode* button) {}
    virtual void onClickSecondBtn(VLNode* button) {}
    virtual void onClickCloseBtn(VLNode* button) { endWindow(); }
    void onClickClose(VLNode* button) override { onClickCloseBtn(button); }

private:
    void placeTitle();
    void showButtons();

    engine::Ref<VLEngine::VLButton> first_;
    engine::Ref<VLEngine::VLButton> second_;
    engine::Ref<VLEngine::VLButton> title_;
    int windowType_ = 0;
};
