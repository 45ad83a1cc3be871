/*
 * Opens windows in a scene and finds, hides and closes them by tag or by their place on top.
 * Without a running scene the same functions must do nothing or return null.
 */
#include "Core/SceneFunctions.h"

#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "support/Stage.h"

namespace {

using VLEngine::VLWindow;

VLWindow* openWindow(int tag) {
    VLWindow* window = VLWindow::window();
    window->setTag(tag);
    getCurentSceneNavigationController()->addWindowController(
        VLEngine::VLWindowController::controllerWithWindow(window));
    return window;
}

TEST(SceneFunctions, FindAndCloseWindowsByTag) {
    test::Stage stage;
    stage.show(VLEngine::VLBaseScene::scene());
    const VLWindow* lowest = openWindow(1);
    const VLWindow* middle = openWindow(2);
    const VLWindow* top = openWindow(3);
    // Opening and closing are given a second to finish before the windows are looked up.
    stage.wait(1);
    EXPECT_EQ(getCurentSceneWindow(1), lowest);
    EXPECT_EQ(getCurentSceneWindow(4), nullptr);
    setTopWindowVisible(false);
    EXPECT_FALSE(top->getIsVisible());

    // With the top window removed, the one opened before it takes its place.
    removeWindowCtrl(getCurentSceneWindowController(3));
    stage.wait(1);
    EXPECT_FALSE(isWindControllerExistence(3));
    EXPECT_EQ(getTopWindow(), middle);

    removeAllWindwoController();
    stage.wait(1);
    EXPECT_EQ(getTopWindow(), nullptr);
    // Closing everything must also leave no node behind on the screen.
    EXPECT_EQ(runningUINode()->getChildren()->count(), 0);
}

// As before the first scene of the game.
TEST(SceneFunctions, FindNothingWithoutAScene) {
    const test::Stage stage;
    // No scene has been shown on this stage, so there is neither a controller nor a window to act
    // on.
    setTopWindowVisible(false);
    removeWindowCtrl(nullptr);
    removeAllWindwoController();
    EXPECT_EQ(getCurentSceneWindow(1), nullptr);
    EXPECT_EQ(getTopWindow(), nullptr);
}

}  // namespace
