/*
 * Finds the windows of the running scene step by step: from the scene to its navigation
 * controller, from there to a window controller, and from that to its window. Each step passes
 * null on when the one before found nothing, so callers need a single check at the end. The
 * functions that show, hide or remove windows build on the same lookups and do nothing when these
 * fail.
 */
#include "Core/SceneFunctions.h"

#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "engine/Director.h"

using VLEngine::VLBaseScene;
using VLEngine::VLNavigationController;
using VLEngine::VLWindow;
using VLEngine::VLWindowController;

bool isInGame() {
    // The compiler can't compare the two tags, so a change to GameScene::kTag has to be repeated
    // here, or this returns false inside the game.
    constexpr int kGameSceneTag = 2;  // GameScene::kTag, which this tier can't include
    const engine::Scene* scene = engine::director()->runningScene();
    return scene && scene->getTag() == kGameSceneTag;
}

VLEngine::VLNode* runningUINode() {
    const VLBaseScene* scene = VLBaseScene::getRunningScene();
    return scene ? scene->getUINode() : nullptr;
}

VLNavigationController* getCurentSceneNavigationController() {
    const VLBaseScene* scene = VLBaseScene::getRunningScene();
    return scene ? scene->getNavigationController() : nullptr;
}

VLWindowController* getCurentSceneWindowController(int tag) {
    VLNavigationController* windows = getCurentSceneNavigationController();
    return windows ? windows->getWindowControllerByTag(tag) : nullptr;
}

VLWindow* getCurentSceneWindow(int tag) {
    const VLWindowController* controller = getCurentSceneWindowController(tag);
    return controller ? controller->getWindow() : nullptr;
}

// Asks for the controller and not for its window, so a controller that has no window still counts.
bool isWindControllerExistence(int tag) {
    return getCurentSceneWindowController(tag) != nullptr;
}

VLWindow* getTopWindow() {
    const VLNavigationController* windows = getCurentSceneNavigationController();
    const VLWindowController* top = windows ? windows->topWindowController() : nullptr;
    return top ? top->getWindow() : nullptr;
}

void setTopWindowVisible(bool visible) {
    if (VLWindow* window = getTopWindow()) window->setIsVisible(visible);
}

void removeWindowCtrl(VLWindowController* controller) {
    VLNavigationController* windows = getCurentSceneNavigationController();
    // A null controller is ignored, so the result of a failed lookup can be passed in directly.
    if (windows && controller) windows->removeWindowController(controller);
}

void removeWindowCtrlByTag(int tag) {
    VLNavigationController* windows = getCurentSceneNavigationController();
    if (windows && tag > 0) windows->removeWindowControllerByTag(tag);
}

void removeAllWindwoController() {
    if (VLNavigationController* windows = getCurentSceneNavigationController())
        windows->removeAllWindowControllers(true);
}
