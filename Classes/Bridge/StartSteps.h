#pragma once

#include "Bridge/VLPay.h"

#include <set>

// What the statistics hear of the way from the start into the game.

enum class StartStep {
    UpdateBegins = 3,
    UpdateConnecting = 4,
    HttpRequestFailed = 5,
    UpdateConnectionFailed = 6,
    UpdateGivenUp = 7,
    UpdateConnected = 9,
    UpdateRequested = 10,
    NewClientOffered = 11,
    ResourcesOffered = 12,
    PackagesOffered = 13,
    DownloadRequested = 14,
    DownloadBegan = 15,
    DownloadFailed = 16,
    DownloadCompleted = 17,
    UnpackingBegan = 18,
    UnpackingFailed = 19,
    UnpackingCompleted = 20,
    UpdateEnding = 21,
    InstallerHandedOver = 22,
    GameInitialized = 23,
    HomePageShown = 24,
    PlatformLoginRequested = 25,
    PlatformLoginReceived = 26,
    AccountServerConnecting = 27,
    AccountServerFailed = 29,
    AccountRequestBegins = 30,
    AccountRequestDone = 31,
    AccountLoggedIn = 32,
    GameServerConnecting = 33,
    GameServerFailed = 35,
    GameRequestBegins = 36,
    AuthorizationSent = 37,
    HeroPlaced = 38,
    SecondLoginStep = 39,
    ThirdLoginStep = 40,
    FourthLoginStep = 41,
    LoginCompleted = 42,
    MapLoadBegan = 43,
    MapLoaded = 44,
    NewHeroEntered = 45,
};

// The distributor's kit counts some of the same moments, under numbers of its own.
enum class KitEvent {
    PlatformLoginRequested = 2,
    PlatformLoginReceived = 3,
    RoleCreationShown = 4,
    GameExits = 9,
    AccountSwitchRequested = 10,
    FirstInstallUnpacking = 15,
    FirstInstallCompleted = 16,
    DownloadBegan = 17,
    DownloadCompleted = 18,
    UnpackingBegan = 19,
    UnpackingCompleted = 20,
    FirstInstallFailed = 21,
    DownloadFailed = 22,
    UnpackingFailed = 23,
    FirstInstallBegins = 30,
    UpdateNeeded = 31,
    HomePageShown = 32,
};

inline void report(StartStep step, const VLEngine::VLString& text = {}) {
    VLPay::getSingleton()->StartStatisticsStartProcess(static_cast<int>(step), text.c_str());
}

// For the steps that come again with every map or login: only the first time counts.
inline void reportOnce(StartStep step) {
    static std::set<StartStep> reported;
    if (reported.insert(step).second) report(step);
}

inline void report(KitEvent event, const VLEngine::VLString& text = {}) {
    VLPay::getSingleton()->statisticalInterface(static_cast<int>(event), text.c_str());
}
