/*
 * Checks that log lines are appended with a time stamp to files inside the log folder and nowhere
 * else, and that the log window gathers all texts in one box.
 */
#include "Core/LogFiles.h"

#include "UI/LogWindow.h"
#include "VLBaseScene.h"
#include "VLTextBox.h"
#include "engine/Clock.h"
#include "support/Stage.h"

#include <cstdlib>
#include <filesystem>

namespace {

TEST(LogFiles, AppendLinesAndStayInTheirFolder) {
    const test::Stage stage;
    // Fixes the zone, since the expected stamp 9:5:7 is the set time in UTC.
    setenv("TZ", "UTC", 1);
    engine::setTimeOfDay({1577869507, 0});
    LogSave("KillMsg", "一");
    LogSaveLua("KillMsg", "二");
    EXPECT_EQ(test::contentOf(stage.folder() / "files/log/KillMsg.log"),
              "2020-1-1 9:5:7 一\n2020-1-1 9:5:7 二\n");

    LogSave("long", std::string(10'000, 'x').c_str());
    EXPECT_EQ(test::contentOf(stage.folder() / "files/log/long.log").size(), 8848U);

    // One name climbs out by a relative path, the other is absolute. The count below would find
    // the first under "files", the last check the second.
    LogSaveLua("../outside", "no");
    LogSaveLua((stage.folder() / "outside").c_str(), "no");
    LogSave("nothing", nullptr);
    LogSave(nullptr, "no");
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(stage.folder().path() / "files"))
        files += entry.is_regular_file() ? 1 : 0;
    EXPECT_EQ(files, 2);
    EXPECT_FALSE(std::filesystem::exists(stage.folder() / "outside.log"));
}

TEST(LogFiles, ShowOneWindowForAllTexts) {
    test::Stage stage;
    // Has no scene to appear in, so its text must be missing from the box later.
    CreateMyLogWindow("no scene yet");
    stage.show(VLEngine::VLBaseScene::scene());
    for (const char* text : {"一", "二"}) CreateMyLogWindow(text);
    VLEngine::VLNode* screen = VLEngine::VLBaseScene::getRunningScene()->getUINode();
    ASSERT_EQ(screen->getChildren()->count(), 1);
    // Follows the tags down from the window to its text box.
    const auto* box = static_cast<VLEngine::VLTextBox*>(
        screen->getChildByTag(20160516)->getChildByTag(1)->getChildByTag(1));
    EXPECT_STREQ(box->getText(), "一二");
}

}  // namespace
