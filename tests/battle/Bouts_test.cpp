/*
 * Plays matches that are fought in bouts, between two teams of three players and between the three
 * pets of two owners, and checks who is on the field, who leads and when the match ends. The tests
 * fill a battle on the bench with fighters, then drive it by direct calls and by received
 * messages. Time passes only in stage.wait(), so a wait has to outlast the pause between two bouts
 * before the next pair can be checked.
 */
#include "Battle/Actions/ActionTrees.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Titles.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "VLLabel.h"
#include "battle/Reports.h"
#include "support/BattleBench.h"

namespace {

using test::Reports;
using VLEngine::VLString;

using Bouts = Reports;

TEST_F(Bouts, OnlyThePairIsOnTheFieldAndAnEarlyResultWaits) {
    beginLoading(MAPTYPE_TEAM_3V3);
    // With this selector a plain receive() brings the final result: the stream of the message
    // below goes straight to the battle while the map is still loading. The result must be kept
    // until finishLoading().
    run(R"(
        local data = LuaData:getSingleton()
        data:luaSetSelectorOnRecvData(function()
            NewBattleMessage:getSingleton():Sworn_friends_pvp_Player_Battle_Out_All(data:getDataTransStream())
        end, LuaData_MSG_SYNGAME_TIME)
    )");
    receive(makeMessage(CalendarCommand::GuildGameTime, std::array<std::uint8_t, 25>{}));
    finishLoading();
    openBlock();
    add(sharingHero());
    for (unsigned i = 0; i < 5; ++i) add(playerRecord(kRivalId + i, i < 3 ? 2 : 1));
    EXPECT_TRUE(shows(NBManager::kFinalResultTag));
    EXPECT_TRUE(battle().getLockSkill());

    battle().Sworn_friends_pvp_Player_Battle_Now(kHeroId, kRivalId + 1, 1);
    EXPECT_EQ(battle().GetEnemyCampPlayerID(), kRivalId + 1);
    EXPECT_TRUE(fighterById(kRivalId + 1)->getIsVisibled());
    EXPECT_FALSE(fighterById(kRivalId)->getIsVisibled());

    Message out =
        makeMessage(_MSG_USERINFO, FighterOut{kRivalId + 1, 902, "Bob", "桃园", FighterOut::Offline});
    battle().Sworn_friends_pvp_Player_Battle_Out_One(&out);
    stage.wait(2.5F);
    EXPECT_FALSE(shows(NBManager::kVersusTag));
    EXPECT_FALSE(fighterById(kRivalId + 1) && fighterById(kRivalId + 1)->IsAlive());
}

TEST_F(Bouts, TheSetUpShowsTheDuelsManaAndLeavesTheHerosOwn) {
    enter(MAPTYPE_TEAM_3V3);
    Record hero = sharingHero();
    hero.nMaxMana = 500;
    add(hero);
    battle().Sworn_friends_pvp_Player_Battle_Now(kHeroId, kRivalId, 1);
    for (unsigned i = 0; i < 5; ++i) add(playerRecord(kRivalId + i, i < 3 ? 2 : 1));
    // The face shows the duel's 200 of 200, while the manager keeps the 500 of the hero's record.
    EXPECT_STREQ(battleHud()->heroSide().mana.number->getText(), "200/200");
    EXPECT_EQ(battleManager()->getCurMp(), 500);
}

TEST_F(Bouts, ABoutBeginsWithoutTheLocksOfTheLast) {
    enter(MAPTYPE_TEAM_3V3);
    for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
    NBManager& manager = *battleManager();
    const auto showsLock = [&] { return manager.skillButton(2)->has(SkillButton::Mark::Lock); };
    manager.creatLockSkillAll();
    manager.onCountDownTimerOut();
    EXPECT_FALSE(showsLock());
}

TEST_F(Bouts, AWinnerWhoHasLeftHisRowStandsInItAgain) {
    constexpr float kSafeSeconds = 6;
    enter(MAPTYPE_TEAM_3V3);
    NBRole* hero = add(sharingHero());
    const NBRole* rival = add(playerRecord());
    openBlock();
    // He is 160 off his row when the pair is called. The swing comes 0.1 seconds after
    // kSafeSeconds and hurts the rival only if the hero is back within reach.
    hero->moveToPosition(hero->getPosition() + engine::Point{0, 160});
    stage.wait(2);
    battle().Sworn_friends_pvp_Player_Battle_Now(kHeroId, kRivalId, 2);
    stage.wait(kSafeSeconds + 0.1F);
    hero->runSkill(kSwing);
    stage.wait(1);
    EXPECT_LT(rival->getCurLife(), kLife);
}

TEST_F(Bouts, NothingOfAMatchReachesTheNext) {
    beginLoading(MAPTYPE_TEAM_3V3);
    // Two traces are left during loading, the id of the fighter who is out and a final result. The
    // next match must begin with neither.
    Message out = makeMessage(_MSG_USERINFO, FighterOut{kHeroId});
    battle().Sworn_friends_pvp_Player_Battle_Out_One(&out);
    battle().Sworn_friends_pvp_Player_Battle_Out_All(engine::make<Message>());
    finishLoading();

    enter(MAPTYPE_TEAM_3V3);
    for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
    EXPECT_TRUE(battleHud());
    EXPECT_FALSE(shows(NBManager::kFinalResultTag));
    EXPECT_EQ(battle().getOutFighterId(), 0);
}

TEST_F(Bouts, ServersAreNamedByTheirCode) {
    const VLString first = languageText("str5107");
    // Neighbouring codes can follow different rules: 9100 - 9001 = 99 but 9099 - 5000 = 4099, and
    // 902 - 901 = 1 while 901 has a text of its own.
    const std::pair<int, VLString> kCases[] = {{9100, "99"},  {9099, "4099"},
                                               {5100, "100"}, {902, "1"},
                                               {901, first},  {501, languageText("str9583") + VLString(1)},
                                               {500, first},  {499, ""}};
    for (const auto& [code, label] : kCases) EXPECT_EQ(serverLabel(code), label) << code;
}

// Two owners with three pets each, whose ids count up from kOwn and kEnemy. Each bout is fought by
// the pets of the same place in both rows, whoever won the bout before.
class PetMatch : public Reports {
protected:
    static constexpr unsigned kOwn = kPetId;
    static constexpr unsigned kEnemy = kPetId + 10;

    PetMatch() {
        beginLoading(0, 10'000'103);
        for (const Record& owner : {sharingHero(), playerRecord()}) {
            add(owner);
            for (unsigned i = 0; i < 3; ++i) add(petRecord(owner, (owner.ucCamp == 1 ? kOwn : kEnemy) + i));
        }
        finishLoading();
        openBlock();
        battle().eudemon_pvp_Player_Battle_Start();
    }
};

TEST_F(PetMatch, GoesOnAfterADrawAndEndsWithTwoWins) {
    EXPECT_FALSE(heroFighter());
    EXPECT_FALSE(fighterById(kOwn + 1)->getIsVisibled());
    // A draw gives neither side a win, so the second pets meet after the pause. The deaths of the
    // enemy's second and third pets are then the two wins that end the match.
    kill({kOwn, kEnemy});
    stage.wait(3.1F);
    EXPECT_EQ(battle().GetSameCampPlayerID(), kOwn + 1);
    kill({kEnemy + 1});
    stage.wait(3.1F);
    EXPECT_FALSE(battle().getIsFinishFight());
    kill({kEnemy + 2});
    EXPECT_TRUE(battle().getIsFinishFight());
    EXPECT_FALSE(shows(NBManager::kLostWindowTag));
}

TEST_F(PetMatch, CampOneLeadsUnlessTheServerHandsTheLeadOver) {
    const auto lead = [](Interact command) { receive(makeMessage(command, kHeroId)); };
    stage.wait(4);
    EXPECT_TRUE(NBRole::isTeamLeader());
    lead(Interact::LeaderOff);
    kill({kEnemy});
    stage.wait(7);
    EXPECT_FALSE(NBRole::isTeamLeader());
    lead(Interact::LeaderOn);
    kill({kOwn + 1});
    stage.wait(7);
    EXPECT_TRUE(NBRole::isTeamLeader());
}

TEST_F(PetMatch, CatchesUpWithTheBoutsThatItsPlayerHasMissed) {
    kill({kEnemy});
    // This report comes in the pause after the first bout, before the second pair has met. It
    // still counts, so the score is one win each, the third pets are next and their bout decides.
    kill({kOwn + 1});
    stage.wait(3.1F);
    EXPECT_EQ(battle().GetSameCampPlayerID(), kOwn + 2);
    kill({kOwn + 2});
    EXPECT_TRUE(shows(NBManager::kLostWindowTag));
}

TEST_F(PetMatch, ItsPauseDoesNotEndTheNextBattle) {
    kill({kEnemy});
    // The new battle begins within the pause of the old match. Four seconds are longer than that
    // pause, so a timer left over from it would have run out by then.
    enter();
    stage.wait(4);
    EXPECT_FALSE(battle().getIsFinishFight());
}

}  // namespace
