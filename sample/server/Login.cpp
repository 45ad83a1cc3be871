// The account server, and the game server's login and role creation.
#include "Core/TextFunctions.h"
#include "Protocol/ChatRecords.h"
#include "Protocol/LoginRecords.h"
#include "server/Npcs.h"
#include "server/Server.h"
#include "server/Town.h"

#include <algorithm>
#include <random>

namespace sample {

namespace {

// The newest comes first and the test server last. All of them are the one game server.
const std::vector<__NEWSERVER_INFO__> kServers = {
    {"桃源渡口", "s10", ServerStatus::Free, 1},   {"赤壁烟波", "s09", ServerStatus::Busy, 2},
    {"长坂秋风", "s08", ServerStatus::Full, 1},   {"竞技擂台", "s07", ServerStatus::Free, 1},
    {"隆中草庐", "s06", ServerStatus::Closed, 1}, {"官渡晓月", "s05", ServerStatus::Busy, 1},
    {"白帝彩云", "s04", ServerStatus::Free, 1},   {"剑阁细雨", "s03", ServerStatus::Free, 1},
    {"铜雀春深", "s02", ServerStatus::Busy, 1},   {"虎牢雄关", "s01", ServerStatus::Busy, 1},
    {"先行体验", "test", ServerStatus::Free, 1},
};

constexpr std::uint8_t kMale = 1;
constexpr std::uint8_t kFemale = 2;

void answer(Session& session, TalkType type, const VLEngine::VLString& text) {
    session.send(makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = type, .szContent = text}));
}

void refuseLogin(Session& session, const VLEngine::VLString& reason) {
    session.send(makeMessage(AccountCommand::Refusal, reason));
}

// A name that accounts() does not know is added with the password that came along, so first visits
// and later ones take the same path. The key is made only after every check has passed, so a
// refused login leaves the key of an earlier one as it was.
void logIn(Session& session, Message& message) {
    const auto login = readRecord<AccountLogin>(message);
    if (!login) return;
    Server& server = session.server();
    Account* account = server.accounts().find(login->account);
    if (!account) account = &server.accounts().add(login->account, login->password);
    if (account->password != login->password.str()) return refuseLogin(session, "帐号或密码错误");
    // A server name that is not in the list falls back to the first entry. The grant below takes
    // its names from this entry and not from the request, so the client learns which server it
    // got.
    auto chosen = std::ranges::find(kServers, login->serverName, &__NEWSERVER_INFO__::loginName);
    if (chosen == kServers.end()) chosen = kServers.begin();
    if (chosen->status == ServerStatus::Full) return refuseLogin(session, "服务器已满，请选择其他服务器。");

    // Each login replaces the key. admit() compares it with the one the client brings to the game
    // server, so a grant from an earlier login stops working there.
    account->key = std::random_device()();
    server.log("{} logged in on {}", account->name, chosen->loginName.str());
    session.send(makeMessage(_MSG_LOGINBACK, LoginGrant{.accountId = account->id,
                                                        .key = account->key,
                                                        .port = server.port(Service::Game),
                                                        .host = "127.0.0.1",
                                                        .channelSession = "s",
                                                        .loginServerName = chosen->loginName,
                                                        .displayServerName = chosen->displayName,
                                                        .sdkId = ""}));
}

// The list goes out in pages of eight. The eleven servers make two messages: entries 0 to 7 with
// first = 0, then entries 8 to 10 with first = 8. Each page also carries the total.
void sendServerList(Session& session, Message& /*request*/) {
    constexpr int kPageSize = 8;
    const int total = static_cast<int>(kServers.size());
    for (int first = 0; first < total; first += kPageSize) {
        // The parentheses matter: they copy the range between the two iterators, while braces
        // would make a vector of two iterators. std::min stops the last page at the end of the
        // list.
        const std::vector page(kServers.begin() + first,
                               kServers.begin() + std::min(first + kPageSize, total));
        session.send(makeMessage(_MSG_SERVER_LIST, ServerListPage{1, total, first, page}));
    }
}

void registerAccount(Session& session, Message& message) {
    // The command is read off first, which leaves the message standing at the registration record.
    // Other commands of the same message type end here without an answer.
    if (readRecord<AccountCommand>(message) != AccountCommand::Register) return;
    const auto registration = readRecord<Registration>(message);
    if (!registration) return;
    Accounts& accounts = session.server().accounts();
    if (accounts.find(registration->account)) return answer(session, TALK_ERROR, "这个帐号已被注册");
    accounts.add(registration->account, registration->password);
    session.server().log("{} registered", registration->account.str());
    answer(session, TALK_ACCOUNT, "ACCOK");
}

// Kept for each session, so the count goes on from one name request to the next.
struct ProposedNames {
    std::size_t count = 0;
};

void proposeName(Session& session, std::uint8_t sex) {
    constexpr const char* kMaleNames[] = {"沈听风", "陆远舟", "顾长川", "江行之", "叶知秋"};
    constexpr const char* kFemaleNames[] = {"苏晚晴", "林疏影", "温如月", "柳含烟", "白芷"};
    // One count serves both lists, and the sixth proposal starts again at the first name. The
    // index is taken from the length of the male list, so the female list must not be shorter. A
    // player who gets the first male name and then asks for a female one sees the second of those.
    const std::size_t index = session.state<ProposedNames>().count++ % std::size(kMaleNames);
    session.send(
        makeMessage(_MSG_NEW_ROLE, NewRoleName{0, sex, (sex == kFemale ? kFemaleNames : kMaleNames)[index]}));
}

// The second half of the login, on the game server. The account is found by the id from the grant,
// and its key must match the one that logIn() stored.
void admit(Session& session, Message& message) {
    const auto login = readRecord<GameLogin>(message);
    Account* account = login ? session.server().accounts().find(login->accountId) : nullptr;
    // A record that could not be read and an unknown id both leave account null, so login is known
    // to be present when its key is compared.
    if (!account || account->key != login->key) return session.close();
    // An account plays on one device at a time, and the last login wins.
    for (const auto& other : session.server().sessions())
        if (other.get() != &session && other->account() == account) other->close();
    session.setAccount(*account);
    // A new account has no hero yet. It gets a name proposal instead, and createRole() later sends
    // the hero.
    if (account->hero)
        sendHero(session);
    else
        proposeName(session, kMale);
}

void answerNameRequest(Session& session, Message& message) {
    if (const auto request = readRecord<NewRoleName>(message)) proposeName(session, request->sex);
}

// In usual letters. A Chinese character is as wide as two of them, and so are the widest letters.
int widthOf(std::string_view text) {
    constexpr std::string_view kWideLetters = "MWmw";
    int width = 0;
    for (const char c : text) {
        // Where char is signed, the bytes of Chinese text are negative and would pass the test for
        // plain letters, so they are made unsigned first.
        const auto byte = static_cast<unsigned char>(c);
        if (byte < 0x80) width += kWideLetters.find(c) == std::string_view::npos ? 1 : 2;
        // UTF-8 bytes from 0x80 to 0xBF only continue a character and add nothing. "白芷M" is seven
        // bytes long but counts 2 + 2 + 2 = 6.
        if (byte >= 0xC0) width += 2;  // the first byte of a character
    }
    return width;
}

// Needs a session that admit() has given an account, and one that is not playing yet. The limit of
// 14 lets through seven Chinese characters or fourteen narrow letters. The checks all come before
// addHero(), so a refused name changes nothing and the player can try another.
void createRole(Session& session, Message& message) {
    constexpr int kMaxWidth = 14;  // what fits into the plate of the main screen
    const auto role = readRecord<_CreateRolePackData>(message);
    if (!role || !session.account() || session.isPlaying()) return;
    if (widthOf(role->name.str()) > kMaxWidth) return answer(session, TALK_ERROR, "名字太长了");
    if (!checkCharIsLegitimacy(role->name.c_str()))
        return answer(session, TALK_ERROR, "名字里有不能用的字符");
    // Accounts without a hero are passed over first, as they have no name to compare.
    const auto hasName = [&](const Account& account) {
        return account.hero && account.hero->name() == role->name.str();
    };
    if (std::ranges::any_of(session.server().accounts().all(), hasName))
        return answer(session, TALK_ERROR, "这个名字已经有人用了");
    Accounts::addHero(*session.account(), role->name, role->look, role->profession);
    session.server().log("{} was created", role->name.str());
    sendHero(session);
}

// The account service lists servers, registers and logs in; the game service admits with the key
// and creates the role. Each handler is bound to one service, so the same message type on the
// other service does not reach it through these lines.
const Area kLogin([](Server& server) {
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, logIn);
    server.on(Service::Account, _MSG_SERVER_LIST, sendServerList);
    server.on(Service::Account, _MSG_CONNECT_EX, registerAccount);
    server.on(Service::Game, _MSG_CONNECT, admit);
    server.on(Service::Game, _MSG_NEW_ROLE, answerNameRequest);
    server.on(Service::Game, _MSG_REGISTER, createRole);
    addOption(server, kSteward, {"系统", "断开连接"}, &Session::close);
});

}  // namespace

}  // namespace sample
