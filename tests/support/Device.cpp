/*
 * Runs the game in the test's own process, with a JVM in the part of the phone's shell. The
 * constructor hooks into the engine's log and text drawing, hands the settings over as Java system
 * properties, loads the library and starts the application. From then on runFrame() moves
 * everything forward. The text listener fills texts_, from which the queries about shown texts
 * answer.
 */
#include "support/Device.h"

#include "Update/PackageFiles.h"
#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/JniUtility.h"
#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Text.h"
#include "support/BuildPaths.h"
#include "support/JavaShell.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

namespace test {

using engine::director;

namespace {

// The static shell starts its JVM at the first call and then serves every later Device of the
// process. The engine is given the VM on each call, not just on the first.
JNIEnv* java() {
    static const JavaShell shell("desktop");
    engine::JniUtility::setJavaVM(shell.vm());
    return shell.env();
}

void checkJava() {
    if (!java()->ExceptionCheck()) return;
    java()->ExceptionDescribe();
    std::abort();
}

void callShellClass(const char* method) {
    JNIEnv* env = java();
    jclass shell = env->FindClass("com/vorlan/trqm/Shell");
    env->CallStaticVoidMethod(shell, env->GetStaticMethodID(shell, method, "()V"));
    checkJava();
    // This thread does not return to Java, which would free local references by itself. runFrame()
    // comes here every frame, so they would pile up.
    env->DeleteLocalRef(shell);
}

// The JVM outlives a game in the tests, while a real shell starts anew with it.
void forgetShellAccount() {
    JNIEnv* env = java();
    // Room for two local references, the class and the empty string; popping the frame frees both.
    env->PushLocalFrame(2);
    jclass kit = env->FindClass("com/vorlan/trqm/vlpay");
    env->SetStaticObjectField(kit, env->GetStaticFieldID(kit, "lastAccount", "Ljava/lang/String;"),
                              env->NewStringUTF(""));
    checkJava();
    env->PopLocalFrame(nullptr);
}

}  // namespace

void setJavaProperty(const char* name, const std::string& value) {
    JNIEnv* env = java();
    // Four local references: the class, the two strings and the property's old value, which the
    // call returns.
    env->PushLocalFrame(4);
    jclass system = env->FindClass("java/lang/System");
    jmethodID set = env->GetStaticMethodID(system, "setProperty",
                                           "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;");
    env->CallStaticObjectMethod(system, set, env->NewStringUTF(name), env->NewStringUTF(value.c_str()));
    checkJava();
    env->PopLocalFrame(nullptr);
}

Device::Device(const Settings& settings) : stage_(settings.size, settings.folder) {
    current_ = this;
    std::srand(1);
    engine::setLogSink([this](std::string_view line) { log_.append(line) += '\n'; });
    // The listener captures nothing and finds its Device through current_, which is therefore set
    // beforehand.
    engine::setTextDrawListener([](const engine::Text& text, const engine::Rect& place) {
        current_->noteText(&text, text.utf8(), place);
    });
    director()->renderer().setFillsPixels(false);

    // On a desktop, the shell would open its dialogue for accounts.
    setJavaProperty("java.awt.headless", "true");
    // The properties have to be in place before the shell loads the library and the application
    // runs.
    setJavaProperty("game.library", std::string(buildFolder) + "/libgame.so");
    setJavaProperty("game.account", settings.account);
    setJavaProperty("game.name", settings.buildName);
    setJavaProperty("game.writable", settings.folder + "/files");
    callShellClass("loadLibrary");
    forgetShellAccount();
    finishKilledUpdate(settings.folder);
    application_.run();
}

Device::~Device() {
    // The game goes first, while log and texts still have a living Device to arrive at. Only then
    // are the hooks taken out, as they would point to a destroyed object.
    engine::purgeDirector();
    engine::setTextDrawListener(nullptr);
    engine::setLogSink(nullptr);
    current_ = nullptr;
}

void Device::runFrame() {
    // Waiting makes the results of background work arrive in the same frame in every run.
    if (waitsForWorkers_) engine::finishAsyncWork();
    // Without animation the texts of the last frame stay, so queries still find them.
    if (director()->isAnimating()) texts_.clear();
    // A stretched length counts for one frame; the exchange puts it back to 1.
    stage_.nextFrame(std::exchange(nextFrameLength_, 1));
    // Ends what drawNextFrame() switched on, so pixels are filled for a single frame.
    director()->renderer().setFillsPixels(false);
    callShellClass("runTasks");
}

void Device::drawNextFrame() {
    director()->renderer().setFillsPixels(true);
}

// A text arrives in pieces when it is laid out by character or has a shadow.
void Device::noteText(const void* source, const std::string& text, const engine::Rect& place) {
    if (!place.intersects({{}, director()->windowSize()})) return;
    if (texts_.empty() || texts_.back().source != source)
        texts_.push_back({source, text, place});
    else if (place.top() > texts_.back().place.bottom() + 1)  // only its first row is sure to be under a tap
        texts_.back().place = texts_.back().place.united(place);
}

std::string Device::shownTexts() const {
    std::string lines;
    for (const ShownText& shown : texts_) lines.append(shown.text) += '\n';
    return lines;
}

std::vector<engine::Rect> Device::placesOfTexts() const {
    std::vector<engine::Rect> places;
    for (const ShownText& shown : texts_) places.push_back(shown.place);
    return places;
}

std::optional<engine::Point> Device::placeOfText(std::string_view text) const {
    // Later texts are drawn over earlier ones, so the search runs backwards. An exact match wins
    // over one that merely contains the text: "OK" finds the text "OK" even when "OK?" lies above
    // it.
    const auto fromTop = texts_ | std::views::reverse;
    auto found = std::ranges::find(fromTop, text, &ShownText::text);
    if (found == fromTop.end())
        found = std::ranges::find_if(
            fromTop, [&](const ShownText& shown) { return shown.text.find(text) != text.npos; });
    if (found == fromTop.end()) return std::nullopt;
    return found->place.origin + found->place.size.middle();
}

}  // namespace test
