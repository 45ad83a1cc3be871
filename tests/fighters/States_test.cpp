// What a fighter makes of its record, its timed states, and what it shows.
#include "Battle/Control/NBManager.h"
#include "FighterTest.h"
#include "VLImage.h"
#include "engine/Array.h"
#include "support/CrowdedBattle.h"
#include "vlengine/VLMainScene.h"

using testing::ElementsAre;

namespace {

using Records = FighterTest;
using States = FighterTest;
using Effects = FighterTest;

constexpr unsigned kKuangBao = 400'031'001;
constexpr unsigned kLifeGuard = 400'011'001;
constexpr unsigned kHuiXin = 400'151'001;
constexpr unsigned kJianqi = 500'001'001;
constexpr unsigned kSpecialEffect = 500'101'001;

// A node without a child list counts as having zero children, so callers can compare counts
// without a null check.
int childCount(engine::Node& node) {
    return node.getChildren() ? static_cast<int>(node.getChildren()->count()) : 0;
}

}  // namespace

// Each row is one monster's boss type and identity, then the camp, property and feature expected
// of it. With boss type 0 the identity decides the feature: all four decimal digits of 1111 are
// odd and it is 15, two are odd in 13 and it is 3, none in 2220 and it is 0. The other boss types
// come with identity 0, and there just camp and property differ.
TEST_F(Records, BossTypeAndIdentityDecideCampAndProtection) {
    const struct {
        std::uint8_t bossType;
        int identity, camp, property, feature;
    } cases[] = {
        {0, 1111, 2, 1, 15}, {0, -1, 2, 0, 0},  {0, 2220, 2, 0, 0}, {0, 13, 2, 0, 3},  {111, 0, 1, 1, 0},
        {115, 0, 1, 2, 0},   {117, 0, 2, 2, 0}, {118, 0, 0, 1, 0},  {121, 0, 0, 0, 0},
    };
    for (const auto& c : cases) {
        const NBRole& role = add(monster(10, {.identity = c.identity, .bossType = c.bossType}));
        EXPECT_EQ(std::tuple(int{role.getInfo().ucCamp}, role.getProperty(), role.getFeature()),
                  std::tuple(c.camp, c.property, c.feature))
            << "case " << &c - cases;
    }
}

TEST_F(Records, SkillsAreSortedIntoTheirListsByKindOfFighter) {
    // The fields after the id come back as odds of 300, a damage rate of 1500 / 1000 = 1.5 and a
    // limit of 4.
    addRows(TABLE::u_magictypeEx, "500001001|300|1500|4|0");
    const Details details{.skills = {kKuangBao, kSwing, kSpecialEffect, kJianqi, kHuiXin, kLifeGuard}};
    NBRole& man = add(player(10, details));
    EXPECT_THAT(man.getInfo().vecMagics, ElementsAre(kSwing));
    EXPECT_THAT(man.getInfo().vecUpanishadMagics, ElementsAre(kKuangBao, kJianqi, kHuiXin, kLifeGuard));
    EXPECT_THAT(man.getInfo().vecEffectMagics, ElementsAre(kSpecialEffect));
    EXPECT_EQ(std::tuple(man.getJianqiOdds(), man.getJianqiDamageRate(), man.getMaxJianqiCount()),
              std::tuple(300, 1.5F, 4));
    // The skill is in the man's list and still not reported as held, while the clone and the pet
    // below do report it.
    EXPECT_FALSE(man.getHaveHuiXin());

    // The clone gets a shorter list: kJianqi and kLifeGuard do not pass to it.
    const NBRole& clone = *man.allocRoleByCommonAttr(true, true);
    EXPECT_THAT(clone.getInfo().vecUpanishadMagics, ElementsAre(kKuangBao, kHuiXin));
    EXPECT_TRUE(clone.getHaveHuiXin());

    // A pet sorts differently: kJianqi joins the plain skills, and the second list is not in the
    // order sent.
    const NBRole& fox = add(pet(10, details));
    EXPECT_THAT(fox.getInfo().vecMagics, ElementsAre(kSwing, kJianqi));
    EXPECT_THAT(fox.getInfo().vecUpanishadMagics, ElementsAre(kLifeGuard, kHuiXin, kKuangBao));
    EXPECT_TRUE(fox.getHaveHuiXin());
    // A monster's skills are not sorted at all; the whole list stays in vecMagics.
    EXPECT_EQ(add(monster(10, details)).getInfo().vecMagics, details.skills);
}

TEST_F(Records, PetsShieldTheirOwnerUntilOneOfThemLeaves) {
    addSkill(107'001'001, {.power = 300});
    addSkill(107'002'001, {.power = 200});
    add(pet(10, {.skills = {107'001'001}}));
    NBRole& weaker = add(pet(10, {.skills = {107'002'001}}));
    // The stronger pet counts, not the sum: powers of 300 and 200 give 0.3, not 0.5.
    EXPECT_FLOAT_EQ(hero().getJianShangBi(), 0.3F);
    // The stronger pet stays, yet the share must drop to 0 rather than remain at 0.3.
    weaker.removeSelf();
    wait(kFrame);
    EXPECT_EQ(hero().getJianShangBi(), 0);
}

TEST_F(Records, AChangeOfFormKeepsTheSkillListsAsSent) {
    Record record = player(10, {.skills = {kSwing, kKuangBao, kKuangBao, kSpecialEffect}});
    // The skill's extraValue of 7 picks the form with idMAid 7, which brings its own look and a
    // single skill.
    record.vecMAidFightInfo = {
        {.idMAid = 7, .nMAidValue1 = 300006, .vecMAidIds = {kWhirl}, .vecMAidPairs = {{4619, 500}}}};
    NBRole& role = add(record);
    stuMagictype shift = skill(kSwing);
    shift.attackStyle = 5;
    shift.extraValue = 7;
    role.runSkill(shift, false);
    EXPECT_EQ(role.getInfo().nLookface, 300006);
    EXPECT_THAT(role.getInfo().vecMagics, ElementsAre(kWhirl));
    EXPECT_EQ(role.getProperty(), PropertyInvincible);
    // Life goes above kLife while the form lasts, so that changing back has something to cut down.
    role.setCurLife(kLife + 100);
    watch(role);

    // An extraValue of 0 changes back. kKuangBao was sent twice and must come back twice, so the
    // lists may not be rebuilt without duplicates.
    shift.extraValue = 0;
    role.runSkill(shift, false);
    EXPECT_EQ(role.getInfo().nLookface, record.nLookface);
    EXPECT_EQ(role.getCurLife(), kLife);
    EXPECT_THAT(role.getInfo().vecMagics, ElementsAre(kSwing));
    EXPECT_THAT(role.getInfo().vecUpanishadMagics, ElementsAre(kKuangBao, kKuangBao));
    EXPECT_THAT(role.getInfo().vecEffectMagics, ElementsAre(kSpecialEffect));
}

// The last digit of a code picks the operation, and code / 10 names the attribute. Digits 3 and 4
// add and take whole multiples of the base value, in thousandths rounded down: 500 gives 0, 1500
// gives 1, 2000 gives 2. Digits 1 and 2 add and take the plain value. For attribute 461 the life
// moves too: 9000 - 100 is 8900, but taking 20000 leaves 1 and does not kill.
TEST_F(States, ScriptsChangeAttributesAndLife) {
    const struct {
        int code, value, sum;
        std::uint32_t life;
    } cases[] = {
        {4113, 500, 0, 9000},      {4113, 1500, kAttack, 9000}, {4114, 2000, -2 * kAttack, 9000},
        {4112, 7, -7, 9000},       {4115, 7, 0, 9000},          {4001, 7, 0, 9000},
        {4611, 3000, 3000, kLife}, {4612, 100, -100, 8900},     {4612, 20000, -20000, 1},
    };
    for (const auto& c : cases) {
        // A new monster for each case keeps the sums from adding up across cases.
        NBRole& role = add(monster(10));
        role.setCurLife(9000);
        role.addStatusAttribute(c.code, c.value);
        EXPECT_EQ(role.getStatusAttributeAdd(static_cast<unsigned>(c.code / 10)), c.sum) << c.code;
        EXPECT_EQ(role.getCurLife(), c.life) << c.code;
    }
}

TEST_F(States, AWeakerProtectionNeverReplacesAStrongerOrATimedOne) {
    NBRole& role = add(monster(10));
    role.setProperty(PropertyInvincible, 1);
    // Neither the longer but weaker protection nor the untimed None may end the invincibility that
    // is running.
    role.setProperty(PropertySteadfast, 5);
    role.setProperty(PropertyNone);
    wait(0.15F);
    EXPECT_EQ(role.getProperty(), PropertyInvincible);
    EXPECT_EQ(role.getColor().a, 100);
    // After 1.05 s in all the invincibility is over. That None follows shows that the refused 5 s
    // were not kept for later.
    wait(0.9F);
    EXPECT_EQ(role.getProperty(), PropertyNone);
    EXPECT_EQ(role.getColor().a, 255);

    role.setProperty(PropertySteadfast, 0.2F);
    role.setProperty(PropertyNone);
    EXPECT_EQ(role.getProperty(), PropertySteadfast);
    // The 0.2 s run out in the middle of the skill, which holds the protection until it ends.
    role.runSkill(kWhirl);
    wait(0.4F);
    EXPECT_EQ(role.getProperty(), PropertySteadfast) << "it lasts to the end of the skill";
    watch(role);
    EXPECT_EQ(role.getProperty(), PropertyNone);
}

TEST_F(States, TimedStatesEndAndAreReported) {
    enter(MAPTYPE_REHEARSE_MAP);
    NBRole& role = add(player(10));
    role.runTimerEffect(12, 1, 0.2F, 0);
    role.runTimerEffect(16, 2, 0.4F, 0);
    // The rate is given in thousandths: 250 reads back as 0.25.
    role.setHunYuanLingBiTime(600, 250);
    EXPECT_NE(role.getSuperWeaponAnimation(), nullptr);
    EXPECT_EQ(role.getColor(), engine::Color(255, 136, 136));
    EXPECT_EQ(role.getHylbJianBaoJiRate(), 0.25F);
    // This outlasts all three states; each must then have sent one message, in the order checked
    // below.
    wait(2);
    EXPECT_EQ(role.getSuperWeaponAnimation(), nullptr);
    EXPECT_EQ(role.getColor(), engine::kWhite);
    EXPECT_EQ(role.getHylbJianBaoJiRate(), 0);
    std::vector<std::uint32_t> ended;
    for (const StatusEnd& end : sent<StatusEnd>(Interact::RemoveStatus)) ended.push_back(end.status.idStatus);
    EXPECT_THAT(ended, ElementsAre(500002001, 210500001, 221001000));
}

TEST_F(States, AStageFormChangesLookAndSkillsButNotLife) {
    // Effect 18 takes a skill id as its value. That skill's extraValue, 77, finds the stage row,
    // which supplies look 300003 and skill 203002001.
    addSkill(210'700'001, {.extraValue = 77});
    addRows(TABLE::magic_fight_stage, "77|stage|300003|0|203002001|0");
    NBRole& role = add(pet(10, {.skills = {kSwing}}));
    role.setCurLife(5);
    role.runTimerEffect(18, 210'700'001, 1, 0);
    EXPECT_EQ(role.getInfo().nLookface, 300003);
    EXPECT_THAT(role.getInfo().vecMagics, ElementsAre(203002001));
    EXPECT_EQ(role.getCurLife(), 5U);
    EXPECT_TRUE(role.getIsPauseAi());
    // The pause of the AI ends with the 1 s that the effect was given.
    wait(1.1F);
    EXPECT_FALSE(role.getIsPauseAi());
}

TEST_F(States, TheGodWeaponIsDueAtItsSixthSecond) {
    Record record = player(10);
    record.nEliteWeaponsCd = 1;
    const NBRole& role = add(record);
    // Looking at 5.9 s and again at 6.1 s encloses the moment from both sides.
    wait(5.9F);
    EXPECT_FALSE(role.getGodWeaponTimeOut());
    wait(0.2F);
    EXPECT_TRUE(role.getGodWeaponTimeOut());
}

// In kinds 0 and 7 a digit is 24 wide, so -305 takes 3 * 24 = 72 and its sign is not drawn. In
// kinds 3, 4 and 9 a digit is 28 wide; kinds 3 and 9 have one more image that adds no width.
// INT64_MIN has 19 digits, 19 * 28 = 532, and its positive value does not fit in an int64.
TEST_F(Effects, ANumberIsAsWideAsItsDigitsAndItsWord) {
    const struct {
        std::int64_t value;
        int kind, images;
        engine::Size size;
    } cases[] = {{0, 0, 1, {24, 40}},          {-305, 7, 3, {72, 40}}, {42, 1, 3, {176, 60}},
                 {42, 2, 3, {192, 64}},        {42, 3, 3, {56, 48}},   {42, 4, 2, {56, 48}},
                 {INT64_MIN, 9, 20, {532, 48}}};
    for (const auto& c : cases) {
        VLEngine::VLNode* number = NBRole::getNumberImage(c.value, static_cast<EShowDamageType>(c.kind));
        ASSERT_NE(number, nullptr) << c.kind;
        EXPECT_EQ(childCount(*number), c.images) << c.kind;
        EXPECT_EQ(number->getContentSize(), c.size) << c.kind;
    }
}

TEST_F(Effects, NumbersAreLimitedAndRemoveThemselves) {
    enter(MAPTYPE_BOSS_MAP);
    engine::Node& map = *hero().getMainScene();
    const int before = childCount(map);
    // On this map damage to a player puts up no number.
    add(player(10)).doDamage(5, 0, ShowDamage);
    EXPECT_EQ(childCount(map), before);
    NBRole& role = add(monster(10));
    // No time passes between the hits, so no number can expire before the count. Each of the ten
    // kinds comes up six times.
    for (int i = 0; i < 60; ++i) role.doDamage(5, 0, static_cast<EShowDamageType>(i % 10));
    EXPECT_EQ(childCount(map), 51);
    wait(1);
    EXPECT_EQ(childCount(map), before);
}

TEST_F(Effects, TheLifeBarFollowsTheLife) {
    enter(MAPTYPE_CAMP_WAR);
    NBRole& role = add(monster(10));
    const engine::Node& bar = *role.getTitleNode()->getChildByTag(2)->getChildByTag(1);
    const float full = bar.getContentSize().width;
    // Zero comes before full, so the bar must also grow back from nothing.
    for (const float share : {0.25F, 0.0F, 1.0F}) {
        role.setCurLife(static_cast<std::uint32_t>(kLife * share));
        EXPECT_FLOAT_EQ(bar.getContentSize().width, full * share);
    }
}

TEST_F(Effects, AtMostEightBuffsAreShown) {
    const std::uint32_t ids[] = {1111, 1138, 1139, 1140, 1141, 8826, 600001, 609409, 9999999};
    for (const std::uint32_t id : ids) hero().addBuffEffect(id);
    // Nine are added and eight remain. The last one is among them, so an earlier one has to make
    // room.
    EXPECT_EQ(std::ranges::count_if(ids, [&](std::uint32_t id) { return hero().hasBuffEffect(id); }), 8);
    EXPECT_TRUE(hero().hasBuffEffect(9999999));
}

TEST_F(Effects, AllOfThemInOnePicture) {
    enter(MAPTYPE_CAMP_WAR);
    battleManager()->setIsVisible(false);
    int column = 3;
    // Steps three columns before each use, so the first five monsters stand at columns 6, 9, 12,
    // 15 and 18.
    const auto next = [&](int row) -> NBRole& { return add(monster(column += 3, {.row = row})); };
    NBRole &stunned = next(15), &frozen = next(15), &weakened = next(15), &burning = next(15),
           &bleeding = next(15);
    next(19).doSpecialEffect(0);
    add(monster(12, {.row = 19})).runTextEffect(4, 0);
    stunned.AddXuanYunTitleEffect(5);
    frozen.runTimerEffect(12, 1, 5, 3);
    weakened.doHuangZhongEffect();
    burning.runTimerEffect(16, 1, 5, 0);
    burning.doDamage(1690, kFacingRight, ShowCriticalDamage);
    bleeding.doBloodEffect(kFacingRight, 111010);
    bleeding.setCurLife(kLife / 3);
    stunned.doDamage(508, kFacingRight, ShowDamage);
    // Has to be on before the wait, because the picture comes from the frames drawn then.
    engine::director()->renderer().setFillsPixels(true);
    wait(0.1F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "fighter_effects"));
}

using Crowd = test::CrowdedBattle;

TEST_F(Crowd, FortyFightersAndTheHudTakeAtMostFortyDrawCalls) {
    fill(40);
    int most = 0;
    for (int frame = 0; frame < 60; ++frame) {
        fightForAFrame();
        most = std::max(most, engine::director()->renderer().drawCalls());
    }
    // Without a single attack the limit on draw calls would prove little.
    EXPECT_GT(battle().getAttackTimes(), 0);
    EXPECT_LE(most, 40);
}
