#pragma once

#include "Battle/Fighters/UpanishadPriority.h"
#include "Protocol/SkillIds.h"

#include <algorithm>

class NewBattleMessage;

// Questions about skill ids, which scripts ask of the battle.

// A negative number counts as 0.
inline std::uint32_t skillIdOf(double number) {
    return number > 0 ? static_cast<std::uint32_t>(std::min<double>(number, UINT32_MAX)) : 0;
}

inline bool isRatioDamageSkill(const NewBattleMessage*, double skillId) {
    return kRatioDamageSkills.contains(skillIdOf(skillId));
}

inline int getUpanishadType(const NewBattleMessage*, double skillId) {
    return upanishadTypeOf(skillIdOf(skillId));
}

inline int getUpanishadPriority(const NewBattleMessage*, double skillId) {
    return upanishadPriorityOf(skillIdOf(skillId));
}
