#pragma once

#include "Battle/Damage/Talents/TalentRole.h"

#include <map>

// Ma Chao gives his owner a share of his own skill attack.
class TalentMaChao : public TalentRole {
public:
    void clearDatas() override;
    void tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) override;
    void tryRemoveTalent(std::uint32_t ownerId);

    // The bonus on the owner's skill attack; 0 without one.
    int getTalentAttr(std::uint32_t ownerId) const;

private:
    std::map<std::uint32_t, int> bonuses_;
};
