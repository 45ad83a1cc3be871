// What the lower tiers do once a hero, a map or a battle is there.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "MapObjects/HeroEffects.h"
#include "Protocol/Interact.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Messages.h"
#include "UI/MoneyNode.h"
#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "server/Town.h"
#include "support/Device.h"
#include "support/Fighting.h"
#include "support/Files.h"
#include "support/Journey.h"

#include <regex>

namespace {

using namespace test;
using std::string;
using testing::ElementsAre;
using testing::HasSubstr;
using VLEngine::VLNode;

class WholeGame : public Journey {
protected:
    // Opens the windows one at a time. While a window is open its tag must not yield a second
    // controller, and it has to be gone before the next one is pushed. A window that can't be
    // opened ends the helper, so the tags after it are not tried.
    void expectWindowsOpen(std::initializer_list<int> tags) {
        for (const int tag : tags) {
            SCOPED_TRACE(tag);
            ASSERT_TRUE(ControllerFactory::pushControllerByTag(tag));
            player.waitForWindow(tag);
            EXPECT_FALSE(ControllerFactory::generateControllerByTag(tag)) << "it is open already";
            VLEngine::VLBaseScene::getRunningScene()->getNavigationController()->popWindowController();
            player.waitUntil("the window to close", [&] { return !player.hasWindow(tag); });
        }
    }
};

TEST_F(WholeGame, EachWindowOpensByItsTag) {
    tolerate("PlotPhoto/0.png");  // No NPC is speaking in the dialogue.
    player.reachHomePage();
    EXPECT_FALSE(ControllerFactory::generateControllerByTag(7008)) << "the home page is open already";
    // These two are opened on the home page, before there is a hero. The longer list below needs
    // the login first.
    expectWindowsOpen({5001, 5003});
    player.logIn();
    expectWindowsOpen({1003, 1006, 1007, 1008, 1010, 1011, 2011, 2013, 2030, 2038, 4019, 5201, 5501, 9000});
}

TEST_F(WholeGame, StatisticsFollowThePlayerFromTheStartToHisNextLevel) {
    const string file = player.folder() / "statistics";
    // Set before the client starts, because the first steps are reported during the start.
    setJavaProperty("game.statistics", file);
    player.logIn();
    sample::announceAttribute(player.session(), USERATTRIB_LEV, 31);
    wait(0.1F);

    const string events = contentOf(file);
    // The pattern contains a closing bracket followed by a quote, which would end a plain raw
    // string, hence the delimiter re.
    const std::regex step(R"re("type_id":"(\d+)")re");
    std::vector<int> steps;
    for (std::sregex_iterator found(events.begin(), events.end(), step), end; found != end; ++found)
        steps.push_back(std::stoi(found->str(1)));
    // The whole sequence is compared, so a step that is missing, repeated or out of order fails,
    // not just a wrong number. Step 25 belongs in it twice.
    EXPECT_THAT(steps, ElementsAre(1, 2, 3, 18, 4, 20, 9, 10, 12, 21, 22, 23,  // start, unpacking, update
                                   25, 24, 25, 26, 27, 30, 31, 32,             // home page, account server
                                   33, 36, 37, 43, 38, 44));                   // game server, map
    EXPECT_THAT(events, HasSubstr("game DeviceActive "));
    // The [^}]* parts can't cross a closing brace, so the fields must stand in the same event. The
    // login reports level 30 and the later event 31.
    EXPECT_THAT(events, testing::ContainsRegex(R"(game Login \{"accountid":"1",[^}]*"lev":"30",[^}]*)"
                                               R"("serverid":"1","userid":"1000001","username":"Arin",)"));
    EXPECT_THAT(events, testing::ContainsRegex(R"(channel Login \{"accountId":"1",[^}]*"userLevel":"30",)"));
    EXPECT_THAT(events,
                testing::ContainsRegex(R"(channel LevUp \{[^}]*"money":"5000",[^}]*"userLevel":"31",)"));
    EXPECT_THAT(events, testing::Not(HasSubstr("CreateRole")));
}

TEST_F(WholeGame, InTownMoneyAndEffectsShowAndMissingFilesAreReported) {
    player.logIn();
    runningUINode()->addChild(MoneyNode::newMoneyNode(5, 200, 20));
    sample::announceAttribute(player.session(), USERATTRIB_MONEY, 98'765);
    // With node 5918 hidden, the amount is left for the money node added above to show.
    player.script("getRunningScene():getUINode():getChildByTag(5918):setIsVisible(false)");
    player.waitFor("98765", 2);

    // The layer may have no array of children at all, which counts as zero.
    const auto onMap = [] {
        return getMapLayer()->getChildren() ? getMapLayer()->getChildren()->count() : 0;
    };
    const auto before = onMap();
    playEffect(30012, {600, 400}, 0.5F);
    EXPECT_EQ(onMap(), before + 1);
    // Slightly longer than the 0.5 the effect lasts, so it must have removed itself by then. The
    // count is compared with the one before, as the layer may hold other children.
    wait(0.6F);
    EXPECT_EQ(onMap(), before);

    for (int i = 0; i < 7; ++i) reportMissingFile("common/gone.png");
    // The reports go out with the next frame, and of the seven five are left.
    runFrame();
    auto reports = sent(Interact::ResCheck);
    ASSERT_EQ(reports.size(), 5U) << "no more than five are sent";
    EXPECT_EQ(reports[0].readInt(), 1600);
    EXPECT_EQ(reports[0].readInt(), 100);
    EXPECT_EQ(reports[0].readShort(), 30);
    // Fields are read in the order in which they were written, so this string has to be consumed
    // to get to the path.
    reports[0].readString();
    EXPECT_EQ(reports[0].readString(), "common/gone.png");
}

TEST_F(WholeGame, OnlyInABattleDoMessagesLieOnTheControlsAndIsTheBackgroundReported) {
    constexpr int kInTown = 71;
    constexpr int kInBattle = 72;
    // The two nodes have different tags, so a test can tell which of them was put up: the first in
    // town, the second in a battle. New nodes are made on each call.
    const auto showEverywhere = [] {
        VLNode* inTown = VLNode::node();
        VLNode* inBattle = VLNode::node();
        inTown->setTag(kInTown);
        inBattle->setTag(kInBattle);
        return showMessageOnAllScene(inTown, 0, inBattle, 0, false);
    };
    // Earlier messages are forgotten first, so the sum covers one trip to the background and back.
    // It is 0 in town and 2 in a battle.
    const auto reportsOfAnAbsence = [&] {
        forgetSent();
        player.enterBackground();
        player.enterForeground();
        return sent(Interact::EnterBackground).size() + sent(Interact::ChangeAi).size();
    };

    player.logIn();
    EXPECT_TRUE(showEverywhere());
    EXPECT_TRUE(runningUINode()->getChildByTag(kInTown));
    // The result says whether there was a battle to clear, not whether a node was removed: the one
    // in town goes although this is false.
    EXPECT_FALSE(unshowMessageOnAllScene(kInTown, kInBattle)) << "there is no battle";
    EXPECT_FALSE(runningUINode()->getChildByTag(kInTown));
    EXPECT_EQ(reportsOfAnAbsence(), 0U);

    askForBattle(player, {"副本", "初战"});
    waitForFight(player);
    EXPECT_TRUE(showEverywhere());
    EXPECT_TRUE(battleManager()->getChildByTag(kInBattle));
    EXPECT_FALSE(runningUINode()->getChildByTag(kInTown));
    EXPECT_TRUE(unshowMessageOnAllScene(kInTown, kInBattle));
    EXPECT_FALSE(battleManager()->getChildByTag(kInBattle));
    EXPECT_EQ(showConfirmationWindow("要离开吗？", WIN_YES_NO, {})->getParent(), battleManager());
    // The first question is still open, so a second one is refused with null.
    EXPECT_FALSE(showConfirmationWindow("要再问一次吗？", WIN_YES_NO, {}));
    EXPECT_EQ(reportsOfAnAbsence(), 2U);
}

class AnyDisplay : public Journey, public testing::WithParamInterface<std::pair<int, int>> {};

TEST_P(AnyDisplay, LeadsToTheFirstWonFight) {
    const auto [width, height] = GetParam();
    const string size = fmt::format("display-{}x{}-", width, height);
    player.setScreenSize({static_cast<float>(width), static_cast<float>(height)});
    player.reachHomePage();
    player.savePicture(size + "home");
    player.logIn();
    player.savePicture(size + "town");
    askForBattle(player, {"副本", "初战"});
    waitForFight(player);
    // The kill is awaited before the banner so that the picture shows a fight in progress. After
    // the banner the client has to find its way back to town by itself.
    fightUntil(player, "a kill", [&] { return !sent(Interact::Kill).empty(); });
    player.savePicture(size + "fight");
    fightUntil(player, "the banner", [&] { return player.seesWidget(kWinBanner); });
    waitForTown(player);
}

// The two displays differ in shape as well as size: 480 by 320 is 1.5 times as wide as high, and
// 1560 by 720 about 2.17 times.
INSTANTIATE_TEST_SUITE_P(SmallAndWide, AnyDisplay,
                         testing::Values(std::pair(480, 320), std::pair(1560, 720)));

}  // namespace
