#include "Battle/Damage/Talents/TalentManager.h"

#include "engine/NotBuilt.h"

void TalentManager::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    NOT_BUILT("tryAddTalentSkill");
}
void TalentManager::tryRemoveAllTalent(std::uint32_t roleId, std::uint32_t ownerId) {
    NOT_BUILT("tryRemoveAllTalent");
}
void TalentManager::resetDataWhenRunSkill(std::uint32_t roleId) {
    NOT_BUILT("resetDataWhenRunSkill");
}
void TalentManager::startTalentCheck() {
    NOT_BUILT("startTalentCheck");
}
void TalentManager::clearDatas() {
    NOT_BUILT("clearDatas");
}
