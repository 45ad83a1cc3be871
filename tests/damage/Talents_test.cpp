/*
 * Tests the talents of pets, which change hits made by or against others on their side, burn
 * enemies, save lives or link fighters. defineTalent writes a talent's rows, enter puts both
 * players and a pet with the talents into the battle, and lossOf makes a hit and returns the life
 * lost. Rows must exist before the pet that uses them joins. Much of the state runs on time, so
 * waits are chosen just before and after a change. The last two tests compare whole battles, once
 * between two clients and once one after the other.
 */
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Battle/Fighters/FloatingEffects.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "damage/DamageTest.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class Talents : public DamageTest {
protected:
    // The parameters are the columns of the skill's expansion row, from its type on.
    void defineTalent(std::uint32_t id, int power, int coolDown = 0, const std::string& parameters = "0") {
        addRow(ENewTableType::MagicType,
               fmt::format("{0}|天赋|{0}|1|0|{1}|0||0|{2}|0|0|0|0", id, power, coolDown));
        addRows(TABLE::magic_fight_dynExpand, fmt::format("{}|{}", id, parameters));
    }
    // Both players, and a pet of the hero's with these talents.
    void enter(std::vector<std::uint32_t> talents) {
        add(hero());
        add(rival());
        add(knowing(petOf(kHero), std::move(talents)));
    }
    // The target comes first and the attacker second, the reverse of hit(). Both are looked up by
    // id on each call, so they must be in the battle.
    Damage lossOf(std::uint32_t target, std::uint32_t attacker, const stuMagictype& skill = basicAttack()) {
        return hit(role(attacker), role(target), skill).lifeLost;
    }
    // Lets the fighter cast its first skill at whoever is within two cells.
    static Record withAi(Record fighter) {
        fighter.dwMonsterAI = 1;
        // The id has to match the dwMonsterAI given to the fighter above.
        CMonsterAi::getSingleton()->store({.id = 1, .ucAiNum = 1, .ucAi_AttackRange = {2}, .nAi_odds = {1}});
        NBRole::setIsTeamLeader(true);
        return fighter;
    }
    static TalentDianWei& dianWei() { return TalentManager::getSingleton()->dianWei(); }
};

TEST_F(Talents, EachActsOnHitsUntilItsPetLeaves) {
    const struct {
        std::uint32_t id;
        int power, coolDown;
        const char* parameters;
        std::uint32_t attacker, target;
        // The second value shows whether the effect ended with the pet. JiaShang has a cool-down
        // of only 100 ms, so it would be ready again by then, and a return to 2000 means that it
        // is gone.
        Damage withPet, afterPet;  // of a skill that otherwise takes 2000
    } cases[] = {
        {107021001, 500, 100, "0", kHero, kRival, 3000, 2000},  // JiaShang
        {107001001, 250, 0, "0", kRival, kHero, 1500, 2000},    // less damage from players
        {200000001, 1000, 0, "0", kHero, kRival, 2200, 2000},   // skill attack
        {210000001, 1000, 0, "0", kHero, kRival, 2200, 2000},
        {200100001, 10'000, 0, "0", kRival, kHero, 1000, 2000},                      // block
        {210010001, 250, 1000, "0", kHero, kRival, 2500, 2000},                      // extra damage
        {210200001, 0, 0, "2|9000|200|250|500|500|750", kHero, kRival, 3000, 2000},  // support, at its max
        {210200002, 0, 0, "2|9000|200|250|500|500|750", kRival, kHero, 500, 2000},
        {210200003, 0, 0, "1|9000|200|250|500|500|750", kHero, kRival, 2000, 2000},
        {210300001, 500, 9000, "0|0|250", kRival, kHero, 1000, 1000},  // the timed skill outlasts its pet
        {210300002, 500, 9000, "0|0|250", kHero, kRival, 1500, 1500},
        {210300003, 500, 300, "0|0|250", kRival, kHero, 2000, 2000},
        {210800001, 0, 0, "0|250", kRival, kHero, 1500, 2000},  // weakening
        {211001001, 250, 0, "0", kHero, kRival, 2500, 2000},    // Ma Chao
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.id);
        newBattle();
        defineTalent(each.id, each.power, each.coolDown, each.parameters);
        enter({each.id});
        // This is long enough for the support talents to reach their maximum and for the timed
        // skill of 300 ms to run out, which is why that row expects 2000 both times.
        wait(0.6F);
        EXPECT_EQ(lossOf(each.target, each.attacker, skillAttack()), each.withPet);
        role(kPet).removeSelf();
        // The pet's leaving takes effect as the battle runs on, so a little time must pass before
        // the second hit.
        wait(0.2F);
        EXPECT_EQ(lossOf(each.target, each.attacker, skillAttack()), each.afterPet);
    }
}

TEST_F(Talents, MaChaosStrikeGoesBeforeOthers) {
    defineTalent(210010001, 250, 1000);
    defineTalent(211002001, 500, 1000);
    enter({210010001, 211002001});
    // Only the 500 is added to the hit of 1000. If both talents had struck, the loss would be
    // 1750.
    EXPECT_EQ(lossOf(kRival, kHero), 1500);
    EXPECT_THAT(sentHits(), ElementsAre(SentHit{kRival, 500, 8192, 101001001}));
}

TEST_F(Talents, JiaShangRaisesOneHitAndRecharges) {
    defineTalent(107021001, 500, 1000);
    enter({107021001});
    // The hits fall at 0, 0.9 and 1.1 seconds. The one at 0.9 isn't raised and doesn't restart the
    // cool-down either, or the last would take 1000.
    for (const auto& [pause, damage] : {std::pair(0.0F, 1500), {0.9F, 1000}, {0.2F, 1500}}) {
        wait(pause);
        EXPECT_EQ(lossOf(kRival, kHero), damage);
    }
}

TEST_F(Talents, TheWeakeningPetGuardsItself) {
    defineTalent(210800001, 500, 1000, "0|250");
    enter({210800001});
    // Two reductions multiply: 1000 * 0.75 for the weakening and * 0.5 for the pet's own power
    // gives 375.
    EXPECT_EQ(lossOf(kPet, kRival), 375);
}

TEST_F(Talents, StolenLifeHealsOrBurns) {
    defineTalent(210100001, 500, 1000);
    defineTalent(211000001, 500);
    newBattle(MAPTYPE_ARENA);
    enter({210100001});
    add(knowing(petOf(kRival), {211000001}));

    // Half of each hit comes back as life. The first hit returns 500, and the second only the 100
    // still missing. Unlike sendAddHpMessage, this path reports just what fitted.
    role(kHero).setCurLife(kFullLife - 600);
    lossOf(kRival, kHero);
    lossOf(kRival, kHero);
    EXPECT_THAT(sentHits(), ElementsAre(SentHit{kHero, -500, 2048}, SentHit{kHero, -100, 2048}));

    // At 0 life the pet no longer keeps the battle open, so the hero's death loses it. It isn't
    // removed, though, and its talent still acts.
    role(kPet).setCurLife(0);
    role(kHero).setCurLife(250);
    role(kHero).setIsBuffBurning(true);
    // The burning is put down to the rival's pet, whose talent turns stolen life into damage. The
    // hero loses more than his 250 and dies by his own hit.
    role(kHero).setBuffBurningSendId(kRivalPet);
    lossOf(kRival, kHero);
    EXPECT_FALSE(role(kHero).IsAlive());
    EXPECT_THAT(sentKills(), ElementsAre(kHero));
    EXPECT_TRUE(battleManager()->getChildByTag(NBManager::kLostWindowTag));
}

TEST_F(Talents, WhoBurnsToDeathOnHisKillingBlowHasWon) {
    defineTalent(210100001, 500, 1000);
    defineTalent(211000001, 500);
    newBattle(MAPTYPE_ARENA);
    enter({210100001});
    role(kRival).setCurLife(600);
    role(kHero).setCurLife(50);
    role(kHero).setIsBuffBurning(true);
    role(kHero).setBuffBurningSendId(kRivalPet);
    // Both pets stand at 0 life, so the two players decide the battle. The rival falls to the hit
    // first, and the win must hold although the hero then burns to death.
    add(knowing(petOf(kRival), {211000001})).setCurLife(0);
    role(kPet).setCurLife(0);
    lossOf(kRival, kHero);
    EXPECT_FALSE(role(kHero).IsAlive());
    EXPECT_TRUE(battleManager()->getChildByTag(NBManager::kBannerTag));
    EXPECT_FALSE(battleManager()->getChildByTag(NBManager::kLostWindowTag));
}

TEST_F(Talents, BurningTicksUntilASecondAfterItsTime) {
    // The cool-down is the time between ticks and the last number the burning's length. Ticks fall
    // at 0.9, 1.8 and 2.7 seconds, and the burning ends at 3, a second after its 2000 ms.
    defineTalent(210500001, 20, 900, "0|1000|2000");
    enter({210500001});
    lossOf(kRival, kPet);
    // The second hit comes while the rival already burns and must not add a second series of
    // ticks.
    lossOf(kRival, kPet);
    wait(5);
    EXPECT_EQ(sentHits(), std::vector(3, SentHit{kRival, 2000, 128}));
    // The two hits take 1000 each, and the three ticks 20 thousandths of the full life each.
    EXPECT_EQ(role(kRival).getCurLife(), kFullLife - 2000 - 6000);
}

TEST_F(Talents, AWildfireLastsLongerWithoutFurtherTicks) {
    defineTalent(210500001, 20, 900, "0|1000|1000");
    defineTalent(211000001, 500, 2000);
    enter({210500001, 211000001});
    lossOf(kRival, kPet);
    // Without the second talent the burning would end after 2 seconds. It now lasts 3, but the
    // tick due at 2.7 doesn't come, so the reports stay at two.
    wait(2.9F);
    EXPECT_TRUE(role(kRival).getIsBuffBurning());
    wait(0.2F);
    EXPECT_FALSE(role(kRival).getIsBuffBurning());
    EXPECT_EQ(sentHits().size(), 2U);
}

TEST_F(Talents, AReportedBurningEndsByItselfWhenThePeerIsSilent) {
    defineTalent(210500001, 20, 900, "0|1000|1000");
    enter({});
    add(knowing(petOf(kRival), {210500001}));
    // Here the burning is only reported by the other client, and no message ever ends it. It stops
    // by itself about half a second later than one that started here.
    receive(makeMessage(Interact::ChangeStatus, StatusChanges{kMapId, kRivalPet, kHero, {{210500001}}}));
    wait(2.4F);
    EXPECT_TRUE(role(kHero).getIsBuffBurning());
    wait(0.2F);
    EXPECT_FALSE(role(kHero).getIsBuffBurning());
}

TEST_F(Talents, BurningTheLastEnemyToDeathWinsTheBattle) {
    defineTalent(210500001, 20, 100, "0|1000|5000");
    newBattle(MAPTYPE_ARENA);
    enter({210500001});
    // The hit leaves 3000 life, and two ticks of 2000, at 0.1 and 0.2 seconds, take the rest.
    role(kRival).setCurLife(4000);
    lossOf(kRival, kPet);
    wait(0.5F);
    EXPECT_THAT(sentKills(), ElementsAre(kRival));
    EXPECT_TRUE(battleManager()->getChildByTag(NBManager::kBannerTag));
}

TEST_F(Talents, BurningReportsNothingForNoDamageOrForTheDead) {
    defineTalent(210500001, 20, 100, "0|1000|5000");
    addRows(TABLE::u_magictypeEx, "400011001|0|0");
    add(hero());
    add(knowing(petOf(kHero), {210500001}));
    add(knowing(rival(), {400011001}));
    lossOf(kRival, kPet);
    // The first tick meets a rival with 1 life whose guard keeps him at 1. Nothing is lost, so the
    // guard's status is sent but no hit.
    role(kRival).setCurLife(1);
    wait(0.15F);
    EXPECT_THAT(sentStatuses(), Contains(SentStatus{400011001}));
    // The guard's property is removed, so that from here on only the missing life can hold back
    // the reports.
    role(kRival).setProperty(PropertyNone);
    role(kRival).setCurLife(0);
    wait(0.5F);
    EXPECT_THAT(sentHits(), IsEmpty());
}

TEST_F(Talents, APetSurvivesOnce) {
    defineTalent(210700001, 100);
    enter({210700001});
    // The hit of 1000 would kill. It takes 499 down to a last point of life, and a second entry
    // fills the pet up again.
    role(kPet).setCurLife(500);
    const Outcome saved = hit(role(kRival), role(kPet));
    EXPECT_THAT(saved.kill.vecVictims, IsEmpty());
    EXPECT_EQ(role(kPet).getCurLife(), kFullLife);
    ASSERT_EQ(saved.attack.vecTargets.size(), 2U);
    EXPECT_EQ(saved.attack.vecTargets[0].value.joined(), 499);
    // The healing is the negative of what was missing: 1 - 100,000 = -99,999. Damage is signed,
    // which keeps the subtraction from wrapping round.
    EXPECT_EQ(saved.attack.vecTargets[1].value.joined(), 1 - Damage{kFullLife});
    EXPECT_EQ(saved.attack.vecTargets[1].hitFlags, 2056);

    role(kPet).setCurLife(500);
    EXPECT_THAT(hit(role(kRival), role(kPet)).kill.vecVictims, ElementsAre(kPet));
}

TEST_F(Talents, WhatSavedAPetOnAnotherClientIsUsedUpHere) {
    defineTalent(210700001, 100);
    defineTalent(211023001, 0, 0, "0|100|1000|0|0");
    for (const std::uint32_t talent : {210700001, 211023001}) {
        newBattle();
        enter({talent});
        // The other client says that the pet has already used its talent. The hit below must
        // therefore kill, although nothing has saved the pet in this battle.
        receive(makeMessage(Interact::ChangeStatus, StatusChanges{kMapId, kRival, kPet, {{talent}}}));
        role(kPet).setCurLife(500);
        EXPECT_THAT(hit(role(kRival), role(kPet)).kill.vecVictims, ElementsAre(kPet));
    }
}

TEST_F(Talents, OnAChainOfMapsTheScriptsRememberTheSurvival) {
    defineTalent(210700001, 100);
    // Here the scripts keep the mark that the talent was used, and both functions work on the same
    // variable.
    run(R"(used = 0
           function Through_getUseTiger() return used end
           function Through_setUseTiger() used = 1 end)");
    newBattle(MAPTYPE_THROUGH_MAP);
    add(hero());
    add(rival());
    constexpr std::uint32_t kSecondPet = kPet + 5;
    for (const std::uint32_t id : {kPet, kSecondPet})
        add(knowing(fighter(id, kHero, 1), {210700001})).setCurLife(500);
    lossOf(kPet, kRival);
    // The second pet has the talent too, but the first has set the mark, so this one keeps a
    // single point of life and isn't filled up.
    lossOf(kSecondPet, kRival);
    EXPECT_EQ(role(kPet).getCurLife(), kFullLife);
    EXPECT_EQ(role(kSecondPet).getCurLife(), 1U);
}

TEST_F(Talents, TheCharmedLoseTheirUpanishads) {
    defineTalent(210900001, 5);
    addRows(TABLE::u_magictypeEx, "400161001|1000|500");
    add(knowing(hero(), {400161001}));
    add(knowing(rival(), {400161001}));
    // The charm comes from the hero's pet, so only the rival loses the bonus of 500 that both
    // players know.
    add(knowing(petOf(kHero), {210900001}));
    EXPECT_EQ(lossOf(kHero, kRival), 1000);
    EXPECT_EQ(lossOf(kRival, kHero), 1500);
}

TEST_F(Talents, BaMenJinSuoCutsCriticalHits) {
    defineTalent(221001001, 250, 3000);
    enter({221001001});
    stuMagictype strike = skillAttack();
    // The talent acts through this skill, so the strike has to carry its id.
    strike.id = 221000001;
    lossOf(kRival, kPet, strike);
    EXPECT_EQ(role(kRival).getHylbJianBaoJiRate(), 0.25F);
    // The report carries the time in milliseconds and the rate in thousandths, under an id that
    // isn't the talent's own.
    EXPECT_THAT(sentStatuses(), ElementsAre(SentStatus{221001000, 3000, 250}));
    wait(3.1F);
    EXPECT_EQ(role(kRival).getHylbJianBaoJiRate(), 0);
}

TEST_F(Talents, HuangZhongGainsAttackForEachStepOfLostLife) {
    defineTalent(211011001, 0, 0, "0|125|250");
    enter({211011001});
    // Each full quarter of life lost adds 125 thousandths. At 75,001 the first quarter isn't
    // complete; at 1 three are, which gives 1000 + 375.
    for (const auto& [life, damage] : {std::pair(75'001, 1000), {75'000, 1125}, {1, 1375}}) {
        role(kPet).setCurLife(life);
        EXPECT_EQ(lossOf(kRival, kPet), damage);
    }
}

TEST_F(Talents, HuangZhongStrikesTheWoundedAndCoolsDown) {
    defineTalent(211012001, 0, 0, "0|1000|500|125");
    // This talent has no power, so it adds nothing to the expected losses.
    defineTalent(210010001, 0, 0);
    enter({211012001, 210010001});
    // The first hit brings the rival to exactly half his life. Only then does the second add an
    // eighth of the 50,000 left, which is 6250.
    role(kRival).setCurLife(51'000);
    EXPECT_EQ(lossOf(kRival, kPet), 1000);
    EXPECT_EQ(lossOf(kRival, kPet), 1000 + 6250);
    EXPECT_EQ(lossOf(kRival, kPet), 1000);
    wait(1.3F);
    // The extra part depends on the life left by then, so the test only asks for more than a plain
    // hit.
    EXPECT_GT(lossOf(kRival, kPet), 1000);
}

TEST_F(Talents, HuangZhongsSecondHitWeakensOnceASkill) {
    defineTalent(211013001, 0, 0, "0|9999|500|250|1000");
    add(hero());
    // The rival has to stay within reach for all four hits of the whirl.
    add(inReach(rival())).setProperty(PropertySteadfast);
    add(knowing(petOf(kHero), {211013001}));
    constexpr std::uint32_t kWhirl = 101'007'001;  // hits four times, with power 500

    role(kPet).runSkill(kWhirl);
    wait(0.9F);
    const SentHit tick{kRival, 1000, 0, kWhirl};
    // Half of the first hit's 1000 follows right after it under a flag of its own. The three later
    // hits of the same skill bring no further strike.
    EXPECT_THAT(sentHits(), ElementsAre(tick, SentHit{kRival, 500, 0x40000000, kWhirl}, tick, tick, tick));
    EXPECT_THAT(sentStatuses(), ElementsAre(SentStatus{211013001}));
    // The rival is the attacker here: weakened by a quarter, he takes 750 from the pet.
    EXPECT_EQ(lossOf(kPet, kRival), 750);
    // The weakening lasts a second from the first hits, so it is over by now. The next skill
    // brings it back.
    wait(0.7F);
    EXPECT_EQ(lossOf(kPet, kRival), 1000);

    role(kPet).runSkill(kSwing);
    wait(0.5F);
    EXPECT_EQ(lossOf(kPet, kRival), 750);
}

TEST_F(Talents, DianWeiTakesAShareForThePlayerAndThePreferred) {
    // Two fighters may be linked, for 1000 ms, and 750 thousandths of their damage goes to the
    // pet. The ids at the end are the preferred templates.
    defineTalent(211021001, 0, 0, "0|2|1000|750|5000|0|0|8|9");
    defineTalent(211022001, 0, 0, "0|500|750|0|0|0|0|8");
    enter({211021001, 211022001});
    for (const unsigned idTemplate : {7, 8, 9}) {
        // The ids are kPet + 7 to 9, so none clashes with the pet that holds the talents.
        Record pet = fighter(kPet + idTemplate, kHero, 1);
        pet.idTemplate = idTemplate;
        add(pet);
    }
    dianWei().tryTriggerTalent1(kPet, 1);

    EXPECT_EQ(lossOf(kPet + 7, kRival), 1000);
    EXPECT_EQ(lossOf(kHero, kRival), 250);
    EXPECT_EQ(lossOf(kPet + 8, kRival), 250);
    // The share of 750 is cut again before he loses it: by half for the hero, to 375, and by three
    // quarters for template 8, to 187 without the fraction.
    EXPECT_EQ(role(kPet).getCurLife(), kFullLife - 375 - 187);
    wait(1.3F);
    // The link has run out, and the cool-down of 5000 ms stops a new one, so the hero bears the
    // whole hit.
    dianWei().tryTriggerTalent1(kPet, 1);
    EXPECT_EQ(lossOf(kHero, kRival), 1000);
}

TEST_F(Talents, DianWeiLinksWhenHeCastsAndMayDieOfHisShare) {
    defineTalent(211021001, 0, 0, "0|2|9000|750|5000");
    defineTalent(211022001, 0, 0, "0|500");
    defineTalent(211023001, 0, 0, "0|100|1000");
    addSkillLike(170080001, 101001);
    add(hero());
    add(inReach(rival()));
    add(withAi(knowing(petOf(kHero), {170080001, 211021001, 211022001, 211023001})));
    // He needs this time to cast at the rival within his reach, and the cast is what makes the
    // link.
    wait(1.5F);

    // He makes one last stand, and other clients must not see him at 0 life before it.
    role(kPet).setCurLife(375);
    // His share is 375, exactly the life he has. The report below says 374 and so leaves him 1.
    EXPECT_EQ(lossOf(kHero, kRival), 250);
    EXPECT_EQ(role(kPet).getCurLife(), kFullLife);
    EXPECT_THAT(sentHits(), Contains(SentHit{kPet, 374, 8192, kSwing}));

    role(kPet).setCurLife(375);
    EXPECT_EQ(lossOf(kHero, kRival), 250);
    // The last stand is spent, so the same share now kills him while the hero only loses his own
    // 250.
    EXPECT_THAT(sentKills(), ElementsAre(kPet));
    // His death ends the link long before its 9000 ms are over.
    EXPECT_EQ(lossOf(kHero, kRival), 1000);
}

TEST_F(Talents, ALinkOfManyIsReportedInPartsAndEndsWithDianWei) {
    defineTalent(211021001, 0, 0, "0|20|9000|500|0");
    enter({211021001});
    // With the hero, the holder and these seven, nine fighters stand on this side, and nine
    // statuses are expected.
    for (unsigned i = 10; i < 17; ++i) add(fighter(kPet + i, kHero, 1));
    dianWei().tryTriggerTalent1(kPet, 1);
    EXPECT_EQ(sentStatuses().size(), 9U);

    role(kPet).removeSelf();
    wait(0.1F);
    // A link still in force would have halved this hit.
    EXPECT_EQ(lossOf(kHero, kRival), 1000);
}

TEST_F(Talents, DianWeisLastStandFillsHisLifeThreeTimes) {
    defineTalent(211023001, 0, 0, "0|100|1000|0|1000");
    enter({211023001});
    std::vector<std::uint32_t> lives;
    // The first hit leaves 19,000, above the share of 100 thousandths, so nothing is filled. At
    // 500 and on the second 5000 the life is filled; the hit right after each of these goes
    // through and leaves 4000.
    for (const std::uint32_t life : {20'000, 500, 5000, 5000, 5000}) {
        role(kPet).setCurLife(life);
        lossOf(kPet, kRival);
        lives.push_back(role(kPet).getCurLife());
    }
    EXPECT_THAT(lives, ElementsAre(19'000, kFullLife - 1, 4000, kFullLife - 1, 4000));
}

// The rival's pet hits the hero's. A second battle then stands for the other client, and gets the reports. It
// takes sword qi off, which the sender doesn't.
TEST_F(Talents, AnotherClientAppliesTheReportsOfAHit) {
    addRows(TABLE::u_magictypeEx, "500001001|1000|250|1\n400011001|100|3");
    defineTalent(210700001, 100);
    defineTalent(211023001, 0, 0, "0|100|1000");
    defineTalent(210500001, 20, 100, "0|1000|5000");
    defineTalent(210010001, 250, 1000);
    // The first number ties this trigger to the condition type given to the defender in setUp.
    addRow(ENewTableType::BuffTrigger, "1|9999|5000|0|0|1|0|100|0|5|0|0");
    addRow(ENewTableType::BuffEffect, "5000|3010|0|500||1");
    const struct {
        const char* name;
        std::vector<std::uint32_t> attackers, defenders;  // skills
        // The survival talent acts below 10,000 life. 10,500 falls to 9500 by the hit alone;
        // 11,100 falls to 10,100, and only the extra 250 brings it below.
        std::uint32_t lifeBefore, lifeHere, lifeThere;
        // A block halves the hit to 500, and the buff then heals 5000: 10,000 - 500 + 5000 =
        // 14,500.
        bool blocks = false;
    } cases[] = {
        {"sword qi", {500001001}, {}, 5000, 4000, 3500},
        {"survival", {}, {210700001}, 10'500, kFullLife, kFullLife},
        {"survival of a deadly hit", {}, {210700001}, 500, kFullLife, kFullLife},
        {"survival of extra damage", {210010001}, {210700001}, 11'100, kFullLife, kFullLife},
        {"last stand", {}, {211023001}, 5000, kFullLife - 1, kFullLife - 1},
        {"a buff heals at the block", {}, {}, 10'000, 14'500, 14'500, true},
        {"burnt to death", {210500001}, {}, 2500, 0, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // Both clients start from the same battle, so a difference at the end can come only from
        // how the hit was carried out.
        const auto setUp = [&] {
            newBattle();
            BattleBench::add(hero());
            add(knowing(rival(), each.attackers));
            add(knowing(petOf(kRival), each.attackers));
            Record defender = knowing(petOf(kHero), each.defenders);
            defender.nCurrLife = each.lifeBefore;
            defender.nBlock = each.blocks ? 10'000 : 0;
            defender.idBeautyTemplate = 1;
            add(defender);
            BuffTriggerManager::getSingleton()->addConditionTypes(kPet, 1);
        };
        const auto lifeAMomentLater = [&] {
            wait(0.3F);
            // A pet that burnt to death may already have been removed, which counts as 0 life.
            return fighterById(kPet) ? role(kPet).getCurLife() : 0;
        };

        setUp();
        const Outcome outcome = hit(role(kRivalPet), role(kPet));
        // The hit only fills in the attack report, so it must be sent here for the other client to
        // get it.
        battle().sendAttackMessage(outcome.attack);
        EXPECT_EQ(lifeAMomentLater(), each.lifeHere);

        // The reports are taken after the wait, so that burning ticks are among them, and before
        // setUp starts the next battle.
        const std::vector<Message> reports = sentInteractions();
        setUp();
        // They are delivered in the order in which they were sent.
        for (const Message& report : reports) receive(report);
        EXPECT_EQ(lifeAMomentLater(), each.lifeThere);
    }
}

// Each battle is left in the middle, with buffs, cool-downs, burning and floating numbers under way.
TEST_F(Talents, NothingOfABattleReachesTheNext) {
    defineTalent(200100001, 3000);
    defineTalent(210010001, 250, 500);
    defineTalent(210200001, 0, 0, "2|9000|300|50|50|900|900");
    defineTalent(210500001, 5, 300, "0|500|2000");
    defineTalent(210900001, 1);
    defineTalent(211001001, 250);
    defineTalent(211011001, 0, 0, "0|125|10");
    defineTalent(211013001, 0, 0, "0|5000|500|250|9000");
    defineTalent(211023001, 0, 0, "0|990|1000|500|500");
    addRows(TABLE::u_magictypeEx, "500101001|500|500|1|2\n400161001|500|250");
    addSkillLike(700'000'001, 101001, 1000);
    addRow(ENewTableType::BuffTrigger, "700000001|7000|5000|0|8801|3|0|9000|2000|1|1|0");
    addRow(ENewTableType::BuffEffect, "5000|1411|3|300||1");

    const auto fight = [&](std::vector<std::uint32_t> talents) {
        // The clock restarts at the same time for each battle, so that cool-downs and waits fall
        // at the same moments.
        stage.setClock(1'000'000);
        newBattle();
        // Floating numbers of the battle before must be gone as soon as the new one begins.
        EXPECT_EQ(getMapLayer()->getChildByTag(kFloatingEffectTag), nullptr);
        Record lucky = knowing(hero(), {500101001});
        // Half the hits are critical by chance. Equal battles therefore also need the same random
        // rolls from the start.
        lucky.nBaojiRate = 5000;
        lucky.idBeautyMagicType = talents.empty() ? 0 : 700'000'001;
        // The pet's AI casts its first skill, so the swing goes in front. This has to follow the
        // test for an empty list above, which would otherwise never hold.
        talents.insert(talents.begin(), kSwing);
        for (const Record& each : {lucky, inReach(knowing(rival(), {400161001})),
                                   withAi(inReach(knowing(petOf(kRival), {kSwing, 400161001}))),
                                   withAi(knowing(petOf(kHero), talents))})
            BattleBench::add(each)->setProperty(PropertySteadfast, 60);
        for (int round = 0; round < 8; ++round) {
            for (const std::uint32_t player : {kHero, kRival}) role(player).runSkill(kSwing);
            wait(0.5F);
        }
        // The battle has to end with floating numbers still shown, or the check at the start of
        // the next one would prove nothing.
        EXPECT_NE(getMapLayer()->getChildByTag(kFloatingEffectTag), nullptr);
        return sentHits();
    };
    const std::vector<std::uint32_t> all = {200100001, 210010001, 210200001, 210500001, 210900001,
                                            211001001, 211011001, 211013001, 211023001};
    // Four battles run in the order without, with, with, without. The third must equal the second,
    // and the last must equal the first even though it follows battles full of talents.
    const auto without = fight({});
    const auto first = fight(all);
    // The talents must have added clearly more hits, since comparing battles in which they stayed
    // idle would say little.
    EXPECT_GT(first.size(), without.size() + 10);
    EXPECT_EQ(fight(all), first);
    EXPECT_EQ(fight({}), without);
}

}  // namespace
