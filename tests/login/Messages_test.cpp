// Requests and replies that no journey reaches, as literal bytes against a listener of the test's own.
#include "Bridge/ShellCall.h"
#include "Bridge/VLPay.h"
#include "Core/Requests.h"
#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Scenes/Login/LoginHomePage.h"
#include "Scenes/Login/LoginLogic.h"
#include "VLActivityIndicator.h"
#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "engine/Clock.h"
#include "engine/JniUtility.h"
#include "support/BuildPaths.h"
#include "support/Bytes.h"
#include "support/FileReads.h"
#include "support/GameServer.h"
#include "support/JavaShell.h"
#include "support/Stage.h"
#include "vlengine/Frame.h"
#include "vlengine/VLDataTransThread.h"

#include <fmt/format.h>

#include <thread>

namespace {

using namespace VLEngine;
using std::string;
using test::hex;
using testing::HasSubstr;

// Frames a message as it travels over a link, for the peers that deal in raw bytes. GameServer
// takes unframed messages.
string bytesOf(const VLDataTransStream& message) {
    const auto frame = encodeFrame(static_cast<std::uint16_t>(message.getId()), message.fields());
    return {reinterpret_cast<const char*>(frame->data()), frame->size()};
}

// Runs the login code on a stage, against a server that belongs to the test. The login object is a
// singleton, fetched once the stage and the server have been built.
class LoginMessages : public testing::Test {
protected:
    // Takes the next message from the server, so the checks must come in the order of the sending.
    void expectSent(int id, const char* bytes) {
        const VLDataTransStream message = server.receive();
        EXPECT_EQ(message.getId(), id);
        EXPECT_EQ(test::hexOf(message), hex(bytes));
    }
    // Sends from the server to the client, then lets the stage run briefly so that the message is
    // handled before the test goes on.
    void receive(std::uint16_t id, const string& bytes) {
        test::GameServer::send(test::messageFromHex(id, bytes));
        stage.wait(0.05F);
    }
    void enterGameScene() {
        VLBaseScene* scene = VLBaseScene::scene();
        scene->setTag(2);
        stage.show(scene);
        stage.wait(0.05F);
    }
    // The port and the host "127.0.0.1", as a grant names them.
    static string addressOf(const test::LoopbackPeer& peer) {
        // The port fills four bytes, low byte first: 8080 is 0x1f90 and becomes 901f0000. 0900 is
        // the length of the nine characters of the host.
        return fmt::format(" {:02x}{:02x}0000 0900 3132372e302e302e31 ", peer.port() & 0xFF,
                           peer.port() >> 8);
    }

    test::Stage stage;
    test::GameServer server;
    LoginLogic& login = *LoginLogic::getSingleton();
};

TEST_F(LoginMessages, ItemCommandsTakeTheFieldsOfTheirKind) {
    // The arguments are 1 to 6, all different, so the bytes show which one went where. Action 29
    // sends 1, 2, 6 and 5 and leaves out 3 and 4, while 28 sends 5 before 4. Each request begins
    // with its action: 77 is 4d00.
    const std::pair<short, const char*> cases[] = {
        {56, "3800"},
        {3, "0300 01000000"},
        {6, "0600 01000000 03 0400"},
        {40, "2800 01000000 02000000"},
        {28, "1c00 01000000 02000000 03 0500 0400"},
        {29, "1d00 01000000 02000000 06000000 0500"},
        {77, "4d00 01000000 02000000 03 0500 0400 06000000"},
    };
    for (const auto& [action, bytes] : cases) {
        sendItemCmdPacket(action, 1, 2, 3, 4, 5, 6);
        expectSent(1009, bytes);
    }
}

TEST_F(LoginMessages, PlainRequests) {
    sendActionPacket(130, 1, 2, 3, 4, 5);
    expectSent(1010, "00000000 01000000 0200 0300 0400 05000000 8200");
    // The two numbers change places: 8 is sent before 3.
    gPartnerMsg(3, 8);
    expectSent(1303, "0f00 08000000 03000000");
    gaddBlackFriend(7, "a");
    expectSent(1019, "1d00 07000000 0100 61");
    login.sendRandName(2, 1);
    expectSent(1083, "01 02 0000");
    login.sendCreatePack({.name = "a", .look = 5, .profession = 3, .sex = 2, .reserved3 = ""});
    expectSent(1001, "0100 61 05000000 03 02 00000000 00000000 0000 00");

    // There is no hero yet, so nothing is unlocked.
    gaddFriend(7, "a");
    gluaLookOtherPlayerInfo(7, "a");
    EXPECT_TRUE(server.hasHeardAll());
}

TEST_F(LoginMessages, APasswordChangeIsTurnedRoundInTheGameAndSavedWhenConfirmed) {
    login.luasaveUserLoginInfo("u", "a");
    login.chargePassword("a", "b");
    expectSent(1055, "01 0100 75 0100 61 0100 62");
    // From here on the same call sends "b" before "a", where it sent "a" before "b" outside the
    // game.
    enterGameScene();
    login.chargePassword("a", "b");
    expectSent(1055, "01 0100 75 0100 62 0100 61");

    // An answer without a password leaves the saved one alone. Only the second answer, which
    // carries "b", replaces it.
    receive(1055, "01 0100 75");
    EXPECT_EQ(readSavedLogins()->at(0).strPwd, "a");
    receive(1055, "01 0100 75 0100 62");
    EXPECT_EQ(readSavedLogins()->at(0).strPwd, "b");

    login.processMACRegister("v", "c");
    expectSent(1055, "15 0100 76 0100 63");
    receive(1055, "15 0100 76 0100 63");
    EXPECT_EQ(readSavedLogins()->at(0).strAccName, "v");
}

TEST_F(LoginMessages, ATrialGrantLeadsToItsGameServer) {
    test::LoopbackPeer game;
    login.setNetRecall();
    // 0b000000 and 0c000000 are 11 and 12. The client must open a link to the address in the grant
    // and begin its login there with the same two numbers.
    receive(1068, "0100 75 0100 70 0000 0100 73 0b000000 0c000000" + addressOf(game) + "00 00 04");
    ASSERT_TRUE(game.accept());
    ASSERT_TRUE(test::stepUntil([&] { return login.isGameServerConnect(); }));
    const string expected =
        bytesOf(test::messageFromHex(1052, "0b000000 0c000000 04 00 0000 40060000 01000000"));
    EXPECT_EQ(game.receive(expected.size()), expected);
    EXPECT_EQ(login.getAccountId(), 11U);
    EXPECT_EQ(login.getLoginInfo().strServerName, "s");
}

// Plays three attempts to move from the home server to another: one is refused, one waits in a
// queue until it is given up, and one succeeds. The home link has to stay in use until
// replaceOtherDataThread is called.
TEST_F(LoginMessages, ACrossServerSwitchFallsBackOrTakesOver) {
    test::LoopbackPeer home;
    login.setNetRecall();
    receive(1052, "01000000 02000000" + addressOf(home) + "07 09 0000 0000 0000 0000");
    ASSERT_TRUE(home.accept());
    ASSERT_TRUE(test::stepUntil([&] { return login.isGameServerConnect(); }));

    const test::ClosedPort closed;
    login.createNewDataTransThreadToGameServer("127.0.0.1", closed.number());
    ASSERT_TRUE(test::stepUntil([&] { return !login.getOtherDataThread(); }));
    // The second link is gone after the refusal, and a message over the first one still gets
    // through.
    home.send(bytesOf(test::messageFromHex(1055, "15 0100 76 0100 63")));
    EXPECT_TRUE(test::stepUntil([&] { return login.getLoginInfo().strAccName == "v"; }));

    // A queue isn't given up while it talks. The screen stays covered, since the town has no link meanwhile.
    VLActivityIndicator& waiting = *VLActivityIndicator::getSingleton();
    test::LoopbackPeer queue;
    login.createNewDataTransThreadToGameServer("127.0.0.1", queue.port());
    ASSERT_TRUE(queue.accept());
    // Three waits of 25 seconds make 75, more than twice the silence that ends an attempt below,
    // so each notice must start the count again.
    for (int notice = 0; notice < 3; ++notice) {
        stage.wait(25);
        ASSERT_TRUE(login.getOtherDataThread());
        const VLDataTransThread& link = *login.getOtherDataThread();
        // The count is noted before the notice is sent. Otherwise the wait below could miss its
        // arrival.
        const unsigned heard = link.receivedCount();
        queue.send(bytesOf(test::messageFromHex(1082, "")));
        ASSERT_TRUE(test::stepUntil([&] { return link.receivedCount() > heard; }));
        EXPECT_TRUE(waiting.isRunning());
    }
    waiting.close();  // as the shell may
    // The last notice was the latest sign of life: after 34 seconds of silence the attempt still
    // stands, after 36 it is over. The indicator closed above is running again by then.
    stage.wait(34);
    EXPECT_TRUE(login.getOtherDataThread() && waiting.isRunning());
    stage.wait(2);
    EXPECT_FALSE(login.getOtherDataThread() || waiting.isRunning());

    test::LoopbackPeer away;
    login.createNewDataTransThreadToGameServer("127.0.0.1", away.port());
    ASSERT_TRUE(away.accept());
    ASSERT_TRUE(test::stepUntil([&] { return login.getConnectSever(); }));
    // The new server first hears 07 09, the two bytes that followed the address in the home grant.
    EXPECT_EQ(away.receive(2), "\x07\x09");
    // Called only once getConnectSever is true. It makes the second link the main one, uncovers
    // the screen and clears that state.
    LoginLogic::replaceOtherDataThread();
    EXPECT_FALSE(waiting.isRunning());
    EXPECT_EQ(VLDataTransThread::getSingleton()->getPort(), away.port());
    EXPECT_FALSE(login.getConnectSever());

    away.closeClient();
    EXPECT_TRUE(test::stepUntil([&] { return login.isSwitchingAccount(); }));
}

TEST_F(LoginMessages, AHeroIsNotNewBecauseAnEarlierRoleWasNeverCreated) {
    // The request stays unanswered. What it leaves behind must not mark the hero of the next login
    // as newly created.
    login.sendCreatePack(login.getCreateRoleInfo());
    receive(1052, "01000000 02000000 01000000 0000 00 00 0000 0000 0000 0000");
    EXPECT_FALSE(Hero::getSingleton()->getIsCreateRole());
}

class ShellAccounts : public LoginMessages {
protected:
    // The shell member is complete before this body runs, so its virtual machine can be handed
    // over before a test calls the bridge.
    ShellAccounts() { engine::JniUtility::setJavaVM(shell.vm()); }

    test::JavaShell shell{"recording"};
    VLPay& bridge = *VLPay::getSingleton();
};

TEST_F(ShellAccounts, OnlyTheShellsSuccessChangesTheSavedLogin) {
    shell.answer("getAppName", "game_VLGW");
    login.luasaveUserLoginInfo("u", "a");
    // Each pass first checks what the previous answer did, and the line after the loop checks the
    // last. "too short" leaves "a" saved, and "0" lets "b" in.
    for (const char* answer : {"too short", "0"}) {
        EXPECT_EQ(readSavedLogins()->at(0).strPwd, "a");
        shell.answer("vlChangePassword", answer);
        login.chargePassword("a", "b");
    }
    EXPECT_EQ(readSavedLogins()->at(0).strPwd, "b");
    EXPECT_TRUE(server.hasHeardAll());

    login.luasaveResterData("v", "c", "c");
    login.getLoginInfo().cmpType = st_UserLoginInfo::kLoggedOut;
    // Success needs the code 0 and exactly one account name after it. "0" has no name, "0|v|x" has
    // a part too many and "1|v" has another code, so "u" stays. "0|v1" saves the "v" entered
    // before and keeps "v1" apart.
    for (const char* answer : {"0", "0|v|x", "1|v", "0|v1"}) {
        EXPECT_EQ(readSavedLogins()->at(0).strAccName, "u");
        shell.answer("vlQuickRegister", answer);
        bridge.QuickRegister();
    }
    EXPECT_EQ(readSavedLogins()->at(0).strAccName, "v");
    EXPECT_EQ(VLPay::m_strGWRegisterAccount, "v1");
    EXPECT_NE(login.getLoginInfo().cmpType, st_UserLoginInfo::kLoggedOut) << "the new account can log in";

    shell.answer("vlCheckBindAccount", "0");
    bridge.CheckBindAccount("w", "d");
    EXPECT_EQ(readSavedLogins()->at(0).strAccName, "w");
    EXPECT_TRUE(login.isSwitchingAccount());
}

TEST_F(ShellAccounts, ARoleNameWaitsForTheShellsVerdict) {
    shell.answer("getAppName", "game_R5WB");
    login.getCreateRoleInfo().name = "a";
    login.sendMsgToGameServer(OperationCreateRole);
    EXPECT_THAT(shell.takeCalls(), HasSubstr("vlChatVerify(a)"));
    // Verdict 1 sends nothing, yet the role isn't lost: a later 0 still sends it.
    bridge.ChatVerifyRet(1);
    EXPECT_TRUE(server.hasHeardAll());
    bridge.ChatVerifyRet(0);
    EXPECT_EQ(server.receive().getId(), 1001);
}

TEST_F(ShellAccounts, ARealNameLogsInWithItsOwnType) {
    shell.answer("getAppName", "g");
    shell.answer("getFeoBao", "7");
    shell.answer("getOpenUDID", "d");
    login.getLoginInfo() = {"u", "p", "s"};
    shell.answer("OnRequestRealName", "0");
    bridge.OnRequestRealName("name", "number");
    // bc02 is 700. The account, password and server follow, and further on the shell's answers
    // "g", "7" and "d".
    expectSent(1094, "bc02 0100 75 0100 70 0100 73 40060000 0100 67 01 0100 37 0100 64");
}

TEST_F(ShellAccounts, ALoginStateMayHaveLongWords) {
    // Only three words come back, so the index has nothing to be read from and keeps its 4. The
    // 5000 letters must arrive uncut.
    shell.answer("vlIsLogin", "1 " + string(5000, 'a') + " p");
    VLString account;
    VLString password;
    int serverIndex = 4;
    EXPECT_TRUE(bridge.IsLogin(account, password, serverIndex));
    EXPECT_EQ(account.length(), 5000);
    EXPECT_EQ(password, "p");
    EXPECT_EQ(serverIndex, 4);
}

TEST_F(ShellAccounts, TheKitMayWantAnOpeningEffect) {
    stage.folder().write(
        "common/ani/img/kaichang.pn",
        test::contentOf(string(test::buildFolder) + "/sample/resources/common/particle/petal.png"));
    const string description =
        stage.folder().write("common/ani/plist/kaichang.plist", "<plist><dict></dict></plist>");
    shell.answer("getSDKConfig", "1");
    enterGameScene();
    // Counting starts after the scene is shown, so only the page's own reads are seen.
    const test::FileReads reads;
    getCurentSceneNavigationController()->pushWindowController(LoginHomePage::newLoginHomePage());
    stage.wait(1);
    EXPECT_EQ(reads.counts()[description], 1);
}

TEST_F(ShellAccounts, TheLoginWaitNeedsNoFrames) {
    test::LoopbackPeer accounts;
    stage.folder().write("newSrv.ini", fmt::format("\"VorLanAddr\" = \"127.0.0.1\"\n\"VorLanPort\" = \"{}\"",
                                                   accounts.port()));
    LanguageTextParser::getSingleton()->reloadSrvCfg();
    login.setNetRecall();
    const string grant =
        bytesOf(test::messageFromHex(1052, "05000000 02000000 01000000 0000 00 00 0100 73 0000 0000 0000"));
    const string notice = bytesOf(test::messageFromHex(130, ""));
    const std::jthread accountServer([&] {
        // The notice goes out ahead of the grant, so the wait must not end at the first message
        // that arrives.
        if (accounts.accept() && accounts.receive(6).size() == 6) accounts.send(notice + grant);
    });
    // An earlier login has had a session, too.
    receive(1052, "01000000 02000000 01000000 0000 00 00 0100 73 0000 0000 0000");

    callShell({"com/vorlan/trqm/Recorder", "load"}, {(string(test::buildFolder) + "/libgame.so").c_str()});
    engine::resetTimeOfDay();  // The wait must really sleep: the server answers from a thread of its own.
    // Nothing steps the stage after this call, so the grant must have been handled by the time it
    // returns. Account 5 tells it from the earlier session's 1.
    ASSERT_TRUE(callShell({kPayClass, "CheckUCLoginGame"}, {"u", "p"}));
    EXPECT_EQ(login.getAccountId(), 5U);
    EXPECT_FALSE(login.isWaitingForPlatformLogin());
    EXPECT_THAT(shell.takeCalls(), HasSubstr("vlSetTalkMsg"));
}

}  // namespace
