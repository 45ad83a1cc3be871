/*
 * Checks the test stage itself: that its picture can be read, that presses and releases reach a
 * layer, and that the game's clock follows the simulated time. Lamp shows in its colour what it
 * has been told: a touch that begins inside it makes it green, and the end of a touch makes it red
 * again.
 */
#include "support/Stage.h"

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "engine/Renderer.h"

#include <gtest/gtest.h>

namespace {

using engine::Color;

constexpr Color kRed{255, 0, 0, 255};
constexpr Color kGreen{0, 255, 0, 255};

// A square that turns green under a finger.
class Lamp : public engine::Layer {
public:
    Lamp() {
        setContentSize({10, 10});
        setIsTouchEnabled(true);
    }
    void touchesBegan(engine::TouchSet& touches) override {
        // The touch is converted to the lamp's own coordinates, so the rectangle starts at zero
        // wherever the lamp stands.
        if (engine::Rect{{}, getContentSize()}.contains(touches.first()->locationIn(*this))) color_ = kGreen;
    }
    void touchesEnded(engine::TouchSet&) override { color_ = kRed; }
    void draw() override {
        engine::director()->renderer().drawQuad(nullptr, {{}, getContentSize()}, {0, 0, 1, 1}, color_);
    }

private:
    Color color_ = kRed;
};

TEST(Stage, PlayerSeesWhatHeDoes) {
    test::Stage stage({40, 30});
    Lamp* lamp = engine::make<Lamp>();
    lamp->setPosition({20, 5});
    stage.show(lamp);
    EXPECT_EQ(stage.colorAt({20, 5}), kRed);
    // From 20 and 5 the lamp covers x up to 29 and y up to 14, so x = 30 is the first column
    // outside.
    EXPECT_EQ(stage.colorAt({29, 14}), kRed);
    EXPECT_NE(stage.colorAt({30, 14}), kRed);
    // Must fail while the lamp is red; otherwise the match further down would prove nothing.
    EXPECT_FALSE(test::looksLike(stage.picture(), "pressed_lamp"));
    // Left of the lamp's edge at 20, so it stays red.
    stage.press({15, 10});
    EXPECT_EQ(stage.colorAt({25, 10}), kRed);
    stage.release();
    stage.press(test::Stage::centerOf(*lamp));
    EXPECT_EQ(stage.colorAt({25, 10}), kGreen);
    EXPECT_TRUE(test::looksLike(stage.picture(), "pressed_lamp"));
    stage.release();
    EXPECT_EQ(stage.colorAt({25, 10}), kRed);
}

TEST(Stage, ClockGoesWithTheFrames) {
    test::Stage stage;
    stage.setClock(1000);
    // 1000 s and 2.5 s make 1002 s and 500,000 microseconds.
    stage.wait(2.5F);
    EXPECT_EQ(engine::timeOfDay().seconds, 1002);
    EXPECT_EQ(engine::timeOfDay().microseconds, 500'000);
}

}  // namespace
