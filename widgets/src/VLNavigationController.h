#pragma once

#include "VLWindowController.h"
#include "engine/Action.h"
#include "engine/Node.h"

namespace VLEngine {

class VLBaseScene;
class VLNode;

// Where a window slides to; other values make it appear in place.
// tolua_begin
enum NavigateStyle {
    NavigateStyleRightToLeft,
    NavigateStyleLeftToRight,
    NavigateStyleBottomToTop,
    NavigateStyleTopToBottom
};
// tolua_end

// The stack of a scene's open windows. It shows their windows, animates them in and out, and tells their
// controllers of each step.
class VLNavigationController : public engine::Object {
public:
    bool init(VLBaseScene* scene);
    ~VLNavigationController() override;

    // Slides a window in over the others. Ignored when a controller with this tag is open already.
    void pushWindowController(VLWindowController* controller, int style = NavigateStyleRightToLeft);
    void popWindowController(int style = NavigateStyleLeftToRight);
    // Lets a window grow around its anchor, where it stands.
    void addWindowController(VLWindowController* controller);
    // Shrinks the window away.
    void removeWindowController(VLWindowController* controller);
    void removeTopWindowController();
    void removeWindowControllerByTag(int tag);
    // Without animation, the controllers hear nothing of it.
    void removeAllWindowControllers(bool animated = false);
    void bringWindowControllerToTop(VLWindowController* controller);
    // Shows the first window as it is. False when there is one already.
    bool setRootWindowController(VLWindowController* controller);

    // Drops controllers with this tag whose window is off the stage; the first other one, or null.
    VLWindowController* getWindowControllerByTag(int tag);
    VLWindowController* rootWindowController() const { return stack_->at<VLWindowController>(0); }
    VLWindowController* topWindowController() const {
        return static_cast<VLWindowController*>(stack_->last());
    }
    // The stack itself, bottom first.
    engine::Array* getWindowControllers() const { return stack_; }
    VLBaseScene* bindScene() const;

    // The sound of opening windows, on all stacks.
    static void setMusicEnable(bool enabled) { m_bMusciEnable = enabled; }

private:
    static bool m_bMusciEnable;

    static void playPushWindowEffectMusic();

    void open(VLWindowController* controller);
    void beginLeaving(VLWindowController* controller, void (VLWindowController::*hook)(), int event);
    // Lets the window go, by way of the two actions when it is on the stage.
    void leave(VLWindowController* controller, engine::IntervalAction* animation,
               engine::IntervalAction* restore);
    void drop(VLWindowController* controller);
    // Returns null when the window has been closed meanwhile.
    VLWindowController* controllerOf(const engine::Node* window) const;

    void onBackButtonClicked() { popWindowController(NavigateStyleLeftToRight); }
    void onCloseButtonClicked(VLNode* button);
    void endOfPushAction(engine::Node* window);
    void endOfAddAction(engine::Node* window);
    void removeFromParentAction(engine::Node* window);

    engine::Ref<engine::Array> stack_;
    engine::Weak<VLBaseScene> scene_;
};

}  // namespace VLEngine
