/*
 * Opens windows from Lua, taps the stage and checks what their script handlers receive. Each case
 * runs its script, lets a moment pass, taps once and compares the note that was heard. The cases
 * share one stage and run in order, so a window that one leaves open is there for the next.
 */
#include "support/WidgetScriptTest.h"

#include <gmock/gmock.h>

namespace {

using engine::Point;

using WindowScripts = test::WidgetScriptTest;

TEST_F(WindowScripts, HearWhatPlayersChoose) {
    struct Case {
        const char* open;
        Point tap;
        const char* heard;
    };
    // The framed window reports a tap in its middle and stays open. The case after it has no
    // script and closes that same window with a tap beside it, so the two must stay together and
    // in this order.
    const Case cases[] = {
        {R"(local box = MessageWindow:windowWithContentType('*2去*0吗？', WIN_YES_NO)
            box:setTwoBtnName('去', '不去')
            box:luaSetYesOrNoClicked(note 'answer ')
            ui:addChild(box))",
         {480 - 118, 320 - 90},
         "answer 1"},
        {R"(local tip = TipWindow:newWindow()
            tip:setContent('剑_攻击 +12')
            tip:setBtnList('使用_出售', 2)
            tip:luaSetSelectorOnClose(note 'closed ')
            tip:luaSetReturnSelector(note 'button ')
            ui:addChild(tip))",
         {480 + 80, 320 - 50},
         "button 1"},
        {R"(local tip = showTipLua('剑')
            tip:luaSetReturnSelector(note 'button ')
            tip:luaSetSelectorOnClose(note 'closed '))",
         {20, 20},
         "closed 888888"},
        {R"(local menu = menuList:newStringList()
            menu:luasetSelector(note 'entry ')
            menu:createMenu('李明', 2, '私聊_查看资料_加为好友'))",
         {480 + 110, 320 + 10},
         "entry 1"},
        {R"(local window = FrameWindow:frameWnd()
            window:setTag(7)
            window:luaSetSelectorOnTouched(note 'touched ')
            window:luaSetReturnSelector(note 'left ')
            ui:addChild(window))",
         {480, 320},
         "touched 7"},
        {"", {20, 20}, "left 7"},
        {R"(local dialog = EditWindow:editWnd()
            dialog:luaSetReturnSelector(function() note 'typed ' (EditWindow:getContentText()) end)
            dialog:addToCurWnd())",
         {480, 320 - 110},
         "typed "},
    };
    for (const auto& [open, tap, heard] : cases) {
        SCOPED_TRACE(heard);
        run(open);
        stage.wait(0.02F);
        stage.tap(tap);
        run("expect '" + std::string(heard) + "'");
    }
    // Just one child, so the cases above have left no window behind.
    run("showMessage('好') assert(ui:getChildren():count() == 1)");
    EXPECT_THAT(errorOf("showMessage({})"), testing::HasSubstr("'showMessage'"));
}

TEST_F(WindowScripts, KeepAMessageOpenWhenItsAnswerWontDo) {
    // The flag is cleared inside the handler and still keeps the box open, so the box must decide
    // whether to go after the handler has run.
    run(R"(
        local box = MessageWindow:windowWithContentType('去吗？', WIN_YES)
        box:luaSetYesOrNoClicked(function() box:setIsRemoveWindow(false) end)
        ui:addChild(box))");
    stage.wait(0.02F);
    stage.tap({480, 320 - 80});
    run("assert(ui:getChildren():count() == 1)");
}

}  // namespace
