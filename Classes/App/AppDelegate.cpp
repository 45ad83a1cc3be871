/*
 * Takes the game from launch to its first scene, and quiets and wakes it around the background.
 * The launch sets up the animation cache, the paths and the fallback for messages, then the
 * scripts, then the shell's services and some singletons, and ends by handing the update scene to
 * the director. If the scripts can't start, it returns false before the shell's services or a
 * scene have begun. Both background handlers act on the director, the sound and NewBattleMessage.
 */
#include "App/AppDelegate.h"

#include "App/CrashLuaAgent.h"
#include "Battle/Damage/ReinforcementsMessage.h"
#include "Battle/State/NewBattleMessage.h"
#include "Bridge/InstallerRecord.h"
#include "Bridge/VLPay.h"
#include "Chat/ChatProcessor.h"
#include "Core/AppInfo.h"
#include "Core/LuaData.h"
#include "Core/SceneFunctions.h"
#include "Core/Sound.h"
#include "Core/Upcalls.h"
#include "Protocol/MapSet.h"
#include "Scenes/Login/NetException.h"
#include "Scenes/MapFunctions.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateScene.h"
#include "VLAnimationHelp.h"
#include "engine/Audio.h"
#include "engine/Device.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/LuaEngine.h"
#include "vlengine/MemoryCache.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

// This is declared by hand, since no area may include ScriptBinding/.
extern "C" int tolua_scriptexport_open(lua_State* state);

namespace {

// 20 << 20 is 20 * 1,048,576 = 20,971,520, which is 20 MB in bytes.
constexpr std::size_t kMemoryForAnimations = 20 << 20;
constexpr float kFrameSeconds = 1.0F / 60;
// The limit itself still counts as small: 349 does, 350 does not.
constexpr int kSmallMemoryMB = 349;

// Gives the platform layer the folder and the callback that only the game knows.
void setUpPlatform() {
    VLPath::setPackageFolder("ui", "common/ui");
    // Several requests leave their replies to the scripts.
    VLMessageCenter::getSingleton()->setFallback(
        [](VLDataTransStream& message) { LuaData::getSingleton()->offer(message); });
}

// The error function is set by name, so that name must match the one CrashLuaAgent registers. The
// engine is moved away last, because the local pointer is empty after that.
bool startScripts() {
    auto scripts = engine::LuaEngine::create();
    if (!scripts) return false;
    tolua_scriptexport_open(scripts->luaState());
    CrashLuaAgent::registerLuaExceptionHandler(scripts->luaState());
    scripts->setErrorFunction("crashReportLuaException");
    engine::setScripts(std::move(scripts));
    return true;
}

void startShellServices() {
    VLPay* shell = VLPay::getSingleton();
    shell->vlInitStatistics();
    // The activation is reported only on a first install or in a build with this tag, while the
    // numbered steps around initSDK() are reported at each launch.
    if (UpdateProcessor::isFirstTimeInstall() || hasBuildTag("_UBZ")) shell->StartStatisticsDeviceActive();
    shell->StartStatisticsStartProcess(1, "");
    shell->initSDK();
    shell->StartStatisticsStartProcess(2, "");
}

}  // namespace

bool AppDelegate::applicationDidFinishLaunching() {
    MemoryCache::initCacheSize(kMemoryForAnimations);
    setUpPlatform();
    delApk();
    engine::director()->setFrameInterval(kFrameSeconds);
    if (!startScripts()) {
        engine::log("no memory for the scripts, without which there is no game");
        return false;
    }
    startShellServices();

    NewBattleMessage::getSingleton()->setSmallMemory(engine::physicalMemoryMB() <= kSmallMemoryMB);
    ReinforcementsMessage::Init();
    // The call is made only to create the processor, which registers its message handlers then.
    ChatProcessor::getSingleton();
    reloadAniConfig();
    engine::director()->startScene(UpdateScene::scene());
    return true;
}

// The battle's flag is set before its message goes out, and both come before the director stops.
void AppDelegate::applicationDidEnterBackground() {
    NetException::getSingleton()->setDidEnnterBkg(true);
    VLAnimationFactory::getSingleton()->forceRemoveUnusedAnimation();
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    battle->setIsEnterBackground(true);
    battle->sendEnterBackgroundMsg();
    engine::director()->stopAnimation();
    engine::Audio::audio().pauseBackgroundMusic();
    engine::Audio::audio().pauseAllEffects();
}

void AppDelegate::applicationWillEnterForeground() {
    engine::director()->startAnimation();
    playLastBackgroudMusc();

    // The message needs a running game, a map that is not a town, and a map layer that exists.
    if (isInGame() && !isOn(kTownMaps) && getMapLayer())
        NewBattleMessage::getSingleton()->sendChangeAiMessage();
}

// When config.ini is not found, the factory gets null instead of a path.
void reloadAniConfig() {
    const VLString name = VLAnimationHelp::uiResourceFolder() + "config.ini";
    const VLString* path = VLPath::getResourceFile(nullptr, name.c_str());
    VLAnimationFactory::getSingleton()->setConfigFile(path ? path->c_str() : nullptr);
}
