/*
 * Plays whole battles through one, two or three game clients and checks both what the clients show
 * and which messages they sent. The fixtures log the players in, ask for a battle by its menu text
 * and wait for the fight; the tests then steer, tap or let auto-fight run until a condition holds.
 * State of one particular game is read or changed through ask, while sent looks at the messages of
 * all players together, so two players who each report once give a count of 2. Several tests
 * depend on timing: what one client does must come before the other client's news arrives.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/BossBar.h"
#include "Battle/State/NewBattleMessage.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BuffRecords.h"
#include "Protocol/CombatAttribute.h"
#include "Protocol/Interact.h"
#include "Protocol/WindowTags.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "server/Npcs.h"
#include "support/Fighting.h"
#include "support/FileReads.h"
#include "support/Journey.h"

namespace {

using namespace test;
using testing::ElementsAre;

constexpr unsigned kArin = 1'000'001;
constexpr unsigned kBob = 1'000'002;
constexpr unsigned kThird = 1'000'003;
constexpr unsigned kSwing = 101'001'001;
constexpr const char* kFirstAid = "256-2301-1";
constexpr const char* kAidCountDown = "256-2018-9300";
constexpr const char* kPauseWindow = "256-2234";
constexpr const char* kAutoFightPrompt = "点击此处取消";

// The id goes in as an argument of ask because the inner lambda captures nothing. The fighter is
// dereferenced unchecked, so it must exist in that player's battle for as long as this is polled.
bool seesAidForm(Player& player, unsigned fighter) {
    return player.ask([](unsigned id) { return fighterById(id)->getInfo().isShapeshifted; }, fighter);
}

// A hit that the fighter survives, unless somebody else lands another at the same moment.
void takeTwoThirds(NBRole& target) {
    // Multiplying before dividing loses less to rounding: a life of 100 gives 66 and leaves 34.
    // Two such hits, each worked out from the full life, add up to 132 and are deadly, which the
    // tests of crossing hits build on. A life of 1 gives a damage of 0.
    const unsigned damage = target.getCurLife() * 2 / 3;
    // The sender's own copy of the fighter is lowered here, and the message below tells the others
    // the same damage.
    target.setCurLife(target.getCurLife() - damage);
    NewBattleMessage::getSingleton()->sendAttackMessage(
        {.idAttacker = heroId(),
         .idMagic = kSwing,
         .vecTargets = {{target.getID(), SplitAmount::of(damage)}},
         .idAttackerOwner = heroId()});
}

class Copy : public Journey {
protected:
    void enter(const char* name) {
        player.logIn();
        askForBattle(player, {"副本", name});
        // Waiting for the count-down first makes sure that the start window really appears, which
        // waitForFight alone would not show.
        player.waitUntil("the count-down", [&] { return player.seesWidget(kStartWindow); });
        waitForFight(player);
    }
    // The path also serves as the description of what is being waited for.
    void waitForWidget(const char* path, float seconds = 20) {
        player.waitUntil(
            path, [&] { return player.seesWidget(path); }, seconds);
    }
};

TEST_F(Copy, TheFirstFightIsWonByHand) {
    enter("初战");
    player.savePicture("first-fight-start");
    // The first report of a kill ends this stretch, so the picture is taken with the fight still
    // going on; the next call fights on to the banner.
    fightUntil(player, "a kill", [&] { return !sent(Interact::Kill).empty(); });
    player.savePicture("first-fight");
    fightUntil(player, "the banner", [&] { return player.seesWidget(kWinBanner); });
    waitForTown(player);

    EXPECT_EQ(sent(Interact::Attack).size(), 1);
    EXPECT_EQ(sent(Interact::Kill).size(), 3);
    EXPECT_EQ(sent(CopyCommand::Score).size(), 1);
    EXPECT_EQ(sent(CopyCommand::Leave).size(), 1);
    // Back in town no fighter may be left over from the battle.
    EXPECT_TRUE(livesSeenBy(player).empty());
}

TEST_F(Copy, ThreeBlocksWithAidAndAutoFight) {
    enter("黑风寨");
    // Replaces the script function that shows a plot, so that each call adds its number to one
    // string instead. The string is read at the end of the test, where it shows which plots came
    // and in which order.
    player.script(
        "plots = '' function PlotDailog_showPlotDailog() "
        "plots = plots .. LuaReCall:getSingleton():getnID() return 0 end");
    // Created only after the copy has been entered, so it is about files read during play. Near
    // the end, every path in it must have a count of exactly 1.
    const FileReads reads;
    player.tapWidget(kFirstAid);
    player.waitUntil("the aid's form", [&] { return seesAidForm(player, kArin); });
    wait(1);
    EXPECT_TRUE(player.seesWidget(kAidCountDown));
    player.savePicture("copy-aid");
    player.waitUntil("the hero's own form", [&] { return !seesAidForm(player, kArin); });
    wait(0.1F);
    // A report holds an int and then a byte, and reading moves through the message, so the int has
    // to be taken first. The bytes must be 1 and then 0: one report for the change of form and one
    // for its end.
    std::vector<int> uses;
    for (sample::Message& message : sent(Interact::MilitaryAid)) {
        EXPECT_EQ(message.readInt(), 700'001);
        uses.push_back(message.readByte());
    }
    EXPECT_THAT(uses, ElementsAre(1, 0));

    fightUntil(player, "the way on", [&] { return player.seesWidget(kGoSign); });
    wait(0.5F);
    player.savePicture("copy-go");
    waitForFight(player);
    // Blocks count from 0, so 1 is the second of the three and 2 is the last.
    EXPECT_EQ(blockOf(player), 1);

    // The hero fights by himself until the prompt is tapped.
    const auto livesOfMonsters = [&] {
        auto lives = livesSeenBy(player);
        // The hero's own life is left out, or a blow that he takes would pass for a hit on a
        // monster.
        lives.erase(kArin);
        return lives;
    };
    // Taken before the tap, so that even the very first hit of auto-fight makes a difference to
    // it.
    const auto unhurt = livesOfMonsters();
    player.tapWidget(kAutoFightButton);
    player.waitUntil("a hit", [&] { return livesOfMonsters() != unhurt; });
    player.tap(kAutoFightPrompt);
    // Blows already begun may still land after the tap, so the lives are noted only after 2
    // seconds. If they then stay the same for 4 more, the hero has really stopped.
    wait(2);
    const auto hurt = livesOfMonsters();
    wait(4);
    EXPECT_FALSE(player.sees(kAutoFightPrompt));
    EXPECT_EQ(livesOfMonsters(), hurt);

    player.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last block", [&] { return blockOf(player) == 2; }, 90);
    waitForFight(player);
    const auto bossLife = [](int bar) { return battleHud()->bossBar(bar)->shownLife(); };
    // Both bars are read before either boss is hurt, so these are the full lives, and the wait
    // below needs both to fall under them.
    EXPECT_EQ(std::pair(bossLife(1), bossLife(2)), std::pair(9000U, 6000U));
    player.waitUntil(
        "both bars to drain", [&] { return bossLife(1) < 9000 && bossLife(2) < 6000; }, 60);
    player.savePicture("copy-bosses");
    waitForWidget(kWinBanner, 120);
    wait(1.5F);
    player.savePicture("copy-won");
    for (const auto& [path, count] : reads.counts()) EXPECT_EQ(count, 1) << path << " was read again";
    waitForTown(player);

    // Alone in a copy, the hero walks and uses skills without a single message about it; only
    // hits, kills, aid and the copy's own commands are reported.
    EXPECT_TRUE(sent(_MSG_FIGHT_WALK).empty());
    EXPECT_TRUE(sent(Interact::Skill).empty());
    EXPECT_EQ(sent(CopyCommand::Score).size(), 1);
    EXPECT_EQ(sent(CopyCommand::Leave).size(), 1);
    EXPECT_EQ(player.script("return plots"), "32");
}

TEST_F(Copy, AWoundedHeroLosesAndLeavesWithATap) {
    enter("带伤上阵");
    waitForWidget(kLostWindow, 60);
    wait(4);
    player.savePicture("copy-lost");
    player.tap(engine::Point{480, 320});
    waitForTown(player);
    // A lost copy is left without a score being reported.
    EXPECT_TRUE(sent(CopyCommand::Score).empty());
}

TEST_F(Copy, OnAChainOfMapsAutoFightWalksToTheDoor) {
    enter("过关斩将");
    player.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last kill", [&] { return sent(Interact::Kill).size() == 3; }, 90);
    player.waitUntil("the door", [&] {
        // Checked on each poll: on a chain of maps the last kill must lead to the door and not to
        // the banner. A failure is recorded here without ending the wait.
        EXPECT_FALSE(player.seesWidget(kWinBanner));
        return !sent(CopyCommand::Leave).empty();
    });
    waitForTown(player);
}

TEST_F(Copy, OnAChainOfMapsAFallenHeroComesBack) {
    enter("过关斩将");
    // A fallen hero may be gone altogether, so a missing fighter counts as not alive and is never
    // dereferenced.
    const auto isAlive = [] { return heroFighter() && heroFighter()->IsAlive(); };
    // With a life of 1 the next blow fells him, which spares the test a long fight.
    heroFighter()->setCurLife(1);
    player.waitUntil("the hero's fall", [&] { return !isAlive(); });
    // The text about the coming revival is awaited between fall and return, since it belongs to
    // that interval.
    player.waitFor("后复活");
    player.waitUntil("the hero's return", isAlive);
    EXPECT_FALSE(player.seesWidget(kLostWindow));
}

class TwoPlayers : public Journey {
protected:
    // Who asks first leads the battle.
    void askFirst(Player& first, const char* menu, const char* name) {
        player.logIn();
        bob.logIn();
        askForBattle(first, {menu, name});
        // The waiting text shows that the first request has been taken in before the second player
        // asks, which settles who leads.
        first.waitFor("正在等待另一位玩家");
    }
    void enter(Player& first, Player& second, const char* menu, const char* name) {
        askFirst(first, menu, name);
        askForBattle(second, {menu, name});
        waitForFight(first);
        waitForFight(second);
        EXPECT_TRUE(leadsBattle(first));
        EXPECT_FALSE(leadsBattle(second));
    }
    // Short form for the usual case, in which player asks first and so leads.
    void enter(const char* menu, const char* name) { enter(player, bob, menu, name); }

    // The second player fights by himself, with an attack that keeps the test short.
    void reachMiddleOfCopy(Player& leader, Player& second) {
        enter(leader, second, "副本", "双人闯寨");
        second.ask([] { heroFighter()->addStatusAttribute(AttributeAtk * 10 + 1, 9000); });
        second.tapWidget(kAutoFightButton);
        second.waitUntil(
            "the second block", [&] { return blockOf(second) == 1; }, 60);
        waitForFight(leader);
    }
    // Expects auto-fight to be on in this player's game. It is switched off until a monster has
    // struck, which shows that the monsters still act now that this client leads, and is then
    // switched on again to win.
    static void finishAlone(Player& who) {
        const auto livesOfHeroes = [&] {
            auto lives = livesSeenBy(who);
            // Indexing gives 0 for a hero who is no longer in the battle, so the sum works with
            // one hero or two. The entry this adds goes only into the local copy.
            return lives[kArin] + lives[kBob];
        };
        who.waitUntil(
            "the lead", [&] { return leadsBattle(who); }, 1);
        who.tap(kAutoFightPrompt);
        const unsigned life = livesOfHeroes();
        who.waitUntil("a monster's hit", [&] { return livesOfHeroes() < life; });
        who.tapWidget(kAutoFightButton);
        who.waitUntil(
            "the banner", [&] { return who.seesWidget(kWinBanner); }, 120);
    }

    // The times left in all reports about this kind of buff.
    std::vector<std::uint32_t> reportedTimes(std::uint32_t kind) {
        std::vector<std::uint32_t> times;
        for (sample::Message& message : sent(Interact::BuffTime)) {
            std::vector<stBuffTime> buffs;
            readFields(message, counted<std::uint8_t>(buffs));
            for (const stBuffTime& buff : buffs)
                if (buff.buffType == kind) times.push_back(buff.leftTime);
        }
        return times;
    }

    Player& bob = other();
};

TEST_F(TwoPlayers, ShareACopy) {
    enter("副本", "双人闯寨");
    EXPECT_TRUE(player.sees("Bob") && bob.sees("Arin"));

    steer(bob, {-1, 0}, 0.2F);
    // Gives Bob's walk time to reach the other client. The two places need only be near each
    // other, within 40, because movement is replayed there and not copied exactly.
    wait(0.7F);
    EXPECT_LT(engine::distance(placeSeenBy(player, kBob), placeSeenBy(bob, kBob)), 40);
    bob.tapWidget(kAttackButton);
    // The attack status passes quickly, so the poll starts right after the tap and gives up after
    // half a second.
    player.waitUntil(
        "Bob's blow", [] { return fighterById(kBob)->getStatus() == StatusAttack; }, 0.5F);
    wait(1);
    bob.tapWidget(kFirstAid);
    player.waitUntil("Bob's aid", [&] { return seesAidForm(player, kBob); });
    expectSameBattle(player, bob);
    for (const auto& [id, life] : livesSeenBy(player))
        EXPECT_LT(engine::distance(placeSeenBy(player, id), placeSeenBy(bob, id)), 80) << id;

    fightUntil(player, "the next block", [&] { return blockOf(player) == 1; });
    waitForFight(bob);
    EXPECT_EQ(blockOf(bob), 1);
    expectSameBattle(player, bob);

    player.tapWidget(kAutoFightButton);
    bob.tapWidget(kAutoFightButton);
    player.waitUntil(
        "the last block", [&] { return blockOf(player) == 2; }, 90);
    wait(8);
    expectSameBattle(player, bob);
    bob.savePicture("shared-copy");
    player.waitUntil(
        "the banners", [&] { return player.seesWidget(kWinBanner) && bob.seesWidget(kWinBanner); }, 120);
    expectSameBattle(player, bob);
    waitForTown(player);
    waitForTown(bob);
    // Each of the two clients reports the score and its leaving, so the counts are 2 where a lone
    // player gives 1.
    EXPECT_EQ(sent(CopyCommand::Score).size(), 2);
    EXPECT_EQ(sent(CopyCommand::Leave).size(), 2);
    EXPECT_TRUE(sent(Interact::BuffTime).empty());
}

TEST_F(TwoPlayers, TheCopyGoesOnWhileTheLeaderIsAwayAndWhenHitsCross) {
    enter("副本", "双人闯寨");
    player.enterBackground();
    bob.waitUntil("Bob to lead", [&] { return leadsBattle(bob); });
    // at fails if a hero is missing, so this also demands that Arin's fighter stays in the battle
    // while his game is in the background.
    const unsigned life = livesSeenBy(bob).at(kBob) + livesSeenBy(bob).at(kArin);
    bob.waitUntil("a monster's hit",
                  [&] { return livesSeenBy(bob).at(kBob) + livesSeenBy(bob).at(kArin) < life; });

    player.enterForeground();
    player.waitUntil("the pause window", [&] { return player.seesWidget(kPauseWindow); });
    player.savePicture("shared-copy-paused");
    player.tap("确定");
    expectSameBattle(player, bob);
    EXPECT_EQ(sent(Interact::ChangeAi).size(), 1);
    // Coming back doesn't return the lead: it changed hands once, as the single report above
    // shows, and stays with Bob.
    EXPECT_FALSE(leadsBattle(player));
    EXPECT_TRUE(leadsBattle(bob));

    // A monster's blow that began while Arin led ends on his client.
    player.ask([] {
        constexpr unsigned kWolf = 400'001;
        // The same 90 is taken off here and named in the message, so that both clients should end
        // up with the same life.
        heroFighter()->setCurLife(heroFighter()->getCurLife() - 90);
        NewBattleMessage::getSingleton()->sendAttackMessage(
            {.idAttacker = kWolf, .usPosX = 1, .vecTargets = {{kArin, SplitAmount::of(90)}}});
    });
    expectSameBattle(player, bob);

    // Hits that cross on the way fell the monsters only together, so neither client reports a kill.
    const auto hitEveryMonster = [] {
        for (NBRole* role : battleRoles())
            if (role->getInfo().isMonster()) takeTwoThirds(*role);
    };
    player.ask(hitEveryMonster);
    bob.ask(hitEveryMonster);
    // Take a monster with a life of 300: each client takes off 200 and sees 100 left, and the
    // other's report of 200 then fells it. Two seconds are too short for an ordinary fight, so
    // only the crossed hits can open the next block.
    player.waitUntil(
        "the next block", [&] { return blockOf(player) == 1; }, 2);
    expectSameBattle(player, bob);
}

TEST_F(TwoPlayers, TheCopyIsFinishedWhileTheLeaderIsInTheBackground) {
    reachMiddleOfCopy(player, bob);
    player.enterBackground();
    finishAlone(bob);
    // Bob is back in town before the leader returns, so the leader can learn of the victory only
    // afterwards.
    waitForTown(bob);

    player.enterForeground();
    player.waitUntil("the missed victory", [&] { return player.seesWidget(kWinBanner); });
    player.savePicture("shared-copy-missed");
    player.tap("确定");
    waitForTown(player);
    EXPECT_EQ(sent(CopyCommand::Score).size(), 2);
}

TEST_F(TwoPlayers, TheCopyIsFinishedWhenTheLeaderLosesHisLink) {
    reachMiddleOfCopy(player, bob);
    player.session().close();
    player.waitForWindow(kLoginHomeWindow);
    finishAlone(bob);
    // A closed link takes the hero out of the battle, unlike a game that is merely in the
    // background.
    EXPECT_FALSE(livesSeenBy(bob).contains(kArin));
    player.logIn();
}

TEST_F(TwoPlayers, TheCopyIsFinishedWhenTheLeadersGameIsKilled) {
    // The roles are swapped, so that the game being killed is the leading one and player has to
    // take over.
    reachMiddleOfCopy(bob, player);
    bob.kill();
    finishAlone(player);
    EXPECT_FALSE(livesSeenBy(player).contains(kBob));
    waitForTown(player);
}

TEST_F(TwoPlayers, DuelByHand) {
    // Arin's game doesn't load the map in the background, so Bob is the first to arrive.
    askFirst(player, "对战", "单挑");
    player.enterBackground();
    askForBattle(bob, {"对战", "单挑"});
    bob.waitFor("正在等待对手. ");
    // One dot and then three: seeing both texts shows that the waiting line is animated and not
    // stuck.
    bob.waitFor("正在等待对手...");
    bob.savePicture("duel-waiting");
    player.enterForeground();
    const char* fightImage = "256-2013-2";
    player.waitUntil("the pulsing image",
                     [&] { return player.seesWidget(fightImage) && bob.seesWidget(fightImage); });
    waitForFight(player);
    waitForFight(bob);

    EXPECT_THAT(expectSameBuffs(player, bob, 7.5F), ElementsAre("1000002 1411 1", "1000002 3000 1"));
    EXPECT_THAT(reportedTimes(3000), ElementsAre(testing::Ge(1000), 0));
    // Six or seven reports are allowed because the last regular one may fall together with the
    // end. The times may never rise and must finish at 0, as in 2500, 2000, 1500, 1000, 500, 0.
    const std::vector<std::uint32_t> bonus = reportedTimes(1411);
    EXPECT_THAT(bonus, testing::SizeIs(testing::AnyOf(6, 7))) << "twice a second for 3 seconds, and the end";
    EXPECT_TRUE(std::ranges::is_sorted(bonus, std::greater{}) && bonus.back() == 0);

    // Reads the battle of whichever game it runs in, so it goes through bob.ask; a bare call would
    // not look at Bob's buttons.
    const auto isLocked = [] { return battleManager()->skillButton(2)->has(SkillButton::Mark::Lock); };
    bob.waitUntil("Bob to freeze again", [&] { return bob.ask(isLocked); });
    const engine::Point place = placeSeenBy(bob, kBob);
    steer(bob, {1, 0}, 0.5F);
    // While frozen he must not move at all, hence equality here and not a tolerance.
    EXPECT_EQ(placeSeenBy(bob, kBob), place);
    bob.savePicture("duel-frozen");
    bob.waitUntil(
        "Bob to thaw", [&] { return !bob.ask(isLocked); }, 1.6F);

    // Bob strikes, but the hit counts only once Arin's own client shows the loss.
    fightUntil(bob, "a hit on Arin", [&] { return livesSeenBy(player).at(kArin) < 6000; });
    wait(1);
    expectSameBattle(player, bob);
    fightUntil(player, "Bob's fall", [&] { return !livesSeenBy(player).contains(kBob); });
    player.waitUntil("the results",
                     [&] { return player.seesWidget(kWinBanner) && bob.seesWidget(kLostWindow); });
    player.waitFor("旗开得胜");
    bob.waitFor("胜败乃兵家常事");
    expectSameBattle(player, bob);
    player.savePicture("duel-won");
    bob.savePicture("duel-lost");
    player.tap("确定");
    waitForTown(player);
}

TEST_F(TwoPlayers, WhoeverLeavesWhileADuelLoadsHasLostIt) {
    askFirst(player, "对战", "单挑");
    // Bob takes the option straight through his session and Arin quits at once, with no wait for
    // the fight in between, so that the duel is still loading.
    sample::takeOption(bob.session(), "单挑");
    player.quit();
    bob.waitFor("旗开得胜");
    EXPECT_FALSE(livesSeenBy(bob).contains(kArin));
}

TEST_F(TwoPlayers, NobodyWaitsForLongWhileTheOthersGameIsInTheBackground) {
    askFirst(bob, "对战", "单挑");
    bob.enterBackground();
    sample::takeOption(player.session(), "单挑");
    player.waitFor("正在等待对手");
    wait(0.1F);
    // Moves the server's time on, so the test needn't sit through the limit that it grants an
    // absent player.
    server.advance(30);
    player.waitFor("旗开得胜");
    bob.enterForeground();
    waitForTown(bob);
}

TEST_F(TwoPlayers, CampWar) {
    constexpr unsigned kBlueOuterTower = 400'004;
    constexpr unsigned kBlueInnerTower = 400'005;
    constexpr unsigned kBlueBase = 400'006;
    // A fighter has fallen once player no longer sees it among the lives; the id is also handed to
    // fightUntil.
    const auto fell = [&](unsigned id) {
        fightUntil(
            player, "a fall", [&] { return !livesSeenBy(player).contains(id); }, 90, id);
    };
    // Asked of Bob's client although Arin does the fighting, so a change here must have reached
    // the other game. The tower must still be standing.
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

    // The inner tower can't be hurt until the outer one has fallen, which fixes the order of the
    // calls below.
    EXPECT_TRUE(isProtected(kBlueInnerTower));
    fell(kBlueOuterTower);
    bob.waitUntil("the inner tower to open", [&] { return !isProtected(kBlueInnerTower); });
    expectSameBattle(player, bob);
    fell(kBlueInnerTower);
    fell(kBlueBase);
    player.waitFor("旗开得胜");
    bob.waitFor("胜败乃兵家常事");
    expectSameBattle(player, bob);
}

TEST_F(TwoPlayers, OneOfThemLeadsTheCampWarWhoeverIsAwayOrFalls) {
    constexpr unsigned kSupplies = 400'007;
    const auto comeBack = [](Player& who) {
        who.enterForeground();
        who.tap("确定");
    };
    enter("对战", "两军对垒");
    bob.ask([] { heroFighter()->setPosition(fighterById(kSupplies)->getPosition()); });
    player.waitUntil("the supplies to go", [] { return !fighterById(kSupplies); });

    bob.enterBackground();
    // Now both are away, so nobody present can lead; whoever returns first must, whether or not he
    // led before.
    player.enterBackground();
    comeBack(player);
    EXPECT_TRUE(leadsBattle(player));
    player.enterBackground();
    comeBack(bob);
    EXPECT_TRUE(leadsBattle(bob));

    comeBack(player);
    // Fells Arin directly from Bob's game: life 0 there, then the report of the kill. Arin's later
    // return must not win him the lead back.
    bob.ask([] {
        fighterById(kArin)->setCurLife(0);
        NewBattleMessage::getSingleton()->sendKillInfo(kBob, kArin, kBob);
    });
    player.waitUntil("Arin's fall", [] { return !heroFighter(); });
    player.waitUntil("Arin's return", [] { return heroFighter() != nullptr; });
    EXPECT_FALSE(leadsBattle(player));
}

TEST_F(TwoPlayers, WhoeverStrikesFirstWinsADuelInWhichBothFall) {
    enter("对战", "单挑");
    // Both games get the same lives and places, with Bob 60 beside Arin, so that one swing from
    // either is enough to kill.
    for (Player* each : {&player, &bob})
        each->ask([] {
            for (const unsigned id : {kArin, kBob}) fighterById(id)->setCurLife(1);
            fighterById(kBob)->setPosition(fighterById(kArin)->getPosition() + engine::Point{60, 0});
        });
    // Bob strikes back before he learns that he has fallen.
    bob.session().setDelay(1);
    for (Player* each : {&player, &bob}) {
        each->ask([] { heroFighter()->runSkill(kSwing); });
        // Arin's blow has a head start of 0.3 seconds, less than the delay of 1 on Bob's link.
        // Both therefore report a kill, and the earlier one decides.
        wait(0.3F);
    }
    player.waitUntil("the banner", [&] { return player.seesWidget(kWinBanner); });
    bob.waitUntil("the lost window", [&] { return bob.seesWidget(kLostWindow); });
    EXPECT_EQ(sent(Interact::Kill).size(), 2);
    player.waitFor("旗开得胜");
    bob.waitFor("胜败乃兵家常事");
}

TEST_F(TwoPlayers, ADuelEndsWhenTwoBlowsFellAPlayerOnlyTogether) {
    enter("对战", "单挑");
    // Each client sees Arin survive its own hit with a third of his life; only the other's report
    // brings him down. Exactly one kill must come of it, or the duel would have no end or two.
    for (Player* each : {&player, &bob}) each->ask([] { takeTwoThirds(*fighterById(kArin)); });
    player.waitUntil("the lost window", [&] { return player.seesWidget(kLostWindow); });
    bob.waitUntil("the banner", [&] { return bob.seesWidget(kWinBanner); });
    EXPECT_EQ(sent(Interact::Kill).size(), 1);
    player.waitFor("胜败乃兵家常事");
    bob.waitFor("旗开得胜");
}

class ThreePlayers : public Journey {
protected:
    ThreePlayers() : Journey({.partySize = 3}) {}

    void enter(const char* battle) {
        for (Player* each : everybody) {
            each->logIn();
            sample::takeOption(each->session(), battle);
        }
        // Waits in a second loop, after everybody has asked, since a wait inside the first would
        // hold up the requests of the others.
        for (Player* each : everybody) waitForFight(*each);
    }

    Player& bob = other(0);
    Player& third = other(1);
    // Declared last because members are initialised in order of declaration and this one takes the
    // addresses of bob and third.
    const std::vector<Player*> everybody{&player, &bob, &third};
};

TEST_F(ThreePlayers, InACopyOfSwornFriendsNobodyAnswersTheAnswersToAnAid) {
    enter("双人闯寨");
    for (Player* each : everybody)
        each->ask([] {
            // Only the kind is changed, on a copy of the current map that is then put back, so the
            // rest of the map stays as it was. All three games need the change.
            MapInfo map = GameCommonMsgRecive::getSingleton()->getMapInfo();
            map.kind = MAPTYPE_SWORN_COPY;
            GameCommonMsgRecive::getSingleton()->setMapInfo(map);
        });
    bob.tapWidget(kFirstAid);
    player.waitUntil("Bob's aid", [&] { return seesAidForm(player, kBob); });
    player.waitUntil("its end", [&] { return !seesAidForm(player, kBob); });
    // Leaves time for surplus answers to turn up before the reports are counted.
    wait(1);
    std::vector<sample::Message> reports = sent(Interact::Attack);
    EXPECT_EQ(std::ranges::count_if(reports,
                                    [](sample::Message& message) {
                                        // Reading uses up the message, so the reports are kept in
                                        // a vector that may be changed. Other attacks are passed
                                        // over: 2 answering players times 2 changes of form make
                                        // 4.
                                        return readRecord<__stAttackInfo__>(message)->isShapeshift();
                                    }),
              4)
        << "two others answer the change and its end";
}

TEST_F(ThreePlayers, WhomTwoStrikeDownTogetherInAWarComesBack) {
    enter("两军对垒");
    for (Player* each : {&player, &third}) each->ask([] { takeTwoThirds(*fighterById(kBob)); });
    const auto isAlive = [] { return heroFighter() && heroFighter()->IsAlive(); };
    bob.waitUntil("Bob's fall", [&] { return !bob.ask(isAlive); });
    bob.waitUntil("Bob's return", [&] { return bob.ask(isAlive); });
    // Two players share the blow, yet every client must count one kill for the pair, not one each
    // and not none.
    for (Player* each : everybody)
        EXPECT_EQ(
            each->ask([] { return battleManager()->getKill(kArin) + battleManager()->getKill(kThird); }), 1);
}

}  // namespace
