// Who is hit, how each hurt style looks, and how fighters die and leave.
#include "Battle/Actions/ActionTrees.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Fighters/DynMaskRoleManager.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "FighterTest.h"
#include "Protocol/BattleCommands.h"
#include "support/DrawnMap.h"

using engine::Point;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

using Hurts = FighterTest;
using Detection = FighterTest;
using Leaving = FighterTest;

constexpr unsigned kStaggeringSkill = 101'005'001;  // monsters reel from it for 0.3 seconds longer

// For commands of which a test wants just the number of messages: sent() then reads nothing after
// the command.
struct NoFields {
    static void fields(auto&, const auto&) {}
};

// Where a hurt takes its time and distances from: the skill's values for ordinary ticks, its
// values for the last tick, or the general table of hurts.
enum class Values { OrdinaryTick, LastTick, Global };

// The first four values are for ordinary ticks and the other four for the last one, so a throw of
// 60 or 90 can be told from one of 50 or 70. Global leaves this part as the swing has it, and the
// general table then decides.
stuMagictype hurting(int style, Values values = Values::OrdinaryTick) {
    stuMagictype skill = FighterTest::skill(FighterTest::kSwing);
    skill.hurtStyle = style;
    if (values != Values::Global) static_cast<SkillHurt&>(skill) = {0.3F, 60, 90, 40, 0.2F, 50, 70, 30};
    return skill;
}

// It swings on for so many milliseconds, and tests for hits so many times.
stuMagictype swinging(int milliseconds, int ticks) {
    stuMagictype skill = FighterTest::skill(FighterTest::kWhirl);
    // With 1 here costTime sets the length of the cast; with 0 its animation would.
    skill.delayTime = 1;
    skill.costTime = milliseconds;
    skill.detectTimes = ticks;
    skill.finalHurtStyle = 0;
    return skill;
}

}  // namespace

// Runs a style three times, once for each source of its values. The tag shows which motion was
// chosen, and the watched way shows which numbers went into it.
TEST_F(Hurts, EachStyleThrowsItsWayAndEndsOnTheGround) {
    const struct {
        int style, tag;
        float top;
        float ordinary, last, global;  // how far it throws
        bool lies;
    } cases[] = {
        {1, 1001, 0, 0, 0, 0, false},       {2, 1002, 40, 60, 50, 21, false},
        {3, 1003, 32, 60, 50, 31, true},    {4, 1004, 27, 90, 70, 42, true},
        {5, 1005, 27, 90, 70, 52, true},    {6, 1006, 90, 60, 50, 61, true},
        {7, 1007, 60, 0, 0, 0, true},       {8, 1008, 27, 90, 70, 82, true},
        {9, 1013, 62, 180, 60, 144, true},  {11, 1005, 58, 90, 70, 52, true},
        {12, 1006, 106, 130, 50, 61, true}, {13, 1002, 40, 60, 50, 21, true},
        {14, 1001, 0, 0, 0, 0, false},
    };
    *TableParser::getSingleton()->getHurtForFight() = {1,    1,  0.8F, 0,    0.3F, 21, 22,   0.3F, 31,
                                                       0.3F, 41, 42,   0.3F, 51,   52, 0.3F, 61,   62,
                                                       0.3F, 71, 72,   73,   0.3F, 81, 82};
    // The entries differ from one another, so a distance names the one it came from: style 4 goes
    // 42 and style 5 goes 52. Styles 11, 12 and 13 go as far here as 5, 6 and 2.
    NBRole& role = add(monster(15));
    for (const auto& c : cases) {
        for (const Values values : {Values::OrdinaryTick, Values::LastTick, Values::Global}) {
            SCOPED_TRACE(testing::Message()
                         << "style " << c.style << ", values " << static_cast<int>(values));
            // A throw goes backwards from where the fighter faces. Turning it round for the last
            // tick covers the other side as well, hence the minus sign in the expected distance
            // below.
            const bool facesRight = values == Values::LastTick;
            role.setPosition(placeOf(15));
            role.setDirection(facesRight ? kFacingRight : kFacingLeft);
            role.hurtBySkill(hurting(c.style, values), values == Values::LastTick, false);
            EXPECT_EQ(role.getStatus(), StatusHurt);
            EXPECT_EQ(role.getCurrentAction()->getTag(), c.tag);
            // The whole course of a hurt is queued at once, so the lying part can be found here,
            // before the throw has run.
            EXPECT_EQ(role.getActionByTag(TagLying) != nullptr, c.lies);

            const Way way = watch(role);
            EXPECT_NEAR(way.moved.x,
                        facesRight                 ? -c.last
                        : values == Values::Global ? c.global
                                                   : c.ordinary,
                        0.1);
            EXPECT_NEAR(role.getPosition().y, kGround, 0.1);
            // The heights in the table hold for the ordinary values; the other two sources give
            // other heights.
            if (values == Values::OrdinaryTick) {
                EXPECT_NEAR(way.top, c.top, 3);
            }
            EXPECT_EQ(role.getHurtStatus(), HurtNone);
            EXPECT_EQ(role.getActionAnimation(), nullptr);
        }
    }
}

// The first hit, of style 7, throws straight up. The second comes early or later in that flight
// and has to bring the fighter down to its own row, not to the height at which it was struck.
TEST_F(Hurts, AHitInMidAirStillEndsOnTheGround) {
    NBRole& role = add(monster(10));
    for (const int style : {1, 2, 3, 4, 5, 6, 7, 8, 9, 11, 12, 13, 14, 15}) {
        for (const float seconds : {0.05F, 0.25F}) {
            role.setPosition(placeOf(10));
            // Style 15 pulls towards the attacker's place, so that place is put where the fighter
            // stands.
            role.setAttackPos(placeOf(10));
            role.hurtBySkill(hurting(7), false, false);
            wait(seconds);
            role.hurtBySkill(hurting(style), false, false);
            watch(role);
            EXPECT_NEAR(role.getPosition().y, kGround, 0.1) << "style " << style;
        }
    }
}

// The first throw takes 0.3 seconds to rise 60. The second hit comes at that moment and adds the
// fourth value, 40, instead of another 60.
TEST_F(Hurts, AJuggleInTheAirTakesItsOwnValues) {
    NBRole& role = add(monster(10));
    role.hurtBySkill(hurting(7), false, false);
    wait(0.3F);
    role.hurtBySkill(hurting(7), false, false);
    EXPECT_NEAR(watch(role).top, 60 + 40, 1);
}

// The fighter is drawn to a spot 8 pixels in front of the attacker: -100 + 8 = -92 when he faces
// right, -100 - 8 = -108 when he faces left. In the last case that spot would be 100 ahead, and
// the fighter goes 40 the other way.
TEST_F(Hurts, GatheringPullsToTheAttacker) {
    const struct {
        std::uint8_t attackerDirection;
        float attackerAhead, moved;
    } cases[] = {{kFacingRight, -100, -92},
                 {kFacingRight, 50, 58},
                 {kFacingLeft, -100, -108},
                 {kFacingLeft, 108, -40}};
    NBRole& role = add(monster(15));
    for (const auto& c : cases) {
        role.setAttackDir(c.attackerDirection);
        // The fighter isn't put back between the cases, so the attacker's place is counted from
        // where it stands now.
        role.setAttackPos(role.getPosition() + Point(c.attackerAhead, 0));
        role.hurtBySkill(hurting(15), false, false);
        EXPECT_NEAR(watch(role).moved.x, c.moved, 0.1);
    }
}

TEST_F(Hurts, APolyHurtJoltsToAlternateSidesAndPushesOnlyInsideTheAttack) {
    NBRole& role = add(monster(kHeroColumn + 1));
    stuMagictype poly = hurting(10);
    // The push for ordinary ticks and the one for the last tick are made equal, so the result
    // doesn't depend on which of them strikes.
    poly.hurtEx2 = poly.hurtEx6 = 10;
    role.hurtBySkill(poly, false, false);
    // Hurt without a running attack, it gets no push and ends 8 off its row. The hero's cast then
    // pushes it by 10 and leaves it on the ground.
    EXPECT_NEAR(engine::distance(watch(role).moved, {0, 8}), 0, 0.1);
    hero().runSkill(poly, false);
    wait(1.5F);
    EXPECT_NEAR(role.getPosition().x, placeOf(kHeroColumn + 1).x + 10, 0.1);
    EXPECT_NEAR(role.getPosition().y, kGround, 0.1);
}

TEST_F(Hurts, TheLastTickHasItsOwnStyleAndMonstersReelForLonger) {
    NBRole& role = add(monster(10));
    stuMagictype skill = hurting(1);
    skill.finalHurtStyle = 5;
    // The second argument says whether this is the last tick. As long as it is false, style 1
    // applies and finalHurtStyle has no effect.
    role.hurtBySkill(skill, false, false);
    const float plain = watch(role).seconds;
    skill.hurtEx9 = FighterTest::skill(kStaggeringSkill).hurtEx9;
    role.hurtBySkill(skill, false, false);
    EXPECT_NEAR(watch(role).seconds, plain + 0.3, 0.05);
    // The same extra time doesn't make the hero reel for longer, as he is no monster.
    hero().hurtBySkill(skill, false, false);
    EXPECT_NEAR(watch(hero()).seconds, plain, 0.05);
    role.hurtBySkill(skill, true, false);
    EXPECT_EQ(role.getCurrentAction()->getTag(), TagBezierFlyHurt);
}

// idUpMagic 1 picks the first of the fighter's skills. It is cast on getting up if the third
// argument of the hurt was false; if it was true, the fighter just gets up.
TEST_F(Hurts, GettingUpProtectsAndCastsOnlyAfterALocalHit) {
    Record record = monster(10, {.skills = {kSwing}, .identity = 1});
    record.idUpMagic = 1;
    NBRole& role = add(record);
    role.hurtBySkill(hurting(4), false, true);
    watch(role);
    EXPECT_EQ(role.getSkill().id, 0);
    EXPECT_EQ(role.getProperty(), PropertyInvincible);
    role.hurtBySkill(hurting(4), false, false);
    // Still protected from getting up, it ignores this hurt altogether: nothing is queued. The
    // three seconds that follow let the protection run out.
    EXPECT_EQ(role.getActionCount(), 0);
    wait(3);
    role.hurtBySkill(hurting(4), false, false);
    watch(role);
    EXPECT_EQ(role.getSkill().id, kSwing);
}

// The time until the queue is empty tells the ways of dying apart. A plain monster takes more than
// five seconds, while some identities, some boss types and those with a death skill are gone much
// sooner.
TEST_F(Hurts, EachKindOfFighterDiesItsWay) {
    const struct {
        int style, identity;
        std::uint8_t bossType;
        unsigned deathSkill;
        float minSeconds, maxSeconds;
    } cases[] = {
        {1, 0, 0, 0, 5.4F, 7},      {4, 0, 0, 0, 5.1F, 6.5F}, {1, 10, 0, 0, 0.5F, 1.2F},
        {1, 0, 116, 0, 0.5F, 0.6F}, {1, 0, 13, 0, 0.5F, 2},   {1, 0, 0, kSwing, 0.9F, 2.5F},
        {4, 0, 0, kSwing, 0.8F, 2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        Record record = monster(15, {.identity = c.identity, .bossType = c.bossType});
        record.idDeadMagic = c.deathSkill;
        // The scene lets go of the fighter when it leaves, and the checks after that still need
        // it.
        const engine::Ref<NBRole> role = &add(record);
        // The hurt itself decides that the fighter dies, because it finds no life left.
        role->setCurLife(0);
        role->hurtBySkill(hurting(c.style), false, false);
        const float seconds = watch(*role).seconds;
        // The fighter leaves the scene in the frame after its queue has run empty.
        wait(kFrame);
        EXPECT_EQ(role->getMainScene(), nullptr);
        EXPECT_EQ(role->getSkill().id, c.deathSkill);
        EXPECT_GE(seconds, c.minSeconds);
        EXPECT_LE(seconds, c.maxSeconds);
    }
}

TEST_F(Detection, OnlyEnemiesInReachAreHitAndOnlyTheUnprotectedReact) {
    constexpr int kNear = kHeroColumn + 2;
    NBRole& enemy = add(monster(kNear, {.direction = kFacingRight}));
    NBRole& steadfast = add(monster(kNear, {.direction = kFacingRight, .identity = 100}));
    // In this order: one of the hero's camp, one too far ahead, one behind him, one two rows
    // lower, and three in reach that the next lines protect in different ways.
    const std::vector<NBRole*> spared{&add(player(kNear)),
                                      &add(monster(kNear + 8)),
                                      &add(monster(kHeroColumn - 3)),
                                      &add(monster(kNear, {.row = kRow + 2})),
                                      &add(monster(kNear)),
                                      &add(monster(kNear)),
                                      &add(monster(kNear))};
    spared[4]->setProperty(PropertyInvincible);
    spared[5]->setIsVisibled(false);
    spared[6]->setIsNoCollision(true);

    hero().runSkill(kSwing);
    wait(0.25F);
    EXPECT_LT(enemy.getCurLife(), kLife);
    EXPECT_EQ(enemy.getStatus(), StatusHurt);
    // The hurt turned it round to face the hero. The one with identity 100 loses life as well, but
    // keeps its stance and its direction.
    EXPECT_FALSE(enemy.facesRight());
    EXPECT_LT(steadfast.getCurLife(), kLife);
    EXPECT_EQ(steadfast.getStatus(), StatusStand);
    EXPECT_TRUE(steadfast.facesRight());
    for (std::size_t i = 0; i < spared.size(); ++i) EXPECT_EQ(spared[i]->getCurLife(), kLife) << i;
    EXPECT_EQ(battle().getAttackTimes(), 2);
}

TEST_F(Detection, EachTickSendsOneReportForAllItsTargets) {
    enter(MAPTYPE_REHEARSE_MAP);
    // With this identity they don't reel, so all three stay in reach for the later ticks.
    for (int i = 0; i < 3; ++i) add(monster(kHeroColumn + 1, {.identity = 100}));
    hero().runSkill(swinging(800, 3), false);
    // Three ticks spread over 800 milliseconds leave the first 0.19 seconds without a hit.
    wait(0.19F);
    EXPECT_EQ(battle().getAttackTimes(), 0);
    watch(hero());
    // A cast without ticks sends nothing, and neither does one whose second argument is true,
    // although it has ticks. The three reports below thus all come from the first cast.
    hero().runSkill(swinging(800, 0), false);
    watch(hero());
    hero().runSkill(swinging(800, 3), true);
    watch(hero());

    const auto reports = sent<__stAttackInfo__>(Interact::Attack);
    ASSERT_THAT(reports, SizeIs(3));
    for (const __stAttackInfo__& report : reports) {
        EXPECT_THAT(report.vecTargets, SizeIs(3));
        // The flag marks the report of the last tick.
        EXPECT_EQ(report.ucHurtFlag, &report == &reports.back());
    }
}

// With downHitStyle 1 the whirl reaches a lying monster, but the swing doesn't, nor does a whirl
// that comes 0.4 seconds later. A player is spared even then, except with identity 1000, who is
// hit in any case.
TEST_F(Detection, ALyingFighterIsHitOnlyAsItsFallAllows) {
    const struct {
        bool isPlayer;
        int identity, downHitStyle;
        unsigned skill;
        float lyingFor;
        bool isHit;
    } cases[] = {
        {false, 0, 0, kWhirl, 0, false}, {false, 0, 1, kWhirl, 0, true},
        {false, 0, 1, kSwing, 0, false}, {false, 0, 1, kWhirl, 0.4F, false},
        {true, 0, 1, kWhirl, 0, false},  {true, 1000, 0, kSwing, 0.4F, true},
    };
    for (const auto& c : cases) {
        const Details details{.camp = 2, .identity = c.identity};
        NBRole& role = add(c.isPlayer ? player(kHeroColumn + 1, details) : monster(kHeroColumn + 1, details));
        stuMagictype felling = hurting(4);
        // Without a distance to fly, the fighter falls where it stands and stays in the hero's
        // reach.
        felling.hurtEx3 = 0;
        felling.downHitStyle = c.downHitStyle;
        role.hurtBySkill(felling, false, false);
        while (role.getCurrentAction()->getTag() != TagLying) wait(kFrame);
        wait(c.lyingFor);
        stuMagictype strike = swinging(400, 1);
        // The strike moves and times itself alike in all cases; its id alone differs and decides
        // whether a lying fighter may be hit.
        strike.id = static_cast<int>(c.skill);
        hero().runSkill(strike, false);
        watch(hero());
        EXPECT_EQ(role.getCurLife() < kLife, c.isHit) << "case " << &c - cases;
        // Otherwise it would still be there as a second target in the next case.
        role.removeSelf();
    }
}

// The pet's strike costs the rival life without breaking his stance, while the monster beside him
// reels. Neither hit adds to the battle's count of attacks.
TEST_F(Detection, APetDoesNotDisturbPlayers) {
    NBRole& fox = add(pet(10, {.direction = kFacingRight}));
    NBRole& rival = add(player(11, {.camp = 2}));
    NBRole& bandit = add(monster(11));
    fox.runSkill(kSwing);
    wait(0.25F);
    EXPECT_LT(rival.getCurLife(), kLife);
    EXPECT_EQ(rival.getStatus(), StatusStand);
    EXPECT_EQ(bandit.getStatus(), StatusHurt);
    EXPECT_EQ(battle().getAttackTimes(), 0);
}

TEST_F(Detection, AVanishingToolHitsOnlyItsFirstTarget) {
    addSkill(900001001, {.fight = "2|1|600|5|1|0|0|0|0|50|0|0|0|0|0|0|0|0|0|30|0|0|0|2|25010|25010|0|0|0|1"});
    // Both stand in the same spot, so the order in which they were added settles who is first.
    NBRole& first = add(monster(kHeroColumn + 2));
    NBRole& second = add(monster(kHeroColumn + 2));
    stuMagictype cast = skill(kWave);
    cast.vecToolInfo = {{900001001, 60, 0, 0}};
    hero().runSkill(cast, false);
    wait(0.3F);
    EXPECT_LT(first.getCurLife(), kLife);
    EXPECT_EQ(second.getCurLife(), kLife);
    // The tool went with its hit, so there was nothing left to strike the second monster.
    EXPECT_TRUE(clones().empty());
}

// Setting the life to zero starts nothing by itself. The hero's swing looks for targets, comes
// upon the dead monster and makes it fall.
TEST_F(Detection, WhoDiedWithoutAHitFallsAtTheNextPassAndLeaves) {
    Record record = monster(kHeroColumn + 2);
    record.idDeadMagic = kWave;
    const engine::Ref<NBRole> burnt = &add(record);
    burnt->setCurLife(0);
    const std::uint32_t heroLife = hero().getCurLife();
    hero().runSkill(kSwing);
    wait(0.25F);
    EXPECT_EQ(burnt->getCurrentAction()->getTag(), TagLying);
    wait(3);
    EXPECT_EQ(burnt->getMainScene(), nullptr);
    EXPECT_EQ(hero().getCurLife(), heroLife) << "its death skill, so late, must hit nobody";
}

TEST_F(Detection, AShieldFiresWardsOnBothCampsAndHurtsNobody) {
    NewTableParser* tables = NewTableParser::getSingleton();
    tables->parse(ENewTableType::BuffEffect, TableRow("901|3002|0|0||1"));  // locks walking
    tables->parse(ENewTableType::BuffEffect, TableRow("902|3009|0|0||1"));  // locks skills
    // The trigger names two effects: 901 goes to the owner's camp and 902 to the enemy's. The
    // different locks show who got which.
    tables->parse(ENewTableType::BuffTrigger, TableRow("900|9999|901|902|0|0|0|5000|0|10|0|0"));
    BuffTriggerManager::getSingleton()->addConditionTypes(kHeroId, 900);
    const NBRole& ally = add(player(kHeroColumn + 3));
    NBRole& enemy = add(monster(kHeroColumn + 3));
    const NBRole& apart = add(monster(kHeroColumn + 3, {.row = kRow + 3}));

    stuMagictype ward = skill(kWave);
    // With this attack style the thrown tool also reaches fighters of its own camp.
    ward.attackStyle = 6;
    // The trigger was added under this id, so the ward has to carry the same one to set it off.
    hero().setBeautyOwnerId(kHeroId);
    hero().runSkill(ward, false);
    wait(0.6F);
    BuffManager& buffs = *BuffManager::getSingleton();
    EXPECT_TRUE(buffs.isMoveLocked(ally.getID()) && !buffs.isSkillLocked(ally.getID()));
    EXPECT_TRUE(!buffs.isMoveLocked(enemy.getID()) && buffs.isSkillLocked(enemy.getID()));
    EXPECT_FALSE(buffs.isSkillLocked(apart.getID()));
    EXPECT_EQ(enemy.getCurLife(), kLife);
    EXPECT_EQ(enemy.getStatus(), StatusStand);
}

TEST_F(Detection, HuangZhongsSecondHitJoinsTheReportAndLeavesAMark) {
    constexpr unsigned kTalent = 211'013'001;
    enter(MAPTYPE_REHEARSE_MAP);
    addSkill(kTalent, {});
    addRows(TABLE::magic_fight_dynExpand, "211013001|0|9999|500|250|1000");
    NBRole& general = add(pet(10, {.direction = kFacingRight, .skills = {kTalent}}));
    NBRole& rival = add(player(11, {.camp = 2}));
    general.runSkill(kSwing);
    wait(0.25F);

    const auto reports = sent<__stAttackInfo__>(Interact::Attack);
    ASSERT_THAT(reports, SizeIs(1));
    // Both entries are for the one rival: the swing and then the second hit, which the flag in bit
    // 30 marks. They cost him 500 and 250.
    ASSERT_THAT(reports[0].vecTargets, SizeIs(2));
    EXPECT_EQ(reports[0].vecTargets[1].hitFlags, 1 << 30);
    EXPECT_EQ(rival.getCurLife(), kLife - 500 - 250);
    EXPECT_THAT(sent<NoFields>(Interact::ChangeStatus), SizeIs(1));
    // The mark hangs on the fighter's title under this number and takes itself away within the
    // next 1.7 seconds.
    EXPECT_NE(rival.getTitleNode()->getChildByTag(1403), nullptr);
    wait(1.7F);
    EXPECT_EQ(rival.getTitleNode()->getChildByTag(1403), nullptr);
}

TEST_F(Detection, BossDamageIsBookedWhenTheSkillEnds) {
    enter(MAPTYPE_CALLBOSS_MAP);
    add(monster(kHeroColumn + 2, {.identity = 100, .bossType = 2}));
    const NBRole& rival = add(player(kHeroColumn + 2, {.camp = 2}));
    hero().runSkill(kSwing);
    wait(0.25F);
    // The swing has struck by now but is still running, so its damage isn't in the sum yet.
    EXPECT_EQ(battle().getCallBossDamage(), 0U);
    wait(0.25F);
    EXPECT_LT(rival.getCurLife(), kLife);
    EXPECT_EQ(battle().getCallBossDamage(), 500U) << "only what monsters took counts";

    enter(MAPTYPE_BOSS_MAP);
    const NBRole& boss = add(monster(kHeroColumn + 2, {.identity = 100, .bossType = 2}));
    hero().runSkill(swinging(800, 3), false);
    wait(1);
    std::vector<Message> reports = takeSent(CalendarCommand::BossDamage);
    // On this map the damage is sent as a message when the cast is over: three ticks, one report
    // with their total.
    ASSERT_THAT(reports, SizeIs(1));
    EXPECT_EQ(reports[0].readUInt(), boss.getID());
    EXPECT_EQ(reports[0].readUInt(), kLife - boss.getCurLife());
}

// Fighters whose own look has no art use a common fallback. The first pass has an empty file in
// its place, so there is no animation at all; the second removes that file.
TEST_F(Detection, AMonsterWithoutArtIsHitWhereItStandsAndLeavesWhenItDies) {
    const std::filesystem::path brokenFallback = stage.folder().write("common/ani/plist/1100.plist", "");
    for (const bool hasFallbackArt : {false, true}) {
        SCOPED_TRACE(hasFallbackArt);
        if (hasFallbackArt) std::filesystem::remove(brokenFallback);
        enter(MAPTYPE_COPYMAP);
        const auto artless = [&](int column, std::uint8_t bossType = kNoBoss) -> engine::Ref<NBRole> {
            Record record = monster(column);
            record.ucBossType = bossType;
            record.nLookface = 399'999;
            // Enough life for one swing and none after the second.
            record.nCurrLife = 2 * kAttack;
            return &add(record);
        };
        const auto near = artless(kHeroColumn + 2);
        const auto behind = artless(kHeroColumn - 2);
        const auto uncounted = artless(kHeroColumn + 2, kUncountedFighter);
        EXPECT_EQ(near->getAnimation() != nullptr, hasFallbackArt);
        for (int swings = 0; swings < 2; ++swings) {
            hero().runSkill(kSwing);
            watch(hero());
        }
        // How long it takes to die differs with and without art, so this waits until it has left,
        // ten seconds at the most.
        for (int seconds = 0; seconds < 10 && near->getMainScene(); ++seconds) wait(1);
        EXPECT_EQ(near->getMainScene(), nullptr);
        EXPECT_EQ(behind->getCurLife(), 2U * kAttack);
        EXPECT_EQ(uncounted->getCurLife(), 2U * kAttack);
    }
}

// The sanitizers watch these for dangling pointers.
TEST_F(Leaving, AFighterMayGoInAnyFrameOfAnExchange) {
    // The two conditions on the frame number combine in four ways within the first four rounds: at
    // 0 and 6 a wave, at 3 and 9 a whirl, with the thrower leaving at 0 and 9 and the victim at 3
    // and 6.
    for (int frames = 0; frames < 60; frames += 3) {
        const engine::Weak<NBRole> thrower = &add(player(12, {.direction = kFacingRight}));
        const engine::Weak<NBRole> victim = &add(monster(14));
        thrower->runSkill(frames % 2 == 0 ? kWave : kWhirl);
        // The turn, the effect and the title give both fighters more work in progress that must
        // not outlive them.
        thrower->doActionTurnRight(0);
        victim->runTimerEffect(16, 1, 0.5F, 0);
        victim->AddXuanYunTitleEffect(1);
        wait(static_cast<float>(frames) * kFrame);
        (frames % 4 < 2 ? thrower : victim)->removeSelf();
        wait(0.2F);
        for (NBRole* role : {thrower.get(), victim.get()})
            if (role) role->removeSelf();
        wait(0.7F);
        // The weak references are empty only if no action, timer or effect still holds on to a
        // fighter.
        EXPECT_FALSE(thrower);
        EXPECT_FALSE(victim);
    }
    EXPECT_TRUE(clones().empty());
}

TEST_F(Leaving, ANewMapDropsAllRolesInTheMiddleOfTheirSkills) {
    const engine::Weak<NBRole> victim = &add(monster(kHeroColumn + 2));
    const engine::Weak<NBRole> thrower = &hero();
    thrower->runSkill(kWave);
    thrower->setProperty(PropertyInvincible, 1000);
    wait(0.4F);
    ASSERT_THAT(clones(), SizeIs(1));
    const engine::Weak<NBRole> tool = clones()[0];

    enter(MAPTYPE_COPYMAP);
    EXPECT_FALSE(victim);
    EXPECT_FALSE(thrower);
    EXPECT_FALSE(tool);
    // This is the new hero. The long protection belonged to the old one and must not pass over to
    // him.
    EXPECT_EQ(hero().getProperty(), PropertyNone);
}

// The lock on skills is kept by the battle, not by the hero. His leaving has to release it, as he
// is no longer there to do so when the effect would end.
TEST_F(Leaving, AHeroWhoGoesStunnedOrFrozenCanStrikeWhenHeIsRevived) {
    for (const bool isFrozen : {false, true}) {
        enter(MAPTYPE_CAMP_WAR);
        isFrozen ? hero().runAoyiSkillEffect(12, &hero()) : hero().AddXuanYunTitleEffect(3);
        ASSERT_TRUE(battle().getLockSkill());
        hero().removeSelf();
        wait(kFrame);
        EXPECT_FALSE(battle().getLockSkill());
    }
}

// The inner tower can't be harmed while the outer one stands. When that one goes, the protection
// is replaced and the extra damage for camp 2 becomes 0.1.
TEST_F(Leaving, AFallenTowerOpensTheNextBuilding) {
    enter(MAPTYPE_CAMP_WAR);
    NBRole& outer = add(monster(15, {.bossType = kCamp2OuterTower}));
    NBRole& inner = add(monster(18, {.bossType = kCamp2InnerTower}));
    EXPECT_EQ(inner.getProperty(), PropertyInvincible);
    outer.removeSelf();
    wait(kFrame);
    EXPECT_EQ(inner.getProperty(), PropertySteadfast);
    EXPECT_FLOAT_EQ(battle().getAddDmgPercent(2), 0.1F);
}

TEST_F(Hurts, ALayDownOrderMakesAPlayerLieAndGetUp) {
    hero().doNormalDownAction();
    // After 0.7 seconds he is on the ground, in the part where he can't be hit.
    wait(0.7F);
    EXPECT_TRUE(hero().isDownNotHit());
    watch(hero());
    EXPECT_FALSE(hero().isDownNotHit());
    EXPECT_EQ(hero().getPosition(), placeOf(kHeroColumn));
}

TEST_F(Detection, AGateBlocksItsCellsIsHitAlongThemAndFreesThemWhenItDies) {
    std::vector lines(24, std::string(80, '.'));
    // This cell lies in the hero's reach, two columns ahead in his own row. The gate will stand
    // four rows lower, where the swing alone wouldn't reach it.
    lines[kRow][kHeroColumn + 2] = '1';
    const std::filesystem::path drawn = test::DrawnMap::write(stage.folder(), "9001.tmx", lines);
    std::filesystem::rename(drawn, stage.folder() / "common/map/9001.tmx");
    // Has to be set before the battle begins, since that is when the map is loaded.
    mapFile = 9001;
    enter(MAPTYPE_COPYMAP);
    hero().getMainScene()->setHaveDynMask(true);
    NewTableParser::getSingleton()->parse(ENewTableType::SceneDynMask, TableRow("77|1|4"));

    Record record = monster(kHeroColumn + 2, {.row = kRow + 4, .bossType = kSceneMaskFighter});
    record.idType = 77;
    // Built by hand instead of with add(), since the gate must be registered before the masks are
    // made, and its cells are blocked by the time they are checked.
    NBRole& gate = *engine::make<NBRole>();
    gate.initWithFighterInfo(record);
    hero().getMainScene()->addElement(&gate);
    gate.setPosZ(placeOf(0, record.usPosY).y);
    gate.setPosition(placeOf(record.usPosX, record.usPosY));
    DynMaskRoleManager* masks = DynMaskRoleManager::getSingleton();
    masks->tryAddMaskRole(&gate);
    masks->createMasks();
    EXPECT_FALSE(hero().isValidOfPos(placeOf(kHeroColumn + 2)));

    hero().runSkill(kSwing);
    watch(hero());
    EXPECT_LT(gate.getCurLife(), kLife);
    masks->killAllMaskRole();
    wait(0.5F);
    // With the gate dead, the same place can be walked on again.
    EXPECT_TRUE(hero().isValidOfPos(placeOf(kHeroColumn + 2)));
}
