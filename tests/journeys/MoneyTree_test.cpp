/*
 * Plays the money tree window through real taps and checks the result on both sides: the sample
 * server's record of the hero, the messages sent, and what the client shows. Each test first opens
 * the tree through the fixture, then taps fields and, for an empty one, goes through the seed
 * chooser. Tests that start elsewhere than at field 2 remove the guide first, because it keeps the
 * other fields from being tapped.
 */
#include "Activities/GuideMaskNode.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "MoneyTree/MoneyTreeController.h"
#include "Protocol/WindowTags.h"
#include "server/Inventory.h"
#include "support/Bytes.h"
#include "support/Journey.h"

namespace {

class MoneyTree : public test::Journey {
protected:
    void openTree() {
        player.logIn();
        player.tap("摇钱树");
        player.waitForWindow(kMoneyTreeWindow);
    }
    void openTreeWithoutGuide() {
        openTree();
        player.script("getCurentSceneWindow(1011):removeChildByTag(7901, true)");
    }
    // A field that is still closed takes taps a little lower.
    void tapField(int number, float below = 0) {
        // Field widgets are tagged from 2051, so field 2 is "1011-2052". The y axis points up,
        // hence subtracting `below` moves the tap down.
        player.tap(player.placeOfWidget("1011-" + std::to_string(2050 + number)) - engine::Point{0, below});
        wait(0.1F);
    }
    void chooseMoneySeed() { chooseSeed(-100); }
    void chooseExperienceSeed() { chooseSeed(110); }
    // A negative `side` picks the seed left of the heading, a positive one the seed right of it.
    // Returns only once the quality is shown, so callers can tap the sow button at once.
    void chooseSeed(float side) {
        player.waitFor("选择种子");
        player.tap(player.placeOfText("选择种子") + engine::Point{side, -160});
        player.waitFor("品质：");
    }
    // Read from the server's hero, not from the client's copy.
    unsigned money() { return player.session().hero().info.dwMoney; }
};

TEST_F(MoneyTree, TheGuideLetsOnlyOneFieldBeTapped) {
    openTree();
    EXPECT_TRUE(player.looksLike("tree_guide"));
    tapField(1);
    EXPECT_TRUE(sent(MoneyTreeCommand::Harvest).empty());
    tapField(2);
    player.waitFor("选择种子");
    EXPECT_FALSE(player.seesWidget("1011-7901"));
    EXPECT_TRUE(player.seesWidget("1011-5921")) << "scripts point at the chooser by this tag";
    EXPECT_TRUE(player.looksLike("tree_chooser"));

    // A mask's arrow stands beside its rectangle, and can move once or for ever.
    const engine::Rect opening{100, 100, 50, 40};
    GuideMaskNode* mask = GuideMaskNode::newGuideMaskNode(opening, 5, kArrowBelow);
    runningUINode()->addChild(mask);
    VLEngine::VLNode* arrow = mask->getChildByTag(5);
    // The arrow is centred on the opening, 100 + 50 / 2 = 125, and half its own height below the
    // bottom edge at 100.
    EXPECT_EQ(getNodePostion(arrow), engine::Point(125, 100 - getNodeContentSize(arrow).height / 2));
    mask->moveFromTo({0, 0}, {100, 0}, 1, false);
    wait(1.5F);
    EXPECT_EQ(arrow->getPosition().x, 100);
    mask->moveFromTo({0, 0}, {100, 0}, 1);
    wait(1.5F);
    // After 1.5 s of a 1 s move, the second pass is half done, which is x = 50 whether the arrow
    // turns back or starts over. The tolerance allows for whole frames.
    EXPECT_NEAR(arrow->getPosition().x, 50, 8);
    mask->moveFromTo({0, 0}, {100, 0}, 0);  // must not hold up the frame
    wait(0.1F);
    EXPECT_TRUE(mask->addGuidePoint(opening, 5, 7));
    EXPECT_EQ(mask->getChildByTag(5), nullptr);
}

TEST_F(MoneyTree, AHarvestedFieldCoolsDownAndIsSownAgain) {
    openTreeWithoutGuide();
    const unsigned before = money();
    tapField(1);
    EXPECT_EQ(money(), before + 300);
    player.waitFor("00:05");
    // Outlasts the five seconds of cool-down, so that the next tap opens the chooser.
    wait(6);
    tapField(1);
    chooseMoneySeed();
    player.tap("刷新");
    player.waitFor("良品");
    EXPECT_TRUE(player.looksLike("tree_sowing"));
    player.tapWidget("1011-10086-1");
    player.waitFor("种子 7");
    tapField(1);
    // The first harvest paid 300, and the sown crop adds 200.
    EXPECT_EQ(money(), before + 500);
}

TEST_F(MoneyTree, AnExperienceSeedRaisesTheLevelAndPaysNothing) {
    openTreeWithoutGuide();
    // Close enough to the next level that one harvest crosses it; the remainder of 50 is checked
    // below.
    player.session().hero().info.dwExp = 950;
    const unsigned before = money();
    tapField(2);
    chooseExperienceSeed();
    player.tapWidget("1011-10086-1");
    player.waitFor("种子 7");
    wait(1);
    tapField(2);
    EXPECT_TRUE(player.sees("00:59")) << "the count-down to the next free seed goes on";
    EXPECT_EQ(money(), before);
    EXPECT_EQ(Hero::getSingleton()->getLeval(), 31);
    EXPECT_EQ(Hero::getSingleton()->getHeroInfo()->dwExp, 50U);
}

TEST_F(MoneyTree, ACoolDownThatWasCutShortDoesNotEmptyTheNextCrop) {
    openTreeWithoutGuide();
    for (int tap = 0; tap < 3; ++tap) tapField(1);  // harvest, end the cool-down, sow
    chooseMoneySeed();
    player.tapWidget("1011-10086-1");
    // Longer than the cool-down that was cut short. If its timer still ran, it would clear the new
    // crop before this harvest, and the count would stay at 1.
    wait(12);
    tapField(1);
    EXPECT_EQ(sent(MoneyTreeCommand::Harvest).size(), 2U);
}

TEST_F(MoneyTree, FieldsAreOpenedUpgradedAndSownAllAtOnce) {
    openTreeWithoutGuide();
    tapField(5, 30);
    EXPECT_EQ(sent(MoneyTreeCommand::OpenField).size(), 1U);
    player.tapWidget("1011-3");
    wait(0.1F);
    EXPECT_TRUE(player.seesWidget("1011-2051-1106"));
    wait(2);
    EXPECT_FALSE(player.seesWidget("1011-2051-1106"));

    sample::Character& hero = player.session().hero();
    ItemInfo& armour = *sample::findItemOfType(hero, sample::kArmour);
    armour.ucPosition = 3;
    armour.idOwner = static_cast<std::uint32_t>(sample::partnerOf(hero).nID);
    sample::announceStrength(player.session());
    // Read after the opening and the upgrade, so that they don't affect the difference of 400.
    const unsigned before = money();
    // Only the client's list gets this second partner, which gives the chooser another page to
    // turn to.
    Hero::getSingleton()->getPartnerData().push_back({.nID = 77, .strName = "阿牛", .nFacePhoto = 131010});
    player.tapWidget("1011-2");
    chooseMoneySeed();
    EXPECT_TRUE(player.sees("4块"));
    EXPECT_TRUE(player.sees("生命640 技防0 防御30")) << "as in the role window";
    EXPECT_TRUE(player.looksLike("tree_sowing_all"));
    const engine::Point page = player.placeOfText("小桃");
    // Drags 340 points to the left, from the first partner's page to the added one's.
    player.drag(page + engine::Point{220, 0}, page - engine::Point{120, 0});
    wait(1);
    player.tapWidget("1011-10086-1");
    wait(4);
    // 4d000000 is 77 in little-endian order, the id of the added partner, so the page turned to
    // decides who sows.
    EXPECT_EQ(test::hexOf(sent(MoneyTreeCommand::SowAll).at(0)), test::hex("0f00 00 4d000000 01000000"));
    EXPECT_EQ(money(), before + 400);
    EXPECT_FALSE(player.seesWidget("1011-10001"));
    EXPECT_TRUE(player.looksLike("tree_cooling"));
}

TEST_F(MoneyTree, TheHourlySeedComesWhileTheTreeIsOpen) {
    constexpr int kFramesInAnHour = 60 * 60 * 60;
    openTree();
    for (const char* seeds : {"种子 9", "种子 10"}) {
        // One single frame that lasts 216,000 ordinary ones, so the count-down has to cope with an
        // hour passing at once.
        runSlowFrame(kFramesInAnHour);
        player.waitFor(seeds);
        // The last digit is left out, so any time from 00:59:50 to 00:59:59 shows that the
        // count-down began anew.
        player.waitFor("00:59:5");
    }
}

TEST_F(MoneyTree, SenselessAndLateRepliesDoNoHarm) {
    openTreeWithoutGuide();
    const FieldList senseless{.plots = {{.index = 200},
                                        {.index = 2, .state = FieldState::Ripe, .goldFlag = 1, .quality = 0},
                                        {.index = 3, .state = FieldState::Ripe, .quality = 250}}};
    player.receive(makeMessage(MoneyTreeCommand::Harvest, senseless));
    player.receive(makeMessage(MoneyTreeCommand::Seed, __SeedInfo__{1, 0, 0}));
    for (const unsigned char field : {0, 4, 200}) MoneyTreeController::open()->setCoolTime(field, 5);
    wait(3);
    EXPECT_TRUE(sent(MoneyTreeCommand::Harvest).empty());
    player.script("getCurentSceneNavigationController():popWindowController()");
    wait(1);
    EXPECT_EQ(sent(MoneyTreeCommand::Close).size(), 1U);
    // The window is closed by now, and neither reply may bring it back.
    player.receive(makeMessage(MoneyTreeCommand::Harvest, senseless));
    player.receive(makeMessage(MoneyTreeCommand::BatchSeed, __BatchSeedInfo__{}));
    EXPECT_FALSE(player.hasWindow(kMoneyTreeWindow));
}

}  // namespace
