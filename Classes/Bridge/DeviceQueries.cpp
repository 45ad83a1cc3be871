/*
 * Answers questions about the device and the build by calling static Java methods, and puts a
 * default in place of a failed call. Some answers are kept in function-local statics for the life
 * of the process. The network test instead tries to connect to a server named in the update
 * settings.
 */
#include "Bridge/DeviceQueries.h"

#include "Bridge/ShellCall.h"
#include "Data/LanguageTextParser.h"
#include "engine/Log.h"
#include "vlengine/VLDataTransThread.h"

using VLEngine::VLString;

namespace {

// Asks until there is an answer, then keeps it.
const VLString& keepAnswer(VLString& kept, const ShellMethod& method) {
    // An empty answer counts as none, so a failed call is repeated the next time.
    if (kept.isEmpty()) kept = textFromShell(method).value_or("");
    return kept;
}

bool reachesUpdateServer() {
    constexpr int kMilliseconds = 10000;
    const auto* settings = LanguageTextParser::getSingleton();
    // The settings hold the port as text, so it is parsed before it is narrowed to 16 bits.
    const int port = VLString(settings->valueOfKeyForUpdate("VorUpdateIP")).toInt();
    return VLEngine::VLDataTransThread::testConnection(settings->valueOfKeyForUpdate("VorUpdateServerIP"),
                                                       static_cast<std::uint16_t>(port), kMilliseconds);
}

}  // namespace

VLString getAndroidMac() {
    static VLString address;
    return keepAnswer(address, {kDeviceClass, "getMac", "jni:getMac"});
}

VLString VlGetAppName() {
    static VLString name;
    return keepAnswer(name, {kDeviceClass, "getAppName", "jni:getAppName"});
}

VLString getAndroidAppFenBao(int index) {
    const VLString name =
        textFromShell({kInstallerClass, "getFeoBao", "jni:getFeoBao"}, {index}).value_or("");
    engine::log("feobao return:%s", name.c_str());
    return name;
}

int getAndroidAppFenBaoId() {
    // Unlike the texts above, the first result is final: if that call fails, the id stays 0.
    static const int id = numberFromShell({kInstallerClass, "getFeoBaoID", "jni:getFeoBaoID"}).value_or(0);
    return id;
}

int getAvailableSize() {
    return numberFromShell({kInstallerClass, "getAvailableSize", "jni:getAvailableSize"}).value_or(0);
}

bool isEmulator() {
    return numberFromShell({kDeviceClass, "isEmulator"}).value_or(0) != 0;
}

bool checkWifi() {
    return numberFromShell({kDeviceClass, "checkWifi"}).value_or(1) != 0;
}

bool isCMWAP(VLString& host, std::uint16_t& port) {
    constexpr std::uint16_t kWebPort = 80;
    // The test runs during the first call, so the update settings must be loaded by then. A later
    // change of network goes unnoticed. Host and port are left untouched when no proxy is needed.
    static const bool needsProxy = !reachesUpdateServer();
    if (!needsProxy) return false;
    host = LanguageTextParser::getSingleton()->valueOfKeyForUpdate("WapProxy");
    port = kWebPort;
    return true;
}

void SetAndroidTalkMsg(const char* text) {
    if (text) callShell({kPayClass, "vlSetTalkMsg"}, {text});
}
