// Where the Java shell enters the library: Shell.java declares these functions.
#include "App/Entry.h"

#include "App/AppDelegate.h"
#include "Bridge/ShellCall.h"
#include "Data/LanguageTextParser.h"
#include "Update/PackageFiles.h"
#include "engine/Director.h"
#include "engine/JniUtility.h"
#include "engine/TextureCache.h"
#include "engine/View.h"
#include "vlengine/MemoryCache.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <cmath>
#include <memory>

using VLEngine::VLString;

namespace {

// This is null until the window has opened.
std::unique_ptr<AppDelegate> application;

int designHeight(int surfaceHeight) {
    constexpr int kLargeDisplay = 640;
    constexpr int kHighest = 800;
    if (surfaceHeight >= kLargeDisplay) return std::clamp(surfaceHeight / 2, kLargeDisplay, kHighest);
    for (const int height : {540, 480, 320})
        if (surfaceHeight >= height) return height;
    return 240;
}

VLString folderFromShell(const char* method) {
    return textFromShell({"com/vorlan/trqm/Shell", method}).value_or("");
}

// Loads all textures again after the graphics card has lost them.
void restoreSurface() {
    engine::director()->textures().reloadAll();
    s_need_to_reflash_map_texture = 1;
}

void startGame(int width, int height) {
    VLEngine::VLPath::setFolders(folderFromShell("resourceFolder"), folderFromShell("writableFolder"),
                                 folderFromShell("packagedFolder"));
    finishKilledUpdate(VLEngine::VLPath::getResourcePath().str());
    const char* title = languageText("gameTitle");
    auto view = engine::View::open(engine::ViewKind::Window, width, height, title);
    if (!view) return;
    const engine::Size design = designSize(width, height);
    view->create(design.width, design.height);
    engine::director()->setView(std::move(view));

    application = std::make_unique<AppDelegate>();
    application->run();
}

}  // namespace

engine::Size designSize(int surfaceWidth, int surfaceHeight) {
    const auto height = static_cast<float>(designHeight(surfaceHeight));
    const float aspect = static_cast<float>(surfaceWidth) / static_cast<float>(surfaceHeight);
    return {std::ceil(aspect * height), height};
}

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void* /*reserved*/) {
    engine::JniUtility::setJavaVM(vm);
    return JNI_VERSION_1_4;
}

JNIEXPORT void Java_com_vorlan_trqm_Shell_nativeInit(JNIEnv* /*env*/, jclass /*shell*/, jint width,
                                                     jint height) {
    if (engine::director()->view())
        restoreSurface();
    else
        startGame(width, height);
}

JNIEXPORT jboolean Java_com_vorlan_trqm_Shell_nativeFrame(JNIEnv* /*env*/, jclass /*shell*/) {
    return application && application->runFrame() ? JNI_TRUE : JNI_FALSE;
}

JNIEXPORT jint Java_com_vorlan_trqm_Shell_nativeFramesDrawn(JNIEnv* /*env*/, jclass /*shell*/) {
    return engine::director()->framesDrawn();
}

// Destroys the game in order. Without this call the process would end under running workers, and take the
// game apart in any order on another thread.
JNIEXPORT void Java_com_vorlan_trqm_Shell_nativeEnd(JNIEnv* /*env*/, jclass /*shell*/) {
    application.reset();
    engine::purgeDirector();
}

}  // extern "C"
