/*
 * Hands each call on to the generals it concerns and drives their timed checks from one shared
 * timer.
 */
#include "Battle/Damage/Talents/TalentManager.h"

#include "Battle/Damage/Common.h"

void TalentManager::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    for (TalentRole* general : generals()) general->tryAddTalentSkill(skillId, holder);
}

void TalentManager::tryRemoveAllTalent(std::uint32_t roleId, std::uint32_t ownerId) {
    // Ma Chao's bonus is keyed by the owner and Dian Wei's talents by the fighter, so each gets a
    // different id.
    maChao_.tryRemoveTalent(ownerId);
    dianWei_.tryRemoveTalent(roleId);
}

void TalentManager::resetDataWhenRunSkill(std::uint32_t roleId) {
    huangZhong_.resetDamageAttrTrigger(roleId);
}

void TalentManager::startTalentCheck() {
    constexpr float kCheckSeconds = 0.2F;
    restartTimer({this, &TalentManager::onTalentCheckTimer}, kCheckSeconds);
}

void TalentManager::clearDatas() {
    for (TalentRole* general : generals()) general->clearDatas();
    // The timer is named by the same object and method as in startTalentCheck(), so both places
    // must change together.
    stopTimer({this, &TalentManager::onTalentCheckTimer});
}

void TalentManager::onTalentCheckTimer(float seconds) {
    for (TalentRole* general : generals()) general->onTalentCheckTimer(seconds);
}
