// The monster AI, the arena AI and the hero's automatic fighting.
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Data/LanguageTextParser.h"
#include "FighterTest.h"
#include "Protocol/SkillIds.h"

#include <set>

using engine::Point;
using testing::ElementsAre;

namespace {

// The id under which the tests store their rules, and by which a fighter's record refers to them.
constexpr unsigned kAi = 11;
constexpr unsigned kDash = 101005001;

// Most tests call a check such as CheckMonsterAi() themselves, so that one call makes one decision
// without time passing, and then read it from the status, the skill or the destination. Those with
// wait() let the running battle make the calls.
class MonsterAis : public FighterTest {
protected:
    // Each rule casts the skill with its index, within two cells.
    static void setRules(std::vector<int> weights, int coolDown = 0) {
        __U_MONSTER_AI__ ai{.id = kAi, .ucAiNum = static_cast<std::uint8_t>(weights.size())};
        for (std::size_t i = 0; i < weights.size(); ++i) {
            ai.ucAi_AttackRange[i] = 2;
            // The parameter is an index into the fighter's own skills, so rule 0 is kSwing for a
            // bandit, rule 1 kWhirl and rule 2 kWave.
            ai.ucAi_param[i] = static_cast<std::uint8_t>(i);
            ai.nAi_odds[i] = weights[i];
            ai.nAi_timesp[i] = coolDown;
        }
        CMonsterAi::getSingleton()->store(ai);
    }
    // Skills and AI id in the details are overwritten, as the rules count on this order of skills.
    NBRole& bandit(int column, Details details = {}) {
        details.skills = {kSwing, kWhirl, kWave};
        details.ai = kAi;
        return add(monster(column, details));
    }
    // Drops what the role was doing, as if it had finished.
    static void finish(NBRole& role) {
        role.stopMove();
        role.setStatusStand(0);
    }
};

class ArenaAis : public FighterTest {
protected:
    // Each rule is a skill, its cool-down and its priority. The reach is three columns and one
    // row.
    static __U_ARENA_AI__ entry(std::vector<std::tuple<unsigned, int, std::uint8_t>> rules) {
        __U_ARENA_AI__ ai{
            .ucRangeX = 3, .ucRangeY = 1, .id = kAi, .ucSkillNum = static_cast<std::uint8_t>(rules.size())};
        for (std::size_t i = 0; i < rules.size(); ++i) {
            std::tie(ai.dwSkill[i], ai.nCoolDown[i], ai.ucPriority[i]) = rules[i];
            // The table names a skill without its level: 101008001 becomes 101008.
            ai.dwSkill[i] /= 1000;
        }
        return ai;
    }
    // Each pass makes one decision. The role is put back to standing, so that the last cast
    // doesn't hold up the next one; its cool-downs go on, since no time passes here.
    static std::vector<unsigned> nextCasts(NBRole& role, int count) {
        std::vector<unsigned> casts;
        while (std::ssize(casts) < count) {
            role.CheckArenaAi(0);
            casts.push_back(static_cast<unsigned>(role.getSkill().id));
            role.setStatusStand(0);
        }
        return casts;
    }
};

}  // namespace

TEST_F(MonsterAis, AMonsterClosesInAndStrikesOnceItHasRulesAndALeader) {
    NBRole& role = bandit(15, {.row = 20});
    // In each of these three waits something holds the monster back: at first it has no rules,
    // then no leader, and at last the go status is set. One look at its position afterwards covers
    // all three.
    wait(1);
    setRules({1});
    NBRole::setIsTeamLeader(false);
    wait(1);
    NBRole::setIsTeamLeader(true);
    battleManager()->setGoStatus(true);
    wait(1);
    EXPECT_EQ(role.getPosition(), placeOf(15, 20));
    battleManager()->setGoStatus(false);
    wait(6);
    EXPECT_LT(hero().getCurLife(), kLife);
}

TEST_F(MonsterAis, EachSituationHasItsOrder) {
    enum Order { Casts, Chases, StepsIntoRow };
    const struct {
        int column;
        Details details;
        int weight;
        // Column 7 is within the two cells of the rule and column 8 is not. A weight of 0 leaves
        // nothing to draw, and a bandit that faces right has its back to the hero, so both chase
        // although he is near. One row off still counts as in reach, two rows only for the boss
        // type in the last case.
        Order order;
    } cases[] = {
        {7, {}, 1, Casts},
        {8, {}, 1, Chases},
        {7, {}, 0, Chases},
        {7, {.direction = kFacingRight}, 1, Chases},
        {7, {.row = kRow + 1}, 1, Casts},
        {7, {.row = kRow + 2}, 1, StepsIntoRow},
        {7, {.row = kRow + 2, .bossType = 14}, 1, Casts},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        setRules({c.weight});
        NBRole& role = bandit(c.column, c.details);
        EXPECT_TRUE(role.CheckMonsterAi(0));
        EXPECT_EQ(role.getStatus(), c.order == Casts ? StatusAttack : StatusMove);
        if (c.order == Casts) continue;
        // A chase leads to the hero's column, while a step into the row keeps the monster's own.
        EXPECT_EQ(role.getDestination().x, placeOf(c.order == Chases ? kHeroColumn : c.column).x);
        // 39 is just less than the 40 of a cell, so the destination is off the hero's row by less
        // than one row.
        EXPECT_NEAR(role.getDestination().y, kGround, 39);
    }
}

TEST_F(MonsterAis, RulesAreDrawnByWeight) {
    // Of 400 draws, weights 1 and 3 should get 100 and 300. The standard deviation is about 9, so
    // a margin of 30 seldom fails by chance. Without a cool-down every draw has the same choice.
    setRules({1, 0, 3});
    NBRole& role = bandit(7);
    std::map<int, int> casts;
    for (int i = 0; i < 400; ++i) {
        role.CheckMonsterAi(0);
        ++casts[role.getSkill().id];
        finish(role);
    }
    EXPECT_NEAR(casts[kSwing], 100, 30);
    EXPECT_EQ(casts[kWhirl], 0);
    EXPECT_NEAR(casts[kWave], 300, 30);
}

TEST_F(MonsterAis, WhileItsSkillsCoolDownAMonsterWandersOnItsSide) {
    setRules({1}, 5);
    NBRole& role = bandit(7, {.bossType = 2});
    // This first check uses up the only skill. No time passes in the loop, so it stays on
    // cool-down throughout.
    role.CheckMonsterAi(0);
    for (int i = 0; i < 20; ++i) {
        finish(role);
        // Starts nearer to the hero than the 80 that are demanded below, so the monster has to
        // back away without changing sides.
        role.setPosition(placeOf(6) + Point(15, 0));
        ASSERT_TRUE(role.CheckMonsterAi(0));
        EXPECT_EQ(role.getAttackTarget(), 0U);
        const Point fromHero = role.getDestination() - hero().getPosition();
        EXPECT_GE(fromHero.x, 80);
        EXPECT_LT(fromHero.x, 200);
        EXPECT_NEAR(fromHero.y, 0, 80);
    }
    finish(role);
    role.clearSkillCD();
    role.CheckMonsterAi(0);
    EXPECT_EQ(role.getStatus(), StatusMove) << "only players and pets can lose their cool-downs";
}

TEST_F(MonsterAis, PlayersAreChosenBeforePetsAndPetsBeforeMonsters) {
    // The hero is farther away than the pet and the turncoat, so the kind of fighter counts before
    // the distance. The monster in column 11 is the nearest of all but on the bandit's own side,
    // and is not chosen.
    NBRole& role = bandit(10);
    NBRole& fox = add(pet(12));
    NBRole& turncoat = add(monster(12, {.camp = 1}));
    add(monster(11));
    for (NBRole* expected : {&hero(), &fox, &turncoat}) {
        EXPECT_TRUE(role.FindNewTarget());
        EXPECT_EQ(role.getAttackTarget(), expected->getID());
        // A fighter who lies on the ground is passed over, which makes way for the next kind.
        expected->setHurtStatus(HurtLying);
    }
    // The search returns true even when it finds nobody; only the target 0 tells.
    EXPECT_TRUE(role.FindNewTarget());
    EXPECT_EQ(role.getAttackTarget(), 0U);
}

TEST_F(MonsterAis, PetsInABoutMeetHalfwayAndAidsStandBehindTheirTarget) {
    setRules({1});
    NBRole& fox = add(pet(15, {.camp = 2, .ai = kAi}));
    fox.CheckEudemonAi(0);
    // Column 10 is halfway between the pet's column 15 and the hero.
    EXPECT_EQ(fox.getDestination(), placeOf(10));
    fox.setCurLife(0);
    finish(fox);
    EXPECT_FALSE(fox.CheckEudemonAi(0));

    Record record = monster(15, {.ai = kAi});
    record.idRole = 700001;
    NBRole& aid = add(record);
    aid.CheckMilitaryAidAi(0);
    // The aid comes from column 15 and goes past the hero to his far side.
    EXPECT_EQ(aid.getDestination(), placeOf(kHeroColumn - 2));
}

TEST_F(MonsterAis, ABuildingNeverMovesAndASupplyIsPickedUp) {
    enter(MAPTYPE_CAMP_WAR);
    setRules({1});
    NBRole& tower = bandit(12, {.bossType = kCamp2OuterTower});
    // The supply is destroyed when it is picked up; a weak reference can still be asked then, a
    // plain one could not.
    const engine::Weak<NBRole> supply = &add(monster(11, {.bossType = kSupplyMonster}));
    wait(2);
    EXPECT_EQ(tower.getPosition(), placeOf(12));
    EXPECT_EQ(tower.getSkill().id, 0);
    EXPECT_TRUE(supply);
    // Column 11 is where the supply lies and is next to the tower, so one step tests both.
    hero().setPosition(placeOf(11));
    wait(0.6F);
    EXPECT_EQ(tower.getSkill().id, kSwing);
    EXPECT_FALSE(supply);
}

TEST_F(MonsterAis, AStunHoldsTheAiAndTheHerosButtons) {
    setRules({1});
    NBRole& role = bandit(7);
    role.AddXuanYunTitleEffect(1);
    hero().AddXuanYunTitleEffect(1);
    hero().runSkill(kSwing);
    wait(0.45F);
    // The sum is 0 only if neither has cast anything, although the hero was told to.
    EXPECT_EQ(hero().getSkill().id + role.getSkill().id, 0);
    EXPECT_TRUE(battle().getLockSkill());
    EXPECT_NE(role.getTitleNode()->getChildByTag(1400), nullptr);
    // By now 2.15 seconds have passed and the stun is over.
    wait(1.7F);
    EXPECT_EQ(role.getSkill().id, kSwing);
    EXPECT_FALSE(battle().getLockSkill());
    EXPECT_EQ(role.getTitleNode()->getChildByTag(1400), nullptr);
}

TEST_F(MonsterAis, TheAutomaticHeroDodgesAnAttackingBoss) {
    setRules({1});
    CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
    NBRole& boss = bandit(7, {.row = kRow - 1, .bossType = 1});
    boss.runSkill(kSwing);
    // The boss is busy with its attack and decides nothing, but this same call makes the hero
    // dodge, as the second half shows, where nothing else is called.
    EXPECT_FALSE(boss.CheckMonsterAi(0));
    // The boss is one row to one side of him and he runs three rows to the other, which puts four
    // rows, or 160, between them.
    EXPECT_EQ(hero().getDestination(), placeOf(kHeroColumn, kRow + 3));

    // Here the wall is in his way.
    finish(hero());
    hero().setPosition(placeOf(kHeroColumn, kFirstFreeRow + 1));
    boss.CheckMonsterAi(0);
    EXPECT_EQ(hero().getDestination().y, boss.getPosition().y + 180);
}

TEST_F(ArenaAis, SkillsGoByPriorityAndThenTheComboRuns) {
    // The lowest priority number goes first, but the rival doesn't have 101008001, so kWhirl leads
    // and kWave follows. With cool-downs of 60 each is cast once; then the four strikes of the
    // combo run and start over.
    CArenaUserAi::getSingleton()->store(entry({{kWave, 60, 2}, {101008001, 60, 0}, {kWhirl, 60, 1}}));
    NBRole& rival = add(player(7, {.camp = 2, .skills = {kWave, kWhirl}, .ai = kAi}));
    EXPECT_THAT(nextCasts(rival, 7),
                ElementsAre(kWhirl, kWave, 101001001, 101002001, 101003001, 101004001, 101001001));

    Record mage = player(7, {.camp = 2, .ai = kAi});
    // The look decides which combo is used. This fighter has no skills of his own, so the combo
    // starts at once.
    mage.nLookface = 121010;
    EXPECT_THAT(nextCasts(add(mage), 2), ElementsAre(102004001, 102003001));
}

TEST_F(ArenaAis, EqualPrioritiesAreDrawnAtRandom) {
    // Without cool-downs the two skills of priority 0 are always ready, so kDash never gets its
    // turn. If both are equally likely, 30 draws miss one of them about once in 500 million runs.
    CArenaUserAi::getSingleton()->store(entry({{kWave, 0, 0}, {kDash, 0, 1}, {kWhirl, 0, 0}}));
    const auto casts =
        nextCasts(add(player(7, {.camp = 2, .skills = {kWave, kWhirl, kDash}, .ai = kAi})), 30);
    EXPECT_THAT(std::set(casts.begin(), casts.end()), ElementsAre(kWave, kWhirl));
}

TEST_F(ArenaAis, AtTheEdgeOfItsReachOnlyTheAutoFightStrikes) {
    CArenaUserAi& store = *CArenaUserAi::getSingleton();
    // The rival reads the stored entry by his AI id, the hero the list of auto-fight entries. Both
    // have the same reach of three columns and no rules, and the two stand exactly three columns
    // apart.
    store.store(entry({}));
    store.setAutoFightAis({entry({})});
    store.setIsStartAutoAi(true);
    NBRole& rival = add(player(kHeroColumn - 3, {.camp = 2, .ai = kAi}));
    hero().checkAutoFightAi(0);
    rival.CheckArenaAi(0);
    EXPECT_EQ(hero().getStatus(), StatusAttack);
    // He began facing right, so he has turned to the rival on his left.
    EXPECT_FALSE(hero().facesRight());
    EXPECT_EQ(rival.getStatus(), StatusMove);
}

TEST_F(ArenaAis, TheAutoFightPressesButtonsAndTakesTheNearestEnemy) {
    // The far monster is added first, so taking simply the first enemy would fail the test.
    add(monster(20));
    NBRole& near = add(monster(12));
    CArenaUserAi::getSingleton()->setAutoFightAis({entry({{kWhirl, 60, 0}})});
    CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
    hero().runAoyiSkillEffect(kStatusFreeze, &hero());
    wait(0.5F);
    EXPECT_EQ(hero().getPosition(), placeOf(kHeroColumn));
    hero().thaw();
    wait(2);
    EXPECT_LT(near.getCurLife(), kLife);
    // The button's cool-down is kept by the battle manager, so this shows that the skill went
    // through the button.
    EXPECT_GT(battleManager()->getCoolTime(skill(kWhirl).position), 0);
}

TEST_F(ArenaAis, TheAutoFightGoesOnInAnAidsForm) {
    constexpr unsigned kAidSkill = 206'002'001;
    add(monster(kHeroColumn + 2));
    Record record = hero().getInfo();
    // The aid of type 7 brings its own skill. The rule below names kWhirl, yet in this form the
    // aid's skill is cast.
    record.vecMAidFightInfo = {{0, 7, 300006, 30, {kAidSkill}, {}}};
    hero().initWithFighterInfo(record);
    hero().setMilitaryAidTypeId(7);
    hero().doInitFighterInfo();
    CArenaUserAi::getSingleton()->setAutoFightAis({entry({{kWhirl, 60, 0}})});
    CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
    hero().checkAutoFightAi(0);
    EXPECT_EQ(hero().getSkill().id, kAidSkill);
}

TEST_F(ArenaAis, WithoutEnemiesTheAutoFightWalksToTheDoorAndOffIt) {
    enter(MAPTYPE_THROUGH_MAP);
    CArenaUserAi::getSingleton()->setAutoFightAis({entry({})});
    CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
    battleManager()->setChangeMapDoorPos(placeOf(9, 18));
    hero().checkAutoFightAi(0);
    EXPECT_EQ(hero().getDestination(), placeOf(9, 18));
    hero().stopMove();
    hero().setPosition(placeOf(9, 18));
    hero().checkAutoFightAi(0);
    // As he already stands on the door, he goes four columns on.
    EXPECT_EQ(hero().getDestination(), placeOf(13, 18));
}

TEST_F(ArenaAis, OnSomeMapsAScriptDecidesThroughTheScriptApi) {
    enter(MAPTYPE_DUEL);
    NBRole& rival = add(player(12, {.camp = 2}));
    // The script reads the odds with index 1 and gets the second value, as the array counts from 0
    // in Lua too.
    CMonsterAi::getSingleton()->store({.id = kAi, .ucAiNum = 1, .nAi_odds = {0, 101007001}});
    // The map calls this global function, and getuID() names the fighter it is asked about. The
    // hero is asked about too, hence the test for camp 2. A failed assert ends the function before
    // the cast, and the log is printed with the failure below.
    run(R"(function DuelTempleAi_checkAi()
        local role = NewBattleMessage:getSingleton():getFighterById(LuaReCall:getSingleton():getuID())
        if role:getInfo().ucCamp == 2 and role:getStatus() == 0 and role:FindNewTarget() then
            assert(role:GetDistance(10, 99) == 2 and role:isValidOfPosition(Point(400, 640)))
            assert(CMonsterAi:getSingleton():GetMonsterAi(12) == nil)
            role:RunSkillWithoutSp(CMonsterAi:getSingleton():GetMonsterAi(11).nAi_odds[1])
        end
    end)");
    wait(2 * kFrame);
    EXPECT_EQ(rival.getSkill().id, kWhirl) << testing::PrintToString(logged_);
    EXPECT_EQ(rival.getAttackTarget(), hero().getID());
}

TEST_F(ArenaAis, WhereTheTextsSaySoAScriptMayDecideBeforeTheArenaAi) {
    enter(MAPTYPE_ARENA);
    CArenaUserAi::getSingleton()->store(entry({}));
    NBRole& rival = add(player(7, {.camp = 2, .ai = kAi}));
    run("answer = 213; function ArenaUserEx_checkAi() return answer end");
    const auto strikes = [&] {
        // Without this the attack of the previous call would still be seen.
        rival.setStatusStand(0);
        rival.CheckArenaAi(0);
        return rival.getStatus() == StatusAttack;
    };
    // The script answers 213 here already, but without the text its answer doesn't count.
    EXPECT_TRUE(strikes());

    stage.folder().write("common/zh-cn.ini", R"("str9331" = "3")");
    // The parser has to be created anew to read the changed file. From then on 213 keeps the arena
    // AI from striking and 212 lets it go on.
    LanguageTextParser::purgeSingleton();
    EXPECT_FALSE(strikes());
    run("answer = 212");
    EXPECT_TRUE(strikes());
}
