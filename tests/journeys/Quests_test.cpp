/*
 * Plays quest dialogues on a logged-in client and checks the texts shown, the money earned and the
 * answers sent. One test lets the server carry an errand from its offer to its reward. The others
 * take over one end: a dialogue is put in by hand while the server stays silent, or script
 * functions are redefined. Options are tapped by their text or by a path of tags that starts with
 * the window's.
 */
#include "Protocol/DialogRecords.h"
#include "Protocol/QuestRecords.h"
#include "Protocol/WindowTags.h"
#include "support/Journey.h"

namespace {

using Quests = test::Journey;

TEST_F(Quests, AnErrandIsAcceptedRunAndHandedIn) {
    player.logIn();
    const unsigned money = player.session().hero().info.dwMoney;
    player.talkTo("先生");
    EXPECT_TRUE(player.sees("Arin，来得正好。"));
    EXPECT_FALSE(player.sees("再走一趟"));
    EXPECT_TRUE(player.looksLike("quest_list"));
    player.tap("捎个口信");
    player.waitFor("拜访校尉");
    EXPECT_TRUE(player.looksLike("quest_offer"));
    player.tap("这就去");
    wait(1);

    player.talkTo("先生");
    player.tap("（进行中）");
    player.tapWidget("5501-200-6-5");
    player.waitFor("先生托你来的");
    player.script("getCurentSceneNavigationController():popWindowController()");
    wait(1);

    player.talkTo("先生");
    player.tap("（可交付）");
    player.tap("回禀先生");
    player.waitFor("再走一趟");  // the dialogue has stayed open for it
    // The script returns text, so the sum is compared as text: 5000 before the errand would have
    // to read 5500 now.
    EXPECT_EQ(player.script("return Hero:getSingleton():getMoney()"), std::to_string(money + 500));

    // A fresh login shows that the finished errand is remembered beyond this session.
    player.quit();
    player.logIn();
    player.talkTo("先生");
    EXPECT_TRUE(player.sees("再走一趟"));
    EXPECT_FALSE(player.sees("捎个口信"));
}

TEST_F(Quests, ASecondTapSendsNoSecondAnswerAndTheGuidePointsAtAnOption) {
    // With no reply from the server, nothing but the client itself can hold back a second answer.
    server.on(_MSG_TASKDIALOG, [](sample::Session&, sample::Message&) {});
    server.accounts().find("sample")->hero->info.ucLevel = 12;
    player.logIn();
    // The variable row is global on purpose, so that the test can read it after the guide has run.
    player.script(R"(
        function isDelGuide()
            local window = getCurentSceneWindow(5501)
            row = window and window:getChildByTag(200):getChildByTag(6):getChildByTag(6)
            LuaReCall:getSingleton():setnID(11)
        end)");
    const auto message = makeMessage(
        _MSG_TASKDIALOG,
        NpcDialogMessage{.npcId = 2003,
                         .lookFace = 3,
                         .title = "管家",
                         .text = "初来乍到，先四处看看？",
                         .options = {{.answer = 3, .text = "好", .value = 1}, {.text = "改日再说"}}});
    player.receive(message);
    player.waitFor("点这里");
    player.waitForWindow(kNpcDialogWindow);
    EXPECT_TRUE(player.looksLike("dialog_guide"));
    player.receive(message);
    EXPECT_NE(player.script("return tostring(row)"), "nil") << "the guide's script finds the option's row";
    player.tapWidget("5501-200-6-5");
    wait(6);
    player.tapWidget("5501-200-6-5");
    wait(1);
    // Exactly one answer may have gone out, although the option was tapped twice, six seconds
    // apart. The assertion also protects the call to front() below.
    ASSERT_EQ(sent(_MSG_TASKDIALOG).size(), 1U);
    EXPECT_EQ(readRecord<NpcDialogAnswer>(sent(_MSG_TASKDIALOG).front())->answer, 3);
}

TEST_F(Quests, AnOptionsScriptMayEndTheQuestManager) {
    player.logIn();
    // The option's last three numbers arrive in the mailbox and are joined to "123". They are read
    // before the script destroys the quest manager, which happens while the option is still being
    // handled.
    player.script(R"(
        function NormalNpc_2002() SysDialogText("$p") SysDialogOption("参加", 108, 1, 2, 3) SysDialogEnd() end
        function NormalNpc_Activity_2002()
            local mailbox = LuaReCall:getSingleton()
            heard = mailbox:getuID() .. mailbox:getnID() .. mailbox:getszText()
            CActQuestMgr:purgeSingleton()
        end)");
    player.talkTo("先生");
    player.tap("参加");
    wait(1);
    EXPECT_EQ(player.script("return heard"), "123");
    EXPECT_FALSE(player.hasWindow(kNpcDialogWindow));
}

}  // namespace
