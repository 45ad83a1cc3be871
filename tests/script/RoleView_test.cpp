/*
 * Drives figures from Lua: dressing and copying them, keeping a copy alive, and hearing of a walk.
 * Native objects are handed to scripts with give, under a global name and a class name. Between
 * script runs the stage's clock moves on, so that animations play, walks advance and objects
 * without an owner end.
 */
#include "VLRoleNode.h"
#include "support/DrawnMap.h"
#include "support/WidgetScriptTest.h"

#include <gmock/gmock.h>
#include <tolua++.h>

#include <lua.hpp>

namespace {

using engine::Color;
using engine::Point;
using test::DrawnMap;
using test::paintedAnimation;
using testing::HasSubstr;
using namespace VLEngine;

constexpr Color kRed{200, 0, 0};

using ScriptRoles = test::WidgetScriptTest;

TEST_F(ScriptRoles, DressAFigureAndShowIt) {
    const engine::Ref<VLAnimation> body = paintedAnimation({40, 100}, {kRed, kRed});
    give("body", body, "VLAnimation");
    run(R"(
        assert(body:getFrameCount():value() == 2 and body:getCurrentFrameIndex():value() == 0)
        body:setColor(Color(1, 2, 3))
        assert(body:getColor().b == 3)
        body:setFPS(20)
        body:setAutoremoveOnComplete(true)
        body:luaSetSelectorOnComplete(function() played = true end)

        local role = VLRole:roleWithAnimation(body)
        role:setEquipment(byte(3), 7)
        role:clearEquipments()
        role:copyEquipmentFromTheRole(VLRole:role(), true)
        role:setPosition(3, 4)
        role:setPosition(Point(5, 6))
        role:setPrestigeOffsetPos(Point(8, 9))
        assert(role:getPrestigeOffsetPos().y == 9)
        assert(role:getAnimation() == body and VLRole:role():getAnimation() == nil)
        local node = VLRoleNode:nodeWithRole(role:copyWithZone(nil) and role)
        assert(node:getContentSize().height == 100 and VLRoleNode:node():getRole() == nil))");
    stage.wait(0.02F);  // the role ends here: nobody showed it
    // The Ref above still holds the body after its role has ended. Two frames at 20 a second take
    // 0.1 seconds, so the wait of 0.2 is long enough to see the completion.
    run("body:startup()");
    stage.wait(0.2F);
    run("assert(played)");
    // A plain number is refused here, where byte(3) was taken above.
    EXPECT_THAT(errorOf("VLRole:role():setEquipment(3, 7)"), HasSubstr("setEquipment"));
}

TEST_F(ScriptRoles, ACopyLivesWhileAScriptHoldsIt) {
    run(R"(
        local role = VLRole:role()
        role:setMoveInterval(12)
        copy = tolua.cast(role:copyWithZone(nil), 'VLRole'))");
    // Counted while the copy is alive, so that the number at the end has something to fall below.
    const std::size_t objects = engine::Object::liveCount();
    stage.wait(0.05F);
    run("collectgarbage() collectgarbage() assert(copy:getMoveInterval() == 12)");

    lua_State* state = scripts().luaState();
    lua_getglobal(state, "copy");
    // The same object reaches Lua a second time, now as a plain Object, and is cast back.
    // Collecting the result of that cast must not end the copy, which the first global still
    // holds.
    give("sameFigure", tolua_tousertype(state, -1, nullptr), "Object");
    lua_pop(state, 1);
    run("tolua.cast(sameFigure, 'VLRole') collectgarbage() collectgarbage()");
    run("assert(copy:getMoveInterval() == 12) sameFigure = nil");
    run("copy = nil collectgarbage() collectgarbage()");
    EXPECT_LT(engine::Object::liveCount(), objects);
}

TEST_F(ScriptRoles, HearOfAWalk) {
    DrawnMap* map = DrawnMap::on(stage, {"......"});
    const engine::Ref<VLRole> role = VLRole::role();
    map->addElement(role, 12);
    role->setPosition(DrawnMap::middleOf(0, 0));
    run("heard = ''; function onMove(tag, ended) heard = heard .. tag .. ':' .. ended .. ' ' end");
    give("role", role, "VLRole");
    run("role:moveToPosition(Point(220, 20))");
    // Set after the first walk has begun, so only the second is heard: 12 is the number given to
    // addElement, followed by 0 at the start and 1 at the end. The first walk reports no end when
    // the second replaces it.
    role->luaSetSelectorOnMove(handlerOf("onMove"));
    run("role:moveToPosition(Point(180, 20)); assert(role:getIsWalk())");
    stage.wait(2);
    run("assert(heard == '12:0 12:1 ', heard); assert(not role:getIsWalk())");
    EXPECT_EQ(role->getPosition(), (Point{180, 20}));
}

}  // namespace
