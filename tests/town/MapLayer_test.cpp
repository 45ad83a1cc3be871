/*
 * Drives the town map through the server's messages: changing maps, showing players and NPCs,
 * features with a time limit, and what is answered to the server. The tests feed messages in with
 * receive(), let frames pass on the stage and then look at the map, at the messages sent, or at
 * the script functions that were called. Two further groups build on the same town: questions that
 * wait for a yes or no, and the joystick. Several tests finish background loading by hand, because
 * the order of loading and messages is what they are about.
 */
#include "Battle/Control/NBManager.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "Data/NewTableParser.h"
#include "Data/TableText.h"
#include "MapObjects/Npc.h"
#include "Protocol/ChatRecords.h"
#include "Protocol/UserAttribute.h"
#include "Protocol/UserInfoCommands.h"
#include "Scenes/DecorateRole.h"
#include "Scenes/GameScene.h"
#include "Scenes/MainInterface.h"
#include "Scenes/SceneEffectManager.h"
#include "Scenes/VLJoystick.h"
#include "UI/Build.h"
#include "VLEdit.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "engine/Async.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "support/Bytes.h"
#include "town/TownTest.h"
#include "vlengine/VLDataTransThread.h"
#include "vlengine/VLMessageCenter.h"

#include <numbers>

namespace {

using namespace VLEngine;
using engine::Point;
using test::hex;
using test::hexOf;
using test::messageFromHex;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Map : public test::TownTest {
protected:
    // Hidden players stay in the map's array, so this can be less than its count.
    static int shownPlayers() {
        return static_cast<int>(std::ranges::count_if(*map().getArrayOfPlayer(), [](const auto& each) {
            return static_cast<Player&>(*each).getIsVisibled();
        }));
    }
};

TEST_F(Map, ABattleHidesTheTownAndTheNextTownBringsItBack) {
    listenFor({"loadMapBegin", "showUnlockMainBtn", "MainInterface_hideBtnOnCutMap", "loadMapEnd",
               "ArenaController_openWnd"});
    // A window with this tag is open when the battle begins. It is the reason for the
    // ArenaController_openWnd expected on the way back.
    VLWindowController* arena = VLWindowController::controllerWithWindow(VLWindow::window());
    arena->setTag(1012);
    getCurentSceneNavigationController()->addWindowController(arena);
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 8, 8)));

    // A battle clears the town's NPCs but merely hides the hero and the windows, which have to be
    // there again afterwards.
    enterMap(2'000'100, MAPTYPE_NEWBIE_COPY);
    EXPECT_EQ(calls(), "loadMapBegin loadMapEnd ");
    EXPECT_NE(map().getNewBattleManager(), nullptr);
    EXPECT_EQ(map().getNpc(2001), nullptr);
    EXPECT_FALSE(hero().getIsVisibled());
    EXPECT_FALSE(runningUINode()->getIsVisible());

    // The server places the hero before the town has loaded.
    receive(makeMessage(_MSG_MAPINFO,
                        MapInfo{.mapId = kMapId, .fileId = kMapFile, .kind = MAPTYPE_BATTLE_DISABLE}));
    placeHero(9, 12);
    // Only now does the load finish. The cell sent before must not have been lost or replaced by
    // then.
    engine::finishAsyncWork();
    stage.wait(0.1F);
    EXPECT_EQ(
        calls(),
        "loadMapBegin showUnlockMainBtn MainInterface_hideBtnOnCutMap ArenaController_openWnd loadMapEnd ");
    EXPECT_EQ(map().getNewBattleManager(), nullptr);
    EXPECT_EQ(hero().getPosition(), pointOfCell(9, 12));
    EXPECT_TRUE(hero().getIsVisibled() && runningUINode()->getIsVisible() && map().getuse());
}

// A slow message uses up its frame's time, so the hero is placed some frames after the NPC has come.
TEST_F(Map, KeepsWhoCameWithItHoweverSlowTheMessagesAre) {
    constexpr std::uint16_t kSlowMessage = 1;
    struct Sleeper : engine::Object {
        // Sleeps in the handler itself, so the time passes while messages are being handed out.
        void sleep() { engine::sleepFor(std::chrono::milliseconds(10)); }
    };
    const auto sleeper = engine::make<Sleeper>();
    VLMessageCenter::getSingleton()->registCommand(kSlowMessage, {sleeper, &Sleeper::sleep});

    // Hero and NPC belong to the far end of the map, at columns 80 and 85, while the hero still
    // stands at 5. Judged by his old place, the NPC would be too far away to keep.
    const __SRV_ACTION_INFO__ placed{
        .idUser = kHeroId, .usPosX = 80, .usPosY = 10, .usAction = actionEnterMap};
    // Queued instead of passed to receive(), so that the frames below hand them out as their time
    // allows.
    for (const Message& message :
         {makeMessage(_MSG_MAPINFO,
                      MapInfo{.mapId = kMapId, .fileId = kMapFile, .kind = MAPTYPE_BATTLE_DISABLE}),
          makeMessage(_MSG_NPCINFO, npcAt(2001, 85, 10)), Message(kSlowMessage), Message(kSlowMessage),
          makeMessage(_MSG_ACTION, placed)})
        test::GameServer::send(message);
    for (int frame = 0; frame < 5; ++frame) {
        stage.nextFrame();
        engine::finishAsyncWork();
    }
    EXPECT_TRUE(map().getuse());
    EXPECT_NE(map().getNpc(2001), nullptr);
}

TEST_F(Map, ABrokenFileIsReportedAndLeavesTouchesOn) {
    // Takes the place of the sample world's file in the test's own folder; it can be found but not
    // read as a map.
    stage.folder().write("common/map/9.tmx", "nonsense");
    enterMap(kMapId);
    EXPECT_TRUE(engine::director()->touches().areTouchesOn());
    // The one message sent is the report of the broken file. The touches have to be on again
    // although the load failed, or the player could do nothing more.
    EXPECT_THAT(sent(_MSG_INTERACT), testing::SizeIs(1));
}

TEST_F(Map, AMissingFileEndsTheConnection) {
    // Unlike a broken file, a missing one is noticed by launchMap() itself, and the connection's
    // thread stops.
    EXPECT_FALSE(map().launchMap("404"));
    EXPECT_FALSE(VLDataTransThread::getSingleton()->isRunning());
    EXPECT_TRUE(engine::director()->touches().areTouchesOn());
}

TEST_F(Map, ReleasingItDuringALoadDestroysLayerAndScene) {
    auto* receiver = GameCommonMsgRecive::getSingleton();
    // Weak references, so that the test does not keep alive what it wants to see destroyed.
    const engine::Weak<MapLayer> layer = &map();
    const engine::Weak<GameScene> scene = receiver->getGameScene();
    map().launchMap("9");
    // The map is given up while its file is still loading. The load finishes after the new scene
    // has come, and its end must neither revive the old layer nor leave the touches off.
    receiver->setReleaseMap();
    stage.show(VLBaseScene::scene());
    engine::finishAsyncWork();
    stage.wait(0.1F);
    EXPECT_FALSE(layer || scene);
    EXPECT_TRUE(engine::director()->touches().areTouchesOn());
}

TEST_F(Map, LobbiesAreKnownByTheirIds) {
    // The order of the rows matters. Outside a town, map 1'080'599 loses its PvP flag, but map 7
    // keeps the tribe war and 3v3 flags of the row before it; the next town, 2'201'100, clears
    // them.
    const struct {
        std::uint32_t id;
        bool isTown;
        const char* flags;  // PvP, peak, tribe war, drill, 3v3
    } cases[] = {{1'080'599, true, "10000"},  {1'080'599, false, "00000"}, {10'200'400, true, "01000"},
                 {10'200'401, true, "00000"}, {2'205'000, true, "00010"},  {2'200'950, true, "00100"},
                 {2'202'100, true, "00101"},  {7, false, "00101"},         {2'201'100, true, "00000"}};
    auto& receiver = *GameCommonMsgRecive::getSingleton();
    for (const auto& [id, isTown, expected] : cases) {
        receiver.setMapInfo({.mapId = id, .kind = isTown ? MAPTYPE_BATTLE_DISABLE : MAPTYPE_ARENA});
        std::string flags;
        for (const bool flag :
             {receiver.getIsPvpMap(), receiver.getIsPeakPvpMap(), receiver.getIsPvpTribeWarMap(),
              receiver.getIsKfYanWuMap(), receiver.getIsSworn_friends_pvpTribeWarMap()})
            flags += flag ? '1' : '0';
        EXPECT_EQ(flags, expected) << id;
    }
}

TEST_F(Map, ShowsThePlayersNearTheHeroFirstAndDropsFarOnes) {
    receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000, 80, 12)));
    EXPECT_EQ(shownPlayers(), 1) << "he may walk into the view while the hero stands";
    // Number 20 stands one column from the hero and the other 39 stand ten columns away, so he has
    // to be the first choice when few may be shown.
    for (std::uint32_t i = 1; i <= 40; ++i)
        receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000 + i, i == 20 ? 6 : 15, 7)));
    EXPECT_EQ(shownPlayers(), 5);
    // The wish for 100 is limited to 30, though 41 players are there.
    map().showPlayer(100);
    EXPECT_EQ(shownPlayers(), 30);
    map().showPlayer(1);
    EXPECT_TRUE(map().getPlayer(2'000'020)->getIsVisibled());

    // The end of the hero's walk is when far players are dropped: the one in column 80 goes. With
    // number 1 leaving as well, 41 become 39.
    hero().stopMove();
    EXPECT_EQ(map().getPlayer(2'000'000), nullptr);
    receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = 2'000'001, .usAction = actionLeaveMap}));
    // Index 99 is beyond the last player and gives an empty name, not an error.
    run("count, name = getMapLayer():getPlayerCount(), #getMapLayer():getPlayName(99)");
    EXPECT_EQ(number("count"), 39);
    EXPECT_EQ(number("name"), 0);

    // A hidden player has to exist before the shown one leaves; otherwise nobody could take his
    // place.
    const int next = map().getPlayId(0);
    ASSERT_FALSE(map().getPlayer(next)->getIsVisibled());
    receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = 2'000'020, .usAction = actionLeaveMap}));
    EXPECT_EQ(shownPlayers(), 1) << "another one takes his place";
}

TEST_F(Map, AMarkMayComeBeforeItsNpcAndASecondRecordChangesNothing) {
    addAnimations(1038, {1038, 1039, 1040});
    // One mark for NPC 0x7D1 = 2001 with the state 3. The map has to remember it until the NPC
    // arrives.
    receive(messageFromHex(_MSG_NPC_MARKS, "01 d1070000 03"));
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 10, 5)));
    // Neither this record nor the script's createNpc() may add a second NPC or move the first: it
    // stays in cell 10, 5, which is 400, 200 at 40 a cell.
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 12, 6)));
    run("createNpc(2001, 1, 1, 500001, 4, 'x', 8)");
    ASSERT_EQ(map().getArrayOfNpc()->count(), 1);
    Npc& npc = *map().getNpc(2001);
    EXPECT_EQ(npc.getPosition(), (Point{400, 200}));
    EXPECT_NE(npc.getTitleNode()->getChildByTag(kMarkTitle), nullptr);

    // State 2 takes the mark away again.
    receive(messageFromHex(_MSG_NPC_MARKS, "01 d1070000 02"));
    EXPECT_EQ(npc.getTitleNode()->getChildByTag(kMarkTitle), nullptr);
}

TEST_F(Map, UnlockedFeaturesKeepTheirFlagCountDownAndEndForScriptsToo) {
    listenFor({"setIsResetLookFalse", "updateUnlockBtns", "delUnlockBtn"});
    // One entry for feature 0x34 = 52, with photo 2, the name "A" after its length in two bytes,
    // and 5 as the last number.
    const Message unlock =
        messageFromHex(_MSG_USERINFO, "2500 01 3400 0100 02000000 03 010041 00000000 0000 04000000 05000000");
    receive(unlock);
    // The script keeps the entry and changes its flag. When the same record comes again, the entry
    // has to be updated in place with the flag still 7, and setIsResetLookFalse is not called a
    // second time.
    run("entry = getMapLayer():getUnlockInfoWithType(52); getMapLayer():setMainBtnFlag(52, 7)");
    receive(unlock);
    EXPECT_EQ(calls(), "setIsResetLookFalse updateUnlockBtns updateUnlockBtns ");
    run("assert(entry.byFlag == 7 and entry.nPhoto == 2 and entry.nNum == 5 and entry.szName:value() == "
        "'A')");

    // Three seconds for feature 52. After 2.1 s one is left, and three more seconds must leave 0
    // and not a huge unsigned number.
    receive(messageFromHex(_MSG_USERINFO, "6b00 3400 ffffffff 01 03000000 09000000 04000000 02000000"));
    stage.wait(2.1F);
    run("assert(entry.dwTimeCountDown == 1 and entry.idItemType == 9)");
    stage.wait(3);
    run("assert(entry.dwTimeCountDown == 0)");

    // 0x64 = 100 seconds. The jump of the clock takes 60 and the frames after it one more, which
    // leaves 39.
    receive(messageFromHex(_MSG_USERINFO, "6b00 3400 ffffffff 01 64000000 09000000 04000000 02000000"));
    stage.setClock(engine::currentSeconds() + 60);  // the game was away
    stage.wait(1.1F);
    run("assert(entry.dwTimeCountDown == 39)");

    // Takes the feature away. The script still holds its entry, and reading that must now be an
    // error.
    receive(messageFromHex(_MSG_USERINFO, "2900 3400"));
    EXPECT_FALSE(isUnLock(52));
    EXPECT_EQ(map().getDelType(), 52U);
    EXPECT_NE(errorOf("return entry.usType"), "");
}

TEST_F(Map, TheTimeLeftOfFeaturesCountsEachAbsenceOnceAndNeverStops) {
    const auto unlock = [](std::uint16_t feature, std::uint32_t seconds) {
        receive(makeMessage(USERINFO_UNLOCK, std::uint8_t{1},
                            Unlock_Msg{.usType = feature, .dwTimeCountDown = seconds}));
    };
    const auto changeState = [](std::uint16_t feature, std::uint32_t seconds) {
        receive(
            makeMessage(USERINFO_FINISH_ICON, UnlockState{.usType = feature, .dwTimeCountDown = seconds}));
    };
    // Moves the clock without running a frame, as when the game was in the background.
    const auto beAway = [this](std::int64_t seconds) { stage.setClock(engine::currentSeconds() + seconds); };
    const auto secondsLeft = [] {
        std::vector<unsigned> found;
        for (const Unlock_Msg& entry : map().getAllUnlockInfo()) found.push_back(entry.dwTimeCountDown);
        return found;
    };
    for (const std::uint16_t feature : {1, 2, 3}) unlock(feature, 300);
    changeState(1, 300);

    // After each absence, a new record comes before the first second is over.
    beAway(60);
    unlock(2, 40);
    stage.wait(1.1F);
    // 300 - 60 - 1 = 239 for the two that were away. The record with 40 came after the absence and
    // loses just the one second since.
    EXPECT_THAT(secondsLeft(), ElementsAre(239, 39, 239));
    beAway(60);
    changeState(3, 100);
    stage.wait(1);
    // 239 - 60 - 1 = 178. Feature 2 had 39 left and stops at 0, and feature 3 counts from its new
    // 100.
    EXPECT_THAT(secondsLeft(), ElementsAre(178, 0, 99));

    // Records come twice a second, and none of them may start the current second anew for the
    // others. In these 3 s feature 1 goes from 178 to 175, while feature 3 is back at 100 with the
    // last record.
    for (int message = 0; message < 6; ++message) {
        stage.wait(0.5F);
        changeState(3, 100);
    }
    EXPECT_THAT(secondsLeft(), ElementsAre(175, 0, 100));
    // A clock set back by an hour must not give time back or hold up the count: the next 3 s still
    // take two seconds off.
    beAway(-3600);
    stage.wait(3);
    EXPECT_THAT(secondsLeft(), ElementsAre(173, 0, 98));
}

TEST_F(Map, ScriptsSeeANewFormationButNotOneThatHasEnded) {
    receive(makeMessage(USERINFO_FORMATION, 1, 2, 3, 4, 5));
    // The collection removes the formation object that `places` was read from, so the places have
    // to do without that script object.
    run("places = getMapLayer():getFormationInfo().posInfo; second = places[1]; collectgarbage()");
    // A new formation is written over the old one: the reference taken before now reads 7, the
    // second number of this message.
    receive(makeMessage(USERINFO_FORMATION, 6, 7, 8, 9, 0));
    run("assert(second.idRole == 7 and places[3].idRole == 9)");

    // The formation ends with its map. Once another scene is shown, both references must give an
    // error.
    GameCommonMsgRecive::getSingleton()->setReleaseMap();
    stage.show(VLBaseScene::scene());
    stage.wait(0.1F);
    EXPECT_NE(errorOf("return places[0]"), "");
    EXPECT_NE(errorOf("return second.idRole"), "");
}

TEST_F(Map, AnswersTicksAndLoginSteps) {
    // A fixed clock, so that the time in the answer can be compared byte for byte.
    stage.setClock(1);
    receive(messageFromHex(_MSG_TICK, "0f000000 63000000 07000000"));
    // The first and third number come back as they were; the second, 99, is replaced by 0x3E7 =
    // 999.
    EXPECT_EQ(hexOf(sent(_MSG_TICK).at(0)), hex("0f000000 e7030000 07000000"));

    for (const auto& [step, answer] :
         {std::pair<std::uint16_t, int>{138, 270}, {139, 271}, {140, 272}, {137, 105}}) {
        receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.usAction = step}));
        // sent() hands out what has gone since the last call, so at(0) is the answer to this step.
        EXPECT_EQ(readRecord<__SRV_ACTION_INFO__>(sent(_MSG_ACTION).at(0))->usAction, answer);
    }
}

TEST_F(Map, ButtonsOfTheMainScreenSendTheirRequests) {
    const struct {
        void (MainInterface::*handler)(int);
        int id;
        const char* sent;
    } cases[] = {{&MainInterface::onClickVipBuyPower, 1006, "2b00 00"},
                 {&MainInterface::onClickPhantom, 1170, "0a00 03"},
                 {&MainInterface::onClickSroundPalyer, 1530, "0c00"}};
    for (const auto& [handler, id, expected] : cases) {
        (mainInterface()->*handler)(0);
        EXPECT_EQ(hexOf(sent(static_cast<MessageId>(id)).at(0)), hex(expected));
    }
}

TEST_F(Map, AMessageThatIsCutShortChangesNothing) {
    __SRV_USER_INFO__ stranger = heroRecord();
    stranger.dwMoney = 77;
    const std::vector<Unlock_Msg> unlocks{{.usType = 4}, {.usType = 5}};
    // Each of these would leave a trace if it were applied in part: the money 77, a partner, an
    // exit, another map or a moved hero.
    const Message messages[] = {
        makeMessage(USERINFO_HERO, stranger),
        makeMessage(USERINFO_UNLOCK, counted<std::uint8_t>(unlocks)),
        makeMessage(USERINFO_FORMATION, 1, 2, 3, 4, 5),
        makeMessage(_MSG_USERATTRIB,
                    UserAttributes{.id = kHeroId, .numbers = {{USERATTRIB_MONEY, 77}, {1, 1}}}),
        makeMessage(_MSG_PLAYER, playerAt(2'000'000, 6, 6)),
        makeMessage(_MSG_NPCINFO, npcAt(2001, 6, 6)),
        makeMessage(_MSG_MAPPORTAL, MapExits{.exits = {{1, 2, 3, "a"}, {4, 5, 6, "b"}}}),
        makeMessage(_MSG_MAPINFO, MapInfo{.mapId = 7, .fileId = kMapFile}),
        makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = kHeroId, .usAction = actionKickBack}),
        makeMessage(RouteCommand::Route, Route{{{kMapId, 9, 9}}}),
        makeMessage(_MSG_EUDEMONINFO, std::int16_t{1}, _Parter_Data{.nID = 3}),
    };
    const int elements = map().arrayOfElement()->count();
    // Sends every shorter form, from no bytes at all up to one byte less than the whole. A record
    // has to be read completely before anything of it is used.
    for (const Message& whole : messages)
        for (auto end = whole.fields().begin(); end != whole.fields().end(); ++end)
            receive(Message(static_cast<std::uint16_t>(whole.getId()), {whole.fields().begin(), end}));
    // A whole message that lies about its length: it announces 0xFFFFFFFF attributes and brings
    // one, with the value 0x4D = 77. The count must not be believed.
    receive(messageFromHex(_MSG_USERATTRIB, "00 41420f00 ffffffff 09000000 4d000000"));

    EXPECT_EQ(map().arrayOfElement()->count(), elements);
    EXPECT_EQ(hero().getMoney(), 0U);
    EXPECT_EQ(hero().getPosition(), pointOfCell(5, 5));
    EXPECT_EQ(hero().partnerSize() + map().getUnlockInfoSize(), 0);
    EXPECT_FALSE(map().getFormationInfo() || hero().getAutoWork());
    EXPECT_EQ(GameCommonMsgRecive::getSingleton()->getMapID(), kMapId);
}

TEST_F(Map, BearsLooksAndCellsThatDoNotExist) {
    // The highest numbers the fields can hold, a cell off the map, a direction 9, a player nobody
    // knows, and a route to a far corner: the map has to get past them without stopping.
    __SRV_PLAYER_INFO__ player = playerAt(2'000'000, 650, 650);
    player.dwLookFace = player.wingsAniId = player.dwVipLevel = player.nTitlePhoto = 0xFFFFFFFF;
    player.idHorsePhoto = player.nEliteWeaponsLookFace = player.nAdvanceLev = 0x7FFFFFFF;
    receive(makeMessage(_MSG_PLAYER, player));
    receive(makeMessage(_MSG_WALK, WalkReport{2'000'000, 9, -32768, 32767}));
    receive(makeMessage(_MSG_WALK, WalkReport{2'000'001, 1, 5, 5}));
    receive(makeMessage(_MSG_NPCINFO, npcAt(2001, 65535, 65535)));
    map().callOnNpc(2001);
    placeHero(65535, 65535);
    receive(makeMessage(RouteCommand::Route, Route{{{kMapId, 255, 255}}, 4711}));
    stage.wait(3);
    // Shows that the map still works after all that: from a valid cell, a touch has to send the
    // hero to the next one.
    placeHero(5, 5);
    map().onTouchAtMap(pointOfCell(6, 6));
    stage.wait(1);
    EXPECT_EQ(hero().getPosition(), pointOfCell(6, 6));
}

TEST_F(Map, AdvisesAFeatureThatThePlayerHasAfterALostBattle) {
    // The features add up: in the second round the player has 1 and 17, and the advice is that of
    // 17.
    for (const auto& [feature, advice] : {std::pair<std::uint16_t, int>{1, 9}, {17, 3}}) {
        receive(makeMessage(USERINFO_UNLOCK, std::uint8_t{1}, Unlock_Msg{.usType = feature}));
        // Marks the battle as lost. BattleFailure() then puts the advice in place of this 1.
        hero().setBattleFailure(1);
        BattleFailure();
        EXPECT_EQ(hero().getBattleFailure(), advice);
    }
    listenFor({"SkillNode1_showMainInterfaceSkill"});
    stage.wait(0.5F);
    // The left button of the window, 118 left of the middle of a 960 × 640 screen and 90 below it.
    // Following the advice resets it to 0.
    stage.tap({480 - 118, 320 - 90});
    EXPECT_EQ(calls(), "SkillNode1_showMainInterfaceSkill ");
    EXPECT_EQ(hero().getBattleFailure(), 0);
}

TEST_F(Map, ANewCutReusesItsDecorationsAndKeepsThoseOfOtherAnimations) {
    // The second column is the cut, the third the animation and the seventh the cell's column. Cut
    // 0 shows animation 7 at 1 and 2 and animation 8 at 3; cut 1 wants animation 7 at 4 and
    // animation 9 at 5.
    std::string rows =
        "1|0|7|a|0|0|1|1\n1|0|7|a|0|0|2|1\n1|0|8|a|0|0|3|1\n1|1|7|a|0|0|4|1\n1|1|9|a|0|0|5|1\n";
    // The parser expects its tables scrambled with the key of its settings, so the plain rows are
    // treated the same way before they are written.
    scramble(rows, tableKey(LanguageTextParser::getSingleton()->settings()));
    stage.folder().write("common/table/u_scene_dyn_effect.ini", rows);
    NewTableParser::getSingleton()->Init();
    const auto columns = [] {
        std::vector<float> found;
        for (const auto& role : *map().getArrayOfDecorateRole())
            found.push_back(static_cast<VLRole&>(*role).getPosition().x / 40);
        return found;
    };
    enterMap(2'000'100, MAPTYPE_NEWBIE_COPY);
    EXPECT_THAT(columns(), ElementsAre(1, 2, 3));
    SceneEffectManager::getSingleton()->createMapCut(1);
    // The first decoration of animation 7 moves from 1 to 4, and the second is not needed and
    // goes. Animation 8 has no row in the new cut and stays at 3, and animation 9 is added at the
    // end.
    EXPECT_THAT(columns(), ElementsAre(4, 3, 5));
}

TEST_F(Map, ADecorationsSoundStartsOnlyAfterWholeTicks) {
    // A delay of 1000 is over at the second tick. One of 700 falls between two ticks and starts
    // nothing in these three, although it is the shorter one.
    for (const auto& [delay, expected] : {std::pair{0, "111"}, {1000, "011"}, {700, "000"}}) {
        const _stuSceneDynEffect_ row{.sound = "btn.mp3", .soundDelay = delay, .soundInterval = 500};
        auto* role = engine::make<DecorateRole>();
        role->reset(&row);
        std::string started;
        for (int tick = 0; tick < 3; ++tick) started += role->tryPlaySound() ? '1' : '0';
        EXPECT_EQ(started, expected) << delay;
    }
}

class Questions : public test::TownTest {
protected:
    // The command and the parameter 9 come back in the answer, and the code decides which byte
    // says yes or no. A parked question waits behind a button in the strip instead of opening at
    // once.
    static void ask(std::int16_t command, std::uint8_t code, bool isParked = false) {
        receive(makeMessage(_MSG_TWICEAFFIRM, __stTwiceAffirm_Type{.strText = "?",
                                                                   .sMsgID = _MSG_GENERAL,
                                                                   .sSubCmd = command,
                                                                   .cAnswer = code,
                                                                   .vecParam = {9},
                                                                   .ucParkAsButton = isParked}));
    }
    // What goes out when the player taps yes or no.
    std::string answer(bool yes) {
        // Gives the next question time to open. The two buttons lie 118 to either side of the
        // screen's middle; when no question is open, the tap sends nothing and the result is
        // empty.
        stage.wait(0.5F);
        stage.tap({yes ? 480 - 118.0F : 480 + 118.0F, 320 - 90});
        const auto answers = sent(_MSG_GENERAL);
        return answers.empty() ? "" : hexOf(answers[0]);
    }
    static VLNode& strip() { return *GameCommonMsgRecive::getSingleton()->getMainBtnNode(); }
};

TEST_F(Questions, AreAnsweredByTheirCode) {
    // Command 7 comes first and the parameter 9 last. Between them, code 21 says yes with 1 and no
    // with 0x14 = 20, code 111 says no with 0x70 = 112, and code 5 repeats itself for yes and
    // sends nothing for no.
    const struct {
        std::uint8_t code;
        bool yes;
        const char* sent;
    } cases[] = {{21, true, "0700 01 09000000"},  {21, false, "0700 14 09000000"},
                 {111, true, "0700 01 09000000"}, {111, false, "0700 70 09000000"},
                 {5, true, "0700 05 09000000"},   {5, false, ""}};
    for (const auto& [code, yes, expected] : cases) {
        ask(7, code);
        EXPECT_EQ(answer(yes), hex(expected)) << +code << yes;
    }
}

TEST_F(Questions, WaitForTheOneOnTheScreen) {
    // Asked together, answered one after the other in the order they came; the second opens once
    // the first is answered.
    ask(1, 21);
    ask(2, 21);
    EXPECT_EQ(answer(true), hex("0100 01 09000000"));
    EXPECT_EQ(answer(false), hex("0200 14 09000000"));
}

TEST_F(Questions, OfTheTownWaitDuringABattleAndOnesThatEndWithItCountAsANo) {
    // One parked invitation and two questions of the town, the first of them open when the battle
    // begins. It has to leave the screen without an answer, so the tap below sends nothing.
    ask(101, 21, true);
    ask(1, 21);
    ask(2, 21);
    enterMap(2'000'100, MAPTYPE_NEWBIE_COPY);
    EXPECT_EQ(answer(true), "");
    ask(3, 21);
    EXPECT_EQ(answer(true), hex("0300 01 09000000"));
    // When the battle ends, 4 is on the screen and 5 still waits behind it. Only 4 is answered
    // with no.
    ask(4, 21);
    ask(5, 21);
    stage.wait(0.5F);
    enterMap(kMapId);
    const auto answers = sent(_MSG_GENERAL);
    ASSERT_THAT(answers, SizeIs(1));
    EXPECT_EQ(hexOf(answers[0]), hex("0400 14 09000000"));
    EXPECT_EQ(strip().getChildren()->count(), 1) << "only the player's no withdraws an invitation";

    // The town's questions come back in their old order, and 5, which was not shown, follows them.
    // The empty text at the end means that none is left.
    for (const char* expected : {"0100 01 09000000", "0200 01 09000000", "0500 01 09000000", ""})
        EXPECT_EQ(answer(true), hex(expected));
}

TEST_F(Questions, CloseTheKeyboardAsABattleDoesButKeepWhatWasTyped) {
    const engine::Ref<VLEdit> field = VLEdit::edit();
    runningUINode()->addChild(field);
    // Two ways to interrupt typing: a question that opens and a battle that begins.
    const std::function<void()> begins[] = {[] { ask(1, 21); },
                                            [this] { enterMap(2'000'100, MAPTYPE_NEWBIE_COPY); }};
    for (const auto& begin : begins) {
        field->attachWithIME();
        stage.type("x");
        begin();
        EXPECT_FALSE(field->isAttachedWithIME());
    }
    // One x from each round: losing the keyboard must not clear the field.
    EXPECT_STREQ(field->getContentText(), "xx");
}

TEST_F(Questions, AreParkedBehindSixButtonsAndANoWithdrawsTheInvitations) {
    // The repeated question gets no button of its own. That gives eight in all: tag 100 for this
    // one, 101 to 106 for the six of command 101, and 107 for the last, of which six are shown.
    ask(1, 21, true);
    ask(1, 21, true);
    for (std::uint8_t code = 1; code <= 6; ++code) ask(101, code, true);
    ask(2, 21, true);
    EXPECT_EQ(strip().getChildren()->count(), 6);

    stage.wait(0.1F);
    stage.tap(*strip().getChildByTag(100));
    EXPECT_EQ(answer(false), hex("0100 14 09000000"));
    // The no also withdraws the six of command 101. What is left is the question that had to wait
    // for a free button.
    EXPECT_EQ(strip().getChildren()->count(), 1);
    EXPECT_NE(strip().getChildByTag(107), nullptr);
}

TEST_F(Questions, ParkedOnesAreNotCoveredByTheIconsOfTheChat) {
    ask(1, 21, true);
    receive(makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = TALK_LETTER_PROMPT, .szContent = "A letter"}));
    const VLNode* question = strip().getChildByTag(100);
    const VLNode* icon = strip().getChildByTag(0);
    ASSERT_TRUE(question && icon);
    // The icon must begin to the right of the question's button, not merely have another position.
    EXPECT_GT(icon->getPosition().x, question->getPosition().x + question->getContentSize().width);
}

class Joystick : public test::TownTest {
protected:
    // Writes down what the joystick reports: the angles in radians, and how often a touch has
    // ended.
    struct Listener : engine::Object {
        void onMoved(VLNode*, float angle) { angles.push_back(angle); }
        void onEnded() { ++ends; }
        std::vector<float> angles;
        int ends = 0;
    };

    Joystick() {
        engine::Image::blank(80, 80).savePng((stage.folder() / "pad.png").c_str());
        VLJoystick* joystick =
            VLJoystick::getJoystickWithImage(nullptr, (stage.folder() / "pad.png").c_str());
        // The joystick is given a bare pointer; heard_ keeps the listener alive. It is declared
        // further down, but members are initialised before this body runs.
        joystick->setSelectorOnTouchesBegan({heard_.get(), &Listener::onMoved});
        joystick->setSelectorOnTouchesEnded({heard_.get(), &Listener::onEnded});
        runningUINode()->addChild(joystick);
        stage.wait(0.1F);
    }

    engine::Ref<Listener> heard_ = engine::make<Listener>();
};

TEST_F(Joystick, RepeatsItsAngleUntilTheFingerIsLiftedAnywhere) {
    stage.press({100, 100});
    stage.moveTo({60, 160});
    // Far to the right, yet both recorded angles are straight up: this move has not turned the
    // stick, and the second entry is the first one repeated.
    stage.moveTo({700, 160});
    stage.wait(0.35F);
    const float up = std::numbers::pi_v<float> / 2;
    EXPECT_THAT(heard_->angles, ElementsAre(up, up));

    // The finger is lifted far from the pad, which still has to end the touch, once. The second of
    // waiting shows that the repetition has stopped as well.
    stage.release();
    stage.wait(1);
    EXPECT_EQ(heard_->ends, 1);
    EXPECT_EQ(heard_->angles.size(), 2U);
}

TEST_F(Joystick, IgnoresTouchesOutsideItsZoneAndMayFollowTheFinger) {
    // Both drags end on the pad but begin outside its zone, one to the right and one above. The
    // place where a touch begins decides for its whole length.
    stage.drag({500, 100}, {100, 100});
    stage.drag({100, 500}, {100, 100});
    EXPECT_THAT(heard_->angles, IsEmpty());

    // In this mode the angle is measured from where the finger came down: from 300 to 250 is
    // straight left, which is pi.
    hero().setKeyboardType(true);
    stage.press({300, 300});
    stage.moveTo({250, 300});
    EXPECT_THAT(heard_->angles, ElementsAre(std::numbers::pi_v<float>));
}

}  // namespace
