/*
 * Turns requests of the game into calls of static Java methods. callShell serves those that need
 * no answer, numberFromShell and textFromShell those that do, and value_or puts a neutral value in
 * place of an answer that doesn't come. Little is kept between calls: only the device's id is
 * remembered here. The last three methods lead the other way, from the account calls into the
 * program's own login functions.
 */
#include "Bridge/VLPay.h"

#include "Bridge/ShellCall.h"
#include "Core/Upcalls.h"
#include "engine/Log.h"

#include <fmt/format.h>

#include <cstdio>

using VLEngine::VLString;

namespace {

bool isEmpty(const char* text) {
    return !text || *text == '\0';
}

}  // namespace

void VLPay::initSDK() {
    callShell({kPayClass, "vlPayInit"});
}

void VLPay::initSDKNew() {
    callShell({kPayClass, "vlInitSDKNew"});
}

int VLPay::getSDKConfig(int key) {
    return numberFromShell({kPayClass, "getSDKConfig", "getSDKConfig"}, {key}).value_or(-1);
}

void VLPay::SetUCsid(const char* session) {
    if (session) callShell({kPayClass, "vlSetExpandData"}, {session});
}

void VLPay::SetSDKID(const char* id) {
    if (id) callShell({kPayClass, "vlSetSDKID"}, {id});
}

void VLPay::setUserLevel(int level) {
    callShell({kPayClass, "setUserLevel", "setUserLevel"}, {level});
}

VLString VLPay::getUserCenterMenuMSG(int index) {
    const VLString entry =
        textFromShell({kPayClass, "getUserCenterMenuMSG", "getUserCenterMenuMSG"}, {index}).value_or("");
    return entry == " " ? "" : entry;
}

void VLPay::vlClickUserCenter(int index) {
    callShell({kPayClass, "vlClickUserCenter", "vlClickUserCenter"}, {index});
}

void VLPay::adExitGame() {
    callShell({kPayClass, "adExitGame", "adExitGame"});
}

bool VLPay::IsNeedUpdateVersion() {
    // A shell without this method counts as one that needs no update.
    return numberFromShell({kPayClass, "IsNeedUpdateVersion"}).value_or(0) != 0;
}

void VLPay::VlAppVersionUpdate() {
    callShell({kPayClass, "VlAppVersionUpdate"});
}

void VLPay::playVideo() {
    callShell({kPayClass, "VlPlayVideo"});
}

void VLPay::reportException(int category, const char* type, const char* message, const char* traceback) {
    // Formatting a null C string throws in fmt, so the log line shows empty texts instead. The
    // shell still gets the nulls as they came.
    const auto shown = [](const char* text) { return text ? text : ""; };
    const std::string details = fmt::format(" category={} type={} msg={} traceback={} ", category,
                                            shown(type), shown(message), shown(traceback));
    // The details stand in for the found text, so they reach the log only when the method is
    // there. The method descriptor just points to them, so the string must outlive the call.
    callShell({kCrashClass, "postException", "reportException", details.c_str()},
              {category, type, message, traceback});
}

int VLPay::isMobile() {
    return numberFromShell({kPayClass, "isMobile", "isMobile"}).value_or(0);
}

VLString VLPay::getDeviceModel() {
    return textFromShell({kPayClass, "getDeviceModel", "jni:getDeviceModel"}).value_or("");
}

const VLString& VLPay::getOpenUDID() {
    static VLString id;
    // Asks again on each call until a usable id has come, then answers from the static. If the
    // shell gives nothing, value_or keeps what was there. Callers hold a reference to this one
    // string, so a later call can change what they see.
    if (id.isEmpty() || id == "null")
        id = textFromShell({kDeviceClass, "getOpenUDID", "jni:getOpenUDID"}).value_or(id);
    return id;
}

void VLPay::setScreenUnlock(bool on) {
    callShell({kPayClass, "setScreenUnlock", "setScreenUnlock"}, {on ? 1 : 0});
}

void VLPay::setOfflinePromptMSG(const char* text) {
    callShell({kPayClass, "setOfflinePromptMSG", "setOfflinePromptMSG"}, {text});
}

void VLPay::setStringToClipboard(const char* text) {
    // Null leaves the clipboard alone, while an empty text goes as a single space.
    if (text)
        callShell({kPayClass, "setStringToClipboard", "setStringToClipboard"}, {isEmpty(text) ? " " : text});
}

void VLPay::sendPhoneMessage(const char* number, const char* text) {
    if (!isEmpty(number) && !isEmpty(text))
        callShell({kPayClass, "sendPhoneMessage", "sendPhoneMessage"}, {number, text});
}

engine::Color VLPay::getLogBackColor() {
    const auto answer = textFromShell({kPayClass, "vlLogBackColor"});
    if (!answer) engine::log("vlLogBackColor not found!");
    // sscanf stops at the first thing that isn't a number, and the remaining parts keep these
    // values: "10 20" gives 10, 20, 0 and 255. No answer gives opaque black.
    int red = 0;
    int green = 0;
    int blue = 0;
    int alpha = 255;
    std::sscanf(answer.value_or("").c_str(), "%d %d %d %d", &red, &green, &blue, &alpha);
    // Keeps the lowest eight bits without clamping: 300 becomes 44 and -1 becomes 255.
    const auto low = [](int number) { return static_cast<std::uint8_t>(number); };
    return {low(red), low(green), low(blue), low(alpha)};
}

void VLPay::OpenUrl(const char* url) {
    if (url) callShell({kWebClass, "vlOpenWebwiew"}, {url});
}

VLString VLPay::OpenUrl(const char* first, const char* second, const char* third) {
    if (!first) return "";
    return textFromShell({kWebClass, "vlGetWebData"}, {first, second, third}).value_or("");
}

// The name travels as an argument to one fixed Java method, which answers with a text. In
// callPlatformMethodToLua the name is itself the Java method to call, and no answer comes back.
VLString VLPay::callPlatformMethod(const char* name, const char* argument) {
    return textFromShell({kPayClass, "callPlatformMethod", "callPlatformMethod", " function exists! "},
                         {name, argument})
        .value_or("");
}

void VLPay::callPlatformMethodToLua(const char* method, const char* first, const char* second) {
    if (method && first && second)
        callShell({kPayClass, method, "callPlatformMethodToLua", " function exists! "}, {first, second});
}

void VLPay::logout() {
    showLoginScene();
}

void VLPay::EnterGame(const char* account, const char* password, int serverIndex) {
    logInWithAccount(account, password, serverIndex);
}

void VLPay::RequestSwitchServerList(const char* account, const char* password, int serverIndex) {
    requestServerListForAccount(account, password, serverIndex);
}
