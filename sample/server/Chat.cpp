// The chat. The server keeps no lines; it passes each one on, and answers for Bob while nobody plays him.
#include "server/Chat.h"

#include "Protocol/SkillCommands.h"
#include "Protocol/SocialCommands.h"
#include "Protocol/UserInfoCommands.h"
#include "server/Npcs.h"
#include "server/Town.h"
#include "server/Travel.h"

#include <algorithm>

namespace sample {

namespace {

using VLEngine::VLString;

constexpr const char* kSystemName = "系统";
constexpr std::uint32_t kBobId = 1000002;

// Searches every account rather than the players online, so a hero is found while nobody plays
// him. Returns null when no account has a hero of that name, and each caller checks for it.
const Character* heroNamed(Server& server, const VLString& name) {
    for (const Account& account : server.accounts().all())
        if (account.hero && account.hero->info.strName == name) return &*account.hero;
    return nullptr;
}

// The sender field holds the name, a bar and the VIP level in one string. All of the speaker's
// data comes from the server's own record of the hero; the caller gives just the channel, the
// receiver and the text.
Message lineOf(const Character& speaker, std::uint16_t type, const VLString& receiver, const VLString& text) {
    return makeMessage(_MSG_TALK,
                       __SRV_MSG_INFO__{.idSender = speaker.info.dwLookFace,
                                        .usType = type,
                                        .szSender = speaker.info.strName + "|" + speaker.info.ucVipLevel,
                                        .szReceiver = receiver,
                                        .szContent = text,
                                        .usLevel = speaker.info.ucLevel});
}

// Reaches this one session, and sends nothing when no account has a hero named Bob.
void sendAsBob(Session& session, std::uint16_t type, const VLString& receiver, const char* text) {
    if (const Character* bob = heroNamed(session.server(), "Bob"))
        session.send(lineOf(*bob, type, receiver, text));
}

void passOn(Session& session, Message& message) {
    const auto talk = readRecord<TalkPacket>(message);
    // A message that can't be read as a talk record is dropped without an answer.
    if (!talk) return;
    Server& server = session.server();
    const Character& speaker = session.hero();
    server.log("{} says on {}: {}", speaker.name(), talk->type, talk->content.str());
    // A line that begins with a slash is logged like the others, but then it is refused to the
    // sender and goes to nobody else.
    if (talk->content[0] == '/') return tell(session, TALK_SYSTEM, "没有这个口令。");

    // The sender's name is the server's to tell, whatever the client has written.
    const bool isPrivate = talk->type == TALK_PRIVATE || talk->type == TALK_TO_GM;
    // A line of another type is dropped in silence. Otherwise a client could send its own text as
    // one of the server's notices, such as TALK_GM_NOTICE.
    constexpr TalkType kOpenChannels[] = {TALK_WORLD, TALK_NEARBY, TALK_TRIBE, TALK_TEAM, TALK_SWORN_FRIENDS};
    if (!isPrivate && std::ranges::count(kOpenChannels, talk->type) == 0) return;
    // An open line goes to all players, the speaker among them. A private one goes to the speaker
    // and to the player whose name is the receiver; if nobody online has that name, only the
    // speaker sees it.
    for (Session* listener : server.players())
        if (!isPrivate || listener == &session || listener->hero().info.strName == talk->receiver)
            listener->send(lineOf(speaker, talk->type, talk->receiver, talk->content));
    // Comes after the loop, so that the speaker gets his own line first and then Bob's answer.
    // Only the speaker gets the answer, on open channels too, and it keeps the type of his line.
    if (!server.player(kBobId) && (!isPrivate || talk->receiver == "Bob"))
        sendAsBob(session, talk->type, isPrivate ? speaker.info.strName : "", "*0说得是！");
}

void findPlayer(Session& session, Message& message) {
    const Character* hero = heroNamed(session.server(), message.readString());
    if (!hero) return tell(session, TALK_ERROR, "查无此人");
    session.send(makeMessage(USERINFO_QUERY_CHAT_USERINFO_BY_NAME, 0, hero->info.strName,
                             hero->info.dwLookFace, std::uint16_t{hero->info.ucLevel}));
}

void describePlayer(Session& session, Message& message) {
    // Two numbers stand before the name. They aren't used, but have to be read, or readString
    // would start in the wrong place.
    message.readUInt();
    message.readUInt();
    const Character* hero = heroNamed(session.server(), message.readString());
    if (!hero) return tell(session, TALK_ERROR, "查无此人");
    const __SRV_USER_INFO__& info = hero->info;
    tell(session, TALK_RESULT,
         fmt::format("{}：{}级，生命{}，攻击{}", hero->name(), info.ucLevel, info.nMaxLife, info.nAtk));
}

// The ticker shows only what arrives while the game scene runs.
void welcome(Session& session) {
    // The callback is handed the session when the time is up, instead of keeping a reference to
    // this one.
    session.after(0.25, [](Session& later) { tell(later, TALK_SYSTEM, "欢迎来到桃源镇。"); });
}

// Shows one line of each notice type. The two horns go out in Bob's name, and so are left out when
// there is no such hero.
void sendNotices(Session& session) {
    tell(session, TALK_GM_NOTICE, "*6今夜子时渡口放灯，欢迎前来。");
    tell(session, TALK_GM_NOTICE, "*6山路湿滑，出行请带灯笼。");
    sendAsBob(session, TALK_BIG_HORN, "0,桃源", "*6重金求购好马一匹！");
    sendAsBob(session, TALK_HORN, "0,桃源", "*4竹林剿匪，还缺一人。");
    tell(session, TALK_TOP_TIP, "*9校尉正在招募壮士。");
}

// The only value filled in is kCaptain, in the last link, which invites the player to go to him.
void sendLinks(Session& session) {
    tell(session, TALK_WORLD,
         fmt::format("*9*@(0,0,1,4)渡口新客*0 *官网+官网 http://example.org/ferry|11|4|21|0*0 "
                     "#(10000001,42)*0 *3*@(1145002,{},0,40)去找校尉",
                     kCaptain));
}

void addStewardOptions(Server& server) {
    // Puts each deed below the same heading in the steward's menu. It holds the server by
    // reference, which is enough because it is used only within this function.
    const auto add = [&](const char* title, Server::EventHandler deed) {
        addOption(server, kSteward, {"消息", title}, std::move(deed));
    };
    add("系统通告", [](Session& session) { tell(session, TALK_SYSTEM, "今日宜出行。"); });
    add("公告与喇叭", sendNotices);
    add("提示框", [](Session& session) {
        tell(session, TALK_MESSAGE_BOX, "有人在镇口等你。");
        // The second line follows four seconds after the box, whether or not the player has closed
        // it.
        session.after(4, [](Session& later) { tell(later, TALK_RESULT, "他已经走了。"); });
    });
    add("飘字", [](Session& session) {
        for (const char* gain : {"铜钱", "阅历", "声望", "体力", "气运"})
            tell(session, TALK_FLOATING_TEXT, fmt::format("*3{} 有所增长", gain));
    });
    add("提醒", [](Session& session) {
        tell(session, TALK_FLOWER_PROMPT, "Bob 送来一枝桃花。");
        tell(session, TALK_LETTER_PROMPT, "家中来信：一切安好。");
        tell(session, TALK_NEWS_PROMPT, "渡口明日开船。");
    });
    add("链接", sendLinks);
}

const Area kChat([](Server& server) {
    server.on(_MSG_TALK, passOn);
    server.on(USERINFO_QUERY_CHAT_USERINFO_BY_NAME, findPlayer);
    server.on(PlayerQuery::Details, describePlayer);
    server.on(Event::FirstTown, welcome);
    // Both friend commands are just confirmed: the message isn't read, and nothing is stored.
    server.on(FriendCommand::Add,
              [](Session& session, Message&) { tell(session, TALK_FLOATING_TEXT, "已加为好友"); });
    server.on(FriendCommand::AddToBlackList,
              [](Session& session, Message&) { tell(session, TALK_FLOATING_TEXT, "已加入黑名单"); });
    server.on(MSG_TITLE_QUERY, [](Session& session, Message&) {
        session.send(makeMessage(MSG_TITLE_QUERY, VLString("初到渡口的旅人。"), VLString("渡口新客")));
    });
    server.on(RouteCommand::Route,
              [](Session& session, Message& message) { sendRouteTo(session, message.readUInt()); });
    addStewardOptions(server);
});

}  // namespace

// Unlike lineOf, it sets no look, level or receiver, so these fields keep their defaults. The line
// goes to this session alone.
void tell(Session& session, TalkType type, const std::string& text) {
    session.send(
        makeMessage(_MSG_TALK, __SRV_MSG_INFO__{.usType = type, .szSender = kSystemName, .szContent = text}));
}

}  // namespace sample
