/*
 * Runs the game's start from AppDelegate through the logos to the update window, with a recording
 * Java shell beside it. Files and answers are put in place first, then start() runs the game, and
 * the stage's clock moves it on; shown() tells by tag which step the scene has reached. Later
 * tests replace or end the surface through the functions that Java calls, and send a script error
 * and a server message through the running game.
 */
#include "App/AppDelegate.h"
#include "Core/LuaData.h"
#include "Core/Sound.h"
#include "ShellTest.h"
#include "Update/UpdateScene.h"
#include "Update/UpdateWindowControllor.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "vlengine/MemoryCache.h"
#include "vlengine/VLMessageCenter.h"

#include <lua.hpp>

extern "C" {
void Java_com_vorlan_trqm_Shell_nativeInit(JNIEnv* env, jclass shell, jint width, jint height);
void Java_com_vorlan_trqm_Shell_nativeEnd(JNIEnv* env, jclass shell);
}

namespace {

class StartUp : public ShellTest {
protected:
    // What the scene shows, by tag.
    enum Shown { Nothing = 0, Window = 888, VersionLogo = 996, PlatformLogo = 997, FadingLogo = 998 };

    // Answers and files that the start depends on must be set before this. The short wait lets the
    // first frames pass.
    void start() {
        ASSERT_TRUE(game.run());
        stage.wait(0.1F);
    }

    // If several of these are in the scene at once, the first in the list counts, so a logo goes
    // before the window.
    Shown shown() const {
        VLEngine::VLNode* root = scene().getUINode();
        for (const Shown tag : {PlatformLogo, FadingLogo, VersionLogo, Window})
            if (root->getChildByTag(tag)) return tag;
        return Nothing;
    }

    // The cast to a reference throws if another kind of scene is running.
    static UpdateScene& scene() { return dynamic_cast<UpdateScene&>(*engine::director()->runningScene()); }

    AppDelegate game;
};

TEST_F(StartUp, TellsTheShellAndShowsTheLogos) {
    start();
    // Taken once, as taking the calls also empties the record.
    const std::string calls = shell.takeCalls();
    // Between the first two steps the distributor's kit starts.
    const auto at = [&](const char* part) { return calls.find(part); };
    EXPECT_LT(at("initStatistics"), at("vlStatistics(DeviceActive"));
    EXPECT_LT(at("vlStatistics(DeviceActive"), at(R"("type_id":"1")"));
    EXPECT_LT(at(R"("type_id":"1")"), at("vlPayInit()"));
    EXPECT_LT(at("vlPayInit()"), at(R"("type_id":"2")"));
    // A part that is missing has the largest possible position, so this last comparison fails when
    // the second step was never reported.
    EXPECT_LT(at(R"("type_id":"2")"), calls.size());

    EXPECT_EQ(shown(), PlatformLogo);
    stage.wait(2);
    EXPECT_EQ(shown(), VersionLogo);
    EXPECT_EQ(scene().getUpdateWnd(), nullptr);
    stage.wait(3);
    EXPECT_EQ(shown(), Window);
    EXPECT_NE(scene().getUpdateWnd(), nullptr);
}

TEST_F(StartUp, ALaterStartIsNoNewDeviceAndKeepsTheSoundSettings) {
    // This file marks a device that has been counted before.
    stage.folder().write("files/installed1966", "1");
    stage.folder().write("files/SoundIsOpenSet", std::string("\0\1\0", 3));  // not silent, music, no effects
    start();
    EXPECT_THAT(shell.takeCalls(), testing::Not(testing::HasSubstr("vlStatistics(DeviceActive")));
    EXPECT_FALSE(getEffectMusicEnable());
}

TEST_F(StartUp, ADistributorMayCountEveryStartAndSkipTheLogos) {
    // With this name the device is counted although the file says that it has been, and with an
    // icon that is no picture the window is there after the first 0.1 seconds.
    shell.answer("getAppName", "game_UBZ_DWKP");
    stage.folder().write("files/installed1966", "1");
    stage.folder().write("common/UIResource_HD/img/platformIcon.png", "no picture");
    start();
    EXPECT_THAT(shell.takeCalls(), testing::HasSubstr("vlStatistics(DeviceActive"));
    EXPECT_EQ(shown(), Window);
}

TEST_F(StartUp, ANewSurfaceOnlyBringsThePicturesBack) {
    start();
    const engine::Image before = stage.picture();
    // A weak pointer becomes empty when the scene is destroyed, so a new scene at the same address
    // could not pass for the old one.
    const engine::Weak<UpdateScene> first = &scene();
    shell.takeCalls();

    Java_com_vorlan_trqm_Shell_nativeInit(shell.env(), nullptr, 480, 320);
    stage.wait(0.1F);
    // The map's textures are marked for renewal; the scene, its picture and the shell's record
    // stay as they were.
    EXPECT_EQ(s_need_to_reflash_map_texture, 1);
    EXPECT_EQ(&scene(), first.get());
    EXPECT_EQ(shell.takeCalls(), "");
    EXPECT_TRUE(stage.picture().rgba == before.rgba);
}

TEST_F(StartUp, TheShellEndsTheGameBeforeItEndsItself) {
    start();
    // Music has to be playing, or its silence at the end would prove nothing.
    playBackgroundMusic("openWindow.mp3", true);
    const engine::Weak<UpdateScene> first = &scene();

    Java_com_vorlan_trqm_Shell_nativeEnd(shell.env(), nullptr);
    EXPECT_FALSE(first);
    EXPECT_FALSE(engine::scripts());
    EXPECT_FALSE(engine::Audio::audio().isBackgroundMusicPlaying());
}

TEST_F(StartUp, ADistributorsLogoFadesToBlack) {
    shell.answer("getAppName", "game_7HQRT");
    // Writing the empty file yields the path, which the white picture then overwrites.
    engine::Image{100, 100, std::vector<std::uint8_t>(100 * 100 * 4, 255)}.savePng(
        stage.folder().write("imgBK/new00134.pn", "").c_str());
    start();
    stage.wait(2);
    EXPECT_EQ(shown(), FadingLogo);
    const auto brightness = [&] { return stage.colorAt({480, 320}).r; };
    EXPECT_GT(brightness(), 200);
    stage.wait(1.2F);
    // The logo started near 255, so about 127 is halfway; after as long again it has given way to
    // the next logo.
    EXPECT_NEAR(brightness(), 127, 15);
    stage.wait(1.2F);
    EXPECT_EQ(shown(), VersionLogo);
}

TEST_F(StartUp, ScriptErrorsAndUnhandledMessagesFindTheirWay) {
    start();
    shell.takeCalls();
    engine::scripts()->runText("error('broken')");
    EXPECT_THAT(shell.takeCalls(),
                testing::StartsWith("postException(6, LuaError, [string \"text\"]:1: broken"));

    engine::scripts()->runText(R"(
        LuaData:getSingleton():luaSetSelectorOnRecvData(function()
            received = LuaData:getSingleton():getDataTransStream():readInt()
        end, LuaData_NULL))");
    // No handler in the library takes this message here, so the script's function gets it, and
    // reads the number from the shared stream. The wait gives the game a frame to deliver it.
    VLEngine::VLMessageCenter::getSingleton()->receive(VLEngine::VLDataTransStream(1303).writeInt(42));
    stage.wait(0.1F);
    lua_State* state = engine::scripts()->luaState();
    lua_getglobal(state, "received");
    EXPECT_EQ(lua_tointeger(state, -1), 42);
    lua_pop(state, 1);
}

}  // namespace
