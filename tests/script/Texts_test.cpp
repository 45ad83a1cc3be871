/*
 * Calls the text helpers that scripts use: searching, cutting and wrapping strings, laying out
 * marked-up texts in widgets, and looking up icons, paths and colors. Tests that build widgets
 * create a Stage first, and the checks are made inside Lua, where a failed assert carries the
 * error out.
 */
#include "support/ScriptTest.h"
#include "support/Stage.h"

namespace {

class TextScripts : public test::ScriptTest {};

TEST_F(TextScripts, CutAndWrap) {
    // Positions count bytes, so the second Chinese character starts at 3 in UTF-8. Wrapping counts
    // characters instead and leaves out the marker *2, which it repeats after each break. The
    // wrapped text is also left in the mailbox.
    run(R"(
        assert(strIndexOf('李明', '明') == 3 and strIndexOf(nil, 'a') == -1)
        assert(cutDownText(2, 'abc'):value() == 'ab')
        assert(getStringLine('*2一二三', 2) == '*2一二_*2三')
        assert(LuaReCall:getSingleton():getszText() == '*2一二_*2三')
        assert(removeLegitimacyStr('*李明'):value() == '李明' and not checkCharIsLegitimacy('*'))
        assert(getMD5('abc'):value() == '900150983cd24fb0d6963f7d28e17f72')
        assert(VLMD5_getFileMd5('missing') == '')
        assert(_LTParser('no such key') == 'no such key'))");
}

TEST_F(TextScripts, LayOutMarkedUpTexts) {
    const test::Stage stage;
    // The first text and two added lines make three, whether a line is added through the box or
    // its text control. The link is what stands between the plus sign and the first bar. Purging
    // the parser clears that link, yet the script's old variable still works. Two markers give the
    // row two children, and two columns put both parts of '一_二' into the height of one row.
    run(R"(
        local parser = TextParser:getSingleton()
        local box = VLTextBox:boxWithWidthHeight(200, 100)
        parser:setText(box, '官网+官网http://a|11|4|21|7')
        parser:addLine(box, '*3绿')
        parser:addLine(box:getTextControl(), '*4青')
        assert(box:getLineCount() == 3)
        assert(parser:getStrLink():value() == '官网http://a')
        assert(parser:beforeSpecificSymbol('*3绿'):value() == '*3' and parser:afterSpecificSymbol(nil):value() == '')
        TextParser:purgeSingleton()
        assert(parser:getStrLink():value() == '')

        local row = VLDragNode:node()
        parser:ParserForNode(row, '*3绿*4青')
        assert(row:getChildren():count() == 2)
        assert(getItemTextNode(nil) == nil)
        local lines = getItemTextNode('一_二')
        lines:setColumns(2)
        assert(lines:getContentSize().height == row:getContentSize().height)

        local form = VLForm:formWithRowAndCol()
        form:setText('字', 0, 0)
        assert(form:getText(0, 0) == '字' and form:getText(0, 1) == nil)
        assert(VerbatimDisplay:newVerbatimDisplay(100, 50, '', 20):stopVerbatim()))");
}

TEST_F(TextScripts, KnowIconsAndColors) {
    const test::Stage stage;
    // The icon functions return two values, the part of the picture to draw and the number of its
    // sheet. A path that cannot be found gives nil.
    run(R"(
        local part, sheet = getItemTypeImage(5, 9)
        assert(part.size.width == 42 and sheet == 9)
        part, sheet = getSkillTypeImage(1203, 0)
        assert(part.origin.x == 84 and sheet == 5121616)
        assert(getRealUIResourcePath('common/srv.ini'):value():find('srv.ini'))
        assert(getRealUIResourcePath('no.png') == nil)
        local orange = colorOrange()
        assert(orange.r == 255 and orange.g == 132 and orange.b == 0 and orange.a == 123))");
}

}  // namespace
