#pragma once

#include "Dialogue/QuestTable.h"
#include "Protocol/QuestRecords.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <vector>

// Knows the quests and how far the hero has come with each, and turns that into dialogues. Scripts read the
// server's replies and report them here. Each login gets a new manager, and with it a new NPCDialogProcess.
class CActQuestMgr : public engine::Object, public engine::Singleton<CActQuestMgr> {
public:
    using Quests = std::vector<__stuQuestInfo__>;

    CActQuestMgr();
    ~CActQuestMgr() override;

    // Returns false, and leaves the record as it is, for an unknown quest.
    bool QueryQuest(unsigned id, __stuQuestInfo__& quest) const;
    void AddQuestStatus(unsigned id, unsigned char status) { statuses_[id] = status; }
    // Stores the completion bits of 20 quests; rows count from 1 to 5 and columns from 1 to 10. The last word
    // of a row also lets the script rebuild the open dialogue, unless it is told to keep it.
    void AddQverFlag(int family, int row, int column, unsigned word, bool keepsDialog);
    bool OverTest(int family, int index) const;
    // Returns a QuestStatus.
    unsigned char CheckQuestStatus(unsigned id) const;

    // Both append to the list, and return whether it has entries then.
    // The running and ready quests that the NPC takes back, then those that the hero can accept there.
    bool GetNpcActiveQuest(unsigned npcId, Quests& quests) const;
    // The quests that the NPC offers, now or later.
    bool GetNpcAllQuest(unsigned npcId, Quests& quests) const;
    // Returns true when the NPC has one ready quest, and nothing to offer before or after it is handed in.
    bool endsTalkWithHandIn(unsigned npcId) const;

    // Adds an option for each active quest to the dialogue that a script is building.
    void ActiveQuestShow() const;
    // Shows the quest's text and rewards, and the one option that goes with its status.
    void QuestDetailShow(unsigned questId, unsigned char status) const;

    static void SendRecQuestReq(unsigned questId, unsigned npcId);
    static void SendRetQuestReq(unsigned questId);
    static void SendAutoFindRoadReq(unsigned questId);

private:
    static constexpr int kRows = 5;
    static constexpr int kColumns = 10;
    using CompletionWords = std::array<unsigned, kRows * kColumns>;

    void InitQuestInfo();
    bool isDone(unsigned id) const;
    // One prerequisite may be taken as done.
    bool meetsPrerequisites(const __stuQuestInfo__& quest, unsigned takenAsDone = 0) const;

    QuestTable quests_;
    std::map<unsigned, unsigned char> statuses_;  // as the server has reported them
    std::map<int, CompletionWords> completed_;    // by family
};
