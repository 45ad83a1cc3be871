// What the Java shell calls in the library, each called from Java.
#include "Bridge/ShellCall.h"
#include "Bridge/VLPay.h"
#include "Protocol/WindowTags.h"
#include "VLActivityIndicator.h"
#include "support/Journey.h"
#include "vlengine/VLPath.h"

namespace {

using VLEngine::VLActivityIndicator;

struct ShellEvent {
    const char* name;
    bool isInGame;
    bool (*call)();
    std::function<bool()> hasEffect;
};

using ShellEvents = test::Journey;

TEST_F(ShellEvents, HaveTheirEffects) {
    const auto isHome = [&] { return player.hasWindow(kLoginHomeWindow); };
    const ShellEvent events[] = {
        {"setBindInfo", false,
         [] {
             return callShell({kPayClass, "setBindInfo"}, {"手机"});
         },
         [] { return VLPay::m_strBind == "手机"; }},
        {"closeIndicator", false,
         [] {
             VLActivityIndicator::getSingleton()->show();
             return callShell({kPayClass, "closeIndicator"});
         },
         [] { return !VLActivityIndicator::getSingleton()->isRunning(); }},
        {"getOpenUDID", false,
         [] {
             return textFromShell({kPayClass, "getOpenUDID"}) == VLPay::getSingleton()->getOpenUDID();
         },
         [] { return !VLPay::getSingleton()->getOpenUDID().isEmpty(); }},
        {"vlGetResourcesPath", false,
         [] {
             return textFromShell({kPayClass, "vlGetResourcesPath"}) ==
                    VLEngine::VLPath::getWritableDirectory();
         },
         [] { return true; }},
        {"onRealNameResult", false,
         [] {
             return callShell({kPayClass, "onRealNameResult"}, {2});
         },
         [&] { return player.sees("实名认证正在审核"); }},
        {"RequestSwitchServerList", false,
         [] {
             return callShell({kPayClass, "RequestSwitchServerList"}, {"sample", "sample", 1});
         },
         [&] { return player.hasWindow(kServerListWindow); }},
        {"vlReturnMain", true,
         [] {
             return callShell({kPayClass, "vlReturnMain"});
         },
         isHome},
        {"LogoutPlatform", true,
         [] {
             return callShell({kPayClass, "LogoutPlatform"});
         },
         isHome},
        {"StartGame", false,
         [] {
             return callShell({kPayClass, "StartGame"});
         },
         [&] { return sent(_MSG_UPDATE).size() == 1; }},
    };
    for (const ShellEvent& event : events) {
        SCOPED_TRACE(event.name);
        player.start();
        if (event.isInGame)
            player.logIn();
        else
            player.reachHomePage();
        forgetSent();
        EXPECT_TRUE(event.call());
        player.waitUntil(event.name, event.hasEffect);
    }
}

}  // namespace
