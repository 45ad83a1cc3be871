/*
 * Checks widgets that show content page by page: the scroll box that snaps to pages, the box of
 * tables, the table with its cells, the tabbed pages and the hint that marks the current page.
 * Drags on the stage move the box, which settles on a page and tells the listener; the hint reads
 * its page from the box it is bound to. The listener gathers all events in one string, so their
 * order is tested as well. Offsets and pixels are read after a wait, when the movement is over.
 */
#include "VLButton.h"
#include "VLLabel.h"
#include "VLMultiPage.h"
#include "VLPageHint.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLTableCell.h"
#include "support/Stage.h"

#include <fmt/format.h>

#include <string>

namespace {

using engine::Point;
using namespace VLEngine;

// The dot of the current page must have exactly this colour; the other dots need only differ from
// it.
constexpr engine::Color kCurrentDot{240, 220, 164};

class Listener : public engine::Object, public VLPageScrollBoxDelegate, public VLMultiPageDelegate {
public:
    void onPageScrollBoxScrollToPrevious(VLPageScrollBox* box) override { events += "back "; }
    void onPageScrollBoxScrollToNext(VLPageScrollBox* box) override { events += "on "; }
    void onPageScrollBoxScrollToNotice(VLPageScrollBox* box, int page) override {
        events += fmt::format("notice {} ", page);
    }
    void onPageSelected(VLMultiPage* pages, int index) override { events += fmt::format("page {} ", index); }
    std::string takeEvents() { return std::exchange(events, {}); }

    std::string events;
};

// Five pages of 100 by 100 side by side at (100, 100).
class PageScrollBoxTest : public testing::Test {
protected:
    // Content of 500 in a view of 100 gives offsets from 0 to 400, and page i rests at 100 * i.
    PageScrollBoxTest() {
        box->setPosition(100, 100);
        box->setScrollVertical(false);
        box->setDelegate(listener);
        for (int i = 0; i < 5; ++i) {
            auto* page = VLNode::node();
            page->setContentSize({100, 100});
            page->setPosition(100 * static_cast<float>(i), 0);
            box->addChild(page);
        }
        box->setContentSize({500, 100});
        stage.show(box);
    }

    // Starts at a page, pulls the content until it is at an offset, and lets go.
    float pull(float from, float offset) {
        // The content moves against the offset: to get from 100 to 130 the finger goes from x 150
        // to 120. It also rises by 30, which must leave y at 0 because vertical scrolling is off.
        box->setOffset({from, 0});
        stage.wait(0.5F);
        stage.drag({150, 150}, {150 + from - offset, 180});
        stage.wait(0.5F);
        EXPECT_EQ(box->getOffset().y, 0);
        return box->getOffset().x;
    }

    // Forty points to the left are enough to turn one page of 100, and the wait lets the turn
    // finish.
    void goOn() {
        stage.drag({150, 150}, {110, 150});
        stage.wait(0.5F);
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    engine::Ref<VLPageScrollBox> box = VLPageScrollBox::boxWithWidthHeight(100, 100);
};

TEST_F(PageScrollBoxTest, ComesToRestAtThePageThatThePlayerPullsTo) {
    struct Pull {
        float from;
        float released;
        float rest;
        const char* events;
    };
    // A pull of 30 turns the page, one of 25.9 does not. Past either end the box comes back
    // without an event, from -30 to 0 and from 440 to 400.
    for (const Pull& each : {Pull{100, 130, 200, "on "},
                             {100, 120, 100, ""},
                             {100, 125.9F, 100, ""},
                             {200, 180, 200, ""},
                             {200, 150, 100, "back "},
                             {0, -30, 0, ""},
                             {400, 440, 400, ""},
                             {100, 100, 100, ""}}) {
        EXPECT_EQ(pull(each.from, each.released), each.rest) << each.released;
        EXPECT_EQ(listener->takeEvents(), each.events) << each.released;
    }
    // Both are the last page, which ends three points beyond the others.
    box->setContentSize({503, 100});
    // The content now ends at offset 403, so 400 and 403 are both resting places of page index 4,
    // and moving between them reports nothing.
    EXPECT_EQ(pull(400, 440), 403);
    EXPECT_EQ(pull(403, 395), 400);
    EXPECT_EQ(listener->takeEvents(), "");

    // Without a page size there is no snapping: the box stays at 130 and the index reads 0.
    box->setPageSize({0, 0});
    EXPECT_EQ(pull(100, 130), 130);
    EXPECT_EQ(box->getPageIndex(), 0);
}

TEST_F(PageScrollBoxTest, ATapLetsAPageGoOnTurning) {
    goOn();
    stage.drag({150, 150}, {190, 150});
    // There is no wait before this tap, so it meets the page while it turns back. The turn must
    // finish and must not be reported twice.
    stage.tap(Point{150, 150});
    stage.wait(0.5F);
    EXPECT_EQ(box->getOffset().x, 0);
    EXPECT_EQ(listener->takeEvents(), "on back ");
}

TEST_F(PageScrollBoxTest, TapsOnItsButtonsDoNotShiftThePage) {
    auto* button = VLButton::button();
    button->setContentSize({100, 100});
    box->getChildren()->at<VLNode>(1)->addChild(button);
    // A press that moves four points is still a tap, and the box has to end where it was.
    const auto offsetAfterATap = [this] {
        stage.drag({150, 150}, {146, 150});
        stage.wait(1);  // until the timer of this press has run out
        return box->getOffset().x;
    };
    box->setOffset({100, 0});
    stage.wait(0.5F);
    EXPECT_EQ(offsetAfterATap(), 100);
    // Content of 220 ends at offset 120, which is no multiple of the page size, and the tap must
    // not snap the box to 100. The finger is at 120 + 50 = 170 in the content, still on the
    // button, which covers 100 to 200.
    box->setContentSize({220, 100});
    box->setOffset({120, 0});
    stage.wait(0.5F);
    EXPECT_EQ(offsetAfterATap(), 120) << "the last page is smaller";
    box->setContentSize({500, 100});

    struct Feature : engine::Object {
        explicit Feature(VLPageScrollBox* pages) : box(pages) {}
        void turnThePage() { box->setOffset({200, 0}); }
        VLPageScrollBox* box;
    };
    Feature feature(box);
    button->setSelectorOnButtonClicked({&feature, &Feature::turnThePage});
    // The click itself moves the box to 200, and what the box does after the press must not undo
    // that.
    EXPECT_EQ(offsetAfterATap(), 200);
}

TEST_F(PageScrollBoxTest, KnowsWhatThePlayerHasSeen) {
    // The first page counts as seen from the start, while an index beyond the five pages counts as
    // unseen.
    EXPECT_FALSE(box->isPageFirstTimeSelected(0));
    EXPECT_TRUE(box->isPageFirstTimeSelected(9));
    goOn();
    goOn();
    EXPECT_EQ(box->getPageIndex(), 2);
    EXPECT_FALSE(box->isPageFirstTimeSelected(1));
    EXPECT_FALSE(box->isPageFirstTimeSelected(2));
    EXPECT_TRUE(box->isPageFirstTimeSelected(3));
    box->canclePageSelectedFlag(2);
    EXPECT_TRUE(box->isPageFirstTimeSelected(2));

    // The flags move with their pages. Old pages 0 and 1 are seen and 2 is cancelled, so once page
    // 0 goes, index 0 is seen and index 1 is not. If the foreign node shifted them too, index 0
    // would be unseen.
    box->removeChild(VLNode::node(), true);
    box->removeChild(box->getChildren()->at<VLNode>(0), true);
    EXPECT_FALSE(box->isPageFirstTimeSelected(0));
    EXPECT_TRUE(box->isPageFirstTimeSelected(1));
}

// The notice for page 2 comes before the "on" that reports the turn to it. Going back and forward
// again brings no second notice.
TEST_F(PageScrollBoxTest, AnnouncesAPageOnceBeforeItIsReached) {
    box->addNoticeIndex(2);
    goOn();
    goOn();
    EXPECT_EQ(listener->takeEvents(), "on notice 2 on ");
    stage.drag({150, 150}, {190, 150});
    goOn();
    EXPECT_EQ(listener->takeEvents(), "back on ");
}

// Each table takes one box width of 100. With the middle one gone, the third moves from x 200 to
// 100 and the content shrinks to 200. An empty box keeps content of its own size.
TEST(TableBox, TablesMoveUpWhenOneGoes) {
    const test::Stage stage;
    const engine::Ref<VLTableBox> box = VLTableBox::boxWithWidthHeight(100, 50);
    const engine::Ref<VLTable> tables[] = {VLTable::table(), VLTable::table(), VLTable::table()};
    for (VLTable* table : tables) box->addTable(table);
    EXPECT_EQ(box->getContentSize(), engine::Size(300, 50));
    box->removeTable(VLTable::table());
    box->removeTableByIndex(1);
    EXPECT_EQ(box->getTableByIndex(0), tables[0]);
    EXPECT_EQ(box->getTableByIndex(1), tables[2]);
    EXPECT_EQ(tables[2]->getPosition(), Point(100, 0));
    EXPECT_EQ(box->getContentSize(), engine::Size(200, 50));
    box->removeTableByIndex(0);
    EXPECT_FALSE(box->isPageFirstTimeSelected(0)) << "the player sees it now";
    box->removeAllTables();
    EXPECT_EQ(box->getContentSize(), engine::Size(100, 50));
}

TEST(Table, LaysOutItsCellsAndKeepsWhatIsInThem) {
    const test::Stage stage;
    const engine::Ref<VLTable> table = VLTable::table();
    // The counts come first, because a size for an index outside them is dropped. Both loops run
    // one step too far to show this: with two rows, the height of row 2 stays 0. The sizes and
    // counts are laid out by reflashData.
    const auto resize = [&table](unsigned rows, unsigned columns) {
        table->setNumberOfRows(rows);
        table->setNumberOfColumns(columns);
        for (unsigned row = 0; row < rows + 1; ++row) table->setHeightForRow(30 + 10 * row, row);
        for (unsigned column = 0; column < columns + 1; ++column)
            table->setWidthForColumn(10 + 10 * column, column);
        table->reflashData();
    };
    resize(2, 3);
    EXPECT_EQ(table->getContentSize(), engine::Size(60, 70));
    // Columns are 10, 20 and 30 wide, rows 30 and 40 high. Cell (1, 2) starts at x 10 + 20 = 30,
    // and as y grows upward the last row lies at 0 and row 0 at 40. Its tag is row * columns +
    // column, 1 * 3 + 2 = 5.
    const engine::Ref<VLTableCell> cell = table->cellForRowAndColumn(1, 2);
    EXPECT_EQ(cell->getContentSize(), engine::Size(30, 40));
    EXPECT_EQ(cell->getPosition(), Point(30, 0));
    EXPECT_EQ(cell->getTag(), 5);
    EXPECT_EQ(table->cellForRowAndColumn(0, 0)->getPosition(), Point(0, 40));
    EXPECT_EQ(table->cellForRowAndColumn(2, 0), nullptr);
    EXPECT_EQ(table->getHeightForRow(2), 0U);

    // A new column count renumbers the cells: (1, 2) goes from 5 to 1 * 4 + 2 = 6. Cell (1, 1) had
    // 4, but a tag set from outside is left alone.
    const engine::Ref<VLTableCell> renamed = table->cellForRowAndColumn(1, 1);
    renamed->setTag(1001);
    resize(3, 4);
    EXPECT_EQ(renamed->getTag(), 1001) << "a script's tag stays";
    EXPECT_EQ(table->cellForRowAndColumn(1, 2), cell);
    EXPECT_EQ(table->getChildByTag(6), cell);
    EXPECT_EQ(cell->boundForTable(), table);
    // Only row 0 is left. The reference keeps the removed cell alive, so the test can see that it
    // no longer names a table.
    resize(1, 4);
    EXPECT_EQ(table->getChildren()->count(), 4);
    EXPECT_EQ(cell->boundForTable(), nullptr);
    // Features that look for panels don't mean tables.
    EXPECT_FALSE(table->isKindOfClass(&VLDragNode::classVLDragNode));
    EXPECT_TRUE(cell->isKindOfClass(&VLDragNode::classVLDragNode));
    EXPECT_EQ(table->getRowsHeight(), 30U);

    // Going through zero rows must not lose the sizes: row 1 is 40 high again and column 2 is 30
    // wide.
    for (const unsigned rows : {0, 2}) {
        table->setNumberOfRows(rows);
        table->reflashData();
    }
    EXPECT_EQ(table->cellForRowAndColumn(1, 2)->getContentSize(), engine::Size(30, 40))
        << "a table that is filled again";
}

// Two rows of 30 and two columns of 50 make 100 by 60, and that stays when one of each goes. Row 0
// therefore remains at y 30, above the empty room.
TEST(Table, RowsAndColumnsThatGoKeepTheirRoomUntilASizeIsSet) {
    const test::Stage stage;
    const engine::Ref<VLTable> table = VLTable::table();
    const auto resize = [&table](unsigned count) {
        table->setNumberOfRows(count);
        table->setNumberOfColumns(count);
        table->reflashData();
    };
    resize(2);
    for (const unsigned index : {0, 1}) {
        table->setHeightForRow(30, index);
        table->setWidthForColumn(50, index);
    }
    for (const unsigned count : {1, 2, 1}) {
        resize(count);
        EXPECT_EQ(table->getContentSize(), engine::Size(100, 60)) << count;
        EXPECT_EQ(table->cellForRowAndColumn(0, 0)->getPosition(), Point(0, 30))
            << "the row stays at the top";
    }
    // A new height gives up the room of the missing row, so the height falls to 20 while the width
    // stays 100 until a width is set. With both back, the size is 40 + 50 by 20 + 30.
    table->setHeightForRow(20, 0);
    resize(1);
    EXPECT_EQ(table->getContentSize(), engine::Size(100, 20));
    table->setWidthForColumn(40, 0);
    resize(2);
    EXPECT_EQ(table->getContentSize(), engine::Size(90, 50)) << "those that come back have their sizes";
}

// Both cells claim row 0, and the one that comes first among the children gets it. The other stays
// a child, and a new cell fills row 1, which makes three.
TEST(Table, OfTwoCellsWithOnePlaceTheFirstHasIt) {
    const test::Stage stage;
    const engine::Ref<VLTable> table = VLTable::table();
    table->setNumberOfRows(2);
    table->setNumberOfColumns(1);
    table->reflashData();
    VLTableCell* first = table->cellForRowAndColumn(0, 0);
    VLTableCell* second = table->cellForRowAndColumn(1, 0);
    second->setRowIndex(0);
    table->reflashData();
    EXPECT_EQ(table->cellForRowAndColumn(0, 0), first);
    EXPECT_NE(table->cellForRowAndColumn(1, 0), second) << "a new one";
    EXPECT_EQ(table->getChildren()->count(), 3);
    // Moves the first cell behind the second in the order of children, so the second now wins the
    // place, without another cell being made.
    table->reorderChild(first, 1);
    table->reflashData();
    EXPECT_EQ(table->cellForRowAndColumn(0, 0), second);
    EXPECT_EQ(table->getChildren()->count(), 3);
}

// The first page is shown without an event. Three tabs of 120 take 360 of the 600 points, from 120
// to 480, so x 300 is the middle of the second tab.
TEST(MultiPage, ATapOnATabShowsItsPage) {
    test::Stage stage;
    const engine::Ref<Listener> listener = engine::make<Listener>();
    const engine::Ref<VLMultiPage> pages = VLMultiPage::pageWithType(EnumMultiPageTypeSmall);
    EXPECT_EQ(pages->selectedPageIndex(), -1);
    pages->setContentSize({600, 400});
    pages->setDelegate(listener);
    for (int i = 0; i < 3; ++i) {
        VLNode* page = VLNode::node();
        page->setTag(10 + i);
        pages->addPage(page);
    }
    stage.show(pages);
    EXPECT_EQ(pages->getCurrentPage()->getTag(), 10);
    EXPECT_EQ(listener->takeEvents(), "");

    // Three tabs of 120, in the middle of the upper edge.
    stage.tap(Point{300, 370});
    EXPECT_EQ(listener->takeEvents(), "page 1 ");
    EXPECT_TRUE(pages->getPageWithIndex(1)->getIsVisible());
    EXPECT_FALSE(pages->getPageWithIndex(0)->getIsVisible());
    EXPECT_FALSE(pages->isPageFirstTimeSelected(1));
    EXPECT_TRUE(pages->isPageFirstTimeSelected(2));

    // An index past the last page leaves the selection as it is.
    pages->selectPageWithIndex(3);
    EXPECT_EQ(pages->selectedPageIndex(), 1);
    EXPECT_EQ(pages->getChildByTag(10), pages->getPageWithIndex(0));
    EXPECT_EQ(pages->getChildByTag(10086), nullptr);  // a tab
}

TEST(MultiPage, LargeTabsStandRightOfTheTitle) {
    const test::Stage stage;
    // Tabs are 150 wide.
    for (const auto& [scale, second] : {std::pair{0.0F, Point(420, 382)}, {0.5F, Point(345, 324)}}) {
        VLMultiPage* pages = VLMultiPage::pageWithType(EnumMultiPageTypeLarge);
        pages->setPageTitleScale(scale);
        for (int i = 0; i < 2; ++i) pages->addPage(VLNode::node());
        pages->setContentSize({900, 400});
        pages->selectPageWithIndex(1);
        const auto* topmost = static_cast<VLNode*>(pages->getChildren()->last());
        EXPECT_EQ(topmost->getTag(), 10087);
        EXPECT_EQ(topmost->getPosition(), second);
    }
}

TEST_F(PageScrollBoxTest, AHintFollowsIt) {
    const engine::Ref<VLPageHint> hint = VLPageHint::hintWithType(EnumPgaeHintTypeHorizontal);
    hint->setContentSize({200, 20});
    hint->setPosition(300, 100);
    hint->setBoundPageScrollBox(box);
    stage.show(hint);
    // Dots of 16 with gaps of 10, in the middle of the hint.
    const auto isCurrent = [this](int page) {
        // Five dots and four gaps take 80 + 40 = 120 of the 200 points, which leaves 40 on each
        // side. Dot 0 starts at 340, so 345 is inside it, and the next dot is 26 further on.
        return stage.colorAt({345 + 26 * static_cast<float>(page), 110}) == kCurrentDot;
    };
    EXPECT_TRUE(isCurrent(0));
    EXPECT_FALSE(isCurrent(1));
    goOn();
    EXPECT_FALSE(isCurrent(0));
    EXPECT_TRUE(isCurrent(1));

    hint->setIsShowByValue(true);
    stage.wait(0.1F);
    // The label is a child only while the hint shows a value; at other times the lookup gives
    // null, so call this only then.
    const auto text = [&hint] {
        return std::string(static_cast<VLLabel*>(hint->getChildByTag(3200))->getText());
    };
    EXPECT_EQ(text(), "2 / 5");
    box->setOffset({400, 0});
    stage.wait(0.1F);
    EXPECT_EQ(text(), "5 / 5");
    // An offset before the first page has no number to show, so the last text stays.
    box->setOffset({-180, 0}, false);
    stage.wait(0.1F);
    EXPECT_EQ(text(), "5 / 5") << "there is no page before the first";

    hint->setContentSize({300, 20});
    EXPECT_EQ(hint->getChildByTag(3200)->getPosition(), Point(150, 0));
    hint->setIsShowByValue(false);
    EXPECT_EQ(hint->getChildByTag(3200), nullptr);
}

TEST_F(PageScrollBoxTest, AHintCanBeAColumn) {
    const engine::Ref<VLPageHint> hint = VLPageHint::hintWithType(EnumPageHintTypeVertical);
    hint->setContentSize({20, 200});
    hint->setPosition(300, 100);
    hint->setBoundPageScrollBox(box);
    stage.show(hint);
    // Dots of 16, with as much between them.
    EXPECT_EQ(stage.colorAt({310, 280}), kCurrentDot);
    // One page on, the lit dot is 16 + 16 = 32 points lower, at 248 instead of 280.
    goOn();
    EXPECT_NE(stage.colorAt({310, 280}), kCurrentDot);
    EXPECT_EQ(stage.colorAt({310, 248}), kCurrentDot);
}

}  // namespace
