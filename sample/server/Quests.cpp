// The scholar's two errands, as "quest.plaintable" lists them. A tap on the captain completes a running one.
#include "Protocol/QuestRecords.h"
#include "server/Inventory.h"
#include "server/Npcs.h"
#include "server/Travel.h"

namespace sample {

namespace {

// Each is the first of its family, so its completion is the lowest bit of the first word.
const std::map<std::uint32_t, std::uint32_t> kRewards{{101, 500}, {102, 800}};

struct QuestLog {
    std::map<std::uint32_t, QuestStatus> statuses;
    bool hasMetCaptain = false;
};

auto& statusesOf(Session& session) {
    return session.hero().state<QuestLog>().statuses;
}

void report(Session& session, std::uint32_t quest, QuestStatus status) {
    session.send(makeMessage(_MSG_ACTQUEST, quest, status, std::uint32_t{status == kQuestDone}));
}

// The captain has a mark until a newcomer has met him, and whenever an errand leads to him. The client also
// takes this message for the end of its waiting.
void markQuestNpcs(Session& session) {
    const QuestLog& log = session.hero().state<QuestLog>();
    NpcMarkKind scholar = log.statuses.size() < kRewards.size() ? kExclamationMark : kNoMark;
    NpcMarkKind captain = log.hasMetCaptain ? kNoMark : kExclamationMark;
    for (const auto& [quest, status] : log.statuses) {
        if (status != kQuestDone) scholar = status == kQuestReady ? kQuestionMark : kNoMark;
        if (status == kQuestRunning) captain = kExclamationMark;
    }
    const std::vector<NpcMark> marks{{kScholar, scholar}, {kCaptain, captain}};
    session.send(makeMessage(_MSG_NPC_MARKS, counted<std::uint8_t>(marks)));
}

void setStatus(Session& session, std::uint32_t quest, QuestStatus status) {
    statusesOf(session)[quest] = status;
    session.server().log("{}: quest {} has status {}", session.hero().name(), quest, int{status});
    report(session, quest, status);
    markQuestNpcs(session);
}

void accept(Session& session, Message& message) {
    const std::uint32_t npc = message.readUInt();
    const std::uint32_t quest = message.readUInt();
    if (npc == kScholar && kRewards.contains(quest) && !statusesOf(session).contains(quest))
        setStatus(session, quest, kQuestRunning);
}

void handIn(Session& session, Message& message) {
    const auto found = statusesOf(session).find(message.readUInt());
    if (found == statusesOf(session).end() || found->second != kQuestReady) return;
    earn(session, Currency::Money, kRewards.at(found->first));
    setStatus(session, found->first, kQuestDone);
}

std::string meetCaptain(Session& session, std::uint32_t npc) {
    if (npc != kCaptain) return {};
    std::string words;
    for (const auto& [quest, status] : statusesOf(session)) {
        if (status != kQuestRunning) continue;
        setStatus(session, quest, kQuestReady);
        words = "先生托你来的？请回禀他：有我守着，城外太平。";
    }
    if (!std::exchange(session.hero().state<QuestLog>().hasMetCaptain, true)) markQuestNpcs(session);
    return words;
}

const Area kQuests([](Server& server) {
    server.on(QuestRequest::Accept, accept);
    server.on(QuestRequest::HandIn, handIn);
    server.on(QuestRequest::FindRoad, [](Session& session, Message&) { sendRouteTo(session, kCaptain); });
    server.on(Event::MapEntered, markQuestNpcs);
    server.on(Event::FirstTown, [](Session& session) {
        for (const auto& [quest, status] : statusesOf(session)) report(session, quest, status);
    });
    onNpcTapped(server, meetCaptain);
});

}  // namespace

}  // namespace sample
