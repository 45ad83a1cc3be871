/*
 * Works out one bonus per owner when the talent is added and afterwards only looks it up, so later
 * changes to the holder's skill attack don't move it.
 */
#include "Battle/Damage/Talents/TalentMaChao.h"

#include "Battle/Damage/Common.h"
#include "Data/TableParser.h"

void TalentMaChao::clearDatas() {
    bonuses_.clear();
}

void TalentMaChao::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    if (!kMaChaoAttackTalents.contains(skillId)) return;
    const int power = TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(skillId)).power;
    // try_emplace() leaves an existing bonus alone, so the owner's first talent counts.
    bonuses_.try_emplace(holder.idOwner, scaleValue(holder.nSkillAtk, fromThousandths(power)));
}

void TalentMaChao::tryRemoveTalent(std::uint32_t ownerId) {
    bonuses_.erase(ownerId);
}

int TalentMaChao::getTalentAttr(std::uint32_t ownerId) const {
    const int* bonus = findIn(bonuses_, ownerId);
    return bonus ? *bonus : 0;
}
