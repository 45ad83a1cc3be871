#include "Battle/Fighters/CArenaUserAi.h"
#include "Bench.h"
#include "Protocol/BattleCommands.h"
#include "VLImage.h"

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
    hud().setHeroHp(10'001);
    EXPECT_EQ(numberOf(life), "2500/10000");
    EXPECT_EQ(widthOf(life), full / 4);
    hud().setHeroHp(-5);
    EXPECT_EQ(numberOf(life), "0/10000");

    hud().setHeroDefaultSum(Face::kUnchanged, 0);
    hud().setHeroMp(0);
    EXPECT_EQ(widthOf(hud().heroSide().mana), 0);
    EXPECT_EQ(life.max, 10'000);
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
        enter(each.kind, each.templateId);
        EXPECT_EQ(std::tuple(shows(child(NBManager::kJoystickTag)),
                             part(Face::kAutoFightButtonTag) != nullptr, shows(part(Face::kReturnButtonTag))),
                  std::tuple(each.joystick, each.autoFight, each.leave))
            << each.kind << " " << each.templateId;
    }
}

TEST_F(Hud, AutoFightCoversTheControlsUntilItIsSwitchedOff) {
    run("function GlobalFunction_IsShowAutoFightBtn() return 1 end");
    fight();
    hud().setAutoAiBtnVisible(true);
    stage.wait(0.1F);
    const auto isOn = [] {
        return battle().getAllAutoFight() && CArenaUserAi::getSingleton()->getIsStartAutoAi();
    };
    for (const engine::Point off : {test::Stage::centerOf(*part(Face::kAutoFightButtonTag)), {480, 427}}) {
        stage.tap(*part(Face::kAutoFightButtonTag));
        stage.tap(*child(NBManager::kAttackButtonTag));
        EXPECT_TRUE(isOn());
        EXPECT_EQ(hero().getSkill().id, 0);
        stage.tap(off);
        EXPECT_FALSE(isOn() || part(Face::kAutoFightPromptTag));
    }
}

TEST_F(Hud, TheWaitingTimeLeadsIntoTheFightAndItsTimeLimit) {
    enter(MAPTYPE_BOSS_MAP);
    battle().setBossLeaveTime(600);
    battle().setLimitTime(30);
    manager().setAllTime();
    stage.wait(3);
    EXPECT_TRUE(manager().IsGoStatus() && part(Face::kCountDownWindowTag));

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
    hero().setCurLife(0);
    manager().createBattleReviveCountDownNode(4);
    stage.wait(2);
    EXPECT_TRUE(!part(Face::kAidCountDownTag) && part(Face::kCountDownWindowTag));
    stage.wait(3);
    EXPECT_FALSE(part(Face::kCountDownWindowTag) || part(Face::kReviveCountDownTag));
}

TEST_F(Hud, APanelBelongsToItsRoleWhateverTheId) {
    enter(0, 10'000'101);
    constexpr int kId = Face::kHeroPortraitTag;
    for (int i = 0; i < 6; ++i) hud().CreatePetPlayer("", 100, kId + i, 300004, 1, 100);
    hud().setPetPlayerHp(kId, 0);
    EXPECT_FALSE(hud().heroSide().portrait->getChildren());
    EXPECT_EQ(part(kId + 5)->getPosition(), (engine::Point{96, 640 - 140 - 52}));

    VLEngine::VLNode* pet = part(kId + 1);
    hud().setPetPlayerHp(kId + 1, 25);
    EXPECT_EQ(pet->getChildByTag(959)->getContentSize().height, 0.75F * pet->getContentSize().height);
    hud().setPetPlayerHp(kId + 1, 0);
    EXPECT_TRUE(pet->getChildByTag(998));
    hud().CreatePetPlayer("", 100, kId + 1, 300004, 1, 100);
    EXPECT_FALSE(pet->getChildByTag(959) || pet->getChildByTag(998));
}

TEST_F(Hud, ASummonedBossShowsTheHerosShareAndElevenRanks) {
    enter(MAPTYPE_CALLBOSS_MAP);
    battle().setCallBossMaxLife(8000);
    hud().setCallBossHeroDamage(1000);
    EXPECT_THAT(test::textsIn(part(Face::kRankingPanelTag)), HasSubstr("12.5%"));
    hud().setCallBossHeroDamage(9000);
    EXPECT_THAT(test::textsIn(part(Face::kRankingPanelTag)), HasSubstr("100.0%"));

    Message reply = makeMessage(CallBossCommand::Ranking, std::uint8_t{20});
    for (int i = 1; i <= 20; ++i) reply.writeString("侠" + std::to_string(i) + "，").writeInt(900 - i);
    receive(reply);
    const std::string rows = test::textsIn(part(Face::kRankingWindowTag));
    EXPECT_THAT(rows, testing::AllOf(HasSubstr("侠1，1899"), testing::EndsWith("侠11，11889")));
}

}  // namespace
