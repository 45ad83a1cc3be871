#pragma once

#include <cstdint>

struct __stPlayFighterInfo__;

// The talents of one general, for all fighters of a battle that have them.
class TalentRole {
public:
    virtual ~TalentRole() = default;

    virtual void clearDatas() = 0;
    // Ignores skills that aren't this general's talents, and further levels of one that the holder has.
    virtual void tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) = 0;
    virtual void onTalentCheckTimer(float seconds) {}
};
