#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "support/Fighting.h"
#include "support/Journey.h"

namespace {

using namespace test;

constexpr unsigned kArin = 1'000'001;
constexpr unsigned kBob = 1'000'002;
constexpr const char* kFirstAid = "256-2301-1";

bool seesAidForm(Player& player, unsigned fighter) {
    return player.ask([](unsigned id) { return fighterById(id)->getInfo().isShapeshifted; }, fighter);
}

class Copy : public Journey {
protected:
    void enter(const char* name) {
        player.logIn();
        askForBattle(player, {"副本", name});
        player.waitUntil("the count-down", [&] { return player.seesWidget(kStartWindow); });
        waitForFight(player);
    }
    void waitForWidget(const char* path, float seconds = 20) {
        player.waitUntil(
            path, [&] { return player.seesWidget(path); }, seconds);
    }
};

TEST_F(Copy, TheFirstFightIsWonByHand) {
    enter("初战");
    player.savePicture("first-fight-start");
    fightUntil(player, "a kill", [&] { return !sent(Interact::Kill).empty(); });
    player.savePicture("first-fight");
    fightUntil(player, "the banner", [&] { return player.seesWidget(kWinBanner); });
    waitForTown(player);

    EXPECT_EQ(sent(Interact::Attack).size(), 1);
    EXPECT_EQ(sent(Interact::Kill).size(), 3);
    EXPECT_EQ(sent(CopyCommand::Score).size(), 1);
    EXPECT_EQ(sent(CopyCommand::Leave).size(), 1);
    EXPECT_TRUE(livesSeenBy(player).empty());
}

TEST_F(Copy, ThreeBlocksWithAidAndAutoFight) {
    enter("黑风寨");
    player.tapWidget(kFirstAid);
    player.waitUntil("the aid's form", [&] { return seesAidForm(player, kArin); });
    wait(1);
    player.savePicture("copy-aid");
    player.waitUntil("the hero's own form", [&] { return !seesAidForm(player, kArin); });
    wait(0.1F);
    EXPECT_EQ(sent(Interact::MilitaryAid).size(), 2);

    fightUntil(player, "the way on", [&] { return player.seesWidget(kGoSign); });
    wait(0.5F);
    player.savePicture("copy-go");
    waitForFight(player);
    EXPECT_EQ(blockOf(player), 1);

    player.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last block", [&] { return blockOf(player) == 2; }, 90);
    waitForFight(player);
    wait(6);
    player.savePicture("copy-bosses");
    waitForWidget(kWinBanner, 120);
    wait(1.5F);
    player.savePicture("copy-won");
    waitForTown(player);

    EXPECT_TRUE(sent(_MSG_FIGHT_WALK).empty());
    EXPECT_TRUE(sent(Interact::Skill).empty());
    EXPECT_EQ(sent(CopyCommand::Score).size(), 1);
}

TEST_F(Copy, AWoundedHeroLosesAndLeavesWithATap) {
    enter("带伤上阵");
    waitForWidget(kLostWindow, 60);
    wait(4);
    player.savePicture("copy-lost");
    player.tap(engine::Point{480, 320});
    waitForTown(player);
    EXPECT_TRUE(sent(CopyCommand::Score).empty());
}

TEST_F(Copy, OnAChainOfMapsAutoFightWalksToTheDoor) {
    enter("过关斩将");
    player.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last kill", [&] { return sent(Interact::Kill).size() == 3; }, 90);
    player.waitUntil("the door", [&] {
        EXPECT_FALSE(player.seesWidget(kWinBanner));
        return !sent(CopyCommand::Leave).empty();
    });
    waitForTown(player);
}

class TwoPlayers : public Journey {
protected:
    void enter(const char* menu, const char* name) {
        player.logIn();
        bob.logIn();
        askForBattle(player, {menu, name});
        player.waitFor("正在等待另一位玩家");
        askForBattle(bob, {menu, name});
        waitForFight(player);
        waitForFight(bob);
    }
    // Reports are under way for a frame or two.
    void expectSameLives() {
        for (int frame = 0; frame < 60 && livesSeenBy(player) != livesSeenBy(bob); ++frame) runFrame();
        EXPECT_EQ(livesSeenBy(player), livesSeenBy(bob));
    }
    void bobFinishesAlone() {
        player.waitUntil("Bob to lead", [&] { return leadsBattle(bob); });
        bob.tapWidget(kAutoFightButton);
        bob.waitUntil(
            "the banner", [&] { return bob.seesWidget(kWinBanner); }, 240);
    }

    Player& bob = other();
};

TEST_F(TwoPlayers, ShareACopy) {
    enter("副本", "双人闯寨");
    EXPECT_TRUE(player.sees("Bob") && bob.sees("Arin"));
    EXPECT_TRUE(leadsBattle(player));
    EXPECT_FALSE(leadsBattle(bob));

    steer(bob, {-1, 0}, 0.2F);
    wait(0.7F);
    EXPECT_LT(engine::distance(placeSeenBy(player, kBob), placeSeenBy(bob, kBob)), 40);
    bob.tapWidget(kFirstAid);
    player.waitUntil("Bob's aid", [&] { return seesAidForm(player, kBob); });

    fightUntil(player, "the next block", [&] { return blockOf(player) == 1; });
    waitForFight(bob);
    EXPECT_EQ(blockOf(bob), 1);
    expectSameLives();

    player.tapWidget(kAutoFightButton);
    bob.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last block", [&] { return blockOf(player) == 2; }, 90);
    wait(8);
    expectSameLives();
    bob.savePicture("shared-copy");
    player.waitUntil(
        "the banners", [&] { return player.seesWidget(kWinBanner) && bob.seesWidget(kWinBanner); }, 120);
    waitForTown(player);
    waitForTown(bob);
    EXPECT_EQ(sent(CopyCommand::Score).size(), 2);
}

TEST_F(TwoPlayers, TheCopyGoesOnWhileTheLeaderIsAway) {
    enter("副本", "双人闯寨");
    player.enterBackground();
    bob.waitUntil("Bob to lead", [&] { return leadsBattle(bob); });
    const unsigned life = livesSeenBy(bob).at(kBob) + livesSeenBy(bob).at(kArin);
    bob.waitUntil("a monster's hit",
                  [&] { return livesSeenBy(bob).at(kBob) + livesSeenBy(bob).at(kArin) < life; });

    player.enterForeground();
    player.waitUntil("the pause window", [&] { return player.seesWidget("256-2234"); });
    player.savePicture("shared-copy-paused");
    player.tap("确定");
    expectSameLives();
    EXPECT_FALSE(leadsBattle(player));
    EXPECT_TRUE(leadsBattle(bob));
}

TEST_F(TwoPlayers, TheCopyIsFinishedWhenTheLeaderIsGone) {
    enter("副本", "双人闯寨");
    player.quit();
    bobFinishesAlone();
    EXPECT_FALSE(livesSeenBy(bob).contains(kArin));
}

TEST_F(TwoPlayers, DuelByHand) {
    enter("对战", "单挑");
    bob.waitUntil("Bob to freeze",
                  [&] { return bob.ask([] { return NewBattleMessage::getSingleton()->getLockSkill(); }); });
    wait(0.2F);
    bob.savePicture("duel-frozen");
    bob.waitUntil(
        "Bob to thaw",
        [&] { return !bob.ask([] { return NewBattleMessage::getSingleton()->getLockSkill(); }); }, 3);

    fightUntil(bob, "a hit on Arin", [&] { return livesSeenBy(player).at(kArin) < 6000; });
    wait(1);
    expectSameLives();
    fightUntil(player, "Bob's fall", [&] { return !livesSeenBy(player).contains(kBob); });
    player.waitUntil("the results",
                     [&] { return player.seesWidget(kWinBanner) && bob.seesWidget(kLostWindow); });
    player.waitFor("旗开得胜");
    bob.waitFor("胜败乃兵家常事");
    player.savePicture("duel-won");
    bob.savePicture("duel-lost");
    player.tap("确定");
    waitForTown(player);
}

TEST_F(TwoPlayers, CampWar) {
    constexpr unsigned kBlueOuterTower = 400'004;
    constexpr unsigned kBlueInnerTower = 400'005;
    constexpr unsigned kBlueBase = 400'006;
    const auto fell = [&](unsigned id) {
        fightUntil(
            player, "a fall", [&] { return !livesSeenBy(player).contains(id); }, 90, id);
    };
    const auto isProtected = [&](unsigned id) {
        return bob.ask([](unsigned tower) { return fighterById(tower)->getProperty() == PropertyInvincible; },
                       id);
    };
    enter("对战", "两军对垒");
    fell(kBob);
    wait(1);
    EXPECT_EQ(bob.ask([] { return battleManager()->getKill(kArin); }), 1);
    player.savePicture("camp-war-kill");
    bob.savePicture("camp-war-fallen");
    player.waitUntil("Bob's return", [&] { return livesSeenBy(player).contains(kBob); });

    EXPECT_TRUE(isProtected(kBlueInnerTower));
    fell(kBlueOuterTower);
    bob.waitUntil("the inner tower to open", [&] { return !isProtected(kBlueInnerTower); });
    expectSameLives();
    fell(kBlueInnerTower);
    fell(kBlueBase);
    player.waitFor("旗开得胜");
    bob.waitFor("胜败乃兵家常事");
}

}  // namespace
