/*
 * Decides which quests an NPC can offer or take back, and builds the dialogue pages for them. The
 * quest table is loaded once at construction. Progress comes from two sources, the completion bits
 * in completed_ and the reported statuses in statuses_, and CheckQuestStatus merges them with the
 * hero's level and the prerequisites into one status. The NPC queries and the dialogue methods
 * build on that status. Accepting and handing in only send a request, so the status stays the same
 * until a new report arrives.
 */
#include "Dialogue/CActQuestMgr.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TextLines.h"
#include "Dialogue/Api.h"
#include "MapObjects/Npc.h"
#include "Protocol/Fields.h"
#include "Protocol/GameKinds.h"
#include "Protocol/HeroRecords.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "vlengine/VLPath.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr const char* kTableFile = "common/table/quest.ini";
constexpr int kMainFamily = 100;
constexpr int kSideFamily = 110;
constexpr int kQuestsPerWord = 20;

int heroLevel() {
    return heroInfo() ? heroInfo()->ucLevel : 0;
}

int levelAfterGaining(int experience) {
    const __SRV_USER_INFO__* hero = heroInfo();
    if (!hero) return 0;
    // The subtraction is done in 64 bits because the unsigned fields could wrap. With 900 of 1000
    // experience, a gain of 100 is just enough for the next level. One level at most is added,
    // however large the gain.
    const bool levelsUp = std::int64_t{hero->dwMaxExp} - hero->dwExp <= experience;
    return hero->ucLevel + (levelsUp ? 1 : 0);
}

bool contains(const auto& ids, unsigned id) {
    return std::ranges::find(ids, id) != ids.end();
}

// Runs the script of a tap on the NPC that the hero talks to.
void rebuildOpenDialog() {
    // Every link is tested before use: there may be no open dialogue, no map, no such NPC or no
    // info for it. An NPC whose script flag is 0 has no script to run.
    const unsigned npcId = NPCDialogProcess::getSingleton()->getNPCId();
    const Npc* npc = npcId > 0 && getMapLayer() ? getMapLayer()->getNpc(static_cast<int>(npcId)) : nullptr;
    if (npc && npc->getNpcInfo() && npc->getNpcInfo()->dwScriptFlag != 0)
        callScript((VLString("NormalNpc_") + npcId).c_str());
}

VLString optionText(const __stuQuestInfo__& quest, unsigned char status) {
    // The family label goes in front of the name first, so that the status mark added below still
    // opens the text. A status other than running or ready gets the mark and the ending of an
    // offered quest.
    VLString title = quest.name;
    if (quest.family == kMainFamily) title = languageText("str8184") + title;
    if (quest.family == kSideFamily) title = languageText("str8185") + title;
    if (status == kQuestRunning) return "*2?" + title + languageText("str8182");
    if (status == kQuestReady) return "*3?" + title + languageText("str8183");
    return "*3!" + title + languageText("str8181");
}

// What the dialogue says about a quest in one status, and what its option does.
struct QuestPage {
    VLString text;
    VLString option;
    NpcDialogFunction action;
};

// The goal is repeated while the quest is offered or running and left out once it is ready. A
// status outside these three has no page, which QuestDetailShow has to handle.
std::optional<QuestPage> pageOf(const __stuQuestInfo__& quest, unsigned char status) {
    const VLString goal = languageText("str8186") + quest.goalText;
    switch (status) {
        case kQuestOffered:
            return QuestPage{quest.acceptText + goal, quest.acceptOption, NPCDLG_FUN_QUEST_REC};
        case kQuestRunning:
            return QuestPage{quest.progressText + goal, quest.progressText, NPCDLG_FUN_QUEST_FIND};
        case kQuestReady:
            return QuestPage{quest.completionText + "_", quest.handInOption, NPCDLG_FUN_QUEST_RET};
        default:
            return std::nullopt;
    }
}

VLString rewardText(const char* labelKey, int amount) {
    // An amount of 0 or less gives an empty text, so the label doesn't appear without a reward.
    return amount > 0 ? VLString("*9") + languageText(labelKey) + "*3" + amount : VLString();
}

}  // namespace

CActQuestMgr::CActQuestMgr() {
    // The result is dropped because the call is made for its effect: the dialogue singleton is
    // there from the manager's construction on, and the destructor purges it.
    NPCDialogProcess::getSingleton();
    InitQuestInfo();
}

CActQuestMgr::~CActQuestMgr() {
    NPCDialogProcess::purgeSingleton();
}

void CActQuestMgr::InitQuestInfo() {
    const VLString* path = VLPath::getResourceFile(nullptr, kTableFile);
    // A missing file is reported and leaves quests_ unchanged, which during construction means
    // empty. Every quest is then unknown and unavailable.
    if (!path) return reportMissingFile(kTableFile);
    quests_ = readQuestTable(readText(path->c_str()));
}

bool CActQuestMgr::QueryQuest(unsigned id, __stuQuestInfo__& quest) const {
    const auto found = quests_.find(id);
    // The caller's record is left untouched when the id is unknown, so the result must be checked
    // before using it.
    if (found == quests_.end()) return false;
    quest = found->second;
    return true;
}

// Stores one word of completion bits. Rows and columns count from 1 and are flattened row by row,
// in the order in which OverTest reads them.
void CActQuestMgr::AddQverFlag(int family, int row, int column, unsigned word, bool keepsDialog) {
    if (row < 1 || row > kRows || column < 1 || column > kColumns) return;
    if (family == kMainFamily || family == kSideFamily)
        completed_[family][(row - 1) * kColumns + column - 1] = word;
    // The open dialogue is rebuilt at the last column alone, so a row that arrives column by
    // column runs the NPC's script once and not for every word.
    if (column == kColumns && !keepsDialog) rebuildOpenDialog();
}

bool CActQuestMgr::OverTest(int family, int index) const {
    const auto words = completed_.find(family);
    if (words == completed_.end() || index < 1 || index > kRows * kColumns * kQuestsPerWord) return false;
    // Indexes count from 1 and each word carries 20 quests. Index 45 becomes bit 44, which is bit
    // 4 of word 2. The range test above keeps the word inside the array.
    const int bit = index - 1;
    return (words->second[bit / kQuestsPerWord] >> (bit % kQuestsPerWord) & 1U) != 0;
}

// Only the server completes a quest, so this needs no look at prerequisites and can't run into a cycle.
bool CActQuestMgr::isDone(unsigned id) const {
    const auto quest = quests_.find(id);
    if (quest == quests_.end()) return false;
    const auto reported = statuses_.find(id);
    // Either source is enough: the completion bit or a reported status of done. An id that is not
    // in the table is never done, even if a status was reported for it.
    return OverTest(quest->second.family, quest->second.completionIndex) ||
           (reported != statuses_.end() && reported->second == kQuestDone);
}

bool CActQuestMgr::meetsPrerequisites(const __stuQuestInfo__& quest, unsigned takenAsDone) const {
    // An id of 0 is an empty slot and counts as met. takenAsDone lets endsTalkWithHandIn ask what
    // would hold after a quest that isn't handed in yet.
    return std::ranges::all_of(quest.prerequisites,
                               [&](unsigned id) { return id == 0 || id == takenAsDone || isDone(id); });
}

// The order matters. Completion outranks a reported status, and a reported status outranks the
// local rules, which apply just to quests without a report. A quest that names itself as a
// prerequisite is not offered by those rules.
unsigned char CActQuestMgr::CheckQuestStatus(unsigned id) const {
    const auto found = quests_.find(id);
    if (found == quests_.end()) return kQuestUnavailable;
    if (isDone(id)) return kQuestDone;
    if (const auto reported = statuses_.find(id); reported != statuses_.end()) return reported->second;
    const __stuQuestInfo__& quest = found->second;
    const bool isOffered =
        quest.isForLevel(heroLevel()) && !contains(quest.prerequisites, id) && meetsPrerequisites(quest);
    return isOffered ? kQuestOffered : kQuestUnavailable;
}

// Quests to hand in or still running come before new offers, and the dialogue's options keep that
// order. The list isn't cleared first and the result tells whether it holds anything, so callers
// pass an empty one.
bool CActQuestMgr::GetNpcActiveQuest(unsigned npcId, Quests& quests) const {
    for (const auto& [id, quest] : quests_) {
        if (quest.handInNpc != npcId) continue;
        const unsigned char status = CheckQuestStatus(id);
        if (status == kQuestRunning || status == kQuestReady) quests.push_back(quest);
    }
    for (const auto& [id, quest] : quests_)
        if (quest.acceptNpc == npcId && CheckQuestStatus(id) == kQuestOffered) quests.push_back(quest);
    return !quests.empty();
}

bool CActQuestMgr::GetNpcAllQuest(unsigned npcId, Quests& quests) const {
    for (const auto& [id, quest] : quests_) {
        if (quest.acceptNpc != npcId) continue;
        // Level and prerequisites allow the quest, yet its status is unavailable, so the status
        // must come from a report. Quests that are done or that the hero can't take yet stay in
        // the list.
        const bool isWithheldByServer = CheckQuestStatus(id) == kQuestUnavailable &&
                                        quest.isForLevel(heroLevel()) && meetsPrerequisites(quest);
        if (!isWithheldByServer) quests.push_back(quest);
    }
    return !quests.empty();
}

bool CActQuestMgr::endsTalkWithHandIn(unsigned npcId) const {
    Quests active;
    if (!GetNpcActiveQuest(npcId, active)) return true;
    // Running quests don't count, since they leave nothing to settle at this NPC. What remains
    // must be exactly one quest, and it must be ready.
    std::erase_if(active,
                  [&](const __stuQuestInfo__& quest) { return CheckQuestStatus(quest.id) == kQuestRunning; });
    if (active.size() != 1 || CheckQuestStatus(active.front().id) != kQuestReady) return false;

    const __stuQuestInfo__& handedIn = active.front();
    const int level = levelAfterGaining(handedIn.expReward);
    // Tests whether handing in the quest would open this one, using the level that the hero has
    // after the reward. For example, a hero who rises from 9 to 10 with it opens a follow-up that
    // starts at 10.
    const auto opensUp = [&](const __stuQuestInfo__& next) {
        return next.isForLevel(level) && contains(next.prerequisites, handedIn.id) &&
               meetsPrerequisites(next, handedIn.id);
    };
    Quests offered;
    // The full list is needed because a follow-up is still unavailable while its prerequisite is
    // open, so GetNpcActiveQuest would miss it.
    return GetNpcAllQuest(npcId, offered) && std::ranges::none_of(offered, opensUp);
}

void CActQuestMgr::ActiveQuestShow() const {
    Quests active;
    GetNpcActiveQuest(NPCDialogProcess::getSingleton()->getNPCId(), active);
    for (const __stuQuestInfo__& quest : active) {
        const unsigned char status = CheckQuestStatus(quest.id);
        // The id and status travel with the option as its arguments. The dialogue isn't closed
        // here, so the caller can add options before SysDialogEnd.
        SysDialogOption(optionText(quest, status).c_str(), NPCDLG_FUN_QUEST_VIEW, quest.id, status, 0);
    }
}

void CActQuestMgr::QuestDetailShow(unsigned questId, unsigned char status) const {
    __stuQuestInfo__ quest;
    if (!QueryQuest(questId, quest)) return;
    const auto page = pageOf(quest, status);
    const VLString rewards = languageText("str8187") + rewardText("str9180", quest.moneyReward) +
                             rewardText("str9179", quest.expReward);
    // The text has to come before the option because setting it drops the options. Without a page
    // the dialogue shows the rewards alone and has no option.
    SysDialogText((page ? page->text + rewards : rewards).c_str());
    if (page) SysDialogOption(("*3" + page->option).c_str(), page->action, questId, 0, 0);
    SysDialogEnd();
}

void CActQuestMgr::SendRecQuestReq(unsigned questId, unsigned npcId) {
    request(makeMessage(QuestRequest::Accept, npcId, questId));
}

void CActQuestMgr::SendRetQuestReq(unsigned questId) {
    request(makeMessage(QuestRequest::HandIn, questId));
}

void CActQuestMgr::SendAutoFindRoadReq(unsigned questId) {
    send(makeMessage(QuestRequest::FindRoad, questId));
}
