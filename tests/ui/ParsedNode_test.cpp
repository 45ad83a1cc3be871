/*
 * Checks how marked-up text becomes a node with one child per line, and how those lines are laid
 * out. Lines are separated by underscores and tagged from 0 in reading order, which is how the
 * tests find them. Columns and cell sizes may be changed after parsing, and the node then arranges
 * its lines and its own size anew. The last test looks at the runs of a single line before nodes
 * are made of them.
 */
#include "UI/ParsedNode.h"

#include "DesignUnits.h"
#include "VLDragNode.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

namespace {

using engine::Point;
using engine::Size;
using testing::ElementsAre;

// Asks for the tags 0, 1, 2 and so on, with the number of places found as the next tag, and stops
// at the first gap.
std::vector<Point> placesOf(ParsedNode& node) {
    std::vector<Point> places;
    while (auto* line = node.getChildByTag(static_cast<int>(places.size())))
        places.push_back(line->getPosition());
    return places;
}

TEST(ParsedNode, LinesFillTheRowsOfAGrid) {
    const test::Stage stage;
    const Point scale = uiScale();
    const float line = 14 * scale.y;
    // Five lines: the fourth is empty, between two underscores, and still takes up its place.
    ParsedNode* node = getItemTextNode("一_二二二_三__五");
    const float widest = node->getChildByTag(1)->getContentSize().width;
    EXPECT_EQ(node->getContentSize(), (Size{widest, 5 * line}));

    node->setColumns(2);
    EXPECT_EQ(node->getContentSize(), (Size{2 * widest, 3 * line}));
    // Five lines in two columns need three rows. Heights count from the bottom and a line hangs
    // from the top of its row, so the first row is at 3 lines and the last at 1.
    EXPECT_THAT(placesOf(*node), ElementsAre(Point{0, 3 * line}, Point{widest, 3 * line}, Point{0, 2 * line},
                                             Point{widest, 2 * line}, Point{0, line}));

    node->setPerWidthAndHeight(100, 25);
    const Point cell{100 * scale.x, 25 * scale.y};
    EXPECT_EQ(node->getContentSize(), (Size{2 * cell.x, 3 * cell.y}));
    EXPECT_EQ(placesOf(*node)[4], (Point{0, cell.y}));

    // No columns is treated as one column.
    node->setColumns(0);
    EXPECT_EQ(node->getContentSize(), (Size{cell.x, 5 * cell.y}));
    EXPECT_EQ(getItemTextNode(nullptr), nullptr);
    EXPECT_EQ(getItemTextNode("")->getContentSize(), Size{});
}

TEST(ParsedNode, FramesWidenLinesButNeverCutThem) {
    const test::Stage stage;
    const float wide = getItemTextNode("这一行比格子宽得多")->getContentSize().width;
    ParsedNode* node = ParsedNode::getSingleNode();
    node->setPerWidthAndHeight(30, 20);
    node->parser("一_这一行比格子宽得多", ParsedNode::kFrames, 12);
    const float cell = 30 * uiScale().x;
    // The test means something just when the long line is wider than a cell, so this is checked
    // first.
    ASSERT_GT(wide, cell);
    auto* narrow = static_cast<VLEngine::VLDragNode*>(node->getChildByTag(0));
    EXPECT_TRUE(narrow->getFrameVisibled());
    EXPECT_FALSE(narrow->getDragEnabled());
    EXPECT_EQ(narrow->getContentSize().width, cell);
    EXPECT_EQ(node->getChildByTag(1)->getContentSize().width, wide);

    node->removeChildByTag(1, true);
    // A cell width of 0 asks for the widest line. That is now the short one, which was widened to
    // a cell before.
    node->setPerWidthAndHeight(0, 20);
    EXPECT_EQ(node->getContentSize(), (Size{cell, 20 * uiScale().y})) << "a removed line no longer counts";
}

TEST(ParsedNode, ReadsSingleLinesWithIcons) {
    const test::Stage stage;
    struct Case {
        const char* text;
        const char* runs;
    };
    // A mark is followed by a text even if that is empty, hence the '' entries. A star without a
    // digit means colour 0, and an icon that is not closed is dropped.
    const Case cases[] = {
        {"剑", "剑"},
        {"#(1001)剑*2红", "item1001 剑 color2 红"},
        {"a*3*4b#(7)#(8)", "a color3 '' color4 b item7 '' item8 ''"},
        {"a#(7", "a"},
        {"*红*", "color0 红 color0 ''"},
    };
    for (const auto& [text, runs] : cases) {
        std::string described;
        for (const ItemData& run : ParsedNode::getLineTextParser(text)) {
            if (!described.empty()) described += ' ';
            if (run.kind == ItemData::kItem) described += "item" + std::to_string(run.value);
            if (run.kind == ItemData::kColor) described += "color" + std::to_string(run.value);
            if (run.kind != ItemData::kText) continue;
            described += run.text.isEmpty() ? "''" : run.text.str();
            // Start and length point into the text as it was written, marks included.
            EXPECT_EQ(VLEngine::VLString(text).substr(run.start, run.length), run.text);
        }
        EXPECT_EQ(described, runs) << text;
    }
    EXPECT_EQ(ParsedNode::getLineNode(""), nullptr);
    EXPECT_EQ(ParsedNode::getLineNode("#(1001)剑*2红")->getChildren()->count(), 3);
}

}  // namespace
