#include "Battle/Damage/Buffs/BuffTriggerManager.h"

#include "engine/NotBuilt.h"

void BuffTriggerManager::startTriggerCheck() {
    NOT_BUILT("startTriggerCheck");
}
void BuffTriggerManager::stopTriggerCheck() {
    NOT_BUILT("stopTriggerCheck");
}
void BuffTriggerManager::clearDatas() {
    NOT_BUILT("clearDatas");
}
void BuffTriggerManager::addConditionTypes(std::uint32_t roleId, std::uint32_t triggerId) {
    NOT_BUILT("addConditionTypes");
}
const BuffTriggerManager::Conditions* BuffTriggerManager::getMapConditionTypes(
    std::uint32_t roleId, EBuffTriggerCondiType type) const {
    return NOT_BUILT("getMapConditionTypes");
}
bool BuffTriggerManager::tryTriggerBuffs(NBRole* role, NBRole* other, EBuffTriggerCondiType type,
                                         std::int64_t value) {
    return NOT_BUILT("tryTriggerBuffs");
}
bool BuffTriggerManager::tryTriggerBuffs(std::uint32_t roleId, EBuffTriggerCondiType type) {
    return NOT_BUILT("tryTriggerBuffs");
}
bool BuffTriggerManager::tryTriggerBuffs(NBRole* role, const _stuBuffTrigger_* talentTrigger) {
    return NOT_BUILT("tryTriggerBuffs");
}
bool BuffTriggerManager::tryTriggerBuffsKill(std::uint32_t roleId, std::uint32_t life) {
    return NOT_BUILT("tryTriggerBuffsKill");
}
void BuffTriggerManager::tryTriggerBuffsWards(const Conditions* wards, NBRole* touched, bool sameCamp) {
    NOT_BUILT("tryTriggerBuffsWards");
}
void BuffTriggerManager::addHitInfo(std::uint32_t roleId, std::uint32_t targetId, std::uint32_t damage) {
    NOT_BUILT("addHitInfo");
}
void BuffTriggerManager::addKillInfo(std::uint32_t roleId, std::uint32_t life) {
    NOT_BUILT("addKillInfo");
}
