#pragma once

#include "PictureTile.h"
#include "VLEvent.h"
#include "VLNode.h"

namespace VLEngine {

class VLButton;
class VLCloseButton;
class VLImage;
class VLWindowController;

// A modal window with frame, title and close button. While it is visible, nothing below it gets a touch.
class VLWindow : public VLNode {
public:
    static VLRuntimeClass classVLWindow;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLWindow; }

    // Null when the pictures of the frame or the close button are missing.
    static VLWindow* window() { return engine::make<VLWindow>(); }
    VLWindow();
    ~VLWindow() override;
    bool init() override;

    // Font sizes are in pixels, files are full paths.
    void setTitle(const char* text);
    void setTitle(const char* text, const char* font, float size, engine::Color color = engine::kWhite);
    void setTitleWithImage(const char* file, const PicturePart& part = {});
    // Frame and title.
    void setFrameVisibled(bool visible);

    void setCloseButtonVisibled(bool visible);
    // The callback runs in place of closing the window.
    void setCloseButtonSelector(const engine::Callback<VLButton*>& callback);
    // There is no back button: the close button does its work once a navigation controller started the
    // window.
    void setBackButtonVisibled(bool visible) {}
    void setBackButtonSelector(const VLEvent<VLWindow>::Native& callback) { back_.setNative(callback); }
    void luaSetSelectorOnBack(int handler) { back_.setScript(handler); }

    // Whether a touch beside the window closes it.
    void setAutoCloseOnTouchSpace(bool closes) { closesOnOutsideTouch_ = closes; }
    // The window has left the stage, for whatever reason.
    void setSelectorOnClose(const VLEvent<VLWindow>::Native& callback) { closed_.setNative(callback); }
    void luaSetSelectorOnClose(int handler) { closed_.setScript(handler); }
    // A touch ended inside the window.
    void setSelectorOnTouched(const VLEvent<VLWindow>::Native& callback) { touched_.setNative(callback); }
    void luaSetSelectorOnTouched(int handler) { touched_.setScript(handler); }

    // Only the navigation controller calls this.
    void startByNavigationController(bool started) { startedByNavigation_ = started; }
    // Keeps a controller alive until its window has left.
    void setBindWndCtrl(VLWindowController* controller);
    void releaseBindWndCtrl();
    // On its way out: closing it again must not close the window below.
    bool isLeaving() const { return boundController_.get() != nullptr; }

    void onCloseButtonClicked();

    void setContentSize(engine::Size size) override;
    // All but the frame and the close button.
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void onExit() override;
    void draw() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override;

private:
    void placeTitle();
    void placeCloseButton();

    VLEvent<VLWindow> closed_;
    VLEvent<VLWindow> touched_;
    VLEvent<VLWindow> back_;
    engine::Ref<VLCloseButton> closeButton_;
    engine::Ref<VLImage> frame_;
    std::optional<VLTile> title_;
    engine::Ref<VLWindowController> boundController_;
    bool closesOnOutsideTouch_ = true;
    bool frameVisible_ = true;
    bool startedByNavigation_ = false;
};

}  // namespace VLEngine
