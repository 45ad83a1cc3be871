/*
 * Checks the parser that turns marked-up text into labels and icons, for text boxes, rows and
 * tables. Boxes reach it as their parser delegate, while rows are handed to ParserForNode(). The
 * first test compares a whole picture, and the others look at single parts: what the numbers of an
 * icon mean, the web page last seen, and where the children of a row stand. Parser and script
 * engine are shared by the whole program, so tests that set scripts take them away again.
 */
#include "UI/TextParser.h"

#include "Core/LuaReCall.h"
#include "DesignUnits.h"
#include "UI/ParsedNode.h"
#include "UI/TextIcons.h"
#include "UI/VLForm.h"
#include "VLDragNode.h"
#include "VLLabel.h"
#include "VLTextBox.h"
#include "engine/LuaEngine.h"
#include "support/Stage.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstring>

namespace {

using engine::Size;
using VLEngine::VLDragNode;
using VLEngine::VLString;
using VLEngine::VLTextBox;

VLTextBox* parsedBox(unsigned width, unsigned height) {
    auto* box = VLTextBox::boxWithWidthHeightFont(width, height, getDefaultFontName(), getFontSize(12));
    // The parser is set before a caller gives the box its text, so that the marks are read and not
    // shown as they are.
    box->setParserDelegate(TextParser::getSingleton());
    box->setBackgroundColor({40, 30, 40, 255});
    return box;
}

// Box, grid and table stand side by side in one picture, so a change in colours, line breaks,
// icons or cells shows up in a single comparison.
TEST(TextParser, TextsLookRightInBoxesRowsAndTables) {
    test::Stage stage({640, 320});
    VLTextBox* box = parsedBox(300, 300);
    box->setPosition(10, 10);
    box->setText(
        "*3*[世界]|李明+李明+2+：去打怪吗？*#(10003,0)"
        "_*5*[组队]王小明+3+：这里的怪物很强，要小心一点才行。"
        "_*0得到 #(1,1032001,7788,5)*4药水 jgpq*0，送你#(10012)"
        "_*6@(7,12,30,40)点这里*0去村口"
        "_白*1黑*2红*3绿*4青*5橙*6黄*7粉*8蓝*9淡*a灰");
    stage.show(box);

    ParsedNode* attributes =
        getItemTextNode("*3攻击 +120_防御 30_生命*2 500_*4*李明#(3005,1)", ParsedNode::kFrames);
    attributes->setColumns(2);
    attributes->setPerWidthAndHeight(75, 20);
    attributes->setPosition(325, 220);
    stage.show(attributes);

    VLForm* form = VLForm::formWithRowAndCol(2, 2, 60, 20);
    form->setText("*2名字", 0, 0);
    form->setText("等级", 0, 1);
    form->setText("李明", 1, 0);
    form->setText("*399", 1, 1);
    form->setPosition(325, 20);
    stage.show(form);
    stage.wait(0.1F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "marked_up_texts"));
}

// "sheet frame": or just the picture, then what a click gets to know.
std::string describe(const TextIcon& icon) {
    std::string text = icon.picture.str();
    // Pictures lie side by side on a sheet, so the left edge divided by the width gives the index
    // of the picture.
    if (icon.part) text += fmt::format(" {}", icon.part->origin.x / icon.part->size.width);
    if (const auto& link = icon.link)
        text += fmt::format(": id{} a{} b{} kind{} item{} mark{}", link->nId, link->nParam1, link->nParam2,
                            link->nKind, link->nItemFlag, link->nMark);
    return text;
}

TEST(TextIcons, NumbersSayWhatTheyAre) {
    const test::Stage stage;
    struct Case {
        std::vector<VLString> numbers;
        const char* icon;
    };
    // From 10012 a second sheet takes over and counts from 0 again: 10049 is picture 37, and 10050
    // is past the end. A second number can be packed, as in 1032001, which is id 1032 and kind 1.
    // With kind 0 and -1 behind it, id, a and b become -1. The 4000000000 does not fit a signed
    // 32-bit number and must still arrive whole.
    const Case cases[] = {
        {{"10000"}, "img/5861818.png 0"},
        {{"10011", "0"}, "img/5861818.png 11"},
        {{"10012"}, "img/5871818.png 0"},
        {{"10049"}, "img/5871818.png 37"},
        {{"10050"}, "none"},
        {{"10003", "10100"}, "none"},
        {{"20001", "10001"}, "none"},
        {{"20001", "1"}, "item/5662020.png 33"},
        {{"0"}, "item/5662020.png 0: id0 a0 b0 kind0 item1 mark0"},
        {{"4000", "7"}, "item/5662020.png 0: id7 a0 b0 kind7 item1 mark0"},
        {{"12", "1032001", "7788", "5"}, "item/5662020.png 1: id1032 a7788 b5 kind1 item1 mark0"},
        {{"12", "1032000", "-1", "9"}, "item/5662020.png 1: id-1 a-1 b-1 kind0 item1 mark0"},
        {{"30001", "2010003", "7", "8"}, "item/5662020.png 49: id2010 a7 b8 kind3 item0 mark0"},
        {{"50001", "77", "8"}, "item/5662020.png 81: id77 a8 b0 kind0 item0 mark0"},
        {{"60000", "4000000000"}, "item/5662020.png 96: id0 a0 b4000000000 kind0 item0 mark0"},
        {{"60000", "5"}, "item/5662020.png 96"},
        {{"10000001", "42"}, "active/dscz/dsczHB3.png: id42 a0 b0 kind0 item0 mark10000001"},
    };
    for (const auto& [numbers, expected] : cases) {
        const auto icon = textIcon(numbers);
        EXPECT_EQ(icon ? describe(*icon) : "none", expected) << numbers.front().str();
    }
}

TEST(TextIcons, ScriptsSayWhichRedPacketsAreOpen) {
    const test::Stage stage;
    engine::setScripts(engine::LuaEngine::create());
    // The function takes no arguments. The number of the packet, 42, is left in LuaReCall before
    // the call, and the answer 1 selects the open picture instead of dsczHB3.
    engine::scripts()->runText("function ActivityMain_getRedpacketAwardFlagById() return 1 end");
    EXPECT_EQ(textIcon({"10000001", "42"})->picture, "active/dscz/dsczHB4.png");
    EXPECT_EQ(LuaReCall::getSingleton()->getnID(), 42);
    // Later tests expect to run without scripts, for example the closed red packet in the table
    // above.
    engine::setScripts(nullptr);
}

// Scripts end the parser when they leave a page; the boxes that it serves stay.
TEST(TextParser, KeepsTheLastWebPageUntilScriptsForgetIt) {
    const test::Stage stage;
    VLTextBox* box = parsedBox(200, 200);
    // Three links in one text. The second page replaces the first, and the third link, which has
    // no web address, leaves it in place.
    box->setText("官网+官网http://a|11|4|21|7_论坛+论坛http://b|11|4|21|7_剑+剑x|5|4|1003|7");
    EXPECT_EQ(TextParser::getSingleton()->getStrLink(), "论坛http://b");
    TextParser::forgetLink();
    EXPECT_EQ(TextParser::getSingleton()->getStrLink(), "");
    // The same box is used again after the link was forgotten, and a new page must still be noted.
    box->setText("官网+官网http://a|11|4|21|7");
    EXPECT_EQ(TextParser::getSingleton()->getStrLink(), "官网http://a");
}

TEST(TextParser, SplitsAtTheFirstMark) {
    struct Case {
        const char* text;
        const char* before;
        const char* after;
    };
    // A mark is a star and the character after it, and it stays with the first part. In *红色 that
    // character is 红, taken whole although it has several bytes. Without a mark both parts are
    // empty, so the text itself is not returned.
    const Case cases[] = {{"红*3hello*4", "红*3", "hello*4"},
                          {"红*", "红*", ""},
                          {"*红色", "*红", "色"},
                          {"hello", "", ""},
                          {"", "", ""},
                          {nullptr, "", ""}};
    for (const auto& [text, before, after] : cases) {
        EXPECT_EQ(TextParser::beforeSpecificSymbol(text), before);
        EXPECT_EQ(TextParser::afterSpecificSymbol(text), after);
    }
}

TEST(TextParser, RowsGrowToTheRight) {
    const test::Stage stage;
    const float scale = uiScale().x;
    VLDragNode* row = VLDragNode::node();
    TextParser::getSingleton()->ParserForNode(row, "*2红*3*绿色*4青", 12);
    ASSERT_EQ(row->getChildren()->count(), 3);
    // Labels follow each other without a gap, from a margin of 4 on the left. The row ends 6
    // behind the last one, both scaled.
    float end = 4 * scale;
    for (int i = 0; i < 3; ++i) {
        const auto* label = static_cast<VLEngine::VLLabel*>(row->getChildren()->objectAt(i));
        EXPECT_EQ(label->getPosition(), (engine::Point{end, 0}));
        EXPECT_EQ(label->getColor(), richTextColor(2 + i));
        end += label->getContentSize().width;
    }
    EXPECT_EQ(row->getContentSize(), (Size{end + 6 * scale, 14 * scale}));
}

TEST(TextParser, BadgesInRowsLeadToTitles) {
    test::Stage stage;
    engine::setScripts(engine::LuaEngine::create());
    engine::scripts()->runText("function showPlayerTitleWnd() shown = true end");
    VLDragNode* row = VLDragNode::node();
    TextParser::getSingleton()->ParserForNode(row, "李明#(3005,1)#(3005,0)#(3005,2)#(3005)。", 12);
    stage.show(row);
    // Four marks but two badges, so not every second number gives one.
    ASSERT_EQ(row->getChildren()->count(), 4);  // a name, two badges, a full stop

    VLEngine::VLNode* title = row->getChildByTag(1);
    ASSERT_NE(title, nullptr);
    int id = 0;
    // The size is checked before the copy, which would otherwise read past the end. The id is
    // stored as the raw bytes of an int, and copying them avoids reading an int from an address
    // that may not suit it.
    ASSERT_EQ(title->getScriptContent().size(), sizeof id);
    std::memcpy(&id, title->getScriptContent().data(), sizeof id);
    EXPECT_EQ(id, 3005);

    stage.tap(*row->getChildByTag(0));
    // The tap called the script function, which set the global shown. The assertion fails the
    // script, and so the test, if it did not.
    EXPECT_TRUE(engine::scripts()->runText("assert(shown)"));
    engine::setScripts(nullptr);
}

}  // namespace
