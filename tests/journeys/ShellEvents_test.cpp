// What the Java shell calls in the library, each called from Java.
#include "Bridge/ShellCall.h"
#include "Bridge/VLPay.h"
#include "Chat/Channels.h"
#include "Core/SceneFunctions.h"
#include "Items/ItemProcessor.h"
#include "Protocol/WindowTags.h"
#include "Scenes/Login/SavedLogins.h"
#include "VLActivityIndicator.h"
#include "engine/Director.h"
#include "support/Device.h"
#include "support/Files.h"
#include "support/Journey.h"
#include "vlengine/VLPath.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using VLEngine::VLActivityIndicator;

// `call` is a plain function pointer, so its lambda can capture nothing, while `hasEffect` is a
// `std::function` because several effects capture the fixture to reach `player` and `sent`.
// `isInGame` chooses whether the event meets a hero in the game or the home page.
struct ShellEvent {
    const char* name;
    bool isInGame;
    bool (*call)();
    std::function<bool()> hasEffect;
};

using ShellEvents = test::Journey;

// Every row goes through `player.start()` again, so a row that ends a game or opens a window does
// not decide where the next one begins.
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
             // The indicator has to run before the call. Otherwise the effect, that it is not
             // running, would hold without the event doing anything.
             VLActivityIndicator::getSingleton()->show();
             return callShell({kPayClass, "closeIndicator"});
         },
         [] { return !VLActivityIndicator::getSingleton()->isRunning(); }},
        {"getOpenUDID", false,
         [] {
             // For the getters the comparison itself is the result that the loop expects to be
             // true. Two empty texts would be equal as well, so the effect also demands an ID that
             // is not empty.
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
        // Drops what was sent on the way to the starting point, so that the StartGame row counts
        // only the update request that its own event causes.
        forgetSent();
        EXPECT_TRUE(event.call());
        player.waitUntil(event.name, event.hasEffect);
    }
}

class ShellEventsInTown : public test::Journey {
protected:
    void SetUp() override {
        // The items may arrive after the login is done. Waiting for the first ones keeps a test
        // from taking a count of zero as its starting value.
        player.logIn();
        player.waitUntil("the items", [&] { return itemCount() > 0; });
    }
    static int itemCount() { return ItemProcessor::getSingleton()->ItemSize(); }
};

TEST_F(ShellEventsInTown, AnotherAccountPlaysWithItsOwnHeroOnly) {
    const int ownItems = itemCount();
    // An empty account in the logged-out state must not end the running game. The second's wait
    // that follows gives a wrong logout time to show.
    callShell({kPayClass, "EnterGame"}, {"", "", st_UserLoginInfo::kLoggedOut});
    wait(1);
    EXPECT_TRUE(isInGame()) << "the account is only forgotten";

    callShell({kPayClass, "EnterGame"}, {"second", "second", 1});
    player.waitUntil("Bob", [] { return isInGame() && ownName() == "Bob"; });
    wait(1);
    // This works because both heroes own equally many items: had the first hero's stayed, the
    // count would be larger than before.
    EXPECT_EQ(itemCount(), ownItems);

    // With the listener closed the next change of account can't reach its service, so the call has
    // to end in the notice of a lost connection.
    server.listener(sample::Service::Account).close();
    callShell({kPayClass, "EnterGame"}, {"sample", "sample", 1});
    player.waitFor("与服务器的连接已断开");
}

TEST_F(ShellEventsInTown, AnAccountThatHasComeIsNotAskedForAgain) {
    const std::string statistics = player.folder() / "statistics";
    test::setJavaProperty("game.statistics", statistics);
    // The empty handler leaves the login unanswered, so the game stays at the home page while the
    // steps are read.
    server.on(sample::Service::Account, _MSG_ACCOUNT_LOGIN, [](auto&, auto&) {});
    callShell({kPayClass, "EnterGame"}, {"", "", st_UserLoginInfo::kLoggedOut});
    callShell({kPayClass, "EnterGame"}, {"second", "second", 1});
    player.waitForWindow(kLoginHomeWindow);
    wait(1);
    const std::string steps = test::contentOf(statistics);
    // This check gives the next one its value: a step can only be missed in a file that is known
    // to have been written.
    EXPECT_THAT(steps, HasSubstr(R"("type_id":"24")")) << "the home page has opened";
    EXPECT_THAT(steps, Not(HasSubstr(R"("type_id":"25")")));
}

TEST_F(ShellEventsInTown, WhatNeedsTheConnectionEndsTheGame) {
    callShell({kPayClass, "RequestSwitchServerList"}, {"sample", "sample", 1});
    player.waitForWindow(kServerListWindow);
    EXPECT_FALSE(isInGame());

    player.start();
    player.logIn();
    callShell({kPayClass, "StartGame"});
    // The scene is kept for its address alone. A different running scene shows that the login
    // scene was replaced, and the pointer is not followed after that.
    const auto* firstScene = engine::director()->runningScene();
    player.waitForWindow(kLoginHomeWindow);
    player.waitUntil("a login scene after the update", [&] {
        // Nothing in this test calls `forgetSent`, so the three requests are not those of the one
        // StartGame event, which sends a single one.
        return sent(_MSG_UPDATE).size() == 3 && engine::director()->runningScene() != firstScene;
    });
    player.logIn();
}

TEST_F(ShellEventsInTown, ALoginTakesTheLinkOfASilentUpdate) {
    server.on(sample::Service::Update, _MSG_UPDATE, [](auto&, auto&) {});
    callShell({kPayClass, "StartGame"});
    player.waitForWindow(kLoginHomeWindow);
    player.logIn();
    // The update request stays unanswered, and these seconds give it time to disturb the game that
    // was entered meanwhile.
    wait(35);
    EXPECT_TRUE(isInGame());
}

struct UpdateQuestion : test::Journey {
    UpdateQuestion() : Journey({.offersUpdate = true}) {}
};

TEST_F(UpdateQuestion, ShellEventsLeaveTheUpdateAlone) {
    // `account` is null for the events that take no arguments. `hero` is who must be playing after
    // the later login: only EnterGame with the second account leads to Bob.
    const struct {
        const char* event;
        const char* account;
        const char* hero;
    } cases[] = {
        {"vlReturnMain", nullptr, "Arin"},
        {"LogoutPlatform", nullptr, "Arin"},
        {"EnterGame", "second", "Bob"},
        {"RequestSwitchServerList", "sample", "Arin"},
    };
    for (const auto& [event, account, hero] : cases) {
        SCOPED_TRACE(event);
        player.start();
        player.waitFor("以后再说");
        if (account)
            callShell({kPayClass, event}, {account, account, 1});
        else
            callShell({kPayClass, event});
        // The event gets a second to close or replace the question. The tap that follows needs the
        // question to be still there.
        wait(1);
        player.tap("以后再说");
        player.logIn();
        EXPECT_EQ(ownName(), hero);
        EXPECT_TRUE(player.sees("登出")) << "the scripts have run";
    }
}

}  // namespace
