/*
 * Checks how the hero and other players move, whether a tap, a server message or a route sets them
 * off. A typical test feeds in its events, lets the stage run until the walk has ended or been cut
 * short, and then compares positions, script calls or the raw bytes the client sent. Since sent()
 * and calls() empty what they read, a check covers just the time since the one before.
 */
#include "DesignUnits.h"
#include "Dialogue/NPCDialogProcess.h"
#include "MapObjects/Npc.h"
#include "engine/Async.h"
#include "support/Bytes.h"
#include "support/DrawnMap.h"
#include "town/TownTest.h"

namespace {

using engine::Point;
using test::hex;
using test::hexOf;
using testing::IsEmpty;
using testing::SizeIs;

class Walking : public test::TownTest {
protected:
    void walkTo(int column, int row) {
        map().onTouchAtMap(pointOfCell(column, row));
        // Three seconds cover the distances used here, so callers find the hero at rest.
        stage.wait(3);
    }
    static void receiveExits(MapExits::Kind kind, std::vector<_MAPPORTAL_> exits) {
        receive(makeMessage(_MSG_MAPPORTAL, MapExits{kind, std::move(exits)}));
    }
};

TEST_F(Walking, IsReportedOnlyAfterAMove) {
    stage.wait(2);
    EXPECT_THAT(sent(_MSG_WALK), IsEmpty());

    walkTo(3, 6);
    const auto reports = sent(_MSG_WALK);
    ASSERT_THAT(reports, SizeIs(1));
    // Numbers are little-endian: 41420f00 is 1'000'001, the hero's id, and 7800 f000 is 120, 240,
    // which is cell 3, 6 at 40 points a cell.
    EXPECT_EQ(hexOf(reports[0]), hex("41420f00 03 7800 f000"));
}

TEST_F(Walking, OtherPlayersFollowHundredthsOfCellsButTheHeroDoesNot) {
    receive(makeMessage(_MSG_PLAYER, playerAt(1'000'002, 8, 10)));
    // 6400 c800 is 100, 200. Read as hundredths that is cell 1, 2, or 40.5, 80.5 in points. The
    // same numbers for the hero leave him at 5, 5.
    receive(test::messageFromHex(_MSG_WALK, "42420f00 01 6400 c800"));
    receive(test::messageFromHex(_MSG_WALK, "41420f00 01 6400 c800"));
    stage.wait(2);
    EXPECT_EQ(map().getPlayer(1'000'002)->getPosition(), (Point{40.5F, 80.5F}));
    EXPECT_TRUE(map().getPlayer(1'000'002)->getAnimation()->getTransMirror());
    EXPECT_EQ(hero().getPosition(), pointOfCell(5, 5));
}

TEST_F(Walking, ThatBeginsDuringALoadUsesTheNewMap) {
    std::filesystem::rename(test::DrawnMap::write(stage.folder(), "10.tmx", {"....", "...."}),
                            stage.folder() / "common/map/10.tmx");
    const auto loadMap = [](std::uint32_t file) {
        receive(makeMessage(_MSG_MAPINFO,
                            MapInfo{.mapId = kMapId, .fileId = file, .kind = MAPTYPE_BATTLE_DISABLE}));
    };
    loadMap(10);
    engine::finishAsyncWork();
    stage.wait(0.05F);

    // This load isn't waited for before the player arrives and sets off. His goal, 15, 10, lies
    // outside the old map of 4 by 2 cells, so a path looked up there couldn't lead to it.
    loadMap(kMapFile);
    receive(makeMessage(_MSG_PLAYER, playerAt(1'000'002, 8, 10)));
    receive(makeMessage(_MSG_WALK, WalkReport{1'000'002, 1, 1500, 1000}));
    stage.wait(3);
    EXPECT_EQ(map().getPlayer(1'000'002)->getPosition(), getRealPos({1500, 1000}));
}

TEST_F(Walking, TheLaterOfTwoPortalsWithinTwoCellsIsTaken) {
    listenFor({"GameCopyConstroller_showWnd"});
    // Two portals, at 7, 10 and 8, 10. On the first, the hero is within two cells of both and the
    // later entry counts, so nothing is sent until he stands on 8, 10.
    receive(test::messageFromHex(_MSG_MAPPORTAL, "00 02  07 0a 0c 0000  08 0a 0b 0000"));
    receiveExits(MapExits::Kind::CopyEntrances, {{1, 7, 10, ""}});
    walkTo(7, 10);
    EXPECT_THAT(sent(_MSG_ACTION), IsEmpty());
    EXPECT_EQ(calls(), "") << "copy entrances don't count beside portals";

    walkTo(8, 10);
    const auto actions = sent(_MSG_ACTION);
    ASSERT_THAT(actions, SizeIs(1));
    EXPECT_EQ(hexOf(actions[0]), hex("00000000 41420f00 0800 0a00 0100 08000000 8200"));

    // An empty list takes the portals away, which lets the copy entrance on the same cell count.
    receiveExits(MapExits::Kind::Portals, {});
    walkTo(7, 10);
    EXPECT_EQ(calls(), "GameCopyConstroller_showWnd ");
}

TEST_F(Walking, TheBarrierPushesBackAndTheSoulStateSilencesOnePush) {
    listenFor({"KickBackInSitu"});
    hero().setCanNotPassPX(10);
    hero().getHeroInfo()->dwEffect = 8;
    hero().onKeepEffectChange();
    // The effect is set once, before the loop, so the first push uses up the silence and the
    // second is reported. Both end at 301, 100 points left of the 401 given to setCurPos().
    for (const char* expected : {"", "KickBackInSitu "}) {
        hero().setCurPos({401, 400});
        hero().setPosition(Point{450, 400});
        EXPECT_FALSE(hero().sendWalkMsg(1));
        EXPECT_EQ(hero().getPosition(), (Point{301, 400}));
        EXPECT_EQ(calls(), expected);
    }
}

TEST_F(Walking, EndsWhereTheServerPutsTheWalker) {
    constexpr std::uint32_t kBob = 1'000'002;
    receive(makeMessage(_MSG_PLAYER, playerAt(kBob, 8, 10)));
    receive(makeMessage(_MSG_WALK, WalkReport{kBob, 1, 1800, 1000}));
    receive(makeMessage(RouteCommand::Route, Route{{{kMapId, 18, 15}}}));
    stage.wait(0.1F);
    for (const std::uint32_t id : {kBob, std::uint32_t{kHeroId}})
        receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = id,
                                                             .usPosX = 3,
                                                             .usPosY = 4,
                                                             .usDir = MapObject::kFacingLeft,
                                                             .usAction = actionKickBack}));
    // Throws away reports from before the kick, so the check below sees just what comes after it.
    sent(_MSG_WALK);
    stage.wait(2);
    EXPECT_EQ(hero().getPosition(), pointOfCell(3, 4));
    EXPECT_EQ(map().getPlayer(kBob)->getPosition(), pointOfCell(3, 4));
    EXPECT_EQ(map().getPlayer(kBob)->getDirect(), MapObject::kFacingLeft);
    EXPECT_THAT(sent(_MSG_WALK), IsEmpty());

    receive(makeMessage(_MSG_WALK, WalkReport{kBob, 1, 1800, 1000}));
    stage.wait(0.1F);
    // A player message for somebody who is already walking on the map ends his walk too: he stays
    // at 6, 6 instead of going on to 18, 10.
    receive(makeMessage(_MSG_PLAYER, playerAt(kBob, 6, 6)));
    stage.wait(2);
    EXPECT_EQ(map().getPlayer(kBob)->getPosition(), getRealPos({600, 600}));
}

TEST_F(Walking, AFarNpcIsWalkedToAndSpokenToOnce) {
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 15, 10)));
    map().callOnNpc(2001);
    EXPECT_THAT(sent(_MSG_CASTTIME), IsEmpty());
    stage.wait(4);
    const auto talks = sent(_MSG_CASTTIME);
    ASSERT_THAT(talks, SizeIs(1));
    // d1070000 is 2001, the NPC's id, and 0f00 0a00 is his cell, 15, 10.
    EXPECT_EQ(hexOf(talks[0]), hex("01 d1070000 00000000 0f00 0a00 0000 0000"));
}

TEST_F(Walking, EndsBesideAnNpcWhoCannotBeReached) {
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 27, 1)));
    map().callOnNpc(2001);
    stage.wait(6);
    EXPECT_FALSE(hero().getIsWalk());
    EXPECT_THAT(sent(_MSG_CASTTIME), IsEmpty());

    // A second tap begins no walk, so nothing of it may be left when the town loads again.
    map().callOnNpc(2001);
    enterMap(kMapId);
    sent(_MSG_WALK);
    stage.wait(3);
    EXPECT_THAT(sent(_MSG_WALK), IsEmpty());
    EXPECT_FALSE(hero().getAutoWork());
}

TEST_F(Walking, ATapOnAnNpcBehindTheHeroGoesToTheNpc) {
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 5, 4)));
    // The point is within the hero's own frame, yet the NPC one row up has to get the tap.
    stage.tap(map().mapPointToScreenPoint(hero().getFrameRect().origin + Point{32, 10}));
    EXPECT_THAT(sent(_MSG_CASTTIME), SizeIs(1));
}

TEST_F(Walking, ATapOnAnNpcEndsTheRouteUnlessHeHasNothingToSay) {
    constexpr std::uint16_t kSilentType = 5;
    for (const auto& [type, talks] :
         {std::pair{std::uint16_t{1}, true}, {kScriptedNpcType, false}, {kSilentType, false}}) {
        SCOPED_TRACE(type);
        enterMap(kMapId);
        placeHero(5, 5);
        __SRV_NPC_INFO__ npc = npcAt(2001, 8, 8);
        npc.usType = type;
        // With a new name in each round, a title left over from the round before can't pass the
        // last check, which shows that the tap reached even an NPC who starts no talk.
        npc.szName = std::to_string(type);
        receive(makeMessage(_MSG_NPCINFO, npc));
        receive(makeMessage(RouteCommand::Route, Route{{{kMapId, 18, 15}}}));
        stage.wait(0.1F);
        stage.tap(map().mapPointToScreenPoint(map().getNpc(2001)->getFrameRect().origin + Point{32, 10}));
        const Point place = hero().getPosition();
        stage.wait(1);
        EXPECT_EQ(hero().getPosition() == place, talks);
        EXPECT_THAT(sent(_MSG_CASTTIME), SizeIs(talks ? 1 : 0));
        EXPECT_EQ(NPCDialogProcess::getSingleton()->getNpcDlgTitle(), npc.szName);
    }
}

TEST_F(Walking, ARouteOutlastsItsFirstLegAndTheMapLoad) {
    listenFor({"GlobalFunction_onFindRoadEnd"});
    // Two legs: cell 10, 12 on map 1'000'101, which is walked in town 1'000'100, then 12, 10 on
    // 1'000'200 with NPC 2001 at the end. The client asks for the second map after the first leg,
    // and the scripts hear of the end once.
    receive(test::messageFromHex(_MSG_AUTOFINDROAD,
                                 "0200 02  a5420f00 0a 0c 01  08430f00 0c 0a 00  d1070000 00000000"));
    stage.wait(3);
    const auto requests = sent(_MSG_AUTOFINDROAD);
    ASSERT_THAT(requests, SizeIs(1));
    EXPECT_EQ(hexOf(requests[0]), hex("0300 08430f00"));

    enterMap(1'000'200);
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 12, 10)));
    stage.wait(4);
    EXPECT_THAT(sent(_MSG_CASTTIME), SizeIs(1));
    EXPECT_EQ(calls(), "GlobalFunction_onFindRoadEnd ");
    EXPECT_FALSE(hero().getAutoWork());
}

TEST_F(Walking, ARouteOnAnotherMapAsksTheScriptsAndEndsWithATapOrInAnotherTown) {
    run("function WorldMapController_CutFigure() asked = LuaReCall:getSingleton():getuID() end");
    receive(makeMessage(RouteCommand::Route, Route{{{1'000'207, 12, 10}}}));
    // The leg names 1'000'207, but the scripts are asked for 1'000'200, without the last two
    // digits.
    EXPECT_EQ(number("asked"), 1'000'200);

    walkTo(6, 6);
    enterMap(1'000'200);
    EXPECT_FALSE(hero().getAutoWork());

    // Such as after an arena that was entered on the way. Only a route to a copy's entrance goes on.
    for (const auto kind : {RouteLeg::Kind::Walk, RouteLeg::Kind::CopyEntrance}) {
        const bool goesOn = kind == RouteLeg::Kind::CopyEntrance;
        enterMap(kMapId);
        receive(makeMessage(RouteCommand::Route, Route{{{1'000'207, 12, 10, kind}}}));
        // Clears the answer to the route's first request, so a nonzero value below comes from a
        // new one.
        run("asked = 0");
        enterMap(2'000'100, MAPTYPE_ARENA);
        enterMap(kMapId);
        EXPECT_EQ(number("asked"), goesOn ? 1'000'200 : 0);
        enterMap(1'000'200);
        EXPECT_EQ(hero().getAutoWork(), goesOn);
    }
}

TEST_F(Walking, AMapLoadInTheMiddleOfAWalkLeavesTheHeroAbleToWalk) {
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 18, 15)));
    map().callOnNpc(2001);
    // Short enough to catch the hero on his way to 18, 15.
    stage.wait(0.2F);
    enterMap(kMapId);
    EXPECT_FALSE(hero().getIsWalk());
    walkTo(2, 2);
    EXPECT_EQ(hero().getPosition(), pointOfCell(2, 2));
}

}  // namespace
