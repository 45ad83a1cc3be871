/*
 * Checks the damage of a hit between two fighters, number by number. The tests change either the
 * records before the fighters join or the fighters themselves afterwards, then compare the life
 * lost and the hit flags with fixed results. Two tests seed the random numbers and replay them, so
 * a roll that is added, dropped or moved in the calculation makes them fail. The last test covers
 * the estimate of the best possible hit, which counts on a critical hit and ignores blocks.
 */
#include "Battle/Damage/DamageFormula.h"
#include "damage/DamageTest.h"

#include <cstdlib>

namespace {

using Formula = DamageTest;

// What a case changes before the two fighters are made. Unchanged, a basic attack takes 1000 and a skill
// 2000.
struct Duel {
    Record attacker = hero();
    Record defender = rival();
    stuMagictype skill = basicAttack();
};

// A change to the plain duel, with the result it must lead to. The change is a plain function
// pointer, so the lambdas in the tables can't capture anything.
struct Term {
    const char* name;
    void (*change)(Duel&);
    Damage damage;
    // A row that leaves this out expects a hit without a single flag, and that is checked as well.
    int flags = 0;
};

// Chances are set to 10'000 where a roll must succeed, so no row depends on luck. Rows that change
// two values pin down the order of the steps. With 2200 taken off, a basic attack of 1000 is
// raised to 1 and then gains the 50, which gives 51. For a skill the 50 counts earlier: 2000 + 50
// - 2200 is below the bound, so the result is 1 with HitMinimal.
const Term kTerms[] = {
    {"plain", [](Duel&) {}, 1000},
    {"power and flat damage", [](Duel& s) { s.skill.power = 1500, s.skill.damage = 7; }, 1507},
    {"armour break", [](Duel& s) { s.attacker.nDamage = 30; }, 1030},
    {"defence", [](Duel& s) { s.defender.nDef = 4000, s.defender.nSkillDef = 99'999; }, 500},
    {"amend", [](Duel& s) { s.defender.nDef = 4000, s.attacker.nEliteWeaponsAmend = 8000; }, 750},
    {"max defence", [](Duel& s) { s.defender.nDef = 1'000'000; }, 149},
    {"skill defence",
     [](Duel& s) { s.skill = skillAttack(), s.defender.nSkillDef = 12'000, s.defender.nDef = 99; }, 500},
    {"reduction before the bound", [](Duel& s) { s.defender.nDefDamage = 2200, s.attacker.nDamage = 50; },
     51},
    {"reduction after the bound",
     [](Duel& s) { s.skill = skillAttack(), s.defender.nDefDamage = 2200, s.attacker.nDamage = 50; }, 1,
     HitMinimal},
    {"no attack", [](Duel& s) { s.attacker.nAtk = 0; }, 1, HitMinimal},
    {"protection",
     [](Duel& s) { s.attacker.nBeautyBless = 10'000, s.defender.nBeautyBless = 12'000, s.skill.damage = 10; },
     510},
    {"max protection", [](Duel& s) { s.defender.nBeautyBless = 1'000'000; }, 199},
    {"no negative protection", [](Duel& s) { s.attacker.nBeautyBless = 5000; }, 1000},
    {"attack strength", [](Duel& s) { s.attacker.nAttackStrength = 6000, s.attacker.nSkillStrength = 2000; },
     1500},
    {"skill strength",
     [](Duel& s) {
         // Both strengths are set to show which one is used. 2000 raised by a quarter is 2500; the
         // attack strength, which adds half in the row above, would lead to 3000.
         s.skill = skillAttack(), s.attacker.nAttackStrength = 6000, s.attacker.nSkillStrength = 2000;
     },
     2500},
    {"higher grade", [](Duel& s) { s.attacker.idTemplate = 92, s.defender.idTemplate = 91; }, 1250},
    {"lower grade", [](Duel& s) { s.attacker.idTemplate = 91, s.defender.idTemplate = 92; }, 750},
    {"one without grade", [](Duel& s) { s.attacker.idTemplate = 92; }, 1000},
    {"critical", [](Duel& s) { s.attacker.nBaojiRate = 10'000; }, 2000, HitCritical},
    {"critical damage",
     [](Duel& s) {
         // A critical hit doubles, and these two values shift the factor in thousandths: 2 + 0.75
         // - 0.25 is 2.5. In the next row 2 - 0.6 would be 1.4, but the factor doesn't fall below
         // 1.5.
         s.attacker.nBaojiRate = 10'000, s.attacker.nBaojiDmg = 750, s.defender.nCritResistance = 250;
     },
     2500, HitCritical},
    {"min critical", [](Duel& s) { s.attacker.nBaojiRate = 10'000, s.defender.nCritResistance = 600; }, 1500,
     HitCritical},
    {"resistance counts less",
     [](Duel& s) { s.attacker.nBaojiRate = 60'001, s.defender.nDefBaojiRate = 60'000; }, 2000, HitCritical},
    {"resisted", [](Duel& s) { s.attacker.nBaojiRate = 10'000, s.defender.nDefBaojiRate = 12'000; }, 1000},
    {"block", [](Duel& s) { s.defender.nBlock = 10'000; }, 500, HitBlocked},
    {"broken block", [](Duel& s) { s.defender.nBlock = s.attacker.nSabotage = 10'000; }, 1000},
    {"blocked critical", [](Duel& s) { s.defender.nBlock = s.attacker.nBaojiRate = 10'000; }, 1000,
     HitBlocked | HitCritical},
    {"parry", [](Duel& s) { s.defender.nWithStand = 10'000; }, 1, HitParried},
    {"parry before block", [](Duel& s) { s.defender.nWithStand = s.defender.nBlock = 10'000; }, 1,
     HitParried},
    {"accuracy", [](Duel& s) { s.defender.nWithStand = s.attacker.nAccurate = 10'000; }, 1000},
    {"companion", [](Duel& s) { s.attacker.nQingchenIncDmg = 60'000, s.defender.nQingchenDecDmg = 20'000; },
     1375},
    {"companion outweighed", [](Duel& s) { s.defender.nQingchenDecDmg = 20'000; }, 1000},
    {"added damage", [](Duel& s) { s.attacker.dwAddDamagePre = 500; }, 1500},
    {"ratio skill",
     [](Duel& s) { s.skill.id = 600'000'001, s.skill.power = 125, s.attacker.dwAddDamagePre = 500; }, 12'500},
    {"building", [](Duel& s) { s.defender.ucBossType = kCamp2OuterTower, s.skill.extraValue = 100; }, 1000},
    // (1000 * 0.65 + 1000 * 0.35) * 0.5 + 20 + 80, raised by half, and doubled by the map.
    {"companion skill",
     [](Duel& s) {
         // The skill defence of 4000 provides the factor 0.5, the skill's damage the 20 and
         // nBeautyAtk the 80. The strength of 6000 then turns 600 into 900, and the map turns that
         // into 1800.
         s.skill.id = 700'000'001, s.skill.damage = 20, s.defender.nSkillDef = 4000;
         s.attacker.nSkillAtk = 1000, s.attacker.nBeautyAtk = 80, s.attacker.nSkillStrength = 6000;
     },
     1800},
    {"division by zero", [](Duel& s) { s.defender.nDef = -4000, s.attacker.nAttackStrength = -6000; }, 1,
     HitMinimal},
    {"largest numbers",
     [](Duel& s) {
         // Attack times power alone is far beyond 32 bits here. A result that wrapped round would
         // not take the whole life, which is the most a fighter can lose.
         s.attacker.nAtk = s.attacker.nDamage = s.attacker.nBaojiDmg = s.attacker.nBaojiRate = s.skill.power =
             INT32_MAX;
     },
     kFullLife, HitCritical},
};

TEST_F(Formula, TermByTerm) {
    // The two rows serve the cases with a higher and a lower grade. They are added once, before
    // the loop, because newBattle keeps the tables.
    addRow(ENewTableType::EudTemplate, "91|1");
    addRow(ENewTableType::EudTemplate, "92|2");
    for (const Term& term : kTerms) {
        SCOPED_TRACE(term.name);
        newBattle();
        Duel setup;
        term.change(setup);
        // C++ leaves open which of the two arguments is evaluated first, so no case may depend on
        // who joins the battle first.
        const Outcome outcome = hit(add(setup.attacker), add(setup.defender), setup.skill);
        EXPECT_EQ(outcome.lifeLost, term.damage);
        EXPECT_EQ(outcome.flags(), term.flags);
    }
}

TEST_F(Formula, StatesOfTheFighters) {
    const struct {
        const char* name;
        void (*change)(NBRole& attacker, NBRole& defender);
        Damage damage;
        int flags = 0;
    } cases[] = {
        {"status bonuses",
         [](NBRole& a, NBRole& d) {
             // The result is (1000 + 200) * 0.5 + 5 - 100 = 505, so the 200 counts before the
             // defence and the 5 and 100 after it.
             a.addStatusAttribute(4111, 200), a.addStatusAttribute(4981, 5), d.addStatusAttribute(4211, 4000),
                 d.addStatusAttribute(4811, 100);
         },
         505},
        {"armoured", [](NBRole&, NBRole& d) { d.setProperty(PropertyArmored); }, 1, HitShielded},
        {"ratios before reductions",
         [](NBRole& a, NBRole& d) {
             // 1000 * 1.5 * 0.75 * 0.5 is 562.5, and the fraction is dropped.
             a.setKuangBaoValue(0.5F), d.setMianshangValue(0.25F), d.setJianShangBi(0.5F);
         },
         562, HitReduced},
        {"critical hits cut",
         [](NBRole& a, NBRole&) { a.addStatusAttribute(4921, 10'000), a.setHunYuanLingBiTime(1000, 1000); },
         1000},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        newBattle();
        NBRole& attacker = add(hero());
        NBRole& defender = add(rival());
        // These states belong to the fighters in the battle, not to their records, so they can be
        // set only after both have been added.
        each.change(attacker, defender);
        const Outcome outcome = hit(attacker, defender);
        EXPECT_EQ(outcome.lifeLost, each.damage);
        EXPECT_EQ(outcome.flags(), each.flags);
    }
}

TEST_F(Formula, OnlyTheCriticalHitsOfAHuiXinAttackerAreBlocked) {
    Record blocker = rival();
    blocker.nBlock = 10'000;
    NBRole& attacker = add(hero());
    attacker.setHaveHuiXin(true);
    EXPECT_EQ(hit(attacker, add(blocker)).flags(), 0);
    attacker.addStatusAttribute(4921, 10'000);
    // The defender is the one added for the first hit, still with a certain block. Only the
    // critical hit is new, so it alone must be what lets the block through.
    EXPECT_EQ(hit(attacker, role(kRival)).flags(), HitCritical | HitBlocked);
}

// The test works out the rolls in advance and sets each chance right at the edge of its roll. If
// two rolls changed places, the chances would no longer fit them.
TEST_F(Formula, RollsComeInTheOrderCriticalBlockParry) {
    constexpr unsigned kSeed = 7;
    std::srand(kSeed);
    // Separate declarators are evaluated from left to right, so these are the first three rolls
    // after the seed, in this order.
    const int critical = std::rand() % 10'000, block = std::rand() % 10'000, parry = std::rand() % 10'000;
    const int next = std::rand();

    for (const int above : {0, 1}) {
        newBattle();
        Record attacker = hero(), defender = rival();
        // A roll succeeds only when it is below the chance. With 0 added the chance equals the
        // roll and fails; with 1 added it just succeeds.
        attacker.nBaojiRate = critical + above;
        defender.nBlock = block + above;
        // The parry's chance stays equal to its roll in both rounds, so it must fail each time. A
        // parry would replace the other flags.
        defender.nWithStand = parry;
        NBRole& a = add(attacker);
        NBRole& d = add(defender);
        // getDamageValue takes no skill, so the attacker has to hold one beforehand.
        a.setSkill(basicAttack());
        battle().setCloseLightEffect(true);
        // Seeding comes after the set-up, so that rolls made while the fighters join can't shift
        // the sequence.
        std::srand(kSeed);
        EXPECT_EQ(getDamageValue(a, d).flags, above ? HitCritical | HitBlocked : 0);
        // The fourth number must come next, which shows that exactly three rolls were used.
        EXPECT_EQ(std::rand(), next);
    }
}

TEST_F(Formula, OnlyWhatCanHappenIsRolledFor) {
    // The effects have a chance of 0. They are rolled for but don't happen, so they can't change
    // the course of the hit.
    addRows(TABLE::u_magictypeEx,
            "400151001|0\n400161001|0\n400171001|0\n500001001|0|0|1\n500002001|0\n"
            "500101001|0\n500102001|0\n500103001|0|0|0|1");
    const struct {
        const char* name;
        void (*change)(NBRole& attacker, NBRole& defender);
        // The count is 9 for the plain case, three for each group named below. HuiXin drops block
        // and parry, leaving 7. A critical hit drops the HuiXin roll but adds one for the cut and
        // one for the critical bonus, which makes 10.
        int rolls;
    } cases[] = {
        // Critical hit, block and parry; HuiXin, bonus and reduction; sword qi, freezing and the seal.
        {"plain", [](NBRole&, NBRole&) {}, 9},
        {"neither block nor parry", [](NBRole& a, NBRole&) { a.setHaveHuiXin(true); }, 7},
        {"the cut and the critical bonus, but no HuiXin",
         [](NBRole& a, NBRole&) { a.addStatusAttribute(4921, 10'000), a.setHylbJianBaoJiRate(0.011F); }, 10},
        {"a cut without a critical hit", [](NBRole& a, NBRole&) { a.setHylbJianBaoJiRate(0.5F); }, 9},
        {"armoured", [](NBRole&, NBRole& d) { d.setProperty(PropertyArmored); }, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        newBattle();
        NBRole& attacker =
            add(knowing(hero(), {400151001, 400161001, 500001001, 500002001, 500101001, 500103001}));
        NBRole& defender = add(knowing(rival(), {400171001, 500102001}));
        attacker.setSkill(basicAttack());
        each.change(attacker, defender);

        std::srand(1);
        getDamageValue(attacker, defender);
        const int next = std::rand();
        // The same seed is replayed and the expected number of rolls skipped. The next number
        // agrees only if the calculation stopped at the same place.
        std::srand(1);
        for (int i = 0; i < each.rolls; ++i) std::ignore = std::rand();
        EXPECT_EQ(std::rand(), next);
    }
}

TEST_F(Formula, TheCampWarAddsItsBonusNowhereElse) {
    for (const auto& [kind, damage] : {std::pair(MAPTYPE_CAMP_WAR, 1250), std::pair(MAPTYPE_COPYMAP, 1000)}) {
        newBattle(kind);
        // The camps get different bonuses to show whose counts: the attacker's 0.25 gives 1250,
        // while the other camp's would give 1500.
        battle().setAddDmgPercent(1, 0.25F);
        battle().setAddDmgPercent(2, 0.5F);
        EXPECT_EQ(hit(add(hero()), add(rival())).lifeLost, damage);
    }
}

TEST_F(Formula, TheEstimateIsTheBestHit) {
    addRows(TABLE::u_magictypeEx, "400031001|1|250\n400161001|0|250\n400151001|1000");
    // The estimate may be negative: 1000 - 1100 is -100, doubled to -200, where a real hit would
    // be raised to 1.
    const Term cases[] = {
        {"always critical, never blocked", [](Duel& s) { s.defender.nBlock = 10'000; }, 2000},
        {"no lower bound", [](Duel& s) { s.defender.nDefDamage = 1100; }, -200},
        {"skill",
         [](Duel& s) {
             // The strength raises 2000 to 3000, and the lowest critical factor of 1.5 makes that
             // 4500.
             s.skill = skillAttack(), s.attacker.nSkillStrength = 6000, s.defender.nCritResistance = 600;
         },
         4500},
        {"upanishads in full",
         [](Duel& s) {
             // Two bonuses of 250 count in full and turn 2000 into 3000. On a real hit neither
             // would act here, since one has a chance of 0 and the other needs almost no life
             // left. The third upanishad adds nothing, because the hit is already critical.
             s.attacker.vecMagics = {400031001, 400161001, 400151001};
         },
         3000},
        {"whole part of the map's rate", [](Duel& s) { s.attacker.nQingchenIncDmg = 20'000; }, 2500},
        {"aid", [](Duel& s) { s.attacker.idRole = kAid; }, 200},
    };
    for (const Term& each : cases) {
        SCOPED_TRACE(each.name);
        newBattle();
        Duel setup;
        each.change(setup);
        NBRole& attacker = add(setup.attacker);
        attacker.setSkill(setup.skill);
        EXPECT_EQ(battle().getMaxAttackValue(&attacker, &add(setup.defender)), each.damage);
    }
    // The rival of the last case is still in the battle. Without an attacker the estimate is 1.
    EXPECT_EQ(battle().getMaxAttackValue(nullptr, &role(kRival)), 1);
}

}  // namespace
