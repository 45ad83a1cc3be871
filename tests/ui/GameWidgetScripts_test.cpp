/*
 * Drives the game's widgets from Lua and checks what their callbacks report. A test builds widgets
 * in a script, hands them callbacks made with note, then passes time or touches through the stage
 * from C++. The callbacks write to one log, and expect compares what was gathered since the
 * previous expect, so the order of events counts. The later tests check plain functions offered to
 * scripts, and a C++ question that a script answers through LuaReCall.
 */
#include "Chat/BlackList.h"
#include "Core/Upcalls.h"
#include "support/WidgetScriptTest.h"

namespace {

class GameWidgetScripts : public test::WidgetScriptTest {
protected:
    // gtest builds a new fixture for each test, so the configuration is loaded again before a
    // script runs.
    GameWidgetScripts() { reloadAniConfig(); }
};

TEST_F(GameWidgetScripts, HearOfTouchesMovesAndTimes) {
    run(R"(
        point = VLWindowPoint:newVLWindowPoint()
        point:setTag(4)
        point:setPosition(100, 100)
        point:luaSetSelectorOnTouched(note 'touched ')
        ui:addChild(point)

        panel = ActionNode:newActionNode()
        panel:setTag(5)
        panel:luaSetSelectorOnMoveEnd(note 'moved ')
        panel:luaSetSelectorOnScaleEnd(note 'scaled ')
        panel:moveTo(Point(50, 60))
        panel:scale(2, 2)
        ui:addChild(panel)

        time = CountDownNode:newCountDownNode()
        time:luasetSelectorOnClose(note 'closed')
        time:setTime(3)
        ui:addChild(time)

        reel = AutoScrollNode:newAutoScrollNode(10, 10)
        layer = VLNode:node()
        layer:setTag(6)
        reel:setScrollNode(layer)
        reel:luaSetSelectorOnScrollStop(note 'left ')
        reel:startAutoScroll(Interrupted, 1)
        ui:addChild(reel)
    )");
    // The point stands at (100, 100) and reports a touch relative to itself: 30 - 100 = -70 and
    // 250 - 100 = 150.
    stage.tap({30, 250});
    run("expect 'touched 4,-70,150'");
    // Longer than the countdown of 3 seconds, so its closing is in the log too, behind the shorter
    // actions.
    stage.wait(3.5F);
    run("expect 'scaled 5; left 6; moved 5; closed'");
}

TEST_F(GameWidgetScripts, FillSlotsAndShowEffects) {
    run(R"(
        slot = DragButton:newDragButton()
        slot:hsetTitle('剑', '宋体', 20)
        slot:setTag(9)
        slot:setPosition(200, 200)
        slot:setContentSize(Size(84, 84))
        slot:luaSetClickedSelector(note 'clicked ')
        slot:luaSetSelectorOnDragBegin(note 'began ')
        slot:luaSetSelectorOnDragEnd(note 'dropped ')
        ui:addChild(slot)
    )");
    stage.wait(0.02F);
    stage.tap({242, 242});
    // (242, 242) is the middle of the slot, 200 + 84 / 2. Held for 0.6 seconds, the press becomes
    // a drag and reports the slot's tag 9, where the short tap reported -2.
    stage.press({242, 242});
    stage.wait(0.6F);
    stage.release();
    run("expect 'clicked -2; began 9; dropped 9,232,252'");

    run(R"(
        assert(triggerEffect:createShowedEffect(30012, 30012))
        assert(triggerEffect:createShowedEffect(30012, 30012, Point(5, 5)))
        assert(triggerEffect:createShowedEffect(1018, 1018, 3))
        assert(triggerEffect:createShowedEffect(1018, 1018, 4, Point(5, 5)))
        assert(not triggerEffect:createShowedEffect(1, 1))
        assert(ui:getChildByTag(3) and ui:getChildByTag(4))
        triggerEffect:stopShowedEffect(3)
        assert(not ui:getChildByTag(3))

        local bar = ProgressBarEx:newProgressBarEx(EnumProgressBarTypeRed, 100)
        assert(tolua.type(VLTypeCast:castNodeToProgressBarEx(bar)) == 'ProgressBarEx')
        assert(MoneyNode:newMoneyNode():getContentSize().width == 197 * gUIScale().x)
        assert(BtnMainInterface:getMainInterfaceButton('MainInterfaceImg/5001.png'):getTimeCount() == 0)
    )");
}

TEST_F(GameWidgetScripts, CountWithUnsignedNumbers) {
    // Negative numbers wrap round at 32 bits, so -1 becomes 2^32 - 1. In bits 12 is 1100 and 10 is
    // 1010, hence 1000, 1110 and 0110 for and, or and xor.
    run(R"(
        assert(convertInt(-1) == 4294967295 and intToUint(-1) == 4294967295 and convertInt(5) == 5)
        assert(getLeftMoveBit(33) == 2 and getLeftMoveBit(256) == 1)
        assert(getAndBit(12, 10) == 8 and getOrBit(12, 10) == 14 and getXorBit(12, 10) == 6)
        assert(timeForLua() >= 1577836800 and getTargetPlatform() == 2)
        assert(openUrl('a', nil, 'b') == nil)
        assert(getStorageAvailableSize() == 0 and getUrlCallBackData() == '')
    )");
}

TEST_F(GameWidgetScripts, KnowWhoIsOnTheBlackList) {
    EXPECT_FALSE(isBlackFriend("李明|7"));
    // The function takes no arguments: it finds the name in the mailbox and leaves its answer
    // there as nID, 1 for yes.
    run(R"(function isBlackFriend()
        local mailbox = LuaReCall:getSingleton()
        mailbox:setnID(mailbox:getszText() == '李明' and 1 or 0)
    end)");
    EXPECT_TRUE(isBlackFriend("李明|7"));
    EXPECT_TRUE(isBlackFriend("李明"));
    // The name ends at the bar, so the script is asked about 王五 and not about 李明.
    EXPECT_FALSE(isBlackFriend("王五|李明"));
}

}  // namespace
