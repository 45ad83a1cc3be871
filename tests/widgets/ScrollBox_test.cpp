/*
 * Drives a scroll box with simulated fingers and checks where its content goes. The fixture hangs
 * a tall green node into the box; most tests move a finger, let frames pass and compare the node's
 * place on the stage with the offset the box reports. The later tests add buttons, an inner box
 * and the indicator, and check through taps, drags and pixels that what lies outside the box is
 * neither drawn nor touched. Offsets grow as the content moves up, from 0 at its top to content
 * height less box height at its end.
 */
#include "VLScrollBox.h"

#include "DesignUnits.h"
#include "VLButton.h"
#include "support/Stage.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

using engine::Point;
using VLEngine::VLButton;
using VLEngine::VLNode;
using VLEngine::VLScrollBox;

constexpr float kFrame = 1.0F / 60;
constexpr engine::Color kGreen{0, 200, 0, 255};

// A box of 200 by 200 at (100, 100) that scrolls up and down, with content of five times its height.
class ScrollBoxTest : public testing::Test {
protected:
    // The content hangs by its top left corner from the box's upper edge at 200, so offset 0 shows
    // its top and offset 800, 1000 less 200, its end.
    ScrollBoxTest() {
        box->setPosition(100, 100);
        box->setScrollHorizontal(false);
        box->setContentSize({200, kHeight});
        content->setContentSize({200, kHeight});
        content->setAnchorPoint({0, 1});
        content->setPosition(0, 200);
        content->setBackgroundColor(kGreen);
        box->addChild(content);
        stage.show(box);
    }

    // How far the content's top is above that of the box.
    float scrolled() const { return content->toWorld({0, kHeight}).y - 300; }

    // Each step is added to the last place of the finger, starting in the middle of the box. The
    // last step decides the glide after the release; a last step of 0 lets go without speed.
    void flick(const std::vector<float>& steps) {
        float y = 200;
        stage.press({200, y});
        for (const float step : steps) stage.moveTo({200, y += step});
        stage.release();
    }

    static constexpr float kHeight = 1000;
    test::Stage stage;
    engine::Ref<VLScrollBox> box = VLScrollBox::boxWithWidthHeight(200, 200);
    engine::Ref<VLNode> content = VLNode::node();
};

TEST_F(ScrollBoxTest, FollowsTheFingerExactly) {
    stage.press({150, 150});
    // Each way counts from the press, not from the last move. The finger also goes sideways twice
    // as far, which must leave x at 0, and the last way pulls the content 30 beyond its top
    // without any resistance.
    for (const float way : {1.0F, 13.0F, 40.0F, 25.0F, -30.0F}) {
        stage.moveTo({150 + 2 * way, 150 + way});
        EXPECT_FLOAT_EQ(scrolled(), way);
        EXPECT_EQ(box->getOffset(), Point(0, way));
    }
}

TEST_F(ScrollBoxTest, GlidesOnEverSlower) {
    flick({10, 20});
    EXPECT_FLOAT_EQ(scrolled(), 50);  // the first step comes with the release
    // A glide loses 5 percent of its step per frame and ends once the step is no longer above 1.
    // From 20 that adds about 361 to the first 50, so the content stops near 411, well short of
    // the edge at 800.
    for (float step = 20 * 0.95F; step > 1; step *= 0.95F) {
        const float before = scrolled();
        stage.wait(kFrame);
        EXPECT_NEAR(scrolled() - before, step, 0.01F);
    }
    const float rest = scrolled();
    stage.wait(1);
    EXPECT_EQ(scrolled(), rest);
    EXPECT_FLOAT_EQ(box->getOffset().y, rest);
}

TEST_F(ScrollBoxTest, GlidesOnWhenItGrowsButNotWhenItIsSentElsewhere) {
    flick({10, 20});
    // A new content size lets the glide go on: twelve frames add about 175 to the 50 already
    // covered. A new offset ends it, so after a further 1.5 seconds the content still stands
    // exactly at 5.
    box->setContentSize({200, 2 * kHeight});
    stage.wait(0.2F);
    EXPECT_GT(scrolled(), 200);
    box->setOffset({0, 5});
    stage.wait(1.5F);
    EXPECT_EQ(scrolled(), 5);
}

TEST_F(ScrollBoxTest, StaysUnderAFingerThatStoodStill) {
    stage.press({200, 150});
    stage.moveTo({200, 180});
    // Holding still takes away the speed of the last move, so the release adds nothing to the 30
    // points covered by the finger.
    stage.wait(0.2F);
    stage.release();
    stage.wait(1);
    EXPECT_EQ(scrolled(), 30);
}

// Whatever the player does, content ends within its edges, and never moves further in a frame than a finger
// or a spring would.
TEST_F(ScrollBoxTest, ComesBackFromBeyondItsEdgesWithoutAJump) {
    struct Pull {
        const char* what;
        float from;
        std::vector<float> steps;
        float rest;
    };
    // Pulls ending in 0 are let go beyond the edge without speed and test only the way back. The
    // others are let go within the edges or right on them, and it is the glide that carries them
    // over: 700 + 40 + 60 is 800, with a last step of 60.
    const Pull pulls[] = {
        {"pulled down at the top", 0, {-50, -40, 0}, 0},
        {"flicked over the top", 60, {-15, -25}, 0},
        {"pulled up at the end", 800, {50, 30, 0}, 800},
        {"flicked over the end", 700, {40, 60}, 800},
    };
    for (const Pull& pull : pulls) {
        SCOPED_TRACE(pull.what);
        box->setOffset({0, pull.from});
        stage.wait(0.5F);
        flick(pull.steps);
        float last = scrolled();
        float furthest = 0;
        // Looks at single frames for a second, as a jump would not show in the final place. The
        // limit of 60 is the largest step any of the fingers makes.
        for (int frame = 0; frame < 60; ++frame) {
            stage.wait(kFrame);
            furthest = std::max(furthest, std::abs(scrolled() - last));
            last = scrolled();
        }
        EXPECT_LE(furthest, 60);
        EXPECT_EQ(scrolled(), pull.rest);
        EXPECT_EQ(box->getOffset().y, pull.rest);
    }
}

TEST_F(ScrollBoxTest, CanBeCaughtOnItsWayBack) {
    flick({-50, -40, 0});
    stage.wait(0.1F);
    const float caught = scrolled();
    ASSERT_LT(caught, -1);
    stage.press({200, 200});
    // Read again after the press, so that the check doesn't depend on how far the content came
    // back before the finger held it.
    const float held = scrolled();
    stage.moveTo({200, 190});
    EXPECT_FLOAT_EQ(scrolled(), held - 10);
    stage.wait(1);
    EXPECT_FLOAT_EQ(scrolled(), held - 10);  // the old way back has ended
    stage.release();
    stage.wait(1);
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(ScrollBoxTest, KeepsOffsetsWithinTheContent) {
    struct Case {
        float height;
        Point asked;
        Point kept;
    };
    // The highest offset is content height less box height: 500 - 200 = 300. Content shorter than
    // the box has just one place, at 100 - 200 = -100, so even an asked 0 ends there. Sideways
    // nothing moves, and 30 becomes 0.
    for (const Case& each : {Case{500, {0, 10000}, {0, 300}},
                             {500, {30, -5}, {0, 0}},
                             {100, {0, 0}, {0, -100}},  // short content lies at the bottom
                             {100, {0, -100}, {0, -100}},
                             {0, {0, 50}, {0, -200}}}) {
        box->setContentSize({200, each.height});
        box->setOffset(each.asked);
        EXPECT_EQ(box->getOffset(), each.kept) << each.height;
    }
    // Without children the content size falls back to that of the box, and the offset, left at
    // -200 by the last case, to zero.
    box->removeAllChildrenWithCleanup(true);
    EXPECT_EQ(box->getContentSize(), engine::Size(200, 200));
    EXPECT_EQ(box->getOffset(), Point());
}

// Buttons at the top of the box, across its lower edge, and below it.
TEST_F(ScrollBoxTest, ShowsAndFeelsOnlyWhatIsInside) {
    struct Taps : engine::Object {
        void add(VLButton* button) { tags.push_back(button->getTag()); }
        std::vector<int> tags;
    };
    const engine::Ref<Taps> taps = engine::make<Taps>();
    // Each button is 40 high and has its top as its tag. On the stage they span 260 to 300, 80 to
    // 120 and 30 to 70, while the box begins at 100: the first is inside, the second is cut and
    // the third is hidden.
    for (const float top : {200, 20, -30}) {
        auto* button = VLButton::button();
        button->setContentSize({100, 40});
        button->setAnchorPoint({0, 1});
        button->setPosition(0, top);
        button->setBackgroundColor({200, 0, 0, 255});
        button->setSelectorOnButtonClicked({taps.get(), &Taps::add});
        box->addChild(button, 1, static_cast<int>(top));
    }
    stage.wait(0.1F);
    EXPECT_EQ(stage.colorAt({150, 110}), engine::Color(200, 0, 0));
    EXPECT_EQ(stage.colorAt({150, 90}), engine::Color(0, 0, 0));
    EXPECT_FALSE(box->getChildByTag(-30)->getIsVisible());

    for (const Point place : {Point{150, 290}, {150, 110}, {150, 90}, {150, 50}}) stage.tap(place);
    EXPECT_EQ(taps->tags, std::vector({200, 20}));

    // Everything rises by 100: the first button leaves over the upper edge and the third now spans
    // 130 to 170, where the tap at 150 finds it.
    box->setOffset({0, 100});
    stage.wait(0.5F);
    EXPECT_FALSE(box->getChildByTag(200)->getIsVisible());
    EXPECT_TRUE(box->getChildByTag(-30)->getIsVisible());
    stage.tap(Point{150, 150});
    EXPECT_EQ(taps->tags, std::vector({200, 20, -30}));
}

// A list half under the lower edge takes no finger there.
TEST_F(ScrollBoxTest, ABoxInABoxIsCutByBoth) {
    const engine::Ref<VLScrollBox> inner = VLScrollBox::boxWithWidthHeight(100, 100);
    inner->setContentSize({100, 500});
    inner->setPosition(0, -50);
    box->addChild(inner);
    stage.wait(0.1F);
    // The inner box spans 50 to 150 on the stage, but the outer one cuts it at 100. A drag from 60
    // therefore moves neither, and one from 110 moves the inner box alone.
    const auto drag = [&](float from) {
        stage.press({150, from});
        stage.moveTo({150, from + 30});
        stage.release();
        return std::pair(inner->getOffset().y, box->getOffset().y);
    };
    EXPECT_EQ(drag(60), std::pair(0.0F, 0.0F));
    EXPECT_EQ(drag(110).second, 0);
    EXPECT_GT(inner->getOffset().y, 0);
}

TEST_F(ScrollBoxTest, ItsIndicatorShowsHowMuchAndWhere) {
    static constexpr engine::Color kGold{201, 164, 92, 255};
    // Scans the column 8 points right of the box for the thumb's colour and returns its two ends,
    // counted down from the box's upper edge, which is row 340. With no thumb the scan runs to
    // 640, which gives 300 twice.
    const auto thumb = [this] {
        const engine::Image picture = stage.picture();
        int from = 0;
        while (from < 640 && picture.at(308, from) != kGold) ++from;
        int to = from;
        while (to < 640 && picture.at(308, to) == kGold) ++to;
        return std::pair(from - 340, to - 340);
    };
    EXPECT_EQ(thumb(), std::pair(300, 300));
    box->setVisibleVerticalSlider(true);
    box->setContentSize({200, 400});
    // The thumb's share of the 200 points is box height to content height: 200 of 400 makes it 100
    // long, and offset 100, half of the way, puts it at 50 to 150. For very tall content it stays
    // 24 long, here from 176 to 200; for content shorter than the box it fills the whole length.
    stage.wait(0.5F);
    // The thumb's rim takes three pixels on either end.
    EXPECT_EQ(thumb(), std::pair(3, 97));
    box->setOffset({0, 100});
    stage.wait(0.5F);
    EXPECT_EQ(thumb(), std::pair(53, 147));
    box->setContentSize({200, 40000});
    box->setOffset({0, 39800});
    stage.wait(0.5F);
    EXPECT_EQ(thumb(), std::pair(179, 197));
    for (const float height : {100.0F, 0.0F}) {
        box->setContentSize({200, height});
        stage.wait(0.5F);
        EXPECT_EQ(thumb(), std::pair(3, 197)) << height;
    }
}

TEST_F(ScrollBoxTest, GetsANewSizeAndStartsAfresh) {
    // Sizes are given in units of two points, so 50 becomes 100, and a negative one counts as 0.
    // The old children are removed, and a null box must be accepted without effect.
    setSCrollBoxWithWidthHeight(box, 50, -20);
    EXPECT_EQ(box->getWidth(), 100U);
    EXPECT_EQ(box->getHeight(), 0U);
    EXPECT_EQ(box->getChildren(), nullptr);
    EXPECT_FALSE(content->isRunning());
    setSCrollBoxWithWidthHeight(nullptr, 50, 50);
}

}  // namespace
