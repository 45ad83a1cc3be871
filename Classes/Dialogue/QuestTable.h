#pragma once

#include "vlengine/VLString.h"

#include <array>
#include <map>

// A row of "common/table/quest.ini".
struct __stuQuestInfo__ {
    unsigned id = 0;
    // Where the quest's completion bit lies: family 100 or 110, index 1 to 1000.
    int family = 0;
    int completionIndex = 0;
    VLEngine::VLString name;
    int minLevel = 0;
    int maxLevel = 0;
    std::array<unsigned, 4> prerequisites{};  // 0 for none
    unsigned acceptNpc = 0;
    unsigned handInNpc = 0;
    VLEngine::VLString acceptText;
    VLEngine::VLString goalText;
    VLEngine::VLString progressText;
    VLEngine::VLString completionText;
    std::array<int, 5> serverValues{};
    int moneyReward = 0;
    int expReward = 0;
    VLEngine::VLString acceptOption;
    VLEngine::VLString handInOption;

    bool isForLevel(int level) const { return level >= minLevel && level <= maxLevel; }
};

using QuestTable = std::map<unsigned, __stuQuestInfo__>;

// Reads plain text: a header line, then rows with columns separated by "|", up to the first empty line. The
// first row of an id wins, and missing columns are empty.
QuestTable readQuestTable(std::string_view text);
