// From the home page into the town, and back when something goes wrong.
#include "Bridge/ShellCall.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Protocol/ChatRecords.h"
#include "Protocol/LoginRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/Login/LoginLogic.h"
#include "ScriptSupport/UIRecords.h"
#include "server/Town.h"
#include "support/BuildPaths.h"
#include "support/Device.h"
#include "support/Files.h"
#include "support/Journey.h"

#include <filesystem>

namespace {

using sample::Service;
using std::string;

// Several tests wait for this text twice. They let four seconds pass in between, because the old
// notice would otherwise satisfy the second wait at once.
constexpr const char* kLost = "与服务器的连接已断开";

class Login : public test::Journey {
protected:
    // Being in the game comes a little before the town can be used, hence the extra half second.
    void waitForTown() {
        player.waitUntil("the town", [&] { return isPlaying(); });
        wait(0.5F);
    }
    bool isPlaying() {
        return player.ask([] { return isInGame(); });
    }
    // The server button appears once a login is saved.
    void openServerList() {
        // The restart brings the saved login back to the home page, where the button bears the
        // name of the last server.
        player.logIn();
        player.start();
        player.reachHomePage();
        player.tap("桃源渡口");
        player.waitForWindow(kServerListWindow);
    }
    // Adds to what the field already holds: "second" and, later, "2" make "second2". The line
    // break ends the typing before something else is tapped.
    void fill(engine::Point field, const string& text) {
        player.tap(field);
        player.type(text);
        player.type("\n");
        wait(0.3F);
    }
};

TEST_F(Login, TheNextStartShowsAccountAndServer) {
    player.reachHomePage();
    EXPECT_FALSE(player.sees("sample"));
    player.logIn();
    player.start();
    player.reachHomePage();
    EXPECT_TRUE(player.sees("sample"));
    EXPECT_TRUE(player.sees("桃源渡口"));
    EXPECT_TRUE(player.looksLike("login-home"));
    // The saved login must not just be shown but also work.
    player.logIn();
}

TEST_F(Login, APlayerPicksAServerAndALine) {
    openServerList();
    player.tap("竞技专区");
    EXPECT_TRUE(player.sees("竞技擂台"));
    EXPECT_FALSE(player.sees("赤壁烟波"));
    player.tap("1-8区");
    EXPECT_TRUE(player.looksLike("login-servers"));
    player.tap("隆中草庐");
    player.waitFor("服务器正在维护");
    // The notice about the closed server has to go before the next choice.
    wait(4);

    player.tap("9-10区");
    player.tap("赤壁烟波");
    player.waitFor("选择线路");
    EXPECT_TRUE(player.looksLike("login-lines"));
    forgetSent();
    player.tap("2线");
    waitForTown();
    EXPECT_TRUE(serverSaid("sample logged in on s09"));
    EXPECT_EQ(readRecord<GameLogin>(sent(_MSG_CONNECT).at(0))->line, 1);

    player.start();
    player.reachHomePage();
    player.tap("赤壁烟波 2线");
    player.waitForWindow(kServerListWindow);
    // The button of the last server leads to the choice of a line again and doesn't silently take
    // the one used before.
    player.tapWidget("5002-1080");
    player.waitFor("选择线路");
}

TEST_F(Login, ServersAppearInALayoutThatUsesTheirPanelsTag) {
    constexpr const char* kLayout = "common/ui/5002/5002.ui";
    constexpr int kPanelTag = 5;
    VLEngine::VLInputStream original((string(test::buildFolder) + "/sample/resources/" + kLayout).c_str());
    std::vector<UIRecord> records = readUIRecords(original);
    for (const UIRecord& empty : emptyUIRecords()) {
        // Of the empty records just the nodes are of use here: they get the tag of the server
        // panel and become children of the same window, which puts a second widget under that tag.
        if (!std::holds_alternative<UINodeType>(empty)) continue;
        auto node = std::get<UINodeType>(empty);
        node.id = kPanelTag;
        node.parent = kServerListWindow;
        records.emplace_back(node);
    }
    VLEngine::VLOutputStream changed;
    writeUIRecords(records, changed);
    player.reachHomePage();  // the first start copies the original layout to the device
    player.folder().write(kLayout,
                          {reinterpret_cast<const char*>(changed.bytes().data()), changed.bytes().size()});
    // This starts the player again, so the window is built from the changed layout. The servers
    // must go into the real panel and not into the empty node with its tag.
    openServerList();
    EXPECT_TRUE(player.sees("赤壁烟波"));
}

TEST_F(Login, ARefusalLeadsToTheLoginWindowAndAnotherServer) {
    openServerList();
    player.tap("1-8区");
    player.tap("长坂秋风");
    player.waitFor("服务器已满");
    forgetSent();
    player.tap("确定");
    player.waitForWindow(kLoginWindow);
    // Gives a login that nobody asked for the time to show itself; the record of requests must
    // still be empty afterwards.
    wait(1);
    EXPECT_TRUE(sent(_MSG_ACCOUNT_LOGIN).empty());
    EXPECT_TRUE(player.ask([] { return loginLogic().isSwitchingAccount(); }));
    EXPECT_TRUE(player.looksLike("login-window"));
    // The chosen server is still the full one, so logging in from here is refused again. It takes
    // another choice from the list to reach the town.
    player.tapWidget("5001-12");
    player.waitFor("服务器已满");
    player.tap("确定");
    wait(1);

    player.tapWidget("5001-9");
    player.waitForWindow(kServerListWindow);
    player.tapWidget("5002-5-50");
    waitForTown();
}

TEST_F(Login, TheLastServersButtonLeadsToTheOneThatItShowsAfterAChoiceThatFailed) {
    openServerList();
    // The request is recorded but gets no answer, so the choice fails when the client's time limit
    // runs out. That is why the wait below allows 40 seconds.
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, [](auto&, auto&) {});  // no answer
    player.tap("1-8区");
    player.tap("剑阁细雨");
    player.waitFor(kLost, 40);
    wait(4);
    player.tapWidget("5002-1080");
    wait(1);
    // The request of the failed choice is in the record too, so the last one counts. It must name
    // the server on the button and not the one tried in between.
    EXPECT_EQ(readRecord<AccountLogin>(sent(_MSG_ACCOUNT_LOGIN).back())->serverName, "s10");
}

TEST_F(Login, ANewPlayerRegistersAndCreatesARole) {
    constexpr engine::Point kAccountField{480, 446};
    constexpr engine::Point kPasswordField{480, 300};
    player.logIn();
    // The break brings the player back to the home page, where the registration starts.
    player.session().close();
    player.waitForWindow(kLoginHomeWindow);
    wait(4);
    player.tapWidget("7008-21");
    player.waitForWindow(kRegisterWindow);
    // With both fields empty the complaint is about the account; the one about the password
    // follows once the account is filled in.
    player.tapWidget("5003-21");
    EXPECT_TRUE(player.sees("帐号不能为空"));
    fill(kAccountField, "second");
    player.tapWidget("5003-21");
    EXPECT_FALSE(player.sees("帐号不能为空"));
    EXPECT_TRUE(player.sees("密码不能为空"));
    fill(kPasswordField, "open-sesame");
    // The field must not show the password in clear.
    EXPECT_FALSE(player.sees("open-sesame"));
    EXPECT_TRUE(player.looksLike("login-registration"));
    player.tapWidget("5003-21");
    // "second" already exists on the server, so the test goes on with the longer name.
    player.waitFor("这个帐号已被注册");
    wait(4);
    fill(kAccountField, "2");
    player.tapWidget("5003-21");
    player.waitFor("帐号注册成功");
    wait(4);
    EXPECT_FALSE(player.hasWindow(kRegisterWindow));
    EXPECT_TRUE(player.sees("second2"));

    player.tapWidget("7008-5");
    player.waitForWindow(kCreateRoleWindow);
    player.tapWidget("5004-5");
    player.waitFor("温如月");
    wait(1);
    EXPECT_TRUE(player.looksLike("login-role"));
    forgetSent();
    // Tapping a closed role must not ask the server for a name.
    player.tapWidget("5004-1");
    wait(0.1F);
    EXPECT_TRUE(sent(_MSG_NEW_ROLE).empty()) << "the first role is closed";

    const engine::Point nameField = player.placeOfWidget("5004-2107");
    player.tap(nameField);
    wait(0.5F);
    // The field has to stay where it is while it is being typed into, or the next taps would miss.
    EXPECT_EQ(player.placeOfWidget("5004-2107"), nameField) << "the window moved";
    player.savePicture("login_name");
    // Each backspace removes a whole character and not a byte, so three of them empty the field
    // that held the proposed name 温如月.
    for (int i = 0; i < 3; ++i) player.pressBackspace();
    player.tapWidget("5004-2112");
    player.waitFor("请先给角色起个名字");
    wait(4);
    player.tapWidget("5004-2107");
    // This is the name of the sample account's hero, so the server refuses it.
    player.type("Arin");
    player.tapWidget("5004-2112");
    player.waitFor("这个名字已经有人用了");
    wait(4);
    player.tapWidget("5004-2107");
    // What is typed is added to the refused name. "Arin_B" fails because of its underscore.
    player.type("_B");
    player.tapWidget("5004-2112");
    player.waitFor("名字里有不能用的字符");
    wait(4);
    player.tapWidget("5004-2107");
    // Makes "Arin_BWWWWW", 11 characters long. The underscore is still in it, yet the complaint is
    // now about the length, so that is the first of the two to be reported.
    player.type("WWWWW");
    player.tapWidget("5004-2112");
    player.waitFor("名字太长了");
    wait(4);
    // Asks the server for another name, which replaces the whole text and ends the series of
    // refusals.
    player.tapWidget("5004-2108");
    player.waitFor("柳含烟");
    player.tapWidget("5004-2112");
    waitForTown();
    EXPECT_TRUE(player.sees("柳含烟"));
    EXPECT_EQ(player.session().hero().info.dwLookFace, 121010U);
    EXPECT_EQ(player.session().hero().info.ucProfession, 3);
    player.tap("角色");
    player.waitFor("侠女");  // as on the banner

    // The password must not lie in clear text in any file that the player has written, nor in his
    // log. This is checked after the registration and the login, when both have had the chance to
    // store it.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(player.folder() / "files"))
        EXPECT_TRUE(entry.is_directory() || test::contentOf(entry).find("open-sesame") == string::npos)
            << entry;
    EXPECT_EQ(player.log().find("open-sesame"), string::npos);
    // After a restart the saved login has to lead to the new hero and not to that of the sample
    // account.
    player.start();
    player.logIn();
    EXPECT_EQ(player.session().hero().name(), "柳含烟");
}

// The account server answers on the main connection, which then no longer leads to the game.
TEST_F(Login, ARegistrationDuringPlayLeadsBackToTheLogin) {
    server.on(Service::Account, _MSG_REGISTER_IN_GAME, [](sample::Session& session, auto&) {
        session.send(makeMessage(AccountCommand::RegisterInGame));
    });
    player.logIn();
    player.ask([] {
        // The request below is told just the kind of operation, so the account has to be stored
        // before it.
        loginLogic().luasaveResterData("third", "third", "third");
        loginLogic().sendMsgToAccountServer(OperationQuickRegister);
    });
    player.waitFor("注册成功");
    player.waitForWindow(kLoginHomeWindow);
    player.logIn();
}

TEST_F(Login, ALateNameChangesNeitherTheRoleNorWhatIsTyped) {
    std::vector<NewRoleName> requests;
    // Notes each request for a name and leaves it unanswered, so that the test itself decides when
    // an answer comes.
    server.on(Service::Game, _MSG_NEW_ROLE, [&](sample::Session&, sample::Message& message) {
        requests.push_back(*readRecord<NewRoleName>(message));
    });
    player.setAccount("newcomer");
    player.reachHomePage();
    player.tapWidget("7008-5");
    player.waitForWindow(kCreateRoleWindow);
    player.tapWidget("5004-5");
    player.tapWidget("5004-2107");
    for (int i = 0; i < 3; ++i) player.pressBackspace();
    player.type("明月");
    // The first request comes from opening the window, the second from choosing another role.
    ASSERT_EQ(requests.size(), 2U);
    // Answers the first request, although another role has been chosen and a name typed since.
    // Neither the text in the field nor the sex of the chosen role may follow this answer.
    player.receive(makeMessage(_MSG_NEW_ROLE, NewRoleName{0, requests[0].sex, "陆远舟"}));
    player.tapWidget("5004-2108");
    EXPECT_EQ(requests.back().sex, requests[1].sex) << "the next name is one for the chosen role, too";
    player.tapWidget("5004-2112");
    waitForTown();
    const auto role = readRecord<_CreateRolePackData>(sent(_MSG_REGISTER).at(0));
    EXPECT_EQ(role->name, "明月");
    EXPECT_EQ(role->sex, requests[1].sex);
}

TEST_F(Login, TheServerListNeedsNoStorageAndIsStoredWhole) {
    // Sends the first of two servers and hangs up, so the list stays incomplete. Half a list must
    // not be stored, as a later start would take it for the whole.
    server.on(Service::Account, _MSG_SERVER_LIST, [](sample::Session& session, auto&) {
        session.send(
            makeMessage(_MSG_SERVER_LIST, ServerListPage{1, 2, 0, {{"甲", "s1", ServerStatus::Free, 1}}}));
        session.close();
    });
    player.logIn();
    player.start();
    player.reachHomePage();
    player.tap("桃源渡口");
    player.waitFor(kLost);
    const auto list = player.folder() / "files/ServerList_info";
    EXPECT_FALSE(std::filesystem::exists(list));

    std::filesystem::create_directories(list);  // in which no file can be written
    // Now both parts arrive. The directory that stands in the file's place makes storing fail, and
    // the list must be shown all the same.
    server.on(Service::Account, _MSG_SERVER_LIST, [](sample::Session& session, auto&) {
        for (const int first : {0, 1})
            session.send(makeMessage(
                _MSG_SERVER_LIST,
                ServerListPage{1, 2, first, {{first == 0 ? "甲" : "乙", "s1", ServerStatus::Free, 1}}}));
    });
    wait(4);
    player.tap("桃源渡口");
    player.waitForWindow(kServerListWindow);
    EXPECT_TRUE(player.sees("乙"));
}

TEST_F(Login, ALostConnectionLeadsHomeAndOneTapLeadsBack) {
    player.logIn();
    player.session().close();
    player.waitForWindow(kLoginHomeWindow);
    EXPECT_TRUE(player.sees(kLost));
    // Leaves room for a login of the client's own accord before the single tap of logIn is tried.
    wait(5);
    EXPECT_FALSE(isPlaying()) << "nobody asked to log in again";
    player.logIn();
    EXPECT_EQ(player.session().hero().name(), "Arin");
}

TEST_F(Login, AnAccountPlaysOnOneDeviceAtATime) {
    // The order matters: the second device logs in while the first one waits in the role window,
    // and it is the first that loses its link. The account has no hero yet, so both get as far as
    // creating one.
    for (test::Player* device : {&player, &other()}) {
        device->setAccount("newcomer");
        device->reachHomePage();
        device->tapWidget("7008-5");
        device->waitForWindow(kCreateRoleWindow);
    }
    player.waitFor(kLost);
}

TEST_F(Login, AnotherAccountIsAskedFor) {
    constexpr const char* kChangeAccount = "7008-10";
    player.logIn();
    player.logOut();
    forgetSent();
    player.tapWidget(kChangeAccount);
    // Asking for another account must not log the old one in again, and six seconds would be
    // enough for such a request to appear.
    wait(6);
    EXPECT_TRUE(sent(_MSG_ACCOUNT_LOGIN).empty());
    // The new account comes in through the shell and not through the login window.
    player.ask([] { callShell({kPayClass, "EnterGame"}, {"second", "second", 1}); });
    waitForTown();
    EXPECT_EQ(player.session().hero().name(), "Bob");

    player.session().close();
    player.waitForWindow(kLoginHomeWindow);
    wait(4);
    forgetSent();
    player.tapWidget(kChangeAccount);
    wait(6);
    EXPECT_TRUE(sent(_MSG_ACCOUNT_LOGIN).empty());
    // This time no other account was named after the button was tapped, so the last one, Bob's, is
    // still in force.
    player.logIn();
    EXPECT_EQ(player.session().hero().name(), "Bob");
}

TEST_F(Login, AServerThatStillTalksIsNotGivenUp) {
    sample::Session* queue = nullptr;
    // Takes the place of the usual answer and keeps the session, so that the test can leave the
    // player waiting and finish the login itself.
    server.on(Service::Game, _MSG_CONNECT, [&](sample::Session& session, auto&) { queue = &session; });
    player.reachHomePage();
    player.tapWidget("7008-5");
    player.waitUntil("the queue", [&] { return queue != nullptr; });
    // Each pause of 25 seconds is shorter than the 31 within which a silent server must be
    // reported, but the three make 75. So the limit has to start anew with every message and not
    // run from the start of the login.
    for (int notice = 0; notice < 3; ++notice) {
        wait(25);
        ASSERT_FALSE(player.sees(kLost));
        queue->send(makeMessage(_MSG_NOTIFY));
    }
    // The player has waited long enough: the steps that the handler held back are made up for
    // here, and the login goes on over the same link.
    queue->setAccount(*server.accounts().find("sample"));
    sample::sendHero(*queue);
    waitForTown();
}

TEST_F(Login, AHeroWhoDoesNotReachTheTownLeavesNothingBehind) {
    // The link breaks once before the map has been sent and once right after it. In both cases the
    // data of the hero must be gone again, or the client would pass for one that is playing.
    for (const bool sendsMap : {false, true}) {
        SCOPED_TRACE(sendsMap);
        server.on(actionEnterMap, [&](sample::Session& session, auto&) {
            if (sendsMap) sample::enterTown(session);
            session.close();
        });
        player.reachHomePage();
        player.tapWidget("7008-5");
        player.waitFor(kLost);
        wait(4);
        EXPECT_FALSE(isPlaying());
        EXPECT_FALSE(player.ask([] { return heroInfo() != nullptr; }));
    }
    // Replaces the handler that hangs up and that refers to the loop's variable, so nobody may
    // enter the map between the loop and this line.
    server.on(actionEnterMap, [](sample::Session& session, auto&) { sample::enterTown(session); });
    player.logIn();
}

TEST_F(Login, ARefusalExplainsOnlyItsOwnLink) {
    constexpr const char* kReason = "此帐号暂停使用";
    // The reason is sent as an ordinary talk message of the account kind.
    const auto refuse = [&](sample::Session& session) {
        session.send(makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = TALK_ACCOUNT, .szContent = kReason}));
    };
    bool refuses = true;
    server.on(actionEnterMap, [&](sample::Session& session, auto&) {
        // The exchange gives true the first time and false from then on, so the first attempt is
        // refused and the later ones reach the town.
        std::exchange(refuses, false) ? refuse(session) : sample::enterTown(session);
    });
    player.reachHomePage();
    player.tapWidget("7008-5");
    player.waitFor(kReason);
    wait(4);
    player.logIn();
    player.session().close();
    // This link ended without a reason, so the plain notice must appear and not the reason that
    // was kept from the refused attempt.
    player.waitFor(kLost);
    wait(4);

    server.on(Service::Account, _MSG_ACCOUNT_LOGIN,
              [&](sample::Session& session, auto&) { refuse(session); });
    player.tapWidget("7008-5");
    // A reason from the account server must be shown as well, and at once, not after a time limit.
    player.waitFor(kReason, 1);
}

TEST_F(Login, ATrialAfterAReturnEndsLikeAnyOtherGame) {
    player.logIn();
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, [](sample::Session& session, auto&) {
        sample::Account& account = *session.server().accounts().find("sample");
        // The grant carries the id and key of the existing account and the port of the game
        // server, so the client can go straight on to the game.
        const TrialGrant grant{
            "sample",   "sample", "", "", account.id, account.key, session.server().port(Service::Game),
            "127.0.0.1"};
        session.send(makeMessage(_MSG_FASTGAME, grant));
    });
    // The first login above was an ordinary one. Both rounds here come back from a game and go on
    // as trials, so the second also follows a trial.
    for (int game = 0; game < 2; ++game) {
        player.logOut();
        player.logIn();
    }
    // The break must be reported as in any other game, whatever the returns and trials have left
    // behind.
    player.session().close();
    player.waitFor(kLost);
}

TEST_F(Login, AServerThatHangsUpOnTheWayBackIsReportedToo) {
    player.logIn();
    player.session().close();
    player.waitForWindow(kLoginHomeWindow);
    // The notice of the first break has to vanish, since the wait below would otherwise accept it
    // as the report of the second.
    wait(4);
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, [](sample::Session& session, auto&) { session.close(); });
    player.tapWidget("7008-5");
    player.waitFor(kLost, 1);
}

TEST_F(Login, TheHomePageStaysWhenTheLinkBreaksAfterAScriptsWindowHasGone) {
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, [](sample::Session& session, auto&) { session.close(); });
    player.reachHomePage();
    for (int attempt = 0; attempt < 2; ++attempt) {
        player.script(R"(
            notice = VLWindow:window()
            notice:setTag(9100)
            getCurentSceneNavigationController():pushWindowController(
                VLWindowController:controllerWithWindow(notice)))");
        wait(1);
        // The window is taken off the screen without its controller being popped. The broken link
        // then has to clear up a navigation that still knows a window that has gone, and must not
        // take the home page away instead.
        player.script("notice:removeFromParentAndCleanup(true)");
        player.tapWidget("7008-5");
        player.waitFor(kLost, 1);
        wait(4);
        ASSERT_TRUE(player.hasWindow(kLoginHomeWindow));
    }
}

TEST_F(Login, ScriptsLoseThePartnersThatANewGrantRemoves) {
    player.logIn();
    player.script("partner = Hero:getSingleton():getPartnerWithPos(0)");
    // pcall turns the error of a dead object into "false". The same line must give "true" before
    // the grant, as otherwise the last check would prove nothing.
    const string stillThere = "return tostring(pcall(function() return partner.nID end))";
    ASSERT_EQ(player.script(stillThere), "true");
    player.receive(makeMessage(_MSG_LOGINBACK, LoginGrant{}));
    EXPECT_EQ(player.script(stillThere), "false");
}

TEST_F(Login, SomeBuildsDemandTheAgreement) {
    test::Player& bob = other();
    // The name decides whether the agreement is asked for, so it is set before the home page is
    // built.
    bob.setBuildName("game_9416");
    bob.reachHomePage();
    bob.tapWidget("7008-5");
    bob.waitFor("请先同意用户协议");
    wait(4);
    // Ticking the agreement is all that is needed; the same login then succeeds.
    bob.tapWidget("7008-50-51");
    bob.logIn();
}

// StaysSilent has no branch of its own in breakServer: the handler sends nothing and the link
// stays open. The order has to match kFaults in nameOfCase, which is indexed with these values.
enum class Fault { Refuses, StaysSilent, ClosesInAMessage, AnswersNonsense, AnswersTooShort };

class FailingServer : public Login, public testing::WithParamInterface<std::tuple<Service, Fault>> {
protected:
    // Makes one server fail at the first request that matters to the player. The two tables are
    // indexed by the service, in the order Update, Account, Game; a new service needs an entry in
    // both.
    void breakServer(Service service, Fault fault) {
        // Without a listener no connection comes about at all, so no handler is needed.
        if (fault == Fault::Refuses) return server.listener(service).close();
        const MessageId requests[] = {_MSG_UPDATE, _MSG_ACCOUNT_LOGIN, _MSG_CONNECT};
        const MessageId replies[] = {_MSG_UPDATE, _MSG_LOGINBACK, _MSG_NEW_ROLE};
        const auto index = static_cast<std::size_t>(service);
        // Fault and reply are copied into the handler, because it runs long after this function
        // and its tables have gone.
        server.on(service, requests[index], [fault, reply = replies[index]](sample::Session& session, auto&) {
            const auto sendRaw = [&](std::string_view bytes) {
                session.socket().send(std::as_bytes(std::span(bytes)));
            };
            if (fault == Fault::AnswersNonsense) sendRaw("HTTP/1.1 400 Bad Request\r\n\r\n");
            // The type is the one that the client waits for, but a single byte is too little to
            // fill the record.
            if (fault == Fault::AnswersTooShort) session.send(makeMessage(reply, std::uint8_t{1}));
            if (fault != Fault::ClosesInAMessage) return;
            // The length is given because the text contains zero bytes: without it the view would
            // end after the first byte. The link then closes before the message is complete.
            sendRaw({"\x40\0\0\0\x1c", 5});
            session.close();
        });
    }
};

TEST_P(FailingServer, GivesOneMessageAndAWayOn) {
    const auto [service, fault] = GetParam();
    // A reply that is too short is dropped like no reply at all, so in these two cases the client
    // notices the failure by its time limit. The other faults show at once.
    const bool takesTheTimeout = fault == Fault::StaysSilent || fault == Fault::AnswersTooShort;
    tolerate("was cut short");
    breakServer(service, fault);
    // The update server is asked during the start, before there is a home page. The way on is to
    // skip the update, after which the login must work as usual.
    if (service == Service::Update) {
        player.start();
        player.waitFor("未能取得更新", takesTheTimeout ? 40 : 10);
        player.tap("跳过更新");
        return player.logIn();
    }

    player.reachHomePage();
    // The second attempt shows that the first failure has left the client able to try again and to
    // report again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        player.tapWidget("7008-5");
        player.waitFor(kLost, takesTheTimeout ? 31 : 1);
        const string texts = player.shownTexts();
        // The first and the last occurrence are the same, so the notice stands on the screen
        // exactly once.
        EXPECT_EQ(texts.find(kLost), texts.rfind(kLost));
        wait(4);
        ASSERT_FALSE(player.sees(kLost));
    }
}

// Joins the two names, so that Service::Account with Fault::StaysSilent becomes
// "AccountStaysSilent". Test names allow letters and digits, hence no separator.
string nameOfCase(const testing::TestParamInfo<FailingServer::ParamType>& info) {
    constexpr const char* kServices[] = {"Update", "Account", "Game"};
    constexpr const char* kFaults[] = {"Refuses", "StaysSilent", "ClosesInAMessage", "AnswersNonsense",
                                       "AnswersTooShort"};
    const auto [service, fault] = info.param;
    return string(kServices[static_cast<int>(service)]) + kFaults[static_cast<int>(fault)];
}

// Combines the three services with the five faults into 15 cases. A new fault has to be added here
// as well as to the enum and the names.
INSTANTIATE_TEST_SUITE_P(Each, FailingServer,
                         testing::Combine(testing::Values(Service::Update, Service::Account, Service::Game),
                                          testing::Values(Fault::Refuses, Fault::StaysSilent,
                                                          Fault::ClosesInAMessage, Fault::AnswersNonsense,
                                                          Fault::AnswersTooShort)),
                         nameOfCase);

}  // namespace
