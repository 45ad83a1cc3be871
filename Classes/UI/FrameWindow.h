#pragma once

#include "UI/ModalPanel.h"

// A plain modal window, to be filled with widgets. The player closes it with a tap beside it.
class FrameWindow : public ModalPanel {
public:
    using Callback = VLEngine::VLEvent<FrameWindow>::Native;

    FrameWindow();
    ~FrameWindow() override;
    static FrameWindow* frameWnd() { return engine::make<FrameWindow>(); }
    bool init() override;

    // The callback runs when the window enters the stage for the first time.
    void setEnterSelector(const Callback& callback) { entered_ = callback; }
    // The callback runs when the window closes, for whatever reason. A native one finds kNothingChosen as its
    // tag.
    void setReturnSelector(const Callback& callback) { left_.setNative(callback); }
    void luaSetReturnSelector(int handler) { left_.setScript(handler); }
    // The script function hears of taps on the window.
    void luaSetSelectorOnTouched(int handler) { scriptTouched_.set(handler); }

    void setOutSpaceClickClose(bool closes) { closesOnOutsideTap_ = closes; }
    // The close button starts hidden.
    void setCloseBtnVisible(bool visible);
    virtual void onClickClose(VLNode* button);

    // The window returns to the middle of the screen.
    void setContentSize(engine::Size size) override;
    void onEnter() override;
    void onExit() override;

protected:
    // Sets the close button's distance from the upper right corner, in design units.
    void setCloseButtonInset(float inset);
    void onTapped(bool inside) override;

private:
    Callback entered_;
    VLEngine::VLEvent<FrameWindow> left_;
    engine::ScriptHandler scriptTouched_;
    engine::Ref<VLEngine::VLButton> closeButton_;
    float closeButtonInset_ = 10;
    bool closesOnOutsideTap_ = true;
};
