/*
 * Shows progress widgets on a test stage and checks what they draw and report. The bar is measured
 * by counting coloured pixels along one row, the timer by sampling points around the middle of a
 * white picture. The actions are checked in time: a test starts one, lets the stage run for part
 * of its duration and compares the value with the expected share of the way. A short wait comes
 * before the pixels are read, so that a changed value gets drawn first.
 */
#include "VLImage.h"
#include "VLProgressBar.h"
#include "VLProgressTimer.h"
#include "VLProgressTo.h"
#include "VLTintTo.h"
#include "support/Stage.h"

#include <algorithm>

namespace {

using engine::Color;
using engine::Point;
using VLEngine::VLProgressBar;
using VLEngine::VLProgressTimer;
using Type = VLEngine::VLProgressTimerType;

TEST(ProgressBar, IsCutToItsValue) {
    test::Stage stage;
    VLProgressBar* bar = VLProgressBar::barWithType(VLEngine::EnumProgressBarTypeGreen);
    ASSERT_TRUE(bar);
    stage.show(bar);
    // Counts pixels from the left edge up to the first empty one. The scan has no limit of its
    // own, so the bar must end before the picture does.
    const auto length = [&] {
        stage.wait(0.02F);
        const engine::Image picture = stage.picture();
        int x = 0;
        while (picture.at(x, picture.height - 10) != Color{}) ++x;
        return static_cast<float>(x);
    };
    // The drawn length is the caps plus the middle's share of value to maximum: 50 of 100 gives 16
    // + 100 = 116. A value above the maximum isn't cut: 150 gives 316.
    constexpr float kCaps = 16;
    constexpr float kMiddle = 200;
    EXPECT_EQ(bar->getContentSize(), engine::Size(kCaps + kMiddle, 20));
    bar->setValue(50);
    EXPECT_EQ(length(), 0) << "no maximum yet";
    bar->setMaxValue(100);
    EXPECT_EQ(length(), kCaps + kMiddle / 2);
    bar->setValue(150);
    EXPECT_EQ(length(), kCaps + kMiddle * 1.5F);
    // The content size stays that of the full bar whatever is asked. A width sets the value
    // instead: 20 of the middle's 200 is 10 of 100, and 201, wider than the middle, changes
    // nothing.
    bar->setContentSize({5, 5});
    bar->setWidth(20);
    EXPECT_EQ(bar->getContentSize(), engine::Size(kCaps + kMiddle, 20));
    EXPECT_EQ(bar->getValue(), 10);
    bar->setWidth(201);
    EXPECT_EQ(bar->getValue(), 10);
    // At zero the caps go too, so the length is 0 and not 16.
    bar->setValue(0);
    EXPECT_EQ(length(), 0);
    EXPECT_FALSE(VLProgressBar::barWithType(9));
}

// A white picture of 100 by 100 on black.
class ProgressTimerTest : public testing::Test {
protected:
    // The timer takes its picture from a file, so the white square is first saved in the stage's
    // folder.
    ProgressTimerTest() {
        engine::Image white = engine::Image::blank(100, 100);
        std::ranges::fill(white.rgba, 255);
        const std::string file = stage.folder() / "white.png";
        white.savePng(file.c_str());
        timer = VLProgressTimer::progressWithFile(file.c_str());
        timer->setPosition(50, 50);
        stage.show(timer);
    }
    // Clock directions, starting at 12: which of eight places around the middle are covered.
    std::string covered() {
        stage.wait(0.02F);
        std::string places;
        // Each place lies about 14 degrees off an axis, so no tested edge, all at multiples of 45
        // degrees, runs through one. 37.5 percent is 135 degrees and covers the places at 14, 76
        // and 104.
        for (const Point place :
             {Point{60, 90}, {90, 60}, {90, 40}, {60, 10}, {40, 10}, {10, 40}, {10, 60}, {40, 90}})
            places += stage.colorAt(place) == engine::kWhite ? '#' : '.';
        return places;
    }

    test::Stage stage;
    VLProgressTimer* timer = nullptr;
};

TEST_F(ProgressTimerTest, OpensAsAPieOrGrowsAsABar) {
    const struct {
        Type type;
        float percentage;
        const char* covered;
    } cases[] = {
        {Type::RadialClockwise, 12.5F, "#......."},
        {Type::RadialClockwise, 37.5F, "###....."},
        {Type::RadialClockwise, 100, "########"},
        {Type::RadialCounterClockwise, 25, "......##"},
        {Type::RadialCounterClockwise, 62.5F, "...#####"},
        {Type::BarLeftToRight, 50, "....####"},
        {Type::BarRightToLeft, 50, "####...."},
        {Type::BarBottomToTop, 50, "..####.."},
        {Type::BarTopToBottom, 50, "##....##"},
        {Type::BarTopToBottom, -5, "........"},
        {Type::RadialClockwise, 150, "########"},
    };
    for (const auto& [type, percentage, expected] : cases) {
        SCOPED_TRACE(percentage);
        // The cases share one timer; starting each at 1 percent keeps it from passing on what the
        // last one left.
        timer->setPercentage(1);
        timer->setType(type);
        timer->setPercentage(percentage);
        EXPECT_EQ(covered(), expected) << static_cast<int>(type);
    }
    EXPECT_FALSE(VLProgressTimer::progressWithFile("missing.png"));
}

TEST_F(ProgressTimerTest, ShowsItsSpritesPartOfASheetMirrored) {
    // Of the sprite's half, only the left is white.
    engine::Image sheet = engine::Image::blank(200, 100);
    // White fills columns 0 to 149 and the sprite shows 100 to 199, so 75 percent clockwise leaves
    // only the two lower left places white.
    for (int y = 0; y < sheet.height; ++y) std::fill(sheet.pixel(0, y), sheet.pixel(150, y), 255);
    engine::Sprite* sprite = engine::Sprite::spriteWithTexture(
        engine::make<engine::Texture>(&engine::Texture::initWithImage, sheet));
    sprite->setTextureRect({100, 0, 100, 100});
    timer->setSprite(sprite);
    timer->setType(Type::RadialClockwise);
    timer->setPercentage(75);
    EXPECT_EQ(covered(), "....##..");
    sprite->setFlipX(true);
    timer->setPercentage(100);
    EXPECT_EQ(covered(), "####....");
}

TEST_F(ProgressTimerTest, RunsWithActions) {
    timer->setType(Type::BarLeftToRight);
    timer->setPercentage(100);
    // From a full timer the action runs from 0 to 50, so half way is 25; running down from 100
    // would give 75.
    timer->runAction(VLEngine::VLProgressTo::actionWithDuration(1, 50));
    stage.wait(0.5F);
    EXPECT_NEAR(timer->getPercentage(), 25, 1) << "a full one starts again";
    stage.wait(0.6F);
    EXPECT_EQ(timer->getPercentage(), 50);

    timer->runAction(VLEngine::VLProgressFromTo::actionWithDuration(1, 0, 100)->reverse());
    stage.wait(0.25F);
    EXPECT_NEAR(timer->getPercentage(), 75, 2);
}

TEST_F(ProgressTimerTest, RunsWithCopiesOfActions) {
    // Starts at 20 percent to tell the two actions apart: one brings its own start, (60 + 100) / 2
    // = 80, the other goes on from the timer's value, (20 + 100) / 2 = 60.
    const auto halfWayOfCopy = [this](engine::Action* action) {
        timer->setPercentage(20);
        const engine::Ref<engine::Object> copy = action->copyWithZone(nullptr);
        timer->runAction(static_cast<engine::Action*>(copy.get()));
        stage.wait(0.5F);
        timer->stopAllActions();
        return timer->getPercentage();
    };
    EXPECT_NEAR(halfWayOfCopy(VLEngine::VLProgressFromTo::actionWithDuration(1, 60, 100)), 80, 2);
    EXPECT_NEAR(halfWayOfCopy(VLEngine::VLProgressTo::actionWithDuration(1, 100)), 60, 2);
}

TEST_F(ProgressTimerTest, TintsAWidgetOverTime) {
    auto* panel = VLEngine::VLNode::node();
    stage.show(panel);
    panel->runAction(VLEngine::VLTintTo::actionWithDuration(1, {255, 0, 0, 255}));
    stage.wait(0.5F);
    EXPECT_NEAR(panel->getColor().g, 127, 5);
    stage.wait(0.6F);
    EXPECT_EQ(panel->getColor(), Color(255, 0, 0));
}

}  // namespace
