/*
 * Covers the special skills whose values come from the u_magictypeEx table: guards, bonuses and
 * reductions, HuiXin, sword qi and the seal. A row defines a skill, a fighter gets it through his
 * record, and a hit then shows its effect in the damage, the flags and the statuses sent. The
 * later tests repeat hits with pauses between them, because guards, cool-downs and limits on use
 * are kept from one hit to the next within a battle.
 */
#include "damage/DamageTest.h"

namespace {

using SpecialMagic = DamageTest;
using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(SpecialMagic, EachActsOnAHit) {
    // The values serve as indexes into sides below, so their order must match the order of the
    // records there.
    enum Side { Attacker, Defender };
    enum Luck { Plain, Critical, Blocked };
    const struct {
        // Shares and chances are in thousandths. A guard at 100 acts when a hit would leave less
        // than 10,000 of the 100,000 life: 10,999 - 1000 is below that, 11,000 - 1000 isn't. At
        // 600 life the first guard also keeps 1, so 599 is lost, while the second one lets the
        // fighter die.
        const char* row;  // the skill, and its four parameters
        Side holder;
        std::uint32_t holderLife;
        Luck luck;
        Damage damage;
        int flags;
        bool isReported;
    } cases[] = {
        {"400011001|100|3", Defender, 600, Plain, 599, HitLifeGuarded, true},
        {"400011002|100|3", Defender, 10'999, Plain, 1000, HitLifeGuarded, true},
        {"400011003|100|3", Defender, 11'000, Plain, 1000, 0, false},
        {"400021001|100|3", Defender, 600, Plain, 600, 0, true},
        {"400031001|300|500", Attacker, 29'999, Plain, 1500, 0, true},
        {"400031002|300|500", Attacker, 30'000, Plain, 1000, 0, false},
        {"400041001|300|250", Defender, 29'999, Plain, 750, HitReduced, true},
        {"400151001|1000", Attacker, kFullLife, Plain, 1500, HitHuiXin, true},
        {"400151002|1000", Attacker, kFullLife, Critical, 2000, HitCritical, false},
        {"400161001|1000|250", Attacker, kFullLife, Plain, 1250, 0, true},
        {"400161002|0|250", Attacker, kFullLife, Plain, 1000, 0, false},
        {"400161003|1000|250", Defender, kFullLife, Plain, 1000, 0, false},
        {"400171001|1000|250", Defender, kFullLife, Plain, 750, HitReduced, true},
        {"500101001|1000|250|10|3", Attacker, kFullLife, Critical, 2500, HitCritical, false},
        {"500101002|1000|250|10|3", Attacker, kFullLife, Plain, 1000, 0, false},
        {"500102001|1000|500|10|3", Defender, kFullLife, Blocked, 250, HitBlocked | HitReduced, false},
        {"500102002|1000|500|10|3", Defender, kFullLife, Plain, 1000, 0, false},
        {"500002001|1000|2000|500", Attacker, kFullLife, Plain, 1000, 0, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.row);
        newBattle();
        addRows(TABLE::u_magictypeEx, each.row);
        // The row starts with the skill's id, so the number is read from there and not written
        // twice.
        const auto skill = static_cast<std::uint32_t>(VLEngine::numberIn(each.row));
        Record sides[] = {hero(), rival()};
        sides[each.holder].vecMagics = {skill};
        // The life is set in the record, so the fighter already has it when he joins.
        sides[each.holder].nCurrLife = each.holderLife;
        // A chance of 10'000 makes the luck certain. In the critical row with a bonus of 250, the
        // doubled 2000 is raised by a quarter to 2500.
        if (each.luck == Critical) sides[Attacker].nBaojiRate = 10'000;
        if (each.luck == Blocked) sides[Defender].nBlock = 10'000;

        const Outcome outcome = hit(add(sides[Attacker]), add(sides[Defender]));
        EXPECT_EQ(outcome.lifeLost, each.damage);
        EXPECT_EQ(outcome.flags(), each.flags);
        // Comparing whole lists also catches a status sent twice or one from another skill.
        EXPECT_EQ(sentStatuses(),
                  each.isReported ? std::vector{SentStatus{skill}} : std::vector<SentStatus>());
    }
}

TEST_F(SpecialMagic, ALifeGuardAlsoStopsARatioSkillButOnlyOnce) {
    addRows(TABLE::u_magictypeEx, "400011001|100|1");
    stuMagictype ratio = basicAttack();
    // With this id the power is a share of the life and not of the attack, so 1000 thousandths
    // would take all of it.
    ratio.id = 600'000'001;
    add(knowing(rival(), {400011001}));

    EXPECT_EQ(hit(add(hero()), role(kRival), ratio).lifeLost, kFullLife - 1);
    EXPECT_EQ(role(kRival).getProperty(), PropertyInvincible);
    // The guard has left the rival invincible, yet the second ratio skill kills him. Invincibility
    // doesn't stop such a skill, and the guard is used up.
    EXPECT_THAT(hit(role(kHero), role(kRival), ratio).kill.vecVictims, ElementsAre(kRival));
}

TEST_F(SpecialMagic, GuardsLastForTheirSeconds) {
    // With a share of 1000 the guards act on any hit, so the fighter needn't be wounded first. The
    // last number is the duration in seconds.
    addRows(TABLE::u_magictypeEx, "400011001|1000|1\n400021001|1000|1");
    // The ids are unsigned because skill is put in braces for a list of unsigned ids, where a
    // signed variable wouldn't compile.
    for (const auto& [skill, property] :
         {std::pair(400011001U, PropertyInvincible), {400021001U, PropertySteadfast}}) {
        newBattle();
        hit(add(hero()), add(knowing(rival(), {skill})));
        wait(0.9F);
        EXPECT_EQ(role(kRival).getProperty(), property);
        wait(0.2F);
        // This hit comes after 1.1 seconds. It would start the guard again if that could happen
        // more than once in a battle.
        hit(role(kHero), role(kRival));
        EXPECT_EQ(role(kRival).getProperty(), PropertyNone);
    }
}

TEST_F(SpecialMagic, ASpecialEffectCoolsDownAndIsUsedUp) {
    // The bonus is 500, the cool-down 1 second and the limit 2 uses.
    addRows(TABLE::u_magictypeEx, "500101001|1000|500|1|2");
    Record attacker = knowing(hero(), {500101001});
    attacker.nBaojiRate = 10'000;
    add(attacker);
    add(rival());

    std::vector<Damage> damages;
    // The hits fall at 0, 0.5, 1.1 and 2.2 seconds. The second comes during the cool-down. The
    // fourth comes after it, but both uses are spent.
    for (const float pause : {0.5F, 0.6F, 1.1F, 0.0F}) {
        damages.push_back(hit(role(kHero), role(kRival)).lifeLost);
        wait(pause);
    }
    EXPECT_THAT(damages, ElementsAre(3000, 2000, 3000, 2000));
}

TEST_F(SpecialMagic, SwordQiPassesToPetsAndTools) {
    addRows(TABLE::u_magictypeEx, "500001001|1000|250|1\n500001002|0|250|1");
    const struct {
        std::uint32_t skill, striker;
        // A tool of the hero's strikes even with a chance of 0, whereas his pet and the pet's tool
        // need the chance.
        bool byTool, strikes;
    } cases[] = {
        {500001001, kHero, false, true}, {500001002, kHero, false, false}, {500001002, kHero, true, true},
        {500001001, kPet, false, true},  {500001001, kPet, true, true},    {500001002, kPet, true, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        newBattle();
        // Only the hero knows the skill, so a strike by the pet must come from its owner.
        add(knowing(hero(), {each.skill}));
        add(petOf(kHero));
        NBRole& striker = role(each.striker);
        // The tool is a second role made from the striker, and it hits in his place.
        hit(each.byTool ? *striker.allocRoleByCommonAttr(true, false) : striker, add(rival()));
        EXPECT_EQ(sentHits(),
                  each.strikes ? (std::vector{SentHit{kRival, 500, 0, 500001001}}) : std::vector<SentHit>());
    }
}

TEST_F(SpecialMagic, TheSealWaitsTwentySecondsAndOnlyWorksBetweenPlayers) {
    // The limit of 5 uses is more than the test needs, so only the waiting time can hold a seal
    // back.
    addRows(TABLE::u_magictypeEx, "500103001|1000|3000|2|5");
    add(knowing(hero(), {500103001}));
    hit(role(kHero), add(monster()));
    EXPECT_THAT(sentStatuses(), IsEmpty());

    add(rival());
    // The hits fall at 0, 19 and 20.5 seconds. The middle one comes too early, which leaves two
    // seals.
    for (const float pause : {19.0F, 1.5F, 0.0F}) {
        hit(role(kHero), role(kRival));
        wait(pause);
    }
    EXPECT_EQ(sentStatuses(), std::vector(2, SentStatus{500103001, 3000, 2}));
}

}  // namespace
