#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Protocol/BattleCommands.h"
#include "VLLabel.h"
#include "server/Npcs.h"
#include "server/Town.h"
#include "support/Fighting.h"
#include "support/Journey.h"

namespace {

using test::Player;
using testing::ElementsAre;

constexpr unsigned kArin = 1'000'001;
constexpr unsigned kBob = 1'000'002;
constexpr unsigned kLastStandIn = 2'000'004;

// Lists the players in sight, without those who are out and hidden. Sorting makes the result
// independent of the order of `battleRoles()`, so `ElementsAre` can name the IDs in ascending
// order.
std::vector<unsigned> onTheField(Player& player) {
    return player.ask([] {
        std::vector<unsigned> ids;
        for (const engine::Ref<NBRole>& role : battleRoles())
            if (role->getInfo().isPlayer() && role->getIsVisibled()) ids.push_back(role->getID());
        std::ranges::sort(ids);
        return ids;
    });
}

// The numbers on the left and on the right life bar.
std::string lifeBars(Player& player) {
    return player.ask([] {
        return std::string(battleHud()->heroSide().life.number->getText()) + " " +
               battleHud()->opponentSide().life.number->getText();
    });
}

class TeamMatch : public test::Journey {
protected:
    // The officer's choice leads to another map, so the referee has to be in sight before he can
    // be talked to.
    void signUp(Player& who) {
        who.logIn();
        who.talkTo("校尉");
        who.choose({"对战", "结义赛场"});
        who.waitFor("裁判");
        who.talkTo("裁判");
        who.choose({"三对三"});
    }
    // Has to be called before the title appears: the versus picture is checked at that moment, and
    // the function returns when the skills are unlocked.
    void waitForTheBout(const std::string& title) {
        player.waitFor(title);
        EXPECT_TRUE(battleManager()->getChildByTag(NBManager::kVersusTag));
        player.waitUntil("the count-down's end",
                         [] { return !NewBattleMessage::getSingleton()->getLockSkill(); });
    }
    // The order matters: Arin must be seen waiting before Bob signs up, and it is Arin who is
    // expected to lead the battle.
    void begin(Player& bob) {
        signUp(player);
        player.waitFor("正在等待另一位玩家");
        signUp(bob);
    }
    static bool hasBanner() { return battleManager()->getChildByTag(NBManager::kBannerTag) != nullptr; }
};

TEST_F(TeamMatch, WhoLeavesTheLobbyIsNotFetchedFromTheTown) {
    for (Player* each : {&player, &other()}) {
        each->logIn();
        sample::takeOption(each->session(), "结义赛场");
        wait(0.5F);
        sample::takeOption(each->session(), "三对三");
        each->waitFor("正在等待另一位玩家");
        // Arin is back in town before Bob signs up. Bob must therefore be told to wait too, and
        // not be matched with someone who has left.
        sample::enterTown(each->session());
    }
}

TEST_F(TeamMatch, ArinWinsThreeBoutsWhileBobWatchesTwo) {
    Player& bob = other();
    begin(bob);
    player.waitFor("第1局");
    wait(0.7F);
    bob.savePicture("team_versus");
    waitForTheBout("第1局");
    EXPECT_THAT(expectSameBuffs(player, bob, 7.5F),
                testing::IsSupersetOf({"1000002 1411 1", "1000002 3000 1"}));
    EXPECT_TRUE(leadsBattle(player) && !leadsBattle(bob));
    for (Player* each : {&player, &bob}) {
        EXPECT_THAT(onTheField(*each), ElementsAre(kArin, kBob));
        EXPECT_TRUE(each->seesWidget("256-2018-9000") && each->seesWidget("256-2011"));
        EXPECT_FALSE(each->seesWidget("256-2018-9111"));
        EXPECT_LT(each->placeOfWidget("256-2018-1000001").x, each->placeOfWidget("256-2018-1000002").x);
    }

    // Stops between the first hits and the end of the bout. The pattern below then accepts 1000 to
    // 4999 of 6000 for Bob.
    fightUntil(player, "some hits", [] { return fighterById(kBob)->getCurLife() < 5000; });
    wait(2);
    EXPECT_THAT(lifeBars(player), testing::MatchesRegex("6000/6000 [1-4].../6000"));
    EXPECT_EQ(lifeBars(bob), lifeBars(player));
    expectSameBattle(player, bob);
    bob.savePicture("team_bout");
    fightUntil(player, "the first banner", hasBanner);
    wait(1.5F);
    EXPECT_TRUE(bob.seesWidget("256-2016"));
    bob.savePicture("team_lost");

    waitForTheBout("第2局");
    EXPECT_TRUE(bob.sees("观战中"));
    // Bob is out and only watches, so the controls must be gone. The first of these widgets was
    // still there in bout 1.
    EXPECT_FALSE(bob.seesWidget("256-2011") || bob.seesWidget("256-2020") || bob.seesWidget("256-5002"));
    bob.savePicture("team_watching");
    bob.waitFor("虎豹");

    waitForTheBout("第3局");
    EXPECT_THAT(onTheField(bob), ElementsAre(kArin, kLastStandIn));
    EXPECT_THAT(expectSameBuffs(player, bob, 6), testing::Contains("2000004 3000 1"));
    expectSameBattle(player, bob);
    fightUntil(player, "the last banner", hasBanner);
    player.waitFor("1230(");
    bob.waitFor("-20");
    expectSameBattle(player, bob);
    player.savePicture("team_result");
    // Three bouts, each reported by both clients, make six.
    EXPECT_EQ(sent(SwornPvpCommand::BoutShown).size(), 6U);
    for (Player* each : {&player, &bob}) {
        each->tap("确定");
        each->waitFor("校尉");
    }
}

TEST_F(TeamMatch, TwoWhoStrikeEachOtherDownAreBothOut) {
    constexpr float kSafeSeconds = 3;
    begin(other());
    waitForTheBout("第1局");
    wait(kSafeSeconds);
    for (Player* each : {&player, &other()})
        each->ask([] {
            // Both clients get the same state, one point of life each and Bob 60 points beside
            // Arin, before either strikes. One hit then decides for both.
            for (const unsigned id : {kArin, kBob}) fighterById(id)->setCurLife(1);
            fighterById(kBob)->setPosition(fighterById(kArin)->getPosition() + engine::Point{60, 0});
        });
    for (Player* each : {&player, &other()}) each->ask([] { heroFighter()->runSkill(101'001'001); });
    waitForTheBout("第2局");
    EXPECT_THAT(onTheField(player), ElementsAre(2'000'001, 2'000'003));
}

}  // namespace
