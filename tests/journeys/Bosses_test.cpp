/*
 * Fights the bosses of three battles and leaves a fourth time by the button, each time from the
 * town menu back to the town. `enter` returns once boss and hero exist, but the fighting starts
 * later, which `waitForTheFight` waits for. `attackUntil` holds the attack button down until a
 * condition is met, and `waitForTheTown` closes each test with the check that leaving was told to
 * the server once.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Control/UltimateGauge.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/BossBar.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "support/Journey.h"

namespace {

constexpr unsigned kBoss = 400'001;

class Bosses : public test::Journey {
protected:
    void enter(const std::string& battle) {
        player.logIn();
        player.talkTo("校尉");
        player.choose({"首领", battle});
        // Both are awaited because the tests use the hero and the boss's bar at once, without
        // checking for null.
        player.waitUntil("the boss", [] { return fighterById(kBoss) && heroFighter(); });
    }
    void waitForTheFight() {
        player.waitUntil("the fight", [] { return !battleManager()->IsGoStatus(); });
    }
    // Stands and strikes at the boss, who comes by himself.
    void attackUntil(const std::string& what, const std::function<bool()>& condition) {
        // The button stays pressed while the condition is polled; the release lets the next call
        // start with a new press.
        player.press(player.placeOfWidget("256-2011"));
        player.waitUntil(what, condition, 100);
        player.release();
    }
    void waitForTheTown() {
        player.waitUntil("the town", [] { return battleManager() == nullptr; });
        // Nothing clears the record of messages here, so this counts from the login on.
        EXPECT_EQ(sent(CopyCommand::Leave).size(), 1U);
    }

    static bool hudShows(int tag) { return battleHud()->getChildByTag(tag) != nullptr; }
    static bool hasBanner() { return battleManager()->getChildByTag(NBManager::kBannerTag) != nullptr; }
    static unsigned bossLife() { return battleHud()->bossBar(1)->life(); }
};

TEST_F(Bosses, TheWorldBossFallsToAllWhoFightIt) {
    enter("世界首领");
    player.waitFor("战斗将在");
    EXPECT_TRUE(player.sees("Lv.12"));
    player.savePicture("boss_waiting");
    waitForTheFight();
    EXPECT_TRUE(hudShows(BattleHeroFace::kCountDownTag));
    // The hero hasn't struck yet, so the loss comes from somebody else. The next check makes sure
    // that the client doesn't report it as its own damage.
    player.waitUntil("the rival's damage", [] { return bossLife() < 70'000; });
    EXPECT_TRUE(sent(CalendarCommand::BossDamage).empty());

    attackUntil("a report of damage", [this] { return sent(CalendarCommand::BossDamage).size() > 1; });
    EXPECT_TRUE(player.seesWidget("256-2015")) << "the combo count";
    player.savePicture("boss_fight");
    player.tapWidget("256-2018-9002-1");
    player.waitFor("赵子龙");
    player.savePicture("boss_ranking");
    player.tap(engine::Point{100, 300});

    // With one point of life left, the boss's next hit brings the hero down.
    heroFighter()->setCurLife(1);
    player.waitFor("后复活");
    player.savePicture("boss_revive");
    EXPECT_FALSE(player.seesWidget("256-2017"));
    player.waitUntil("the hero's return", [] { return heroFighter() && heroFighter()->IsAlive(); });
    EXPECT_NE(heroFighter()->getProperty(), 0) << "he can't be hit at first";
    player.waitUntil("the end of the revive clock",
                     [] { return !hudShows(BattleHeroFace::kCountDownWindowTag); });

    attackUntil("the banner", hasBanner);
    wait(1.6F);
    player.savePicture("boss_banner");
    player.waitFor("旗开得胜");
    player.tap("确定");
    waitForTheTown();
    // Damage to this boss goes out as BossDamage; not one ordinary attack report may have been
    // sent in the whole fight.
    EXPECT_TRUE(sent(Interact::Attack).empty());
}

TEST_F(Bosses, OnlyTheAwardEndsTheSummonedBoss) {
    enter("召唤首领");
    EXPECT_TRUE(battleManager()->ultimate()->isReady());
    player.waitFor("我的伤害：0.0%");
    player.savePicture("boss_summoned");
    waitForTheFight();
    player.tapWidget("256-5002");
    EXPECT_TRUE(player.sees("190/200"));
    EXPECT_TRUE(player.seesWidget("256-5002-6002")) << "the cool-down";
    // Tapped while the skill may still be running, so the ultimate is given time to follow.
    player.tapWidget("256-5006");
    player.waitUntil("the ultimate to follow", [] { return !battleManager()->ultimate()->isReady(); });
    attackUntil("a share of the damage", [this] { return !player.sees("我的伤害：0.0%"); });
    player.tapWidget("256-2018-9002-1");
    player.waitFor("赵子龙");
    player.tap(engine::Point{100, 300});

    attackUntil("the boss's end", [] { return bossLife() == 0; });
    player.waitFor("旗开得胜");
    // The boss's life is at 0 and the award has come, yet no banner shows, unlike with the world
    // boss.
    EXPECT_FALSE(hasBanner());
    player.tap("确定");
    waitForTheTown();
}

TEST_F(Bosses, TheCityGuardGetsATroopMoreAtEachClockAndEndsAfterAMinute) {
    const auto troops = [] {
        // Counts visible monsters other than the boss.
        return std::ranges::count_if(battleRoles(), [](const engine::Ref<NBRole>& role) {
            return role->getInfo().isMonster() && role->getID() != kBoss && role->getIsVisibled();
        });
    };
    enter("守城");
    // Keeps the hero standing, so that the fight lasts until its clock ends it.
    heroFighter()->setProperty(PropertyInvincible);
    player.waitFor("敌方援兵");
    EXPECT_EQ(troops(), 1);
    // The half second puts the counts between the arrivals: one troop at first, two after 5.5
    // seconds and three after 10.5.
    wait(5.5F);
    EXPECT_EQ(troops(), 2);
    player.savePicture("boss_city");
    wait(5);
    EXPECT_EQ(troops(), 3);
    // The boss has lost life although the hero hasn't been told to strike.
    EXPECT_LT(bossLife(), 200'000U);
    attackUntil("a share of the damage", [this] { return !player.sees("我的伤害：0.0%"); });

    // Stops at either end, since a boss who fell early would otherwise keep the test waiting; the
    // next line tells which of the two it was.
    attackUntil("the end", [this] { return player.sees("本次守城结束") || bossLife() == 0; });
    EXPECT_GT(bossLife(), 0U) << "the boss outlasts the minute";
    waitForTheTown();
    EXPECT_TRUE(sent(Interact::Attack).empty() && sent(Interact::Kill).empty());
}

TEST_F(Bosses, TheReturnButtonAsksBeforeItLeaves) {
    enter("守城");
    player.tap("撤退");
    player.waitFor("确定要退出守城吗？");
    player.tap("取消");
    // Gives a wrongly sent message time to go out before the check that there is none.
    wait(0.5F);
    EXPECT_TRUE(sent(CopyCommand::Leave).empty());
    player.tap("撤退");
    player.tap("确定");
    waitForTheTown();
}

}  // namespace
