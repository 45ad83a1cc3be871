// The scholar's two errands, as "quest.plaintable" lists them. A tap on the captain completes a running one.
#include "Protocol/QuestRecords.h"
#include "server/Inventory.h"
#include "server/Npcs.h"

namespace sample {

namespace {

// Each is the first of its family, so its completion is the lowest bit of the first word.
const std::map<std::uint32_t, std::uint32_t> kRewards{{101, 500}, {102, 800}};

struct QuestLog {
    std::map<std::uint32_t, QuestStatus> statuses;
};

auto& statusesOf(Session& session) {
    return session.hero().state<QuestLog>().statuses;
}

void report(Session& session, std::uint32_t quest, QuestStatus status) {
    session.send(makeMessage(_MSG_ACTQUEST, quest, status, std::uint32_t{status == kQuestDone}));
}

// The client also takes this for the end of its waiting.
void markScholar(Session& session) {
    NpcMarkKind mark = statusesOf(session).size() < kRewards.size() ? kExclamationMark : kNoMark;
    for (const auto& [quest, status] : statusesOf(session))
        if (status != kQuestDone) mark = status == kQuestReady ? kQuestionMark : kNoMark;
    const std::vector<NpcMark> marks{{kScholar, mark}};
    session.send(makeMessage(_MSG_NPC_MARKS, counted<std::uint8_t>(marks)));
}

void setStatus(Session& session, std::uint32_t quest, QuestStatus status) {
    statusesOf(session)[quest] = status;
    session.server().log("{}: quest {} has status {}", session.hero().name(), quest, int{status});
    report(session, quest, status);
    markScholar(session);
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

void completeErrands(Session& session, std::uint32_t npc) {
    for (const auto& [quest, status] : statusesOf(session))
        if (npc == kCaptain && status == kQuestRunning) setStatus(session, quest, kQuestReady);
}

const Area kQuests([](Server& server) {
    server.on(QuestRequest::Accept, accept);
    server.on(QuestRequest::HandIn, handIn);
    server.on(QuestRequest::FindRoad, [](Session& session, Message&) { sendRouteTo(session, kCaptain); });
    server.on(Event::MapEntered, markScholar);
    server.on(Event::FirstTown, [](Session& session) {
        for (const auto& [quest, status] : statusesOf(session)) report(session, quest, status);
    });
    onNpcTapped(server, completeErrands);
});

}  // namespace

}  // namespace sample
