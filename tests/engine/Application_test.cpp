/*
 * Sends window events through SDL's queue and checks that the application's frames follow them.
 * App notes each callback and stops or starts the director's animation in it, as a game would, so
 * the number of frames drawn shows whether the pause took hold.
 */
#include "engine/Application.h"

#include "engine/Director.h"
#include "support/Stage.h"

#include <SDL.h>

#include <string>

namespace {

class App : public engine::Application {
public:
    std::string heard;

    bool applicationDidFinishLaunching() override { return true; }
    void applicationDidEnterBackground() override {
        heard += "away ";
        engine::director()->stopAnimation();
    }
    void applicationWillEnterForeground() override {
        heard += "back ";
        engine::director()->startAnimation();
    }
};

void windowEvent(SDL_WindowEventID id) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = id;
    SDL_PushEvent(&event);
}

TEST(Application, FollowsTheWindowAndCanBeClosedWhileItIsAway) {
    const test::Stage stage;
    App app;
    ASSERT_TRUE(app.run());

    windowEvent(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_TRUE(app.runFrame());
    // Counted only after the frame that took in the event, so that frame itself does not matter.
    const int framesDrawn = engine::director()->framesDrawn();
    EXPECT_TRUE(app.runFrame());
    EXPECT_EQ(engine::director()->framesDrawn(), framesDrawn);

    windowEvent(SDL_WINDOWEVENT_RESTORED);
    EXPECT_TRUE(app.runFrame());
    EXPECT_TRUE(app.runFrame());
    EXPECT_GT(engine::director()->framesDrawn(), framesDrawn);
    EXPECT_EQ(app.heard, "away back ");

    windowEvent(SDL_WINDOWEVENT_MINIMIZED);
    // No drawing happens from here on, but runFrame still has to read events, or the window could
    // not be closed.
    app.runFrame();
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
    EXPECT_FALSE(app.runFrame());
}

}  // namespace
