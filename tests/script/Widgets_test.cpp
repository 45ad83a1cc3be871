/*
 * Plays whole features through the Lua interface: windows, forms, lists, pages and chat boxes are
 * built by script, then used with taps, drags and typing on a stage. Scripts register functions
 * made by note, which record their label and arguments, and expect compares the record since the
 * last check, in order. Time has to pass between building and touching, and again before widgets
 * without an owner end. Other tests cover how long widgets, their parts and their functions live.
 */
#include "ScriptGlue.h"
#include "VLActivityIndicator.h"
#include "support/WidgetScriptTest.h"

#include <gmock/gmock.h>

#include <vector>

namespace {

using testing::HasSubstr;

using ScriptWidgets = test::WidgetScriptTest;

// What a feature's script does: it builds a window, opens it, and goes on when the player does something.
TEST_F(ScriptWidgets, OpenAWindowAndHearOfIt) {
    // The button's middle is (250 + 50, 175 + 25) = (300, 200), the middle of the 600 by 400
    // window. As the window opens in the middle of the screen, a tap at (480, 320) hits it.
    run(R"(
        local window = VLWindow:window()
        window:setTag(700)
        window:setContentSize(Size(600, 400))
        window:setTitle('Title', '宋体', 30)
        window:luaSetSelectorOnClose(note 'closed ')

        local button = VLButton:button(EnumBtnType9Atlas)
        button:setContentSize(Size(100, 50))
        button:setPosition(Point(250, 175))
        button:setTitle('ok', '宋体', 30)
        button:luaSetSelectorOnClicked(note 'clicked ')
        window:addChild(button, 1, 5)

        controller = VLWindowController:controllerWithWindow(window)
        controller:luaSetSelectorOnEvent(note 'event ')
        windows = VLBaseScene:getRunningScene():getNavigationController()
        windows:pushWindowController(controller))");
    stage.wait(0.3F);
    stage.tap(Point{480, 320});
    // The event function gets the window's tag and then 0 for opened or 1 for closed. The click
    // reports the button's own tag, 5.
    run(R"(
        expect 'event 700,0; clicked 5'
        assert(windows:getWindowControllerByTag(700) == controller)
        assert(windows:getWindowControllers():objectAt(0) == controller)
        local button = VLTypeCast:castNodeToButton(controller:getWindow():getChildByTag(5))
        assert(button:getPosition().x == 250 and button:getRuntimeClass().className == 'VLButton')
        button:setPosition(button:getPosition())
        windows:popWindowController())");
    stage.wait(0.3F);
    run(R"(
        expect 'event 700,1; closed 700'
        assert(windows:topWindowController() == nil))");
    // The variable still exists in Lua, but the controller ended when its window was popped. Using
    // it must give an error instead of reaching freed memory.
    EXPECT_THAT(errorOf("controller:getTag()"), HasSubstr("invalid 'self'"));
}

TEST_F(ScriptWidgets, AnObjectLivesThroughItsOwnCall) {
    // After the purge only the parent holds the indicator, and showWithText takes it away from
    // that parent. The object must stay alive until the running method has returned.
    run(R"(
        local waiting = VLActivityIndicator:getSingleton()
        ui:addChild(waiting)
        VLActivityIndicator:purgeSingleton()
        waiting:showWithText('leaves its parent, which alone holds it'))");
}

TEST_F(ScriptWidgets, TheWaitingIndicatorTakesPartsOfASecond) {
    run("waiting = VLActivityIndicator:getSingleton() waiting:showEX(0.5)");
    // After 0.4 of the 0.5 seconds it must still be shown, and after 0.6 it must be gone. A
    // duration cut to whole seconds would fail the first check.
    stage.wait(0.4F);
    EXPECT_TRUE(VLActivityIndicator::getSingleton()->getParent());
    stage.wait(0.2F);
    EXPECT_FALSE(VLActivityIndicator::getSingleton()->getParent());
}

// Scripts read and write them after their window has closed.
TEST_F(ScriptWidgets, PlacesSizesAndColorsFollowTheirWidgetAndKeepTheirLastValue) {
    // Each part is fetched before its setter runs and must then show 50, so it follows the widget
    // and is no copy. The last values are noted only after all cases, because a later setter may
    // change a part fetched earlier. Lua allows assigning to existing keys while pairs is walking
    // the table.
    run(R"(
        local edit, pages = VLEdit:edit(), VLPageScrollBox:boxWithWidthHeight(10, 10)
        pages:setContentSize(Size(100, 100))
        parts = {}
        for _, case in ipairs{{edit, 'Position', Point}, {edit, 'AnchorPoint', Point}, {edit, 'ContentSize', Size},
                              {edit, 'BackgroundColor', Color}, {edit, 'BottomColor', Color},
                              {edit, 'FontColor', Color}, {pages, 'Offset', Point}, {pages, 'PageSize', Size},
                              {pages, 'ContentSize', Size}, {VLRole:role(), 'PrestigeOffsetPos', Point}} do
            local widget, name, make = unpack(case)
            local part, field = widget['get' .. name](widget), ({[Point] = 'x', [Size] = 'width', [Color] = 'r'})[make]
            widget['set' .. name](widget, make(50, 50))
            assert(part[field] == 50, name)
            parts[part] = field
        end
        for part, field in pairs(parts) do parts[part] = {field, part[field]} end
        place = edit:getPosition())");
    run("collectgarbage()");  // scripts hold only the parts now
    stage.wait(0.05F);        // nobody showed the widgets
    // With the widgets gone, each part must still have its last value and be writable. The
    // variable place was fetched separately from the edit's position in the table, yet it shows
    // the 60 written there, so both stand for one value.
    run(R"(
        collectgarbage()
        for part, last in pairs(parts) do
            local field, value = unpack(last)
            assert(part[field] == value, tolua.type(part) .. ' ' .. part[field] .. ' ' .. value)
            part[field] = 60
            assert(part[field] == 60)
        end
        ui:setPosition(place)
        assert(ui:getPosition().x == 60))");
}

TEST_F(ScriptWidgets, FunctionsEndWithTheWidgetsThatHoldThem) {
    // Setters are found by name in each widget's metatable, so a new one that begins with lua is
    // covered without a change here. Every setter gets two functions in turn. The weak table holds
    // neither, and the label stored with each tells which widget and setter kept it too long.
    run(R"(
        held = setmetatable({}, {__mode = 'k'})
        for _, widget in ipairs{
            VLButton:button(), VLDragNode:node(), VLWindow:window(), VLEdit:edit(), VLText:text(), VLCheckBox:box(),
            VLWindowController:controllerWithWindow(VLWindow:window()), VLRadioGroup:newVLRadioGroup(),
            VLListBox:boxWithWidthHeight(9, 9), VLPageScrollBox:boxWithWidthHeight(9, 9), VLMultiPage:pageWithType(0),
            VLTextBox:boxWithWidthHeight(9, 9), VerbatimDisplay:newVerbatimDisplay(9, 9, '', 9),
            TipWindow:newWindow(), MessageWindow:windowWithContentType('', WIN_YES), FrameWindow:frameWnd(),
            EditWindow:editWnd(), menuList:newStringList(), DragButton:newDragButton(), ActionNode:newActionNode(),
            CountDownNode:newCountDownNode(), AutoScrollNode:newAutoScrollNode(9, 9), VLWindowPoint:newVLWindowPoint()
        } do
            for name, setter in pairs(getmetatable(widget)) do
                if name:find('^lua') and name ~= 'luaSetSelectorOnInsertChar' then
                    for _, fate in ipairs{' replaced', ' kept'} do
                        local handler = function() end
                        held[handler] = tolua.type(widget) .. ':' .. name .. fate
                        setter(widget, handler)
                    end
                end
            end
        end)");
    // The functions that were replaced must be gone while those in use remain. Checking next(held)
    // first makes sure that the search found setters at all.
    run("collectgarbage(); assert(next(held)); for _, what in pairs(held) do assert(what:find('kept'), what) "
        "end");
    stage.wait(0.1F);  // nobody showed the widgets
    // The widgets have ended by now, so whatever is left is still held by something, and the error
    // names it.
    run("collectgarbage(); for _, what in pairs(held) do error(what) end");
}

// Notes the tag of each node it is called with, in order.
struct Listener : engine::Object {
    void onNode(engine::Node* node) { tags.push_back(node->getTag()); }
    std::vector<int> tags;
};

TEST_F(ScriptWidgets, NativeCallbacksArePassedOn) {
    Listener listener;
    // The cast is needed because a pointer to a member of Listener does not turn into one of its
    // base class by itself.
    auto selector = static_cast<NodeSelector>(&Listener::onNode);
    give("listener", &listener, "Object");
    give("selector", &selector, "NodeSelector");
    run(R"(
        box = MessageWindow:windowWithContentType('去吗？', WIN_YES)
        box:setReturnSelector(listener, selector)
        ui:addChild(box))");
    // A Lua function is no native selector, so print is refused by type.
    EXPECT_THAT(errorOf("box:setReturnSelector(listener, print)"), HasSubstr("'NodeSelector' expected"));
    stage.wait(0.02F);
    // The button lies 80 below the middle of the screen. The listener then receives a node whose
    // tag is 1.
    stage.tap({480, 320 - 80});
    EXPECT_THAT(listener.tags, testing::ElementsAre(1));
}

TEST_F(ScriptWidgets, TitlesAndPicturesFindTheirForm) {
    stage.folder().write("a.png", "no picture");
    // The arguments decide which form of setTitle runs: a text with font and size, with or without
    // a color, or a picture file, alone or with a Rect for a part of it. A missing picture is no
    // error for a button, while imageWithFile gives nil.
    run(R"(
        local button = VLButton:button()
        button:setTitle('text', '宋体', 30, Color(1, 2, 3))
        assert(button:getContentSize().width > 20)
        button:setTitle('missing.png')
        button:setTitle('missing.png', Rect(0, 0, 5, 5))
        assert(VLImage:imageWithFile('missing.png') == nil)
        local label = VLLabel:labelWithStringFont('text', '宋体', 30)
        label:setText('文字')
        assert(label:getText() == '文字' and VLLabel:labelWithStringFont('', '宋体', 30):getContentSize().width == 0)
        VLRuntimeClass.pFirstClass.className = 'renamed'
        assert(VLRuntimeClass.pFirstClass.className == 'renamed'))");
    // No form takes a boolean, so the error names the function.
    EXPECT_THAT(errorOf("VLButton:button():setTitle(true)"), HasSubstr("error in function 'setTitle'"));
}

TEST_F(ScriptWidgets, AFormIsFilledIn) {
    // The function for typed text decides whether the text is taken: 1 refuses it and 0 lets it
    // in. That is why 'x' is reported but does not appear in the content.
    run(R"(
        local function place(node, tag, x, y)
            node:setPosition(x, y)
            ui:addChild(node, 0, tag)
            return node
        end

        name = place(VLEdit:editWithFont('宋体', 30), 1, 100, 500)
        name:setContentSize(Size(200, 40))
        name:setKeyboardType(VLKeyboardTypeNumberPad)
        name:luaSetSelectorOnBeginInput(note 'begin ')
        name:luaSetSelectorOnEndInput(note 'end ')
        name:luaSetSelectorOnInsertText(function(tag, length, text)
            note 'typed '(tag, length, text)
            return text == 'x' and 1 or 0
        end)
        local box = place(VLCheckBox:boxWithDescribe('keep', '宋体', 30), 2, 100, 400)
        box:luaSetSelectorOnButtonClicked(note 'ticked ')
        local group = place(VLRadioGroup:newVLRadioGroup(), 3, 100, 200)
        group:setRowAndColumnCount(1, 2)
        group:luaSetSelectorOnItemUnSelected(note 'left ')
        group:luaSetSelectorOnItemSelected(note 'took '))");
    // The edit covers x 100 to 300 and y 500 to 540, so this tap hits its middle. The line break
    // typed at the end finishes the input.
    stage.tap(Point{200, 520});
    stage.type("文");
    stage.type("x");
    stage.type("\n");
    stage.tap(Point{120, 420});
    stage.tap(Point{220, 280});
    // The typed length is in bytes, 3 for one Chinese character, while getCharCount counts it as
    // 1. The group begins with item 0 chosen, so the tap on the other one reports the item left
    // before the item taken.
    run(R"(
        expect 'begin 1; typed 1,3,文; typed 1,1,x; typed 1,1,\n; end 1; ticked 2,1; left 3,0; took 3,1'
        assert(VLTypeCast:castNodeToEdit(name):getContentText() == '文' and name:getCharCount() == 1)
        assert(name:getKeyboardType() == 4 and not name:getIsInputing())

        local bar = VLProgressBar:barWithType(EnumProgressBarBattleTypeRed)
        bar:setMaxValue(100)
        assert(bar:getMaxValue() == 100 and VLProgressBar:barWithType(77) == nil)
        assert(VLProgressTimer:progressWithFile('missing.png') == nil))");
}

TEST_F(ScriptWidgets, AChatBoxAnswersItsLinks) {
    run(R"(
        box = VLTextBox:boxWithWidthHeightFont(400, 200, '宋体', 30)
        box:setPosition(100, 100)
        box:setScrollVertical(false)
        ui:addChild(box)
        local text = box:getTextControl()
        text:luaSetSelectorOnTextClicked(function(tag) clicked = tag end)
        text:addNormalText('去找', Color(255, 200, 0))
        text:addTextButton('掌门', Color(0, 200, 0), Color(1, 2, 3), 4)
        text:addNormalImage('missing.png'))");
    stage.wait(0.02F);
    // The box reaches from y 100 to 300, so its first line is at the top, near 280. Two characters
    // of size 30 come before the link, which puts the link at about x 160 to 220.
    stage.tap(Point{190, 280});
    // The missing picture adds no line. Afterwards setText replaces everything and addLine joins
    // its text with a line break.
    run(R"(
        assert(clicked == 1, clicked)
        assert(box:getTextControl():getTextHeight() > 30 and box:getLineCount() == 1)
        box:setText('一')
        box:addLine('二')
        assert(box:getText() == '一\n二' and getBoxWithWidthHeight(100, 50):getWidth() == 200))");
}

TEST_F(ScriptWidgets, LayoutConstantsFollowTheDisplay) {
    // Half of a 960 by 640 display.
    run("assert(gDefaultFontSize == 30 and HALF_WIN_WIDTH == 480 and HALF_WIN_HEIGHT == 320)");
}

// A bag: the player picks a row, turns the page, and carries something away.
TEST_F(ScriptWidgets, FillListsAndPagesAndHearOfThem) {
    // Three rows of 40 make 120, 20 more than the list is high, so it can be scrolled. Each page
    // has two cells 50 wide, and the functions are set on the second cell of the first page only.
    run(R"(
        list = VLListBox:boxWithWidthHeight(200, 100)
        list:setTag(90)
        list:luaSetSelectorOnItemSelected(note 'selected ')
        list:luaSetSelectorOnItemUnSelected(note 'unselected ')
        list:luaSetSelectorOnScrollToEnd(note 'end ')
        for i = 1, 3 do
            local item = VLDragNode:node()
            item:setContentSize(Size(200, 40))
            list:addItem(item)
        end
        ui:addChild(list)

        pages = VLTableBox:boxWithWidthHeight(100, 100)
        pages:setTag(91)
        pages:setPosition(Point(300, 0))
        pages:luaSetSelectorOnScrollToNext(note 'next ')
        for page = 0, 1 do
            local grid = VLTable:table()
            grid:setNumberOfRows(1)
            grid:setNumberOfColumns(2)
            for column = 0, 1 do grid:setWidthForColumn(50, column) end
            grid:setHeightForRow(100, 0)
            grid:reflashData()
            pages:addTable(grid)
        end
        ui:addChild(pages)
        local cell = pages:getTableByIndex(0):cellForRowAndColumn(0, 1)
        assert(cell:boundForTable() == pages:getTableByIndex(0) and cell:getTag() == 1)
        cell:setDragEnabled(true)
        cell:luaSetSelectorOnDragBegin(note 'carried ')
        cell:luaSetSelectorOnDragEnd(note 'dropped '))");
    stage.wait(0.1F);
    // The first row covers y 60 to 100 and the second 20 to 60, so these taps choose one after the
    // other. The old row is reported as left before the new one is chosen. The drag upward then
    // reaches the end of the list.
    stage.tap(Point{100, 80});
    stage.tap(Point{100, 40});
    stage.drag({100, 20}, {100, 80});
    run("expect 'selected 90,0,0; unselected 90,0,0; selected 90,1,1; end 90'");

    // The pages start at x 300, so the second cell covers 350 to 400 and this is its middle.
    // Holding still for 0.6 seconds picks the cell up, and only then does moving carry it.
    stage.press({375, 50});
    stage.wait(0.6F);
    stage.moveTo({400, 60});
    stage.release();
    // The same cell dragged without a pause is not picked up: the movement turns the page instead.
    stage.drag({350, 50}, {300, 50});
    // Two pages of 100 make a content width of 200. Binding nil frees the hint from its pages. The
    // tabs were given no tag, so they report -1, followed by the chosen page, and adding pages
    // reports nothing.
    run(R"(
        expect 'carried 1; dropped 1,365,20; next 91'
        assert(pages:getPageIndex() == 1 and pages:getContentSize().width == 200)
        assert(list:getChildren():count() == 3 and list:getSelectedItem():getTag() == 1)
        local hint = VLPageHint:hintWithType(EnumPageHintTypeVertical)
        hint:setBoundPageScrollBox(pages)
        hint:setBoundPageScrollBox(nil)
        assert(hint:getBoundPageScrollBox() == nil)
        assert(VLTypeCast:castNodeToDragNode(pages:getTableByIndex(0)):getDragEnabled() == false)

        local tabs = VLMultiPage:pageWithType(EnumMultiPageTypeSmall)
        tabs:luaSetSelectorOnPageSelected(note 'page ')
        for i = 1, 2 do tabs:addPage(VLNode:node()) end
        tabs:setTitleAtPage('text', '宋体', 30, 1)
        tabs:selectPageWithIndex(1)
        expect 'page -1,1')");
}

}  // namespace
