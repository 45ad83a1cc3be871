/*
 * Drives the assistant window with replies made by hand, since the server is told to swallow its
 * requests. `open` sets up the silent handlers, logs in, runs a script and pushes the window, in
 * that order. Each tap that may send a request is followed by `endWaitingForReply`, after which a
 * test can hand over the reply itself and compare the rows shown and the bytes sent.
 */
#include "Core/Send.h"
#include "Protocol/ActivityRecords.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/LayoutController.h"
#include "VLCheckBox.h"
#include "VLListBox.h"
#include "VLMultiPage.h"
#include "support/Bytes.h"
#include "support/Journey.h"
#include "support/Stage.h"

namespace {

using VLEngine::VLString;

// Nothing in the game opens the assistant, and the sample server doesn't answer it.
class Assistant : public test::Journey {
protected:
    // The handlers have to be in place before the window opens, as opening already asks for the
    // daily tasks. The script runs after the login but before the window is pushed, so Lua
    // functions that the window calls on opening are already replaced.
    void open(const char* script = "") {
        const auto ignore = [](sample::Session&, sample::Message&) {};
        for (const auto command : {USERINFO_OPEN_EVERYDAY, USERINFO_USE_EVERYDAY, USERINFO_INTERIM_AWARD,
                                   USERINFO_OPEN_WORLD_EVENT, USERINFO_JION_WORLD_EVENT})
            server.on(command, ignore);
        server.on(_MSG_TRIBE, ignore);
        player.logIn();
        player.script(script);
        ControllerFactory::pushControllerByTag(kAssistantWindow);
        player.waitForWindow(kAssistantWindow);
        endWaitingForReply();
    }
    // An ignored request never gets its answer, so the wait for it is ended by hand. The short
    // pause lets the tap be handled and the request go out first.
    void endWaitingForReply() {
        wait(0.1F);
        endWaiting();
    }
    void tapAndWait(const std::string& text) {
        player.tap(text);
        endWaitingForReply();
    }
    // The header carries the number of records and its mode says whether they are added or
    // updated; the records follow it one after another.
    void receiveTasks(DailyTaskHeader::Mode mode, const std::vector<st_Daily_Task_Info>& tasks) {
        sample::Message message = makeMessage(
            USERINFO_OPEN_EVERYDAY, DailyTaskHeader{static_cast<std::uint16_t>(tasks.size()), mode});
        for (const st_Daily_Task_Info& task : tasks) FieldWriter{message}(task);
        player.receive(message);
    }
    // Pages count from 0: 1 is the tribe's campaigns, 2 the world's activities. The list lies in
    // the first child of the page's holder 1001. The pointers aren't checked, so the page must
    // have been opened before.
    static VLEngine::VLListBox& listOfPage(unsigned page) {
        const auto* pages = findWidget<VLEngine::VLMultiPage>(getCurentSceneWindow(kAssistantWindow), "1");
        auto* panel =
            findWidget(pages->getPageWithIndex(page), "1001")->getChildren()->at<VLEngine::VLNode>(0);
        return *findWidget<VLEngine::VLListBox>(panel, "1");
    }
};

TEST_F(Assistant, DailyTasksAreAddedUpdatedAndRewarded) {
    open();
    EXPECT_EQ(sent(USERINFO_OPEN_EVERYDAY).size(), 1U);
    std::vector<st_Daily_Task_Info> tasks{{.id = 13, .description = "拜访好友 *30/1", .caption = "拜访"}};
    for (const char* text :
         {"剿灭山贼 *30/5", "摇钱树播种 *32/4", "强化装备 *30/1", "演武切磋 *31/3", "渡口垂钓 *30/2"})
        tasks.push_back(
            {.id = static_cast<std::uint16_t>(tasks.size()), .description = text, .caption = "前往"});
    receiveTasks(DailyTaskHeader::kAdd, tasks);
    player.receive(makeMessage(USERINFO_SEND_USERINFO, DailyFigures{12, {340, 5000, 60}, 6, 1, 20}));
    player.receive(makeMessage(USERINFO_INTERIM_AWARD, DailyAward{1, "完成一项功课，可领_*6铜钱 500"}));
    player.waitFor("1/6");
    EXPECT_TRUE(player.looksLike("assistant_tasks"));

    player.script("function showFriendWnd() friendsShown = 1 end");
    // The caption 拜访 also begins the description, so the button is reached by its distance from
    // the description and not by its text.
    player.tap(player.placeOfText("拜访好友") + engine::Point{430, -4});
    endWaitingForReply();
    EXPECT_EQ(player.script("return friendsShown"), "1");
    // Numbers travel with their lowest byte first: the task's id 13 is 0d000000.
    EXPECT_EQ(test::hexOf(sent(USERINFO_USE_EVERYDAY).at(0)), test::hex("3400 00 0d000000"));
    // One message updates a known task and names the unknown id 99. Once the new description
    // shows, the message has been handled, and the unknown task must not have become a row.
    receiveTasks(DailyTaskHeader::kUpdate,
                 {{.id = 13, .description = "已经去过", .state = 2}, {.id = 99, .description = "无此功课"}});
    player.waitFor("已经去过");
    EXPECT_FALSE(player.sees("拜访"));
    EXPECT_FALSE(player.sees("无此功课"));
    tapAndWait("领取");
    EXPECT_EQ(sent(USERINFO_INTERIM_AWARD).size(), 1U);
}

TEST_F(Assistant, EachListIsAskedForOnceAndACheckBoxWaitsForTheServer) {
    open();
    tapAndWait("帮会");
    CampaignList campaigns{{{7, "帮会宴饮", 9101, "每日*6午时*0开席", 1, 1, "入席"},
                            {8, "围猎", 9102, "同帮三人即可出发", 1, 0, "等级不足"}}};
    for (std::uint16_t id = 1; id <= 5; ++id)
        campaigns.campaigns.push_back(
            {id, VLString("擂台第") + id + "场", 9103, "胜者得声望", 0, 0, "未开始"});
    player.receive(makeMessage(TribeCommand::Campaigns, campaigns));
    // Seven campaigns have arrived, two written out and five from the loop, but the list holds
    // five items at this point.
    EXPECT_EQ(listOfPage(1).itemCount(), 5U);
    EXPECT_TRUE(player.looksLike("assistant_campaigns"));
    tapAndWait("入席");
    EXPECT_EQ(test::hexOf(sent(TribeCommand::JoinCampaign).at(0)), test::hex("2300 0700"));

    tapAndWait("天下");
    using Activity = st_World_Activity_Single;
    player.receive(
        makeMessage(USERINFO_OPEN_WORLD_EVENT,
                    WorldActivityList{{{1, "护镖", "送货去渡口", Activity::kJoinable, "参加", 9104},
                                       {2, "比武", "戌时开擂", Activity::kNotOpen, "", 9103},
                                       {3, "秋猎", "可请替身代劳", Activity::kSubstituteOff, "", 9102}}}));
    EXPECT_TRUE(player.looksLike("assistant_world"));
    const auto* box = findWidget<VLEngine::VLCheckBox>(&listOfPage(2), "3-1");
    player.tap(test::Stage::centerOf(*box));
    wait(0.1F);
    EXPECT_FALSE(box->isSelect());
    // The client's own request is read back and returned as the server's answer. Until that
    // arrives the box must stay empty, so a tap alone never shows a choice the server hasn't
    // confirmed.
    const auto choice = readRecord<WorldActivityChoice>(sent(USERINFO_JION_WORLD_EVENT).at(0)).value();
    EXPECT_EQ(test::hexOf(sent(USERINFO_JION_WORLD_EVENT).at(0)), test::hex("4c00 0300 01"));
    player.receive(makeMessage(USERINFO_JION_WORLD_EVENT, choice));
    EXPECT_TRUE(box->isSelect());

    tapAndWait("帮会");
    tapAndWait("每日");
    // Three lists, one request each: going back to a tab that has been opened doesn't ask again.
    EXPECT_EQ(sent(TribeCommand::Campaigns).size() + sent(USERINFO_OPEN_EVERYDAY).size() +
                  sent(USERINFO_OPEN_WORLD_EVENT).size(),
              3U);

    // Clears the mark that page 2 has been opened, so the next tap asks anew and the count rises
    // from 1 to 2. The script spells out the window's tag as 5201.
    player.script(
        "tolua.cast(getCurentSceneWindow(5201):getChildByTag(1), 'VLMultiPage'):canclePageSelectedFlag(2)");
    tapAndWait("天下");
    EXPECT_EQ(sent(USERINFO_OPEN_WORLD_EVENT).size(), 2U);
}

// The replaced Lua functions allow guides 57 and 18 to start and note each step as type:step. Only
// 57 turns up, first with step 2 and then with -1 when the window closes; 18 is allowed too but
// never gets its turn.
TEST_F(Assistant, TheFirstGuideThatMayStartFollowsTheWindow) {
    open(R"(
        local guide = GuideManagement:getSingleton()
        steps = ""
        function isGuideCanStart()
            local type = guide:getGuideTypeForLua()
            guide:setRestartFlagForLua(type == 57 or type == 18)
        end
        function setRestartGuideFlag() guide:getRestartFlagForLua() end
        function showGuideStep() steps = steps .. guide:getGuideTypeForLua() .. ":" .. guide:getGuideStepForLua() .. " " end)");
    player.script("getCurentSceneNavigationController():popWindowController()");
    EXPECT_EQ(player.script("return steps"), "57:2 57:-1 ");
}

}  // namespace
