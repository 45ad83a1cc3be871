/*
 * Checks the conversion between design units and the display, first over a table of displays and
 * then in both directions on the default stage. Window size and content scale together determine
 * the factors, so each row sets both before asking for any value.
 */
#include "DesignUnits.h"

#include "VLNode.h"
#include "engine/Director.h"
#include "support/Stage.h"

namespace {

using engine::Point;
using engine::Rect;

TEST(DesignUnits, FollowTheDisplay) {
    struct Display {
        engine::Size window;  // points
        float contentScale;
        int device;
        float uiScale;
        float pixelsForTen;
        float cell;
        Point specialScale;
    };
    // The first two rows both have 1280 by 720 pixels, but the second reaches them with 640 by 360
    // points at a content scale of 2. Its UI scale is therefore 1 instead of 2, while ten units
    // still make 20 pixels. The special scale divides points by 960 by 640, as in 1136 / 960,
    // except on the last two displays, where it stays 1.
    const Display displays[] = {
        {{1280, 720}, 1, 0, 2, 20, 40, {1280 / 960.F, 720 / 640.F}},
        {{640, 360}, 2, 0, 1, 20, 20, {640 / 960.F, 360 / 640.F}},
        {{1136, 640}, 1, 0, 2, 20, 40, {1136 / 960.F, 1}},
        {{568, 320}, 2, 0, 1, 20, 20, {1, 1}},
        {{480, 320}, 1, 6, 1, 10, 40, {1, 1}},
    };
    for (const Display& display : displays) {
        SCOPED_TRACE(testing::Message() << display.window.width << " x" << display.contentScale);
        const test::Stage stage(display.window);
        engine::director()->setContentScaleFactor(display.contentScale);
        EXPECT_EQ(currentDeviceType(), display.device);
        EXPECT_EQ(uiScale(), Point(display.uiScale, display.uiScale));
        EXPECT_EQ(getRealValue(10.F), display.pixelsForTen);
        EXPECT_EQ(getCellSize(), engine::Size(display.cell, display.cell));
        // The answer follows the content scale alone here, not the platform the test runs on.
        EXPECT_EQ(isAndroid(), display.contentScale != 2);
        EXPECT_EQ(Point(getSpecialScaleX(), getSpecialScaleY()), display.specialScale);
    }
}

TEST(DesignUnits, ConvertBothWays) {
    const test::Stage stage;
    // The figures below rely on a UI scale of 2, so the test stops here if it differs.
    ASSERT_EQ(uiScale(), Point(2, 2));
    EXPECT_EQ(setRealRect({1, 2, 3, 4}), Rect(2, 4, 6, 8));
    EXPECT_EQ(getRealRect({2, 4, 6, 8}), Rect(1, 2, 3, 4));
    // Goes the other way from setRealRect(): it halves where that one doubles.
    EXPECT_EQ(setRealRectForItem({10, 20, 30, 40}), Rect(5, 10, 15, 20));
    EXPECT_EQ(getRealPos({100, 50}), Point(40.5F, 20.5F));

    auto* node = VLEngine::VLNode::node();
    setNodePostion(node, {10, 20});
    EXPECT_EQ(node->getPosition(), Point(20, 40));
    EXPECT_EQ(getNodePostion(node), Point(10, 20));
    // A null node gives the origin.
    EXPECT_EQ(getNodePostion(nullptr), Point());
}

}  // namespace
