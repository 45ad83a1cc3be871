/*
 * Plays through the town and the ferry map with one or two clients, and checks the result in the
 * clients' own state, on their screens and in the messages they sent. The tests log in first,
 * because the map layer, the hero and the server session they read belong to a running game. Cells
 * are the common measure: walkTo turns a cell into a tap, and cellOf turns a figure's position
 * back into a cell. Where a result takes time, a test waits for a text or a condition before it
 * reads the state.
 */
#include "server/Town.h"
#include "Core/SceneFunctions.h"
#include "MapObjects/Hero.h"
#include "MapObjects/Npc.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "server/Npcs.h"
#include "server/Travel.h"
#include "support/CrowdedTown.h"
#include "support/Journey.h"

namespace {

using engine::Point;

constexpr int kArin = 1'000'001;
constexpr int kBob = 1'000'002;
constexpr const char* kParkedQuestion = "5918-5928-100";

class Town : public test::Journey {
protected:
    // Cells are 40 units wide, so a figure at x 730 stands in column 18 (18.25 rounded down). A
    // figure that the viewer's map doesn't hold gives (-1, -1), so a comparison with a real cell
    // fails instead of reading through a null pointer.
    static Point cellOf(test::Player& viewer, int id) {
        return viewer.ask(
            [](int tag) {
                const auto* figure = getMapLayer()->getElementByTag(tag);
                if (!figure) return Point{-1, -1};
                return Point{std::floor(figure->getPosition().x / 40),
                             std::floor(figure->getPosition().y / 40)};
            },
            id);
    }
    // Taps the middle of a cell that is on the screen, and waits until the server has heard of the walk.
    void walkTo(test::Player& walker, int column, int row) {
        walker.tap(walker.ask(
            [](int x, int y) {
                return getMapLayer()->mapPointToScreenPoint(pointOfCell(x, y) + Point{20, 20});
            },
            column, row));
        // This is a fixed wait, not a check of arrival. Callers may read the cell right after it,
        // so such a leg must be short enough to end in this time.
        wait(2.5F);
    }
    static unsigned mapId() { return GameCommonMsgRecive::getSingleton()->getMapID(); }
};

TEST_F(Town, ShowsItsPeopleAndTheMainScreen) {
    player.logIn();
    for (const char* text : {"Arin", "桃源镇", "管家", "小乔", "江东水军"}) player.waitFor(text);
    player.savePicture("town");

    walkTo(player, 22, 13);
    walkTo(player, 31, 13);
    EXPECT_LT(Hero::getSingleton()->getColor().a, 255) << "he stands behind the pavilion";
    player.savePicture("town_rider");
}

TEST_F(Town, TheHeroWalksRoundThePavilionToTheFerryAndBack) {
    player.logIn();
    for (const auto& [column, row] : {std::pair{22, 15}, {27, 15}, {35, 15}, {42, 13}, {51, 13}}) {
        walkTo(player, column, row);
        EXPECT_EQ(cellOf(player, kArin), (Point{static_cast<float>(column), static_cast<float>(row)}));
    }
    player.savePicture("town_gate");
    walkTo(player, 57, 13);
    player.waitFor("远山渡");
    EXPECT_EQ(mapId(), sample::kFerry.mapId);
    player.savePicture("ferry");

    // The cell now counts on the ferry map, where this one leads back to the town.
    walkTo(player, 2, 13);
    player.waitFor("桃源镇");
    // The client has dropped the far people, and gets them again on the way.
    for (const int column : {43, 35, 26, 18}) walkTo(player, column, 13);
    EXPECT_TRUE(player.sees("管家"));
}

TEST_F(Town, RoutesLeadAcrossBothMapsToTheFerrymanAndBackToTheCaptain) {
    player.logIn();
    player.askSteward({"出行", "带路去渡口"});
    player.waitFor("今日风大");
    EXPECT_EQ(mapId(), sample::kFerry.mapId);
    EXPECT_LT(cellOf(player, kArin).x, 18) << "he stops beside the ferryman";

    sample::sendRouteTo(player.session(), sample::kCaptain);
    player.waitFor("城外不太平");
    EXPECT_EQ(mapId(), sample::kTown.mapId);
}

TEST_F(Town, QuestionsAreAskedParkedAndAnswered) {
    player.logIn();
    // The later question about the horse takes the place of the one about the wings, so it is
    // answered first. The parked widget then brings the earlier one back.
    player.askSteward({"出行", "寄一副羽翼来"});
    player.askSteward({"出行", "借马"});
    player.waitFor("要骑上这匹马吗");
    player.savePicture("town_question");
    player.tap("确定");
    player.waitUntil("the hero rides", [] { return Hero::getSingleton()->getHorseAnimation() != nullptr; });

    player.tapWidget(kParkedQuestion);
    player.waitFor("羽翼送到了");
    player.tap("确定");
    player.waitUntil("the hero has wings",
                     [] { return Hero::getSingleton()->getWingsAnimation() != nullptr; });
    EXPECT_FALSE(player.seesWidget(kParkedQuestion));
    player.savePicture("town_mounted");
}

TEST_F(Town, TheLogOutButtonAsksFirst) {
    player.logIn();
    player.tap("登出");
    player.tap("取消");
    wait(1);
    EXPECT_TRUE(isInGame());
    EXPECT_FALSE(player.sees("取消"));
}

TEST_F(Town, AMenuShowsAllItsOptionsAndTheWayBack) {
    player.logIn();
    player.talkTo("校尉");
    EXPECT_EQ(cellOf(player, kArin), (Point{17, 12})) << "the hero stops beside him";
    player.savePicture("town_menu");
    // Each 返回 has to lead back to the first menu, or the next name in the list couldn't be chosen.
    player.choose({"副本", "返回", "斗兽", "返回", "对战"});
    EXPECT_TRUE(player.sees("单挑"));
}

TEST_F(Town, TwoPlayersSeeEachOtherComeWalkAndLeave) {
    player.logIn();
    other().logIn();
    EXPECT_NE(cellOf(player, kArin), cellOf(player, kBob));
    player.waitFor("Bob");
    walkTo(other(), 18, 16);
    walkTo(player, 8, 14);
    wait(1);
    EXPECT_EQ(cellOf(player, kBob), (Point{18, 16}));
    EXPECT_EQ(cellOf(other(), kArin), (Point{8, 14}));

    other().quit();
    player.waitUntil("Bob has left", [&] { return !player.sees("Bob"); });
}

TEST_F(Town, WhoHasSignedUpForADuelMayGoToTheFerryMeanwhile) {
    player.logIn();
    other().logIn();
    sample::takeOption(player.session(), "单挑");
    // The server moves Arin to the other map while his sign-up still stands. Bob's sign-up then
    // completes the pair, and the fight has to reach Arin there.
    sample::enterTown(player.session(), sample::kFerry, {7, 13});
    player.waitFor("远山渡");
    sample::takeOption(other().session(), "单挑");
    player.waitFor("撤退");
}

TEST_F(Town, TenReturnsToTheMenuLeaveNothingBehind) {
    const auto countEverything = [] {
        return std::tuple(getMapLayer()->arrayOfElement()->count(),
                          Hero::getSingleton()->getTitleNode()->getChildren()->count(),
                          Hero::getSingleton()->partnerSize(), Hero::getSingleton()->retainCount());
    };
    player.logIn();
    wait(1);
    const auto atFirst = countEverything();
    for (int round = 0; round < 10; ++round) {
        // Weak references are taken before the log out and don't keep the old layer and scene
        // alive. They become empty when both are destroyed, which a mere change of scene wouldn't
        // show.
        const engine::Weak<MapLayer> layer = getMapLayer();
        const engine::Weak<engine::Node> scene = layer->getParent();
        player.logOut();
        player.logIn();
        wait(1);
        ASSERT_FALSE(layer || scene);
        ASSERT_EQ(countEverything(), atFirst);
    }
    // Without this the count would include earlier messages. A listener left over from one of the
    // ten rounds could then show itself as a second walk message for the single tap.
    forgetSent();
    walkTo(player, 10, 15);
    EXPECT_EQ(sent(_MSG_WALK).size(), 1U);
}

TEST_F(Town, ACrowdTakesFewDrawCalls) {
    player.logIn();
    test::crowdTheTown(player);
    player.savePicture("town_crowd");
    EXPECT_LE(player.drawCalls(), 20);
}

}  // namespace
