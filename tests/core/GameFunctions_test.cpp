/*
 * Tests free functions of the game: log files and the log window, glows and effects on the map,
 * the order of skills, and the clocks. Tests that write files or show nodes first create a stage,
 * whose folder holds the files and whose wait() moves time on. Time stamps are made predictable by
 * setting the time of day by hand.
 */
#include "Battle/Fighters/UpanishadPriority.h"
#include "Core/AppDelegate.h"
#include "Core/HeroEffects.h"
#include "Core/LogFiles.h"
#include "Core/NumberFunctions.h"
#include "VLAnimationNode.h"
#include "VLBaseScene.h"
#include "VLTextBox.h"
#include "engine/Director.h"
#include "support/DrawnMap.h"

#include <fmt/format.h>

#include <filesystem>

namespace {

TEST(LogFiles, AppendLinesAndStayInTheirFolder) {
    const test::Stage stage;
    // The stamps are in local time, so the zone is fixed: 1577869507 is 9:05:07 on 1 January 2020
    // in UTC, written without leading zeros.
    setenv("TZ", "UTC", 1);
    engine::setTimeOfDay({1577869507, 0});
    LogSave("KillMsg", "一");
    LogSaveLua("KillMsg", "二");
    EXPECT_EQ(test::contentOf(stage.folder() / "files/log/KillMsg.log"),
              "2020-1-1 9:5:7 一\n2020-1-1 9:5:7 二\n");

    // An overlong text is cut rather than refused: of 10,000 characters, a file of 8848 bytes
    // remains.
    LogSave("long", std::string(10'000, 'x').c_str());
    EXPECT_EQ(test::contentOf(stage.folder() / "files/log/long.log").size(), 8848U);

    LogSaveLua("../outside", "no");
    LogSaveLua((stage.folder() / "outside").c_str(), "no");
    LogSave("nothing", nullptr);
    LogSave(nullptr, "no");
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(stage.folder().path() / "files"))
        files += entry.is_regular_file() ? 1 : 0;
    // Just KillMsg.log and long.log. The names that point outside, the null text and the null name
    // must not have created a file.
    EXPECT_EQ(files, 2);
    EXPECT_FALSE(std::filesystem::exists(stage.folder() / "outside.log"));
}

TEST(LogFiles, ShowOneWindowForAllTexts) {
    test::Stage stage;
    // Without a scene the call has no window to fill, and its text is not kept for later: the box
    // at the end holds just the other two.
    CreateMyLogWindow("no scene yet");
    engine::director()->replaceScene(VLEngine::VLBaseScene::scene());
    stage.wait(0.02F);
    for (const char* text : {"一", "二"}) CreateMyLogWindow(text);
    VLEngine::VLNode* screen = VLEngine::VLBaseScene::getRunningScene()->getUINode();
    // Two texts, but a single window on the screen; the second is appended to the first.
    ASSERT_EQ(screen->getChildren()->count(), 1);
    const auto* box = static_cast<VLEngine::VLTextBox*>(
        screen->getChildByTag(20160516)->getChildByTag(1)->getChildByTag(1));
    EXPECT_STREQ(box->getText(), "一二");
}

TEST(HeroEffects, GlowsGoWithTheRank) {
    const test::Stage stage;
    reloadAniConfig();
    // Writes a one-frame animation for each glow, so that every group id expected below can be
    // loaded.
    for (int glow = 1046; glow <= 1050; ++glow)
        stage.folder().write(fmt::format("common/ani/plist/{}.plist", glow),
                             fmt::format(R"(<plist><dict><key>{}</key><dict>
                                 <key>box</key><string>64 64</string>
                                 <key>frames</key><dict><key>0</key><string>waiting.png 0 0 64 64 0 0</string></dict>
                                 </dict></dict></plist>)",
                                         glow));
    // Ranks 1 to 3 have glows of their own, 4 to 10 share 1047, and everything beyond, like the
    // unranked 0, gets 1046.
    const std::pair<int, int> cases[] = {{1, 1050},  {2, 1049},  {3, 1048},  {4, 1047}, {10, 1047},
                                         {11, 1046}, {20, 1046}, {21, 1046}, {0, 1046}};
    auto* figure = VLEngine::VLAnimationNode::node();
    for (const auto& [rank, glow] : cases) {
        setHeroFootAnimation(rank, figure);
        ASSERT_TRUE(figure->getFootAnimation()) << rank;
        EXPECT_EQ(figure->getFootAnimation()->getGroupId(), glow) << rank;
    }
    setHeroFootAnimation(1, nullptr);
}

TEST(HeroEffects, PlayOnTheMapForAWhile) {
    test::Stage stage;
    reloadAniConfig();
    auto* map = test::DrawnMap::on(stage, {"....", "....", "....", "...."});
    playEffect(*map, 30012, {60, 100}, 0.5F);
    playEffect(*map, 1, {60, 100}, 0.5F);
    // Two effects were requested but a single node was added; the other request passes without a
    // trace.
    ASSERT_EQ(map->getChildren()->count(), 1);
    const auto* effect = map->getChildren()->at<VLEngine::VLNode>(0);
    // The y given counts from the top of the map and the node's from the bottom, hence map height
    // - 100, raised by the effect's own height.
    EXPECT_EQ(effect->getPosition(),
              engine::Point(60, map->getMapSize().height - 100 + effect->getContentSize().height));
    stage.wait(0.6F);
    EXPECT_EQ(map->getChildren()->count(), 0);
}

TEST(Upanishads, HaveAnOrder) {
    // By priority; the first and last skill of each group.
    const std::vector<std::vector<unsigned>> groups{{399999, 400000, 400181},
                                                    {400011, 400020},
                                                    {400021, 400030},
                                                    {400151, 400160},
                                                    {400001, 400010, 400051, 400150, 400161, 400180},
                                                    {400031, 400040},
                                                    {400041, 400050}};
    // Compares every group with every other and with itself. The last three digits must not
    // matter, so one side ends in 000 and the other in 999. For example, 400011000 comes before
    // 400001999, since its group is second and the other fifth, although its number is larger.
    // Within a group neither comes first, as a sort requires of equal elements.
    for (std::size_t i = 0; i < groups.size(); ++i)
        for (std::size_t j = 0; j < groups.size(); ++j)
            for (const unsigned a : groups[i])
                for (const unsigned b : groups[j])
                    EXPECT_EQ(UpanishadPrioritySort(a * 1000, b * 1000 + 999), i < j) << a << ", " << b;
}

TEST(Clocks, AgreeWithEachOther) {
    engine::setTimeOfDay({1577869507, 123456});
    EXPECT_EQ(currentTimeInSecond(), 1577869507U);
    EXPECT_EQ(getCurTimeInMS(), 1577869507123);
    // Hundredths of a second, not thousandths: 157786950712 doesn't fit 32 bits and wraps to
    // 3168128056.
    EXPECT_EQ(currentTimeInMS(), static_cast<unsigned>(157786950712));
    engine::resetTimeOfDay();
}

}  // namespace
