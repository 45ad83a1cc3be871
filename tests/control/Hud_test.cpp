/*
 * Checks what the hud shows: gauges, portraits, buttons, prompts and count-downs. Values reach it
 * through its own setters, through the manager or by received messages. The tests then look up
 * widgets by tag and read their size, text or presence, and one compares a whole picture. Several
 * parts exist only while they are needed, so for these a look-up that finds nothing is the
 * expected result. Count-downs change only as the stage lets time pass.
 */
#include "Battle/Fighters/CArenaUserAi.h"
#include "Bench.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "VLImage.h"
#include "engine/Director.h"
#include "engine/JniUtility.h"
#include "engine/Renderer.h"
#include "support/JavaShell.h"

namespace {

using Face = BattleHeroFace;
using testing::HasSubstr;

class Hud : public test::ControlBench {
protected:
    static VLEngine::VLNode* part(int tag) { return hud().getChildByTag(tag); }
    static std::string numberOf(const HudGauge& gauge) { return gauge.number->getText(); }
    static float widthOf(const HudGauge& gauge) { return gauge.bar->getContentSize().width; }
};

TEST_F(Hud, BarsFollowTheirValuesUpToTheMax) {
    fight();
    const HudGauge& life = hud().heroSide().life;
    const float full = widthOf(life);
    hud().setHeroHp(2500);
    // A life above the max is ignored and not cut down to it, so the gauge stays at 2500, a
    // quarter of its width.
    hud().setHeroHp(10'001);
    EXPECT_EQ(numberOf(life), "2500/10000");
    EXPECT_EQ(widthOf(life), full / 4);
    hud().setHeroHp(-5);
    EXPECT_EQ(numberOf(life), "0/10000");

    // Only the max of the mana changes, and the max of the life must stay 10000. With a max of 0
    // the bar has to be empty, although no share can be worked out by dividing.
    hud().setHeroDefaultSum(Face::kUnchanged, 0);
    hud().setHeroMp(0);
    EXPECT_EQ(widthOf(hud().heroSide().mana), 0);
    EXPECT_EQ(life.max, 10'000);

    Record giant = swordsman();
    // This is more than a signed 32-bit number holds, so both figures stop at 2147483647 instead
    // of turning negative.
    giant.nMaxLife = giant.nCurrLife = 3'000'000'000;
    fight(MAPTYPE_COPYMAP, 1, giant);
    EXPECT_EQ(numberOf(hud().heroSide().life), "2147483647/2147483647");
}

TEST_F(Hud, TheEnemysBaseAlsoShowsTheHitsOfOtherPlayers) {
    beginLoading(MAPTYPE_CAMP_WAR);
    Record base = monsterRecord();
    base.ucBossType = kCamp2Base;
    for (const Record& record : {swordsman(), playerRecord(kRivalId, 1), base}) add(record);
    finishLoading();
    const HudGauge& life = hud().opponentSide().life;
    EXPECT_EQ(numberOf(life), "10000/10000");
    // Another player of camp 1 strikes here, not the hero, and still the gauge has to fall by 4000
    // to 6000.
    receive(makeMessage(
        Interact::Attack,
        __stAttackInfo__{.idAttacker = kRivalId,
                         .usPosX = 1,
                         .idMagic = kSwing,
                         .vecTargets = {{.idRole = kMonsterId, .value = SplitAmount::of(4000)}}}));
    EXPECT_EQ(numberOf(life), "6000/10000");
}

TEST_F(Hud, ButtonsDependOnTheMap) {
    run("function GlobalFunction_IsShowAutoFightBtn() return 1 end");
    const struct {
        std::uint32_t kind, templateId;
        bool joystick, autoFight, leave;
    } cases[] = {
        {MAPTYPE_COPYMAP, 1, true, true, true},
        {MAPTYPE_NEWBIE_COPY, 1, true, false, false},
        {MAPTYPE_ARENA, 1, false, false, true},
        {MAPTYPE_CAMP_WAR, 1, true, false, true},
        {128, 1, true, true, false},
        {MAPTYPE_SYN_CAMPAIGN_WAR, 1, true, false, false},
        {0, 10'000'103, false, false, false},
    };
    for (const auto& each : cases) {
        // The battle is entered but not started, so the buttons have to be right from the moment
        // the hud appears.
        enter(each.kind, each.templateId);
        EXPECT_EQ(std::tuple(shows(child(NBManager::kJoystickTag)),
                             part(Face::kAutoFightButtonTag) != nullptr, shows(part(Face::kReturnButtonTag))),
                  std::tuple(each.joystick, each.autoFight, each.leave))
            << each.kind << " " << each.templateId;
    }
}

TEST_F(Hud, AScriptMayHideTheJoystickWhenTheHudAppears) {
    // The script hides the joystick before the battle has started, and the start must not bring it
    // back. The attack button is not affected.
    run(R"(function GameCopyController_showBattleCopyName()
        getMapLayer():getNewBattleManager():getChildByTag(2020):setIsVisible(false)
    end)");
    fight();
    EXPECT_FALSE(shows(child(NBManager::kJoystickTag)));
    EXPECT_TRUE(shows(child(NBManager::kAttackButtonTag)));
}

TEST_F(Hud, AutoFightCoversTheControlsUntilItIsSwitchedOff) {
    run("function GlobalFunction_IsShowAutoFightBtn() return 1 end");
    fight();
    hud().setAutoAiBtnVisible(true);
    stage.wait(0.1F);
    const auto isOn = [] {
        return battle().getAllAutoFight() && CArenaUserAi::getSingleton()->getIsStartAutoAi();
    };
    // Each round switches auto fight on with its button. It ends once by the same button and once
    // by a tap at another place, and both have to take the prompt away too.
    for (const engine::Point off : {test::Stage::centerOf(*part(Face::kAutoFightButtonTag)), {480, 427}}) {
        stage.tap(*part(Face::kAutoFightButtonTag));
        // Under auto fight this tap must neither cast anything nor switch it off.
        stage.tap(*child(NBManager::kAttackButtonTag));
        EXPECT_TRUE(isOn());
        EXPECT_EQ(hero().getSkill().id, 0);
        stage.tap(off);
        EXPECT_FALSE(isOn() || part(Face::kAutoFightPromptTag));
    }
}

TEST_F(Hud, InOneDistributorsBuildTheAutoFightButtonTogglesWithoutAPrompt) {
    test::JavaShell shell("recording");
    engine::JniUtility::setJavaVM(shell.vm());
    // The name of the app, which is asked for through JNI, selects this behaviour, so it has to be
    // set before the battle.
    shell.answer("getAppName", "game_WERMAT");
    run("function GlobalFunction_IsShowAutoFightBtn() return 1 end");
    fight();
    hud().setAutoAiBtnVisible(true);
    stage.wait(0.1F);
    for (const bool isOn : {true, false, true}) {
        stage.tap(*part(Face::kAutoFightButtonTag));
        EXPECT_EQ(battle().getAllAutoFight(), isOn);
        EXPECT_EQ(CArenaUserAi::getSingleton()->getIsStartAutoAi(), isOn);
        EXPECT_FALSE(part(Face::kAutoFightPromptTag));
    }
}

TEST_F(Hud, TheQuestionBeforeLeavingFitsTheMap) {
    // The first row carries the flag of the arena as well but gets a question of its own, so the
    // duel has to be tested before the arena. Where the kind of map is not enough, the template or
    // the variant decides, as in the three rows for an ordinary copy at the end.
    const struct {
        std::uint32_t kind, templateId;
        const char* key;
        int variant = 0;  // the through type that the script gives, and the hero's kind of copy
    } cases[] = {
        {MAPTYPE_DUEL | MAPTYPE_ARENA, 1, "str3123"},
        {MAPTYPE_YANWUFIELD_MAP, 1, "str9258"},
        {MAPTYPE_ARENA, 9'000'900, "str9258"},
        {MAPTYPE_ARENA, 9'001'000, "str9258"},
        {MAPTYPE_ARENA, 1, "str3115"},
        {MAPTYPE_SINGLE_TREE_MAP, 1, "str3118"},
        {MAPTYPE_BOSS_MAP, 1, "str3119"},
        {MAPTYPE_TRIBE_BOSS_MAP, 1, "str3120"},
        {MAPTYPE_INNER_DEMON_MAP, 1, "str3126"},
        {MAPTYPE_FATTY_MAP, 1, "str3127"},
        {MAPTYPE_THROUGH_MAP, 1, "str9351", 2},
        {MAPTYPE_THROUGH_MAP, 1, "str9222", 3},
        {MAPTYPE_YIQIDQFIELD_MAP, 1, "str9752"},
        {MAPTYPE_ESCORT_MAP, 1, "str9232"},
        {MAPTYPE_ESCORT_MAP_1, 1, "str9234"},
        {MAPTYPE_MIBAO_BATTLE_MAP, 1, "str30220"},
        {MAPTYPE_PVP_WAR_MAP, 1, "str9291"},
        {1024, 1, "str9291"},
        {MAPTYPE_CALLBOSS_MAP, 1, "strzjh00161"},
        {MAPTYPE_MINI_BOSS_MAP, 1, "str3510"},
        {8, 1, "str9740"},
        {0, 9'300'300, "stryf000372"},
        {MAPTYPE_COPYMAP, 100'000'100, "strbzsc0012"},
        {MAPTYPE_COPYMAP, 1, "str3121", 2},
        {MAPTYPE_COPYMAP, 1, "str3122", 3},
        {MAPTYPE_COPYMAP, 1, "str3086"},
    };
    run("function Through_getCurThroughType() return variant end");
    for (const auto& each : cases) {
        fight();
        setMapKind(each.kind, each.templateId);
        run("variant = " + std::to_string(each.variant));
        Hero::getSingleton()->setNowMapType(each.variant);
        stage.tap(*part(Face::kReturnButtonTag));
        // Every text contains the empty one, so without this check a missing entry would let the
        // search below succeed.
        ASSERT_STRNE(languageText(each.key), "") << each.key;
        EXPECT_THAT(test::textsIn(engine::director()->runningScene()), HasSubstr(languageText(each.key)))
            << each.key;
    }
}

TEST_F(Hud, BothSidesOfTheArenaInOnePicture) {
    enter(MAPTYPE_ARENA);
    const Record rival = playerRecord();
    for (const Record& record : {swordsman(), rival, petRecord(swordsman()), petRecord(rival, kPetId + 1)})
        add(record);
    // One fighter on each side is charmed, the rival and the hero's pet. A mark on the wrong side
    // or on the wrong kind of portrait would therefore be noticed.
    battle().talents().charmed = {kRivalId, kPetId};
    start();
    // Hides the fighters, so that their poses do not count in the comparison of pictures.
    for (const engine::Ref<NBRole>& role : battleRoles()) role->setIsVisibled(false);
    EXPECT_FALSE(hud().heroSide().portrait->getChildByTag(369) || part(kPetId + 1)->getChildByTag(369));
    EXPECT_TRUE(hud().opponentSide().portrait->getChildByTag(369) && part(kPetId)->getChildByTag(369));

    manager().setHeroFaceHp(7500);
    manager().setPlayerHp(2500);
    manager().setPlayerMp(120);
    hud().setPetPlayerHp(kPetId, 6000);
    hud().setPetPlayerHp(kPetId + 1, 0);
    manager().setHeroSkillName("八门金锁");
    manager().setHeroSkillCD(7);
    manager().setPlayerPowerDown(true);
    manager().creatBossCountDownNode(3725, Face::kTimeLimit);
    engine::director()->renderer().setFillsPixels(true);
    stage.wait(0.1F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "battle_arena_hud"));
}

TEST_F(Hud, AWeakeningPetMarksTheOtherSideDuringTheCountDown) {
    enter(MAPTYPE_ARENA);
    // The entry is stored under the hero's id, but the mark belongs on the opponent's side. It has
    // to be gone after two seconds.
    battle().talents().weakenings[kHeroId] = {};
    manager().creatCountDownNode();
    EXPECT_TRUE(shows(hud().opponentSide().powerDown.get()));
    EXPECT_FALSE(shows(hud().heroSide().powerDown.get()));
    stage.wait(2);
    EXPECT_FALSE(shows(hud().opponentSide().powerDown.get()));
}

TEST_F(Hud, TheWaitingTimeLeadsIntoTheFightAndItsTimeLimit) {
    enter(MAPTYPE_BOSS_MAP);
    battle().setBossLeaveTime(600);
    battle().setLimitTime(30);
    manager().setAllTime();
    stage.wait(3);
    EXPECT_TRUE(manager().IsGoStatus() && part(Face::kCountDownWindowTag));

    // Ten minutes pass at once, with no frames between. The waiting time follows the clock and not
    // the frames, so the fight begins and its limit of 30 seconds runs out within the 3 + 29
    // seconds that follow.
    stage.setClock(engine::currentSeconds() + 600);  // as after a time in the background
    stage.wait(3);
    EXPECT_FALSE(manager().IsGoStatus() || part(Face::kCountDownWindowTag));
    EXPECT_TRUE(part(Face::kCountDownTag));
    stage.wait(29);
    EXPECT_FALSE(part(Face::kCountDownTag));
    EXPECT_EQ(battle().getLimitTime(), 0);
}

TEST_F(Hud, TheEndOfAnAidLeavesTheReviveWindow) {
    fight(MAPTYPE_BOSS_MAP);
    manager().createMilitaryAidCountDownNode(30);
    // With no life left the aid ends long before its 30 seconds are over. Taking its count-down
    // away must not close the revive window, which runs through its own 4 seconds.
    hero().setCurLife(0);
    manager().createBattleReviveCountDownNode(4);
    stage.wait(2);
    EXPECT_TRUE(!part(Face::kAidCountDownTag) && part(Face::kCountDownWindowTag));
    stage.wait(3);
    EXPECT_FALSE(part(Face::kCountDownWindowTag) || part(Face::kReviveCountDownTag));
}

TEST_F(Hud, APanelBelongsToItsRoleWhateverTheId) {
    enter(0, 10'000'101);
    // The first pet gets an id equal to the tag of the hero's portrait. Its life of 0 must mark
    // its own panel and leave the portrait without children.
    constexpr int kId = Face::kHeroPortraitTag;
    for (int i = 0; i < 6; ++i) hud().CreatePetPlayer("", 100, kId + i, 300004, 1, 100);
    hud().setPetPlayerHp(kId, 0);
    EXPECT_FALSE(hud().heroSide().portrait->getChildren());
    EXPECT_EQ(part(kId + 5)->getPosition(), (engine::Point{96, 640 - 140 - 52}));

    VLEngine::VLNode* pet = part(kId + 1);
    // 25 of 100 are left, so the shade covers the three quarters that are lost.
    hud().setPetPlayerHp(kId + 1, 25);
    EXPECT_EQ(pet->getChildByTag(959)->getContentSize().height, 0.75F * pet->getContentSize().height);
    hud().setPetPlayerHp(kId + 1, 0);
    EXPECT_TRUE(pet->getChildByTag(998));
    // The same id again reuses the panel that is there, which is why pet may still be read below.
    // Shade and mark of the former life have to go.
    hud().CreatePetPlayer("", 100, kId + 1, 300004, 1, 100);
    EXPECT_FALSE(pet->getChildByTag(959) || pet->getChildByTag(998));
}

TEST_F(Hud, ASummonedBossShowsTheHerosShareAndElevenRanks) {
    enter(MAPTYPE_CALLBOSS_MAP);
    battle().setCallBossMaxLife(8000);
    // 1000 of 8000 is 12.5%. The 9000 below are more than the boss has, so the share stops at
    // 100%.
    hud().setCallBossHeroDamage(1000);
    EXPECT_THAT(test::textsIn(part(Face::kRankingPanelTag)), HasSubstr("12.5%"));
    hud().setCallBossHeroDamage(9000);
    EXPECT_THAT(test::textsIn(part(Face::kRankingPanelTag)), HasSubstr("100.0%"));

    // The ranking has to stay on the panel when the damage is updated after it.
    hud().setRankingInfo("第一名");
    hud().setCallBossHeroDamage(500);
    EXPECT_THAT(test::textsIn(part(Face::kRankingPanelTag)), HasSubstr("第一名"));

    Message reply = makeMessage(CallBossCommand::Ranking, std::uint8_t{20});
    // A row reads as name, rank and damage, so the first gives its name, 1 and 899. Twenty are
    // sent, but the window has to end with the eleventh, whose rank 11 and damage 889 read as
    // 11889.
    for (int i = 1; i <= 20; ++i) reply.writeString("侠" + std::to_string(i) + "，").writeInt(900 - i);
    receive(reply);
    const std::string rows = test::textsIn(part(Face::kRankingWindowTag));
    EXPECT_THAT(rows, testing::AllOf(HasSubstr("侠1，1899"), testing::EndsWith("侠11，11889")));
}

}  // namespace
