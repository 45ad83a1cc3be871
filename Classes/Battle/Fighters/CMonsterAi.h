#pragma once

#include "Protocol/AiRecords.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <map>
#include <set>

// The monster AI records that the server has sent for this battle.
class CMonsterAi : public engine::Object, public engine::Singleton<CMonsterAi> {
public:
    // Null when the server has sent none with this id.
    __U_MONSTER_AI__* GetMonsterAi(std::uint32_t id) {
        return sentIds_.contains(id) ? &records_[id] : nullptr;
    }
    // Replaces a record with the same id.
    void store(const __U_MONSTER_AI__& record) {
        records_[record.id] = record;
        sentIds_.insert(record.id);
    }
    void clearDatas() { sentIds_.clear(); }

private:
    // Never emptied, since scripts may keep a record beyond its battle.
    std::map<std::uint32_t, __U_MONSTER_AI__> records_;
    std::set<std::uint32_t> sentIds_;
};
