#include "VLNavigationController.h"

#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLWindow.h"
#include "WidgetSound.h"
#include "engine/Actions.h"
#include "engine/Director.h"

namespace VLEngine {

namespace {

constexpr float kAnimationSeconds = 0.2F;
constexpr float kSmallestScale = 0.1F;

// From a window's place to where it comes from. It leaves the other way.
engine::Point slideOffset(int style) {
    const engine::Size screen = engine::director()->windowSize();
    switch (style) {
        case NavigateStyleRightToLeft:
            return {screen.width, 0};
        case NavigateStyleLeftToRight:
            return {-screen.width, 0};
        case NavigateStyleBottomToTop:
            return {0, -screen.height};
        case NavigateStyleTopToBottom:
            return {0, screen.height};
        default:
            return {0, 0};
    }
}

}  // namespace

bool VLNavigationController::m_bMusciEnable = true;

bool VLNavigationController::init(VLBaseScene* scene) {
    scene_ = scene;
    stack_ = engine::Array::array();
    return true;
}

VLNavigationController::~VLNavigationController() {
    removeAllWindowControllers(false);
}

VLBaseScene* VLNavigationController::bindScene() const {
    return scene_.get();
}

void VLNavigationController::open(VLWindowController* controller) {
    controller->navigation_ = this;
    controller->setRemoveIng(false);
    VLWindow* window = controller->getWindow();
    window->removeFromParentAndCleanup(true);
    scene_->getUINode()->addChild(window);
    stack_->remove(controller);  // it may be open already
    stack_->add(controller);
}

void VLNavigationController::pushWindowController(VLWindowController* controller, int style) {
    if (!controller || !controller->getWindow() || !scene_) return;
    const engine::Ref<VLWindowController> alive = controller;
    if (getWindowControllerByTag(controller->getTag())) return;

    VLWindow* window = controller->getWindow();
    window->setCloseButtonVisibled(true);
    window->setBackButtonVisibled(false);
    window->startByNavigationController(true);
    window->setBackButtonSelector({this, &VLNavigationController::onBackButtonClicked});
    window->setAutoCloseOnTouchSpace(false);
    open(controller);

    const engine::Point center = engine::director()->windowSize().middle();
    window->setAnchorPoint({0.5F, 0.5F});
    window->setPosition(center + slideOffset(style));
    window->runAction(engine::sequence({engine::alwaysFinish(engine::moveTo(kAnimationSeconds, center)),
                                        engine::callFunc({this, &VLNavigationController::endOfPushAction})}));
}

VLWindowController* VLNavigationController::controllerOf(const engine::Node* window) const {
    for (const engine::Ref<engine::Object>& item : *stack_)
        if (auto* controller = static_cast<VLWindowController*>(item.get());
            controller->getWindow() == window)
            return controller;
    return nullptr;
}

void VLNavigationController::endOfPushAction(engine::Node* window) {
    const engine::Ref<VLWindowController> controller = controllerOf(window);
    if (!controller) return;
    controller->onPushEnded();
    playPushWindowEffectMusic();
    controller->scriptEvent_(controller->getTag(), LuaControllerEventPushEnded);
}

void VLNavigationController::playPushWindowEffectMusic() {
    if (m_bMusciEnable) playWidgetSound("openWindow.mp3");
}

void VLNavigationController::addWindowController(VLWindowController* controller) {
    if (!controller || !controller->getWindow() || !scene_) return;
    const engine::Ref<VLWindowController> alive = controller;

    VLWindow* window = controller->getWindow();
    window->setBackButtonVisibled(false);
    window->setCloseButtonVisibled(true);
    window->setCloseButtonSelector({this, &VLNavigationController::onCloseButtonClicked});
    window->setAutoCloseOnTouchSpace(false);
    open(controller);

    window->setScale(kSmallestScale);
    window->runAction(engine::sequence({engine::alwaysFinish(engine::scaleTo(kAnimationSeconds, 1)),
                                        engine::callFunc({this, &VLNavigationController::endOfAddAction})}));
}

void VLNavigationController::endOfAddAction(engine::Node* window) {
    const engine::Ref<VLWindowController> controller = controllerOf(window);
    if (!controller) return;
    controller->onAddEnded();
    controller->scriptEvent_(controller->getTag(), LuaControllerEventAddEnded);
}

bool VLNavigationController::setRootWindowController(VLWindowController* controller) {
    if (!controller || !controller->getWindow() || !scene_ || !stack_->isEmpty()) return false;
    const engine::Ref<VLWindowController> alive = controller;
    open(controller);
    return true;
}

void VLNavigationController::popWindowController(int style) {
    while (VLWindowController* top = topWindowController()) {
        if (top->getRemoveIng()) return;
        const engine::Ref<VLWindowController> controller = top;
        VLWindow* window = controller->getWindow();
        if (!window || !window->getParent()) {
            drop(controller);
            continue;
        }
        beginLeaving(controller, &VLWindowController::onPopBegan, LuaControllerEventPopBegan);
        const engine::Point place = window->getPosition();
        leave(controller, engine::moveTo(kAnimationSeconds, place - slideOffset(style)),
              engine::place(place));
        return;
    }
}

void VLNavigationController::removeWindowController(VLWindowController* controller) {
    if (!controller || stack_->isEmpty() || controller->getRemoveIng()) return;
    const engine::Ref<VLWindowController> alive = controller;
    if (!controller->getWindow()) {
        drop(controller);
        return;
    }
    beginLeaving(controller, &VLWindowController::onRemovBegan, LuaControllerEventRemoveBegan);
    leave(controller, engine::scaleTo(kAnimationSeconds, kSmallestScale), engine::scaleTo(0, 1));
}

void VLNavigationController::beginLeaving(VLWindowController* controller, void (VLWindowController::*hook)(),
                                          int event) {
    controller->navigation_ = nullptr;
    controller->setRemoveIng(true);
    (controller->*hook)();
    controller->scriptEvent_(controller->getTag(), event);
}

void VLNavigationController::leave(VLWindowController* controller, engine::IntervalAction* animation,
                                   engine::IntervalAction* restore) {
    VLWindow* window = controller->getWindow();
    if (window->isRunning()) {
        window->runAction(
            engine::sequence({engine::alwaysFinish(engine::sequence({animation, restore})),
                              engine::callFunc({this, &VLNavigationController::removeFromParentAction})}));
        window->setBindWndCtrl(controller);
    } else {
        window->removeFromParentAndCleanup(true);
    }
    drop(controller);
}

void VLNavigationController::drop(VLWindowController* controller) {
    controller->navigation_ = nullptr;
    controller->cleanup();
    stack_->remove(controller);
}

void VLNavigationController::removeFromParentAction(engine::Node* window) {
    window->removeFromParentAndCleanup(true);
    const engine::Ref<VLWindowController> top = topWindowController();
    if (!top) return;
    top->onBackToSelf();
    top->scriptEvent_(top->getTag(), LuaControllerEventBackToSelf);
}

void VLNavigationController::onCloseButtonClicked(VLNode* button) {
    const engine::Ref<VLWindow> window = dynamic_cast<VLWindow*>(button->getParent());
    // Others may have taken windows off the stage; their controllers go on the way to one that the player
    // sees. Their scripts may close the button's window, too.
    while (window && window->getParent() && !window->isLeaving()) {
        const VLWindowController* top = topWindowController();
        if (!top || top->getRemoveIng()) return;
        const bool isShown = top->getWindow() && top->getWindow()->getParent();
        removeTopWindowController();
        if (isShown) return;
    }
}

void VLNavigationController::removeTopWindowController() {
    removeWindowController(topWindowController());
}

void VLNavigationController::removeWindowControllerByTag(int tag) {
    removeWindowController(getWindowControllerByTag(tag));
}

void VLNavigationController::removeAllWindowControllers(bool animated) {
    if (animated) {
        while (topWindowController() && !topWindowController()->getRemoveIng()) removeTopWindowController();
        return;
    }
    for (const engine::Ref<engine::Object>& item : stack_->snapshot()) {
        auto* controller = static_cast<VLWindowController*>(item.get());
        if (controller->getRemoveIng()) continue;
        if (VLWindow* window = controller->getWindow()) window->removeFromParentAndCleanup(true);
        drop(controller);
    }
}

void VLNavigationController::bringWindowControllerToTop(VLWindowController* controller) {
    if (!controller || controller == topWindowController() || !stack_->contains(controller)) return;
    const engine::Ref<VLWindowController> alive = controller;
    stack_->remove(controller);
    addWindowController(controller);
}

VLWindowController* VLNavigationController::getWindowControllerByTag(int tag) {
    for (const engine::Ref<engine::Object>& item : stack_->snapshot()) {
        auto* controller = static_cast<VLWindowController*>(item.get());
        if (controller->getTag() != tag) continue;
        const VLWindow* window = controller->getWindow();
        if (window && window->getParent()) return controller;
        removeWindowController(controller);
    }
    return nullptr;
}

}  // namespace VLEngine
