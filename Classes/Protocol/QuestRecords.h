#pragma once

#include "Protocol/MessageIds.h"

// The client's requests about quests. Scripts read the replies.
enum class QuestRequest : std::uint16_t {
    Accept = 8,     // the NPC's id, then the quest's
    HandIn = 16,    // the quest's id
    FindRoad = 32,  // the quest's id
};

constexpr MessageId messageOf(QuestRequest) {
    return _MSG_ACTQUEST;
}

enum QuestStatus : std::uint8_t { kQuestUnavailable, kQuestOffered, kQuestRunning, kQuestReady, kQuestDone };
