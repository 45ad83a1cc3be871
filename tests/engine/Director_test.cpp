/*
 * Steps the director and checks what happens in a frame, in which order and with how much time.
 * The Frame layer writes its timer, drawing and touches to one shared list, to which the tests add
 * their own entries. The fixture clears that list once the layer is on the stage, so each test
 * sees only what it caused itself.
 */
#include "engine/Director.h"

#include "engine/Application.h"
#include "engine/Async.h"
#include "engine/Layer.h"
#include "engine/Scene.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <string>
#include <vector>

namespace {

using engine::director;
using testing::ElementsAre;
using testing::FloatNear;

constexpr float kFrame = 1.0F / 60;

std::vector<std::string> events;

// Writes down what a frame does.
class Frame : public engine::Layer {
public:
    void tick(float seconds) {
        events.emplace_back("timer");
        ticks.push_back(seconds);
    }
    void draw() override { events.emplace_back("draw"); }
    void touchesBegan(engine::TouchSet&) override { events.emplace_back("touch"); }

    std::vector<float> ticks;
};

class DirectorTest : public testing::Test {
protected:
    DirectorTest() {
        frame->setIsTouchEnabled(true);
        // The timer has no interval, so it ticks once in each frame that is not paused.
        frame->schedule({frame.get(), &Frame::tick});
        stage.show(frame);
        frame->ticks.clear();
        events.clear();
    }

    test::Stage stage;
    engine::Ref<Frame> frame = engine::make<Frame>();
};

TEST_F(DirectorTest, FrameHasItsOrder) {
    director()->setMessageStep([] { events.emplace_back("message"); });
    // Posted work is not run at once but at the start of the next frame, ahead of messages, timers
    // and drawing.
    engine::postToEngine([] { events.emplace_back("result"); });
    director()->step(kFrame);
    EXPECT_THAT(events, ElementsAre("result", "message", "timer", "draw"));
}

TEST_F(DirectorTest, PausedGameStillDrawsAndTakesTouches) {
    director()->pause();
    stage.press({10, 10});
    // There is no "timer" entry, because a pause holds back timers alone.
    EXPECT_THAT(events, ElementsAre("touch", "draw"));
}

TEST_F(DirectorTest, TimeInTheBackgroundDoesNotCount) {
    director()->stopAnimation();
    EXPECT_FALSE(director()->step(kFrame));
    director()->startAnimation();
    // The first step after a restart counts as one usual frame, however long it claims to be. The
    // next one counts in full again, even at half a second.
    director()->step(3600);
    director()->step(0.5F);
    EXPECT_THAT(frame->ticks, ElementsAre(FloatNear(kFrame, 1e-6F), 0.5F));
}

TEST_F(DirectorTest, DisabledOrLeavingLayerGetsNoTouches) {
    const auto touched = [&] {
        events.clear();
        stage.tap({10, 10});
        return std::count(events.begin(), events.end(), "touch");
    };
    EXPECT_EQ(touched(), 1);
    frame->setIsTouchEnabled(false);
    EXPECT_EQ(touched(), 0);
    frame->setIsTouchEnabled(true);
    EXPECT_EQ(touched(), 1);
    // The layer still has its touches enabled, so leaving the stage has to be enough to end them.
    frame->removeFromParentAndCleanup(false);
    EXPECT_EQ(touched(), 0);
}

TEST_F(DirectorTest, ApplicationKeepsTheFrameIntervalAndEnds) {
    class Game : public engine::Application {
    public:
        bool applicationDidFinishLaunching() override { return launches; }
        void applicationDidEnterBackground() override {}
        void applicationWillEnterForeground() override {}
        bool launches = true;
    };
    director()->setFrameInterval(0.01F);
    const auto start = std::chrono::steady_clock::now();  // the first frame is due as soon as there is a game
    Game game;
    ASSERT_TRUE(game.run());
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(game.runFrame());
    // The first frame comes at once and the other five wait 10 ms each, which makes 50 ms. One is
    // allowed for rounding.
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(49));
    director()->end();
    EXPECT_FALSE(game.runFrame());

    engine::purgeDirector();
    game.launches = false;
    // A game that does not launch has no frames to run either.
    EXPECT_FALSE(game.run());
    EXPECT_FALSE(game.runFrame());
}

}  // namespace
