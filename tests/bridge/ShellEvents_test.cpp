/*
 * Checks the calls that come from Java into the library. The first test compares the native
 * methods declared in the shell's sources with the functions that the program exports; the others
 * call two of those functions directly, as the JVM would, and look at what reaches the game server
 * or a script.
 */
#include "VLBaseScene.h"
#include "engine/JniUtility.h"
#include "support/BuildPaths.h"
#include "support/GameServer.h"
#include "support/JavaShell.h"
#include "support/ScriptTest.h"
#include "support/Stage.h"

#include <dlfcn.h>

#include <filesystem>
#include <fstream>

extern "C" {
// The JVM finds these by name, hence the C linkage.
jint Java_com_vorlan_trqm_vlpay_vlOfflinePrompt(JNIEnv* env, jclass type);
void Java_com_vorlan_trqm_vlWebwiew_OpenUrlCall(JNIEnv* env, jclass type, jstring function, jstring data);
}

namespace {

// Java ends the game when the shell calls a function that the library doesn't have.
TEST(ShellEvents, HaveAFunctionEach) {
    const auto folder = std::filesystem::path(test::sourceFolder) / "platform/shell/desktop/com/vorlan/trqm";
    int declared = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        std::ifstream source(file.path());
        for (std::string line; std::getline(source, line);) {
            if (line.find(" native ") == std::string::npos) continue;
            // The name is what stands between the last space before the bracket and the bracket:
            // "static native int vlOfflinePrompt();" in vlpay.java gives
            // Java_com_vorlan_trqm_vlpay_vlOfflinePrompt.
            const std::size_t end = line.find('(');
            const std::size_t start = line.rfind(' ', end) + 1;
            const std::string function =
                "Java_com_vorlan_trqm_" + file.path().stem().string() + "_" + line.substr(start, end - start);
            EXPECT_TRUE(dlsym(RTLD_DEFAULT, function.c_str())) << function;
            ++declared;
        }
    }
    // Without this the test would pass if no declaration were found.
    EXPECT_GT(declared, 0);
}

TEST(ShellEvents, TheServerHearsOfAPlayerWhoIsOffline) {
    test::Stage stage;
    const test::GameServer server;
    for (const bool isInGame : {false, true}) {
        auto* scene = VLEngine::VLBaseScene::scene();
        // Tag 2 marks a scene of the running game here, 1000 one outside it.
        scene->setTag(isInGame ? 2 : 1000);
        stage.show(scene);
        EXPECT_EQ(Java_com_vorlan_trqm_vlpay_vlOfflinePrompt(nullptr, nullptr), isInGame);
    }
    // One notice for two prompts: the prompt outside the game comes first, so a message sent for
    // it would be the one received here or be left over at the end.
    VLEngine::VLDataTransStream notice = server.receive();
    EXPECT_EQ(notice.getId(), 1006);
    EXPECT_EQ(notice.readShort(), 116);
    EXPECT_FALSE(notice.hasMore());
    EXPECT_TRUE(server.hasHeardAll());
}

using WebPages = test::ScriptTest;

TEST_F(WebPages, HandDataToScripts) {
    const test::JavaShell shell("recording");
    engine::JniUtility::setJavaVM(shell.vm());
    run("function onPage() data = VLPay:getSingleton():GetURLCallBackData() end");
    // The event passes just the function's name to the script; the script fetches the data itself
    // through VLPay.
    Java_com_vorlan_trqm_vlWebwiew_OpenUrlCall(shell.env(), nullptr, engine::JniUtility::toJava("onPage"),
                                               engine::JniUtility::toJava("渡口"));
    run("assert(data == '渡口')");
}

}  // namespace
