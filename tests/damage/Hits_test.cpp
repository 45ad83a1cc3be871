/*
 * Follows a hit beyond its damage: the entries in the attack report, the kill report, messages
 * sent to other clients, calls into the scripts and the end of the battle. Most tests make one hit
 * and compare the Outcome it returns with what the bench recorded as sent. The second half covers
 * the aids that fight for a player. Their messages must have been received and their owner added
 * before Reinforcements can bring them in, so bringAids comes ahead of ReinforcementsIntoFight.
 */
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "damage/DamageTest.h"
#include "support/Bytes.h"

namespace {

using Hits = DamageTest;
using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(Hits, AKillReportsTheLifeTakenAndShowsTheWholeDamage) {
    // With 300 life against a hit of 1000, the life taken and the damage shown have to differ.
    add(rival()).setCurLife(300);
    const Outcome outcome = hit(add(hero()), role(kRival));

    // The test stops here if the entry is missing, since the lines below index into the list.
    ASSERT_EQ(outcome.attack.vecTargets.size(), 1U);
    EXPECT_EQ(outcome.attack.vecTargets[0].value.joined(), 300);
    EXPECT_EQ(outcome.attack.vecTargets[0].showValue.joined(), 1000);
    EXPECT_EQ(outcome.kill.idKiller, kHero);
    EXPECT_THAT(outcome.kill.vecVictims, ElementsAre(kRival));
    // The best hit is stored under a text made of attacker, target and skill. It is 2000 and not
    // 1000 because the estimate counts on a critical hit.
    EXPECT_EQ(battle().getMaxValue("idAttack:1000001,idTarget:1000002,idSkill:101001001"), 2000);
}

TEST_F(Hits, ARemoteSkillDoesNothing) {
    Outcome outcome;
    // The call is made directly to pass true for a remote skill. The outcome must stay as empty as
    // it was created.
    battle().sendHurtInfo(&add(hero()), &add(rival()), true, ShowDamage, outcome.attack, outcome.kill);
    EXPECT_EQ(role(kRival).getCurLife(), kFullLife);
    EXPECT_THAT(outcome.attack.vecTargets, IsEmpty());
}

TEST_F(Hits, TheCompanionsShareIsASecondEntry) {
    Record attacker = hero(), defender = rival();
    // The block halves the 1000 to 500, but the companion's 375 is left whole. The first entry
    // takes the full 875 of life and shows only 500; the second takes 0 and shows the 375. Adding
    // up the values therefore counts the loss once.
    attacker.nQingchenIncDmg = 20'000;
    defender.nBlock = 10'000;
    const auto entries = hit(add(attacker), add(defender)).attack.vecTargets;

    ASSERT_EQ(entries.size(), 2U);
    EXPECT_EQ(entries[0].value.joined(), 875);
    EXPECT_EQ(entries[0].showValue.joined(), 500);
    EXPECT_EQ(entries[1].value.joined(), 0);
    EXPECT_EQ(entries[1].showValue.joined(), 375);
    EXPECT_EQ(entries[1].hitFlags, 4096);
}

TEST_F(Hits, TheUpperLimitCutsTheDamageButNotTheSecondValue) {
    Record attacker = hero(), defender = rival();
    // The damage is 2^30 * 4 = 4,294,967,296, more than 32 bits hold. The life has to be this
    // large too, or it would cut the loss before the limit does.
    attacker.nAtk = 1 << 30;
    defender.nMaxLife = defender.nCurrLife = 4'000'000'000;
    stuMagictype skill = basicAttack();
    skill.power = 4000;
    const Outcome outcome = hit(add(attacker), add(defender), skill);

    EXPECT_EQ(outcome.lifeLost, 999'999'999);  // the sample's "damageLimit"
    EXPECT_EQ(outcome.attack.vecTargets.at(0).secondValue.low, 294'967'296);
    // The high part counts units of 2,000,000,000, so 2 * 2,000,000,000 + 294,967,296 gives the
    // uncut damage.
    EXPECT_EQ(outcome.attack.vecTargets.at(0).secondValue.high, 2);
}

TEST_F(Hits, TheGodWeaponStrikesInAReportOfItsOwn) {
    Record attacker = hero(), defender = rival();
    attacker.nEliteWeaponsCd = 2000;
    attacker.nEliteWeaponsHurt = 300;
    attacker.nAttackStrength = 6000;
    defender.nEliteWeaponsDef = 100;
    defender.nDef = 4000;
    // The weapon strikes only once its time is out, so this has to be set before the hit.
    add(attacker).setGodWeaponTimeOut(true);

    // The hit itself is 1000, halved by the defence and raised by half, so 750. The strike takes
    // its 1800 in the same call but is sent on its own, under another skill.
    EXPECT_EQ(hit(role(kHero), add(defender)).lifeLost, 750 + 1800);
    EXPECT_THAT(sentHits(), ElementsAre(SentHit{kRival, 1800, 0, 106001001}));
    EXPECT_TRUE(role(kHero).getGodWeaponCanClear());
}

TEST_F(Hits, AStunIsReported) {
    add(hero()).setLockSkillAndMoveProb(10'000);
    role(kHero).setLockSkillAndMoveTotalTime(2.5F);
    hit(role(kHero), add(rival()));
    EXPECT_TRUE(role(kRival).getIsLockSkillAndMove());
    // The chance of 10'000 makes the stun certain. Its 2.5 seconds are reported as 2, without the
    // fraction.
    EXPECT_THAT(sentStatuses(), ElementsAre(SentStatus{101001001, 2}));
}

TEST_F(Hits, AHealIsReportedInFullAndStopsAtTheMaxLife) {
    add(hero()).setCurLife(kFullLife - 100);
    NewBatteHelper::sendAddHpMessage(kHero, kHero, &role(kHero), 500);
    EXPECT_EQ(role(kHero).getCurLife(), kFullLife);
    // Healing is sent as negative damage. The report says 500 although only 100 fitted, so a
    // receiver has to apply the maximum itself.
    EXPECT_THAT(sentHits(), ElementsAre(SentHit{kHero, -500, 2048}));
}

TEST_F(Hits, ScriptsCheckAtMostOneHitASecond) {
    // The mailbox is local, but the other names are globals so that number() can read them
    // afterwards. The script reads the two ids and the key of the best hit from the mailbox while
    // it is being called.
    run(R"(checks = 0
           function DuelTempleAi_checkHurtInfo()
               local mailbox = LuaReCall:getSingleton()
               checks, attacker, target = checks + 1, mailbox:getuID2(), mailbox:getuID3()
               best = NewBattleMessage:getSingleton():getMaxValue(mailbox:getszText2())
           end)");
    BattleBench::add(hero());
    add(rival());
    wait(1.6F);
    // The three hits come without a pause, so they fall within the same second and only the first
    // is checked.
    for (int i = 0; i < 3; ++i) hit(role(kHero), role(kRival));
    EXPECT_EQ(number("checks"), 1);
    EXPECT_EQ(number("attacker"), kHero);
    EXPECT_EQ(number("target"), kRival);
    EXPECT_EQ(number("best"), 2000);
}

TEST_F(Hits, WhichKillEndsTheBattle) {
    // Open means that neither window appears, Won the banner and Lost the other window.
    enum End { Open, Won, Lost };
    Record boss = monster(9);
    boss.ucBossType = kCopyBoss;
    Record gate = monster(8);
    gate.ucBossType = kSceneMaskFighter;
    const Record ally = fighter(kRival, kRival, 1);
    const struct {
        std::uint32_t kind;
        std::uint32_t templateId;
        // The first record is the one that gets killed; the rest are still standing at that
        // moment.
        std::vector<Record> victimAndOthers;
        End end;
    } cases[] = {
        {MAPTYPE_COPYMAP, 1, {monster()}, Won},
        {MAPTYPE_COPYMAP, 1, {monster(), monster(1)}, Open},
        {MAPTYPE_COPYMAP, 1, {boss, monster()}, Won},
        {MAPTYPE_COPYMAP, 1, {monster(), boss}, Open},
        {MAPTYPE_COPYMAP, 1, {monster(), gate}, Won},
        {MAPTYPE_COPYMAP, 1, {gate, monster()}, Open},
        {MAPTYPE_COPYMAP, 1, {gate}, Won},
        {MAPTYPE_FATTY_MAP, 1, {gate, monster()}, Open},
        {0, 100'000'100, {boss, monster()}, Open},
        {0, 100'000'100, {boss}, Won},
        {MAPTYPE_COPYMAP, 1, {hero(), petOf(kHero), monster()}, Lost},
        {MAPTYPE_COPYMAP, 1, {ally, hero(), monster()}, Open},
        {MAPTYPE_COPYMAP, 1, {ally, monster()}, Lost},  // the hero has fallen before
        {0, 100'000'100, {hero(), petOf(kHero), monster()}, Open},
        {0, 100'000'100, {petOf(kHero), monster()}, Lost},
        {MAPTYPE_ARENA, 1, {rival()}, Won},
        {MAPTYPE_ARENA, 1, {rival(), petOf(kRival)}, Open},
        {MAPTYPE_ARENA, 1, {hero(), rival()}, Lost},
        {0, MAPNEWTYPEID_LOOT, {rival(), petOf(kRival)}, Won},
        {MAPTYPE_REHEARSE_MAP, 1, {rival()}, Open},
        {MAPTYPE_BOSS_MAP, 1, {hero(), monster()}, Open},
        {MAPTYPE_CAMP_WAR, 1, {monster()}, Open},
        {0, 10'000'101, {petOf(kRival)}, Open},
    };
    for (const auto& each : cases) {
        // The rows have no names, so the trace gives their index. This works because each is a
        // reference into the array.
        SCOPED_TRACE(&each - cases);
        newBattle(each.kind, each.templateId);
        for (const Record& fighter : each.victimAndOthers) add(fighter);
        NBRole& victim = role(each.victimAndOthers.front().idRole);
        // With 1 life left even the weakest hit kills.
        victim.setCurLife(1);
        // The killer comes from the camp opposite the victim's, and its id lies apart from those
        // in the rows. It stands in the battle too when the end is decided.
        Record killer = fighter(kPet + 5, 0, battle().getOtherCamp(victim.getInfo().ucCamp));
        hit(add(killer), victim);

        EXPECT_EQ(battleManager()->getChildByTag(NBManager::kBannerTag) != nullptr, each.end == Won);
        EXPECT_EQ(battleManager()->getChildByTag(NBManager::kLostWindowTag) != nullptr, each.end == Lost);
    }
}

class Aids : public DamageTest {
protected:
    // The hero brings aids 1 to count, each of the type that its number says; the second has the high grade.
    void bringAids(unsigned count) {
        Record owner = hero();
        for (unsigned i = 1; i <= count; ++i) {
            // The entry gives its holder 1000 of attribute 4119. The aid itself follows as a
            // message of its own.
            owner.vecMAidFightInfo.push_back(
                {static_cast<std::uint8_t>(i), i, owner.nLookface, 5, {}, {{4119, 1000}}});
            Record aid = fighter(kAid + i, kHero, 1);
            aid.nLookface = static_cast<int>(i);
            receive(makeMessage(_MSG_MILITARY_AID, aid));
        }
        // The owner is added last, as his record must already list the aids when he joins.
        add(owner);
    }
    static Reinforcements& aids() { return *Reinforcements::getSingleton(); }
};

TEST_F(Aids, EnterAsTheirOwnerWithBonusesAndLeaveWithHim) {
    // Init has to come before bringAids, which already delivers messages for the aids.
    ReinforcementsMessage::Init();
    newBattle(MAPTYPE_ARENA);
    bringAids(2);
    aids().ReinforcementsIntoFight();
    add(rival());

    EXPECT_EQ(role(kAid + 1).getProperty(), PropertyInvincible);
    EXPECT_EQ(hit(role(kAid + 1), role(kRival)).lifeLost, 200);
    EXPECT_EQ(hit(role(kAid + 2), role(kRival)).lifeLost, 400);
    EXPECT_EQ(aids().GetMAidFighterInfoById(kHero, 2)->idRole, kAid + 2);

    // The hero's death must take both aids along. The short wait lets them leave before they are
    // looked up.
    role(kHero).setCurLife(1);
    hit(role(kRival), role(kHero));
    wait(0.1F);
    EXPECT_FALSE(fighterById(kAid + 1) || fighterById(kAid + 2));
}

TEST_F(Aids, TheirUseIsReportedWithIdAndUse) {
    ReinforcementsMessage::SendMilitaryAidUse(kAid, 1);
    // The id stands low byte first, followed by the use as a single byte.
    EXPECT_EQ(test::hexOf(sentInteractions().at(0)), test::hex("2300 61ae0a00 01 00000000"));
}

TEST_F(Aids, WaitForAPetToFall) {
    ReinforcementsMessage::Init();
    newBattle(MAPTYPE_ARENA);
    bringAids(3);
    // The six pets leave room for one aid. When a pet falls, the second aid enters during that
    // same hit, and the third still waits.
    for (unsigned i = 0; i < 6; ++i) add(fighter(kPet + 10 + i, kHero, 1));
    aids().ReinforcementsIntoFight();
    EXPECT_TRUE(fighterById(kAid + 1));
    EXPECT_FALSE(fighterById(kAid + 2));

    role(kPet + 10).setCurLife(1);
    hit(add(rival()), role(kPet + 10));
    EXPECT_TRUE(fighterById(kAid + 2));
    EXPECT_FALSE(fighterById(kAid + 3));
}

TEST_F(Aids, InA3v3OnlyThoseOfThePairEnterAndShow) {
    ReinforcementsMessage::Init();
    newBattle(MAPTYPE_TEAM_3V3);
    bringAids(1);
    // The hero isn't one of the two now fighting, so his aid must stay out even when asked for.
    battle().state().pair = {kHero + 2, kRival};
    aids().ReinforcementsIntoFight();
    EXPECT_FALSE(fighterById(kAid + 1));

    battle().state().pair = {kHero, kRival};
    aids().ReinforcementsIntoFight();
    aids().EnableReinforcements(kHero + 2, kRival);
    EXPECT_FALSE(role(kAid + 1).getIsVisibled());
    // The aid is moved while hidden. Once shown, its depth must match the new position, not the
    // one where it disappeared.
    role(kAid + 1).moveToPosition(role(kAid + 1).getPosition() + engine::Point{0, 160});
    wait(1);
    // The pair is given the other way round here, and the hero's aid must still be found.
    aids().EnableReinforcements(kRival, kHero);
    EXPECT_TRUE(role(kAid + 1).getIsVisibled());
    EXPECT_FALSE(role(kAid + 1).facesRight());
    EXPECT_EQ(role(kAid + 1).getPosZ(), role(kAid + 1).getPosition().y);
}

}  // namespace
