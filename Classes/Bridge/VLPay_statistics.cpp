/*
 * Turns events into flat JSON objects and sends them through two shell methods, one for each
 * statistics service. Callers give either finished JSON or a map, which toJson writes out; both
 * ways end in send. The values are VLStrings, so numbers arrive in quotes too. vlInitStatistics
 * fills deviceKey_, which each start step carries as its marksign, so steps sent earlier can't be
 * joined to the later ones. statisticalInterface stands apart: it passes a bare code and text,
 * without JSON.
 */
#include "Bridge/DeviceQueries.h"
#include "Bridge/ShellCall.h"
#include "Bridge/VLPay.h"
#include "Core/AppInfo.h"
#include "Core/DeviceId.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/HeroRecords.h"
#include "engine/Clock.h"
#include "engine/Log.h"

#include <fmt/format.h>

using VLEngine::VLString;

namespace {

constexpr ShellMethod kGameService{kPayClass, "vlStatistics", "vlStatistics", "! "};
constexpr ShellMethod kSdkService{kPayClass, "vlSDKStatistics", "vlSDKStatistics", "! "};
constexpr const char* kEvents = "DeviceActive,RegisterProcess,Login,Register";

std::string quoted(std::string_view text) {
    std::string json = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\\')
            json += {'\\', c};
        else if (static_cast<unsigned char>(c) < 0x20)
            json += fmt::format("\\u{:04x}", static_cast<int>(c));
        else
            json += c;
    }
    return json + '"';
}

std::string entry(std::string_view key, std::string_view value) {
    return quoted(key) + ":" + quoted(value);
}

// The map sorts its keys, so the order in the braces of a caller doesn't matter. A level of 5 and
// a mac of "x" give {"lev":"5","mac":"x"}, and an empty map gives {}.
std::string toJson(const VLPay::Values& values) {
    std::string json;
    for (const auto& [key, value] : values) json += (json.empty() ? "" : ",") + entry(key, value);
    return "{" + json + "}";
}

void send(const ShellMethod& service, const char* event, const char* json, bool flag) {
    callShell(service, {event, json, flag ? 1 : 0});
}

}  // namespace

void VLPay::vlInitStatistics() {
    // The seconds tell one start of the same device from the next. A second call makes a new key,
    // so calling this again would split the steps of a single start.
    deviceKey_ = getMac() + VLString(engine::currentSeconds());
    const auto* settings = LanguageTextParser::getSingleton();
    const char* address = settings->valueOfKeyForUpdate("StatisticsUrl");
    // The shell's method takes two addresses, and both get the same setting.
    callShell({kPayClass, "initStatistics", "vlInitStatistics", "! "},
              {settings->valueOfKeyForUpdate("StatisticsAppId"),
               settings->valueOfKeyForUpdate("StatisticsAppKey"), address, address, kEvents});
}

void VLPay::statisticalInterface(int code, const char* text) {
    if (!text) return;
    // An empty text goes as a space. The shell's method takes the text first and the code second,
    // the reverse of the order here. The order matters, because the argument types pick the Java
    // method.
    const bool sent = callShell({kPayClass, "statisticalInterface"}, {*text ? text : " ", code});
    engine::log("statisticalInterface function%s! ", sent ? "exists" : " do not exists");
}

// The JSON goes out unchecked, so the caller must have escaped its texts. The overload with a map
// does that itself.
void VLPay::vlStatistics(const char* event, const char* json) {
    send(kGameService, event, json, false);
}

void VLPay::vlStatistics(const char* event, const Values& values, bool flag) {
    // The temporary string lives until send has returned, which is as long as its pointer is
    // needed.
    send(kGameService, event, toJson(values).c_str(), flag);
}

void VLPay::vlSDKStatistics(const char* event, const char* json) {
    send(kSdkService, event, json, false);
}

void VLPay::vlSDKStatistics(const char* event, const Values& values, bool flag) {
    send(kSdkService, event, toJson(values).c_str(), flag);
}

void VLPay::vlWebMsgStatistics(const char* text) {
    if (!text) return;
    engine::log("===webMsg:%s", text);
    // entry escapes the page's text, so quotes or line breaks in it can't end the JSON string
    // early.
    const std::string json = "{" + entry("info", text) + ", " + entry("mac", getMac()) + "}";
    vlStatistics("clientlog", json.c_str());
}

void VLPay::StartStatisticsDeviceActive() {
    vlStatistics("DeviceActive", {{"mac", getMac()},
                                  {"client_type", getDeviceModel()},
                                  {"serverid", "0"},
                                  {"channel", getAndroidAppFenBaoId()},
                                  {"client_version", kClientVersion}});
}

void VLPay::StartStatisticsRegister() {
    // An account that the shell has just registered has no id yet.
    const unsigned id = getAccountID();
    // An id of 7 is sent as "7". With an id of 0, the name of the registered account goes instead;
    // if there is no such name either, "0" is sent.
    const bool isKnown = id != 0 || m_strGWRegisterAccount.isEmpty();
    vlStatistics("Register", {{"mac", getMac()},
                              {"client_type", getDeviceModel()},
                              {"accountid", isKnown ? VLString(id) : m_strGWRegisterAccount},
                              {"channel", getAndroidAppFenBaoId()},
                              {"client_version", kClientVersion}});
}

// The channel comes from getFenBaoID here, while the other events with a channel take
// getAndroidAppFenBaoId.
void VLPay::StartStatisticsStartProcess(int step, const char* reason) {
    vlStatistics("StartProcess", {{"mac", getMac()},
                                  {"client_type", getDeviceModel()},
                                  {"type_id", step},
                                  {"channel", getFenBaoID()},
                                  {"client_version", kClientVersion},
                                  {"marksign", deviceKey_},
                                  {"reason", reason}});
}

void VLPay::StartStatisticsLogin() {
    const __SRV_USER_INFO__* hero = heroInfo();
    // The fields below are read through this pointer, so without a hero the event is dropped, not
    // put off.
    if (!hero) return;
    vlStatistics("Login", {{"mac", getMac()},
                           {"client_type", getDeviceModel()},
                           {"accountid", getAccountID()},
                           {"serverid", hero->serverID},
                           {"channel", getAndroidAppFenBaoId()},
                           {"viplev", hero->ucVipLevel},
                           {"lev", hero->ucLevel},
                           {"username", hero->strName},
                           {"userid", hero->nID},
                           {"client_version", kClientVersion}});
}

void VLPay::StartStatisticsCreateRole() {
    const __SRV_USER_INFO__* hero = heroInfo();
    if (!hero) return;
    vlStatistics("CreateRole", {{"mac", getMac()},
                                {"serverid", hero->serverID},
                                {"role_create_time", engine::currentSeconds()},
                                {"channel", getAndroidAppFenBaoId()},
                                {"username", hero->strName},
                                {"userid", hero->nID},
                                {"accountid", getAccountID()}});
}

// The keys differ in spelling from those of the game's service: serverId here, serverid there.
// JSON keys are case-sensitive, so the two sets can't be exchanged.
void VLPay::reportHeroToSdk(const char* event) {
    const __SRV_USER_INFO__* hero = heroInfo();
    if (!hero) return;
    vlSDKStatistics(event, {{"mac", getMac()},
                            {"serverId", hero->serverID},
                            {"serverName", loginServerName()},
                            {"userName", hero->strName},
                            {"userId", hero->nID},
                            {"userLevel", hero->ucLevel},
                            {"role_create_time", engine::currentSeconds()},
                            {"vipLevel", hero->ucVipLevel},
                            {"emoney", hero->dwEMoney},
                            {"money", hero->dwMoney},
                            {"accountId", getAccountID()}});
}
