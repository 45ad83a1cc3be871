/*
 * Checks the bridge from the library to its Java shell in both directions. A test calls VLPay or
 * one of the free functions, then reads from the recording shell which Java methods were called
 * with which arguments; shell.answer and shell.fail decide beforehand what a method returns or
 * that it throws. A second fixture runs the same bridge against a shell that lacks the methods.
 * The last tests need no Java: they look at the choice of a proxy, which depends on whether the
 * update server can be reached, and at the log.
 */
#include "Bridge/DeviceQueries.h"
#include "Bridge/DiagnosticLog.h"
#include "Bridge/InstallerRecord.h"
#include "Bridge/VLPay.h"
#include "Data/LanguageTextParser.h"
#include "ShellTest.h"
#include "support/LoopbackPeer.h"
#include "vlengine/VLDetectLog.h"

using engine::Color;
using engine::JniUtility;

namespace {

class ShellCalls : public ShellTest {
protected:
    VLPay& pay = *VLPay::getSingleton();
};

// Some calls are meant to leave no trace: a message without text, an address that is null, a
// platform method with a null argument or an unknown name. An empty text that does go out arrives
// as a single space, and statisticalInterface passes its two arguments in reverse order.
TEST_F(ShellCalls, ArriveWithTheirArguments) {
    pay.initSDK();
    pay.setUserLevel(12);
    pay.setScreenUnlock(true);
    pay.setStringToClipboard("");
    pay.setStringToClipboard(nullptr);
    pay.sendPhoneMessage("10086", "");
    pay.sendPhoneMessage("10086", "hi");
    pay.OpenUrl("https://example.org/");
    pay.OpenUrl(nullptr);
    pay.callPlatformMethodToLua("forgotpassword", "1", "1");
    pay.callPlatformMethodToLua("forgotpassword", "1", nullptr);
    pay.callPlatformMethodToLua("noSuchMethod", "1", "1");
    pay.reportException(6, "LuaError", "message", nullptr);
    pay.statisticalInterface(5, "");
    SetAndroidTalkMsg("said");
    EXPECT_EQ(shell.takeCalls(),
              "vlPayInit()\n"
              "setUserLevel(12)\n"
              "setScreenUnlock(1)\n"
              "setStringToClipboard( )\n"
              "sendPhoneMessage(10086, hi)\n"
              "vlOpenWebwiew(https://example.org/)\n"
              "forgotpassword(1, 1)\n"
              "postException(6, LuaError, message, null)\n"
              "statisticalInterface( , 5)\n"
              "vlSetTalkMsg(said)\n");
}

// A single space from Java stands for an empty text, but two spaces are a real answer and come
// back unchanged.
TEST_F(ShellCalls, GiveTheAnswersInTheirMeaning) {
    shell.answer("getUserCenterMenuMSG", " ");
    EXPECT_EQ(pay.getUserCenterMenuMSG(0), "");
    shell.answer("getUserCenterMenuMSG", "  ");
    EXPECT_EQ(pay.getUserCenterMenuMSG(0), "  ");
    shell.answer("vlLogBackColor", "10 20 30");
    EXPECT_EQ(pay.getLogBackColor(), (Color{10, 20, 30, 255}));
    shell.answer("vlGetWebData", "answer");
    EXPECT_EQ(pay.OpenUrl("a", "b", "c"), "answer");
    EXPECT_EQ(pay.OpenUrl(nullptr, "b", "c"), "");

    // The device's id is asked for until there is one.
    for (const char* id : {"null", "dev-1", "dev-2"}) {
        // "null" counts as no id, so the next call asks again and gets "dev-1". That one is kept,
        // which is why "dev-2" never shows up.
        shell.answer("getOpenUDID", id);
        pay.getOpenUDID();
    }
    EXPECT_EQ(pay.getOpenUDID(), "dev-1");
}

TEST_F(ShellCalls, SurviveAMethodThatThrows) {
    shell.answer("getSDKConfig", "7");
    EXPECT_EQ(pay.getSDKConfig(1), 7);
    shell.fail("getSDKConfig");
    // A throwing method gives the same -1 as a missing one. The isMobile call after it shows that
    // the exception was cleared, since JNI allows few calls while one is pending.
    EXPECT_EQ(pay.getSDKConfig(1), -1);
    EXPECT_EQ(pay.isMobile(), 0);

    // A script's error must not be lost with the report of it.
    shell.fail("postException");
    // The "%s" must reach the log as it stands, not be taken for a format.
    pay.reportException(6, "LuaError", "100%s", nullptr);
    EXPECT_EQ(VLEngine::VLDetectLog::getSingleton().recentEntries().back(),
              "reportException category=6 type=LuaError msg=100%s traceback= ");
}

TEST_F(ShellCalls, TextsKeepEveryCharacter) {
    const std::string text = "渡口 😀 \"";
    jstring inJava = JniUtility::toJava(text);
    // Java counts UTF-16 units: two for the Chinese characters, two for the emoji, which is a
    // surrogate pair, and three for the spaces and the quote.
    EXPECT_EQ(shell.env()->GetStringLength(inJava), 7);
    EXPECT_EQ(JniUtility::toText(inJava), text);
    EXPECT_EQ(JniUtility::toText(nullptr), "");
}

TEST_F(ShellCalls, TheInstallerIsDeletedAfterThreeTries) {
    // Drops the calls recorded so far, so that the answer is about this delApk alone.
    const auto isDeletedAtStart = [&] {
        shell.takeCalls();
        delApk();
        return shell.takeCalls() == "delApk()\n";
    };
    EXPECT_FALSE(isDeletedAtStart()) << "there is none yet";
    // The first two tries leave the installer in place, the third has it deleted at the next
    // start.
    for (const bool tooOften : {false, false, true}) {
        upDateApk();
        EXPECT_EQ(isDeletedAtStart(), tooOften);
    }
    // Another client's record: its version, then the tries.
    stage.folder().write("files/ver", std::string("\x3F\x06\0\0\x01\0\0\0", 8));
    EXPECT_TRUE(isDeletedAtStart());
    upDateApk();
    EXPECT_FALSE(isDeletedAtStart());
    // An empty record also leads to the deletion.
    stage.folder().write("files/ver", "");
    EXPECT_TRUE(isDeletedAtStart());
}

class ShellWithoutMethods : public ShellTest {
protected:
    ShellWithoutMethods() : ShellTest("empty") {}
};

// Each query falls back to a fixed value when its method is missing: -1, an empty text, black, no
// update, wifi present, no emulator, no space. The installer record is still written, as it is a
// file of the library's own.
TEST_F(ShellWithoutMethods, CostsNothingButTheAnswers) {
    VLPay& pay = *VLPay::getSingleton();
    pay.adExitGame();
    EXPECT_EQ(VLEngine::VLDetectLog::getSingleton().recentEntries().back(),
              "adExitGame function do not exists! ");
    EXPECT_EQ(pay.getSDKConfig(1), -1);
    EXPECT_EQ(pay.getDeviceModel(), "");
    EXPECT_EQ(pay.getLogBackColor(), (Color{0, 0, 0, 255}));
    EXPECT_FALSE(pay.IsNeedUpdateVersion());
    EXPECT_TRUE(checkWifi());
    EXPECT_FALSE(isEmulator());
    EXPECT_EQ(getAvailableSize(), 0);
    upDateApk();
    EXPECT_TRUE(std::filesystem::exists(stage.folder() / "files/ver"));
}

class WapProxy : public testing::Test {
protected:
    // The port goes under VorUpdateIP, the address under VorUpdateServerIP. The parser is purged
    // so that the next reader loads the new file instead of the texts it already has.
    void putUpdateServerAt(std::uint16_t serverPort) {
        stage.folder().write("common/newSrv.ini",
                             "\"VorUpdateServerIP\" = \"127.0.0.1\"\n\"VorUpdateIP\" = \"" +
                                 std::to_string(serverPort) +
                                 "\"\n\"WapProxy\" = \"gateway.carrier.example\"\n");
        LanguageTextParser::purgeSingleton();
    }

    test::Stage stage;
    test::LoopbackPeer server;
    // Arbitrary values that isCMWAP may overwrite; they show whether it did.
    VLEngine::VLString host = "a";
    std::uint16_t port = 1;
};

TEST_F(WapProxy, IsLeftAloneWhenTheUpdateServerAnswers) {
    putUpdateServerAt(server.port());
    EXPECT_FALSE(isCMWAP(host, port));
    EXPECT_EQ(host, "a");
    EXPECT_EQ(port, 1);
}

TEST_F(WapProxy, IsTakenForGoodWhenItDoesNot) {
    const test::ClosedPort closed;
    putUpdateServerAt(closed.number());
    EXPECT_TRUE(isCMWAP(host, port));
    EXPECT_EQ(host, "gateway.carrier.example");
    EXPECT_EQ(port, 80);
    // The server can be reached again, yet the earlier decision for the proxy stands.
    putUpdateServerAt(server.port());
    EXPECT_TRUE(isCMWAP(host, port));
}

TEST(DiagnosticLog, CutsLongLines) {
    // 1023 characters and a closing zero make 1024 bytes.
    vlLog("%s", std::string(2000, 'x').c_str());
    EXPECT_EQ(VLEngine::VLDetectLog::getSingleton().recentEntries().back().length(), 1023);
}

}  // namespace
