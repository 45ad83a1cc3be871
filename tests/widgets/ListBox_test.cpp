/*
 * Drives a list box with touches on a test stage and checks how it stacks items, scrolls, selects
 * and reports to its delegate. Touches enter through the stage, the list calls the listener, and
 * the listener appends a short mark to one string. The tests compare that string and empty it in
 * the same step, so a check sees just the events since the last one. Waits between the steps give
 * the list time to settle before its offset or events are read.
 */
#include "VLListBox.h"

#include "DesignUnits.h"
#include "VLButton.h"
#include "support/Stage.h"

#include <fmt/format.h>

#include <functional>
#include <string>

namespace {

using engine::Point;
using VLEngine::VLListBox;
using VLEngine::VLNode;

// Notes an event before it runs the reaction, so the mark is there even if the reaction removes
// the item or ends the list. The marks are "+index", "-index" and "end", each followed by a space.
class Listener : public engine::Object, public VLEngine::VLListBoxDelegate {
public:
    void onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) override {
        note(fmt::format("+{}", index));
        if (reaction) reaction(item);
    }
    void onListBoxItemUnSelected(VLListBox* list, VLNode* item, unsigned index) override {
        note(fmt::format("-{}", index));
        if (reaction) reaction(item);
    }
    void onListBoxScrollToEnd(VLListBox* list) override { note("end"); }
    void note(const std::string& event) { events += event + " "; }
    std::string takeEvents() { return std::exchange(events, {}); }

    std::string events;
    std::function<void(VLNode*)> reaction;
};

struct Clicks : engine::Object {
    void count() { ++number; }
    int number = 0;
};

// A list of 200 by 100 at (100, 100).
class ListBoxTest : public testing::Test {
protected:
    ListBoxTest() {
        list->setPosition(100, 100);
        list->setDelegate(listener);
        stage.show(list);
    }

    static VLNode* item(float height) {
        auto* node = VLNode::node();
        node->setContentSize({200, height});
        return node;
    }
    // With items 40 high, item 0 covers y 160 to 200 on the stage and item 1 covers 120 to 160.
    // The taps at 180 and 140 further down rely on this.
    void fill(int count) {
        for (int i = 0; i < count; ++i) list->addItem(item(40));
        stage.wait(0.1F);
    }
    // "tag@top height …, extent"
    std::string layout() const {
        std::string text;
        for (const engine::Ref<engine::Object>& object : *list->getItems()) {
            const auto* node = static_cast<VLNode*>(object.get());
            text += fmt::format("{}@{} ", node->getTag(), node->getPosition().y);
        }
        return text + fmt::format("in {}", list->getContentSize().height);
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    engine::Ref<VLListBox> list = VLListBox::boxWithWidthHeight(200, 100);
};

// An item's y is its upper edge, counted down from the view's height of 100. The content keeps
// that height while the items need less: 30 and 40 give 100, but 20, 30, 40 and 60 give 150.
TEST_F(ListBoxTest, StacksItsItems) {
    list->addItem(item(30));
    list->addItem(item(40));
    EXPECT_EQ(layout(), "0@100 1@70 in 100");
    list->insertItemAtIndex(item(20), 0);
    EXPECT_EQ(layout(), "0@100 1@80 2@50 in 100");
    list->addItem(item(60));
    EXPECT_EQ(layout(), "0@100 1@80 2@50 3@10 in 150");
    // A tag that is not the item's own index has to survive the renumbering: 700 stays, while 2
    // and 3 become 1 and 2.
    list->getItems()->at<VLNode>(0)->setTag(700);  // as some features do
    list->removeItemAtIndex(1);
    EXPECT_EQ(layout(), "700@100 1@80 2@40 in 120");
    // An index past the end, a node from elsewhere and null must change nothing.
    list->removeItemAtIndex(5);
    list->removeItem(VLNode::node());
    list->removeItem(nullptr);
    list->insertItemAtIndex(item(1), 9);
    list->removeItem(list->getItems()->at<VLNode>(2));
    EXPECT_EQ(layout(), "700@100 1@80 in 100");  // all in sight again
    list->removeAllItems();
    EXPECT_EQ(layout(), "in 100");
    EXPECT_EQ(VLListBoxInitWithWidthHeight(list, 50, 60), list);
    EXPECT_EQ(list->getHeight(), 120U);
}

TEST_F(ListBoxTest, ATapSelectsAnItem) {
    fill(6);
    const Point second{150, 140};
    stage.tap(Point{150, 180});
    EXPECT_EQ(listener->takeEvents(), "+0 ");
    // Tapping the selected item again is no toggle: it is unselected and selected anew.
    stage.tap(second);
    stage.tap(second);
    EXPECT_EQ(listener->takeEvents(), "-0 +1 -1 +1 ");
    EXPECT_EQ(list->getSelectedItem(), list->getItems()->objectAt(1));

    // Nine points still count as a tap, twelve upward do not. The sideways drag ends at x 350,
    // outside the list, which reaches from 100 to 300.
    stage.drag(second, second + Point{0, 9});
    EXPECT_EQ(listener->takeEvents(), "-1 +1 ");
    stage.drag(second, second + Point{50, 12});
    stage.drag(second, second + Point{200, 0});
    stage.wait(1);
    EXPECT_EQ(listener->takeEvents(), "");
    // An offset of 80 is two items of 40, so the same point now hits item 3 instead of item 1.
    list->setOffset({0, 80});
    stage.wait(0.5F);
    stage.tap(second);
    EXPECT_EQ(listener->takeEvents(), "-1 +3 ");

    // Selecting from code reports the new item but no "-3". An index past the end clears the
    // selection without any event.
    list->setSelectItem(0);
    EXPECT_EQ(listener->takeEvents(), "+0 ");
    list->setSelectItem(6);
    EXPECT_EQ(list->getSelectedItem(), nullptr);
    EXPECT_EQ(listener->takeEvents(), "");
}

TEST_F(ListBoxTest, ATapThatCatchesItOnItsWayBackDoesNotLeaveItThere) {
    fill(6);
    // The first drag pulls the list 80 points past its upper edge. The second touches it before it
    // is back, and it must still return to 0.
    stage.drag({150, 190}, {150, 110});
    stage.drag({150, 110}, {150, 111}, 0);
    stage.wait(1);
    EXPECT_EQ(list->getOffset().y, 0);

    stage.drag({150, 150}, {150, 142});
    stage.wait(1);
    EXPECT_EQ(list->getOffset().y, -8) << "what a tap itself has pulled stays";
}

// The list carries the button along under the finger.
TEST_F(ListBoxTest, ADragThatBeginsOnAButtonOnlyScrolls) {
    Clicks clicks;
    for (int i = 0; i < 10; ++i) {
        auto* button = VLEngine::VLButton::button();
        button->setContentSize({200, 40});
        button->setSelectorOnButtonClicked({&clicks, &Clicks::count});
        list->addItem(button);
    }
    stage.wait(0.1F);
    stage.drag({200, 110}, {200, 150}, 0.4F);
    EXPECT_GE(list->getOffset().y, 40);
    EXPECT_EQ(clicks.number, 0);
    stage.tap(Point{200, 150});
    EXPECT_EQ(clicks.number, 1);

    list->setOffset({});
    stage.wait(0.5F);
    stage.drag({200, 150}, {200, 146});
    stage.wait(0.5F);
    EXPECT_EQ(clicks.number, 2);
    EXPECT_EQ(list->getOffset().y, 0) << "a finger that trembles doesn't pull it off its edge";
}

// Three items make 120 in a view of 100, so the content ends at an offset of 20. A pull of 40
// reports nothing, one of 41 does.
TEST_F(ListBoxTest, AsksForMoreOnceADrag) {
    fill(3);
    struct Pull {
        float way;
        const char* events;
    };
    for (const Pull& pull : {Pull{40, ""}, {41, "end "}, {80, "end "}}) {
        stage.press({150, 110});
        // For 41 points the finger passes 20.5, 41, 36.9 and 41, crossing the limit twice within
        // one press, yet a single "end" is expected.
        for (const float part : {0.5F, 1.0F, 0.9F, 1.0F}) stage.moveTo({150, 110 + pull.way * part});
        stage.release();
        stage.wait(1);
        list->setOffset({});
        stage.wait(0.5F);
        EXPECT_EQ(listener->takeEvents(), pull.events) << pull.way;
    }
}

TEST_F(ListBoxTest, SurvivesWhatItsListenerDoes) {
    const std::pair<const char*, std::function<void(VLNode*)>> reactions[] = {
        {"removes the item", [this](VLNode* node) { list->removeItem(node); }},
        {"empties the list", [this](VLNode*) { list->removeAllItems(); }},
        {"ends the list",
         [this](VLNode*) {
             // One tap can call the reaction twice, for the unselected and for the selected item,
             // so the second call may find no list. The reference taken out of the fixture lives
             // until the statement ends, and so holds the list during its own removal.
             if (list) std::exchange(list, {})->removeFromParentAndCleanup(true);
         }},
    };
    // The case that ends the list has to stay last, as a later round would use an empty reference.
    // The reaction is off while the list is refilled, so it acts on the last tap alone.
    for (const auto& [what, reaction] : reactions) {
        SCOPED_TRACE(what);
        listener->reaction = nullptr;
        list->removeAllItems();
        fill(3);
        stage.tap(Point{150, 180});
        listener->takeEvents();
        listener->reaction = reaction;
        stage.tap(Point{150, 140});
        EXPECT_TRUE(listener->takeEvents().starts_with("-0 "));
    }
}

}  // namespace
