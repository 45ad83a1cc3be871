#pragma once

#include "Protocol/AiRecords.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <map>
#include <vector>

// The rules of the arena AI and of the hero's automatic fighting, and the switch for the latter.
class CArenaUserAi : public engine::Object, public engine::Singleton<CArenaUserAi> {
public:
    bool getIsStartAutoAi() const { return isAutoAiOn_; }
    void setIsStartAutoAi(bool on) { isAutoAiOn_ = on; }

    // The server's entry, else the table's, else null. Don't keep the pointer: messages replace entries.
    __U_ARENA_AI__* GetArenaAi(std::uint32_t id);
    // The first entry of the hero's list, or null.
    __U_ARENA_AI__* getAutoFigthAi() { return heroEntries_.empty() ? nullptr : &heroEntries_.front(); }

    // Replaces an entry with the same id.
    void store(const __U_ARENA_AI__& entry) { entries_[entry.id] = entry; }
    void setAutoFightAis(std::vector<__U_ARENA_AI__> entries) { heroEntries_ = std::move(entries); }
    // Forgets the server's entries. The hero's list and the switch outlast a battle.
    void clearDatas() { entries_.clear(); }

private:
    std::map<std::uint32_t, __U_ARENA_AI__> entries_;
    std::vector<__U_ARENA_AI__> heroEntries_;
    bool isAutoAiOn_ = false;
};
