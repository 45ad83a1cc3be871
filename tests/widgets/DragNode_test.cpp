/*
 * Checks a node that is picked up by a long press, follows the finger in the scene's UI layer and
 * returns to its old parent when dropped. The fixture nests a slot in a bag and has a listener
 * record the start and the drop place of each drag. isAtHome() compares everything a drag changes
 * or must restore. The tests then disturb the drag with paging lists, second fingers, removed
 * parents and lost touches, and often finish with an ordinary drag to show that no state was left
 * behind.
 */
#include "VLDragNode.h"

#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLPageScrollBox.h"
#include "VLTable.h"
#include "VLTableCell.h"
#include "engine/Director.h"
#include "support/Stage.h"

#include <functional>

namespace {

using engine::Point;
using VLEngine::VLBaseScene;
using VLEngine::VLButton;
using VLEngine::VLDragNode;
using VLEngine::VLNode;

class Listener : public engine::Object, public VLEngine::VLDragNodeDelegate {
public:
    void onNodeBeginDrag(VLDragNode* node) override { ++begun; }
    void onNodeEndDrag(VLDragNode* node, const Point& place) override { drops.push_back(place); }

    int begun = 0;
    // Each drop adds one place, so a test sees both how many drops were reported and where.
    std::vector<Point> drops;
};

// A slot of 100 by 60 at (40, 30) in a bag at (100, 100).
class DragNodeTest : public testing::Test {
protected:
    DragNodeTest() {
        stage.show(VLBaseScene::scene());
        bag->setPosition(100, 100);
        bag->addChild(slot, 3, 7);
        slot->setContentSize({100, 60});
        slot->setPosition(40, 30);
        slot->setDragEnabled(true);
        slot->setDelegate(listener);
        ui()->addChild(bag);
        stage.wait(0.1F);
    }

    static VLNode* ui() { return VLBaseScene::getRunningScene()->getUINode(); }
    // Parent, position, tag, order and scale must all be back; a node added again with default
    // values would fail on tag 7 or order 3.
    bool isAtHome() const {
        return slot->getParent() == bag && slot->getPosition() == Point(40, 30) && slot->getTag() == 7 &&
               slot->getZOrder() == 3 && slot->getScaleX() == 1;
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    engine::Ref<VLNode> bag = VLNode::node();
    // Bag and slot are held by Refs because tests take them off the stage and put them back later.
    engine::Ref<VLDragNode> slot = VLDragNode::node();
    // The slot's centre on the stage: 100 + 40 + 50 = 190 across and 100 + 30 + 30 = 160 up.
    const Point middle{190, 160};
};

TEST_F(DragNodeTest, IsCarriedOverTheWholeScreenAndGoesHome) {
    stage.press(middle);
    // After 0.4 s the press is still too short, after 0.8 s the drag has begun. Tests that need a
    // carried slot wait at least 0.6 s.
    stage.wait(0.4F);
    EXPECT_EQ(listener->begun, 0);
    stage.wait(0.4F);
    EXPECT_EQ(listener->begun, 1);
    EXPECT_EQ(slot->getParent(), ui());
    // The carried node's position is the finger's plus (-60, -20). A finger at (490, 360) thus
    // gives (430, 340), the place that the drop reports below.
    EXPECT_EQ(slot->getPosition(), Point(130, 140));
    EXPECT_EQ(slot->getScaleX(), 1.5F);

    stage.moveTo(middle + Point{30, -20});
    stage.moveTo(middle + Point{300, 200});
    EXPECT_EQ(slot->getPosition(), Point(430, 340));
    stage.release();
    EXPECT_EQ(listener->drops, std::vector({Point(430, 340)}));
    EXPECT_TRUE(isAtHome());
}

TEST_F(DragNodeTest, StaysWhereItIs) {
    // The cases share one slot, so their settings add up. The valid area set by the second case
    // ends at x = 190, which shuts out a press at the middle. Later cases therefore press 10
    // further left, at 180, so that only their own obstacle can stop the drag.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"released soon",
         [this] {
             stage.press(middle);
             stage.wait(0.3F);
             stage.release();
         }},
        {"pressed outside the valid place",
         [this] {
             slot->SetvalidWordRect({0, 0}, {190, 640});
             stage.press(middle);
         }},
        {"its bag moves under the finger",
         [this] {
             stage.press(middle - Point{10, 0});
             stage.wait(0.2F);
             // The bag rises by 11 during the press while the finger stays over the slot. The
             // slot's position within the bag does not change, so isAtHome() still holds.
             bag->setPosition(100, 111);
         }},
        {"not to be dragged",
         [this] {
             slot->setDragEnabled(false);
             stage.press(middle - Point{10, 0});
         }},
    };
    for (const auto& [what, act] : cases) {
        SCOPED_TRACE(what);
        act();
        stage.wait(1);
        EXPECT_EQ(listener->begun, 0);
        EXPECT_TRUE(isAtHome());
        // Ends the touch that three of the cases leave down, at a place far from the slot.
        stage.press({900, 600});
        stage.release();
    }
}

TEST_F(DragNodeTest, ATremblingFingerPicksItUpFromAListOfPages) {
    constexpr unsigned kPageSize = 200;
    for (const bool isRow : {true, false}) {
        SCOPED_TRACE(isRow ? "pages side by side" : "pages one below the other");
        auto* pages = VLEngine::VLPageScrollBox::boxWithWidthHeight(kPageSize, kPageSize);
        pages->setScrollHorizontal(isRow);
        pages->setScrollVertical(!isRow);
        // Read while the bag is still in its old parent. The box takes over the bag's place and
        // the bag then sits at its origin, so the slot stays under the same point of the stage.
        pages->setPosition(bag->toWorld({}));
        pages->setContentSize({3 * kPageSize, 3 * kPageSize});
        ui()->addChild(pages);
        bag->removeFromParentAndCleanup(true);
        bag->setPosition(0, 0);
        pages->addChild(bag);
        stage.wait(0.1F);

        // Both directions are tried, since a list can scroll either way under the finger.
        for (const Point direction : {Point{1, 1}, {-1, -1}}) {
            stage.press(middle);
            for (int frame = 0; frame < 40; ++frame)
                stage.moveTo(middle + direction * static_cast<float>(2 + frame % 4));
            // The trembling stays 2 to 5 units off the middle on each axis. This jump must then
            // give the same drop as a steady finger, (430, 340).
            stage.moveTo(middle + Point{300, 200});
            stage.release();
            EXPECT_EQ(std::exchange(listener->drops, {}), std::vector({Point(430, 340)}));
            // Gives the list time to settle before its place is checked.
            stage.wait(0.5F);
            EXPECT_TRUE(isAtHome());
            EXPECT_EQ(slot->toWorld({}), Point(140, 130)) << "the list is back at its page";
        }
    }
}

TEST_F(DragNodeTest, ASecondFingerDisturbsNothing) {
    auto* button = VLButton::button();
    button->setContentSize({100, 50});
    button->setPosition(600, 100);
    ui()->addChild(button);
    stage.press(middle);
    stage.wait(0.6F);

    constexpr int kOtherFinger = 1;
    // Presses the middle of the button, which spans 600 to 700 by 100 to 150. Lifting this finger
    // must not drop the slot.
    stage.press({650, 125}, kOtherFinger);
    stage.release(kOtherFinger);
    EXPECT_EQ(listener->drops.size(), 0U);
    stage.moveTo(middle + Point{50, 50});
    stage.release();
    // The finger is at (240, 210), and the usual offset of (-60, -20) gives (180, 190).
    EXPECT_EQ(listener->drops, std::vector({Point(180, 190)}));
}

// Each leaves the panels ready for the next drag.
TEST_F(DragNodeTest, SurvivesWhatHappensMeanwhile) {
    // The number is how long the finger rests before the disturbance: at 0.2 s the slot is merely
    // pressed, at 0.6 s it is being carried.
    const std::tuple<const char*, float, std::function<void()>> cases[] = {
        {"taken away while pressed", 0.2F, [this] { slot->removeFromParentAndCleanup(true); }},
        {"its bag is closed while it is carried", 0.6F, [this] { bag->removeFromParentAndCleanup(true); }},
        {"everything is closed while it is carried", 0.6F, [] { ui()->removeAllChildrenWithCleanup(true); }},
        {"may no longer be dragged", 0.6F, [this] { slot->setDragEnabled(false); }},
        {"touches were off when the finger left", 0.6F,
         [this] {
             // With touches off the release goes unheard, so the drag has to cope with a finger
             // that vanished. The next press comes from elsewhere.
             engine::director()->touches().setTouchesOn(false);
             stage.release();
             engine::director()->touches().setTouchesOn(true);
             stage.press({900, 600});
         }},
    };
    for (const auto& [what, seconds, act] : cases) {
        SCOPED_TRACE(what);
        stage.press(middle);
        stage.wait(seconds);
        act();
        stage.wait(0.1F);
        stage.release();

        // Rebuilds what the case took apart, with the original order and tag, and leaves alone
        // what is already in place.
        if (slot->getParent() != bag) bag->addChild(slot, 3, 7);
        if (!bag->getParent()) ui()->addChild(bag);
        slot->setDragEnabled(true);
        stage.wait(0.1F);
        EXPECT_TRUE(isAtHome());
        // Some cases may have reported a drop; clearing the list makes the next check speak for
        // the fresh drag alone.
        listener->drops.clear();
        stage.press(middle);
        stage.wait(0.6F);
        stage.release();
        EXPECT_EQ(listener->drops, std::vector({Point(130, 140)}));
    }
}

TEST_F(DragNodeTest, DoesNotComeBackWhenItIsTakenFromTheFinger) {
    const engine::Ref<VLNode> otherBag = VLNode::node();
    ui()->addChild(otherBag);
    const std::pair<VLNode*, std::function<void()>> cases[] = {
        {nullptr, [this] { slot->removeFromParentAndCleanup(true); }},
        {otherBag, [&] { otherBag->addChild(slot); }},
    };
    for (const auto& [parent, take] : cases) {
        // Puts the slot back for each round, as the round before left it elsewhere.
        bag->addChild(slot, 3, 7);
        stage.press(middle);
        stage.wait(0.8F);
        take();
        stage.release();
        EXPECT_EQ(slot->getParent(), parent);
        // An empty bag shows that neither the slot nor anything standing in for it was left there.
        EXPECT_EQ(bag->getChildren()->count(), 0);
        EXPECT_EQ(slot->getScaleX(), 1);
    }
    // Confirms that both rounds really carried the slot; otherwise the checks above would prove
    // nothing about a drag.
    EXPECT_EQ(listener->begun, 2);
}

TEST_F(DragNodeTest, ACarriedCellStillBelongsToItsTable) {
    auto* table = VLEngine::VLTable::table();
    table->setNumberOfRows(1);
    table->setNumberOfColumns(1);
    table->setHeightForRow(50, 0);
    table->setWidthForColumn(50, 0);
    table->reflashData();
    ui()->addChild(table);
    VLEngine::VLTableCell* cell = table->cellForRowAndColumn(0, 0);
    cell->setDragEnabled(true);
    stage.press({25, 25});
    stage.wait(0.6F);
    // Stops the test unless the cell has left the table for the UI layer, because the look-up
    // below matters just in that state.
    ASSERT_EQ(cell->getParent(), ui());
    EXPECT_EQ(table->cellForRowAndColumn(0, 0), cell);
}

TEST_F(DragNodeTest, ItsFrameGrowsWithIt) {
    slot->setFrameType(VLEngine::EnumFrameTypeRound);
    // The slot begins at x = 140 on the stage, so this point lies 3 inside its left edge at mid
    // height.
    const auto shown = [this] { return stage.colorAt({143, 160}); };  // in the left edge
    EXPECT_EQ(shown(), engine::Color(0, 0, 0));
    // A type alone draws nothing; the frame appears once it is made visible, and must still be
    // there after the changes of type below.
    slot->setFrameVisibled(true);
    slot->setFrameType(VLEngine::EnumFrameTypeNone);
    slot->setFrameType(200);
    stage.wait(0.1F);
    EXPECT_NE(shown(), engine::Color(0, 0, 0));
    slot->setContentSize({300, 200});
    stage.wait(0.1F);
    // At 300 wide the slot ends at x = 440, so this point lies 4 inside the new right edge, where
    // the old frame could not reach.
    EXPECT_NE(stage.colorAt({436, 300}), engine::Color(0, 0, 0));
}

}  // namespace
