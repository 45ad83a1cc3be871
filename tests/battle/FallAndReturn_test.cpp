/*
 * Lets fighters fall, leave the map and come back, and checks that nothing of the old life clings
 * to the new one: no stun, seal or borrowed form, no second registration, no body that takes the
 * living fighter with it. The server's part is played by received messages for a kill, for leaving
 * and for an aid, and adding a record again is the return. What the hero can do is measured
 * through the same stick and buttons that a player touches.
 */
#include "Battle/Control/SkillButton.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "Data/NewTableParser.h"
#include "Protocol/ActionCodes.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "Protocol/MapRecords.h"
#include "Protocol/SkillIds.h"
#include "control/Bench.h"

#include <fmt/format.h>

namespace {

class FallAndReturn : public test::ControlBench {
public:
    static constexpr unsigned kAid = 700'001;

    static void kill(unsigned victim) {
        receive(makeMessage(Interact::Kill, __stKillInfo__{kMapId, kRivalId, {victim}, kRivalId}));
    }
    static void leave(unsigned id) {
        receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = id, .usAction = actionLeaveMap}));
    }
    // Nobody reports this death: the body lies for some seconds.
    static void fallByLocalHit() {
        hero().setCurLife(0);
        hero().hurtBySkill(kSwing, true, false);
    }
    // Others keep the battle going.
    void fightWithAid(std::uint32_t kind) {
        run("function MilitaryAid_getAidMagicId() "
            "return LuaReCall:getSingleton():getnID() == 0 and 108002001 or 108001001 end");
        ReinforcementsMessage::Init();
        Record record = swordsman();
        record.vecMAidFightInfo = {{0, 7, 300006, 4, {}, {}}};  // type 7, for four seconds
        fight(kind, 1, record);
        Record aid = petRecord(record, kAid);
        // The look 7 is the type named in the record above. Taking this aid therefore gives the
        // hero the look 300006 for four seconds.
        aid.nLookface = 7;
        receive(makeMessage(_MSG_MILITARY_AID, aid));
        add(playerRecord(kRivalId, 1));
        add(monsterRecord());
    }

    static void silence(unsigned milliseconds) {
        NewTableParser* tables = NewTableParser::getSingleton();
        tables->parse(ENewTableType::BuffEffect, TableRow("5001|3009|0|0||1"));
        tables->parse(ENewTableType::BuffTrigger,
                      TableRow(fmt::format("5001|9999|5001|0|0|1|0|{}|0|7|0|0", milliseconds)));
        // The trigger is looked up by its id, so both rows must have been parsed before. The
        // duration stands in the eighth column of the trigger's row.
        BuffManager::getSingleton()->addBuff(&hero(), tables->getBuffTrigger(5001), 0U);
    }
    void takeAid() { stage.tap(*child(NBManager::kAidChooserTag)->getChildByTag(1)); }

    // What the player can do with the hero: Walk, Strike and Cast.
    std::string abilities() {
        // Each letter is earned by an effect: a changed position, the attack status right after
        // the tap, and a UserMagic message. The waits let one action end before the next is tried,
        // and takeSent() drops older messages so that only this cast can count. An aid's form
        // hides the attack button, so "S" is then left out without a tap.
        const engine::Point start = hero().getPosition();
        stage.press({120, 120});
        stage.moveTo({400, 120});
        stage.wait(0.3F);
        stage.release();
        std::string able = hero().getPosition() != start ? "W" : "";
        stage.wait(0.2F);
        if (shows(child(NBManager::kAttackButtonTag))) stage.tap(*child(NBManager::kAttackButtonTag));
        if (hero().getStatus() == StatusAttack) able += "S";
        stage.wait(1);
        takeSent();
        stage.tap(*manager().skillButton(2));
        if (!takeSent(Interact::UserMagic).empty()) able += "C";
        return able;
    }
};

TEST_F(FallAndReturn, WhateverHeldTheHeroIsOverWhenHeComesBack) {
    const struct {
        const char* what;
        void (*hold)(FallAndReturn& test);
        const char* abilities;  // until he falls
    } kStates[] = {
        {"nothing", [](FallAndReturn&) {}, "WSC"},
        {"a stun", [](FallAndReturn&) { hero().AddXuanYunTitleEffect(60); }, ""},
        {"a freeze", [](FallAndReturn&) { hero().runAoyiSkillEffect(kStatusFreeze, &hero()); }, ""},
        {"a silence", [](FallAndReturn&) { silence(60'000); }, ""},
        {"a seal", [](FallAndReturn&) { manager().TriggerFengYinMagic(60'000, 9); }, "WS"},
        {"an aid's form", [](FallAndReturn& test) { test.takeAid(); }, "W"},
    };
    for (const auto& state : kStates) {
        SCOPED_TRACE(state.what);
        fightWithAid(MAPTYPE_CAMP_WAR);
        state.hold(*this);
        stage.wait(0.6F);
        EXPECT_EQ(abilities(), state.abilities);
        fallByLocalHit();
        leave(kHeroId);
        // Nobody has reported the death, yet leaving the map without life counts as one.
        // WhoLeavesAliveHasNotFallen is the opposite case.
        EXPECT_EQ(manager().getBeKill(kHeroId), 1);
        // The waits since the hold began add up to 0.6 + 1.5 + 1 = 3.1 seconds. The aid's four
        // seconds would still be running, so it is the return that has to end the form.
        stage.wait(1);
        add(swordsman());
        EXPECT_EQ(abilities(), "WSC");
    }
}

TEST_F(FallAndReturn, WhoReturnsTakesThePlaceOfHisBody) {
    fight(MAPTYPE_TRIBE_BOSS_MAP);
    fallByLocalHit();
    stage.wait(2);
    leave(kHeroId);
    add(swordsman());
    // Eight seconds outlast the time for which the body would have lain. The hero who returned
    // must not be removed in its place, nor may the body stay beside him.
    stage.wait(8);
    ASSERT_TRUE(heroFighter());
    EXPECT_EQ(hero().getCurLife(), kLife);
    EXPECT_EQ(battleRoles().size(), 1);
}

TEST_F(FallAndReturn, WhoLeavesAliveMayComeBackAtOnce) {
    fight(MAPTYPE_TRIBE_BOSS_MAP);
    add(playerRecord());
    leave(kRivalId);
    add(playerRecord());
    // He left and came back without a frame between. A removal that was still pending would run
    // now and take the new fighter.
    stage.wait(0.1F);
    EXPECT_TRUE(fighterById(kRivalId));
}

TEST_F(FallAndReturn, WhoLeavesAliveHasNotFallen) {
    fight(MAPTYPE_CAMP_WAR);
    leave(kHeroId);
    EXPECT_FALSE(heroFighter());
    EXPECT_EQ(manager().getBeKill(kHeroId), 0);
}

TEST_F(FallAndReturn, HisCompanionsTalentIsRegisteredOnce) {
    constexpr unsigned kTalent = 5002;
    NewTableParser* tables = NewTableParser::getSingleton();
    tables->parse(ENewTableType::MagicType, TableRow("5002|talent|101001|1|0|1000|0||0|0|0|0|0|0"));
    tables->parse(ENewTableType::BuffTrigger, TableRow("5002|9999|5002|0|0|1|0|1000|0|6|0|0"));
    fight();
    Record record = swordsman();
    record.idBeautyTalent = kTalent;
    // The same record is added three times under one id, and a list that grew with each return
    // would make the talent act three times.
    for (int life = 0; life < 3; ++life) add(record);
    const auto* talents = BuffTriggerManager::getSingleton()->getMapConditionTypes(kHeroId, CondiSelfDead);
    ASSERT_TRUE(talents);
    EXPECT_EQ(talents->size(), 1);
}

TEST_F(FallAndReturn, AnotherPlayersAidIsShownAgainAfterHisReturn) {
    // The script writes down the look it is asked about. At the end "77" means that it was asked
    // once in each of the two lives, although the aid itself was announced only once, before the
    // first.
    run("forms = '' "
        "function MilitaryAid_getAidMagicId() forms = forms .. LuaReCall:getSingleton():getnID() return 0 "
        "end");
    ReinforcementsMessage::Init();
    fight(MAPTYPE_CAMP_WAR);
    const Record rival = playerRecord();
    Record aid = petRecord(rival, kAid);
    aid.nLookface = 7;
    receive(makeMessage(_MSG_MILITARY_AID, aid));
    for (int life = 0; life < 2; ++life) {
        add(rival);
        receive(makeMessage(Interact::MilitaryAid, kRivalId, kAid, std::uint8_t{1}, 0));
        kill(kRivalId);
        leave(kRivalId);
    }
    run("assert(forms == '77', forms)");
}

TEST_F(FallAndReturn, ASilenceKeepsNobodyInAFormOrOutOfIt) {
    fightWithAid(MAPTYPE_COPYMAP);
    silence(60'000);
    takeAid();
    stage.wait(1);
    EXPECT_EQ(hero().getInfo().nLookface, 300006);
    // Five seconds after the choice the aid's four are over, while the silence has 55 left. The
    // hero must have his own look and his attack button again.
    stage.wait(4);
    EXPECT_EQ(hero().getInfo().nLookface, 111010);
    EXPECT_TRUE(shows(child(NBManager::kAttackButtonTag)));
}

TEST_F(FallAndReturn, WhoReturnedWhileThePlayerWasAwayWaitsNoLonger) {
    for (const bool isAway : {false, true}) {
        fight(MAPTYPE_CAMP_WAR);
        // The app is put in the background before the hero falls, so the death, the 60 seconds and
        // the return all arrive while the player is away.
        if (isAway) battle().setIsEnterBackground(true);
        kill(kHeroId);
        leave(kHeroId);
        receive(makeMessage(CalendarCommand::ReviveTime, std::int32_t{60}));
        add(swordsman());
        battle().beginPlayAnimation();
        EXPECT_EQ(shows(hud().getChildByTag(BattleHeroFace::kReviveCountDownTag)), !isAway);
    }
}

}  // namespace
