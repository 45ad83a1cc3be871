/*
 * Lets two connected players ask the same character for the same kind of pet fight, then follows
 * the battle on both clients until each has left it. Progress is read from the ids of the living,
 * visible fighters and from tagged nodes below the battle manager. Each question is put to one
 * player, so the two views can be compared. In each test the first player wins, so the closing
 * checks differ by side.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "support/Fighting.h"
#include "support/Journey.h"

namespace {

using testing::ElementsAre;
using Ids = std::vector<std::uint32_t>;

// Each side's pets, in the order in which they enter.
constexpr std::uint32_t kOwn[] = {1'000'000'003, 1'000'000'004, 1'000'000'005};
// These ids must all be greater than those in kOwn, because the tests tell the sides apart by
// comparing with kOther[0].
constexpr std::uint32_t kOther[] = {1'000'000'006, 1'000'000'007, 1'000'000'008};
constexpr float kBoutSeconds = 60;

class Pets : public test::Journey {
protected:
    static void askFor(test::Player& who, const std::string& match) {
        who.logIn();
        who.talkTo("校尉");
        who.choose({"斗兽", match});
    }

    // The living fighters that the player sees, in the order of their ids.
    static Ids onField(test::Player& who) {
        return who.ask([] {
            Ids ids;
            for (const NBRole* role : battleRoles())
                if (role->IsAlive() && role->getIsVisibled()) ids.push_back(role->getID());
            // Sorted, so that a result can be compared with a pair that is written out in
            // ascending order.
            std::ranges::sort(ids);
            return ids;
        });
    }

    static bool shows(test::Player& who, int tag) {
        // Outside a battle there may be no manager, which counts as not showing the child.
        return who.ask(
            [](int child) { return battleManager() && battleManager()->getChildByTag(child) != nullptr; },
            tag);
    }

    static void waitUntilShown(test::Player& who, const std::string& what, int tag) {
        who.waitUntil(
            what, [&] { return shows(who, tag); }, kBoutSeconds);
    }

    static void leaveByAward(test::Player& who, const std::string& text) {
        who.waitFor(text);
        who.tap("确定");
        who.waitFor("校尉");
    }
};

TEST_F(Pets, TwoPlayersWatchThreeBouts) {
    askFor(player, "双人车轮战");
    askFor(other(), "双人车轮战");

    for (int bout = 0; bout < 3; ++bout) {
        SCOPED_TRACE(bout);
        // The whole list has to match, so earlier pets must be gone and later ones not yet
        // visible: bout 1 expects exactly 1'000'000'004 and 1'000'000'007.
        const Ids pair = {kOwn[bout], kOther[bout]};
        player.waitUntil(
            "the bout's two pets", [&] { return onField(player) == pair && onField(other()) == pair; },
            kBoutSeconds);
        waitUntilShown(player, "the VS", NBManager::kVersusTag);
        wait(0.6F);
        player.savePicture("pets_bout_" + std::to_string(bout));
        EXPECT_FALSE(player.seesWidget("256-2011") || player.seesWidget("256-2020"));
        expectSameBattle(player, other());
        player.waitUntil("the bout's leader", [&] { return leadsBattle(player); });
        EXPECT_FALSE(leadsBattle(other()));
    }

    waitUntilShown(player, "the banner", NBManager::kBannerTag);
    waitUntilShown(other(), "the lost window", NBManager::kLostWindowTag);
    wait(1);
    player.savePicture("pets_won");
    other().savePicture("pets_lost");
    // The third pet won the last bout and is the only fighter left standing.
    EXPECT_THAT(onField(player), ElementsAre(kOwn[2]));
    expectSameBattle(player, other());
    other().waitFor("胜败乃兵家常事");
    other().savePicture("pets_award");
    EXPECT_FALSE(other().sees("获得"));
    leaveByAward(other(), "胜败乃兵家常事");
    leaveByAward(player, "获得：100铜钱");
    // The prize of 100 turns 5000 into 5100, while the loser keeps his 5000.
    EXPECT_TRUE(player.sees("铜钱 5100"));
    EXPECT_TRUE(other().sees("铜钱 5000"));
}

TEST_F(Pets, AllFightAtOnceInAScuffle) {
    askFor(player, "双人混战");
    askFor(other(), "双人混战");
    player.waitUntil("all six pets", [&] { return onField(player).size() == 6; });
    // A hero's id, such as 1'000'001, lies below this bound, so only pets may be on the field.
    EXPECT_THAT(onField(player), testing::Each(testing::Ge(kOwn[0])));
    wait(3);
    player.savePicture("pets_scuffle");
    EXPECT_FALSE(shows(player, NBManager::kVersusTag));
    expectSameBattle(player, other());

    waitUntilShown(player, "the banner", NBManager::kBannerTag);
    EXPECT_THAT(onField(player), testing::Each(testing::Lt(kOther[0])));
    waitUntilShown(other(), "the lost window", NBManager::kLostWindowTag);
    expectSameBattle(player, other());
    EXPECT_TRUE(leadsBattle(player) && !leadsBattle(other()));
    leaveByAward(player, "旗开得胜");
    leaveByAward(other(), "胜败乃兵家常事");
}

TEST_F(Pets, ThoseOfAPlayerWhoLeavesGiveUp) {
    askFor(player, "双人混战");
    askFor(other(), "双人混战");
    player.waitUntil("all six pets", [&] { return onField(player).size() == 6; });
    other().quit();
    wait(1);
    // The pets of the player who quit have left the field, and the one who stayed is given the
    // win.
    EXPECT_THAT(onField(player), testing::Each(testing::Lt(kOther[0])));
    leaveByAward(player, "旗开得胜");
}

}  // namespace
