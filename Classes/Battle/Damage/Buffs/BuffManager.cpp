#include "Battle/Damage/Buffs/BuffManager.h"

#include "engine/NotBuilt.h"

void BuffManager::startBuffCheck() {
    NOT_BUILT("startBuffCheck");
}
void BuffManager::stopBuffCheck() {
    NOT_BUILT("stopBuffCheck");
}
void BuffManager::clearDatas() {
    NOT_BUILT("clearDatas");
}
void BuffManager::addBuff(NBRole* role, const _stuBuffTrigger_* trigger, std::uint32_t amount) {
    NOT_BUILT("addBuff");
}
void BuffManager::addBuff(NBRole* role, const _stuBuffTrigger_* trigger, bool first) {
    NOT_BUILT("addBuff");
}
void BuffManager::delBuff(std::uint32_t roleId, EBuffType kind) {
    NOT_BUILT("delBuff");
}
void BuffManager::setMessageBuff(const stBuffTime& report) {
    NOT_BUILT("setMessageBuff");
}
void BuffManager::resetBuffs(bool paused) {
    NOT_BUILT("resetBuffs");
}
const _BuffInfo_* BuffManager::getBuffInfo(std::uint32_t roleId, std::uint32_t effectKey,
                                           EBuffType kind) const {
    return NOT_BUILT("getBuffInfo");
}
std::uint32_t BuffManager::getBuffLeftTime(std::uint32_t roleId, std::uint32_t effectKey,
                                           EBuffType kind) const {
    return NOT_BUILT("getBuffLeftTime");
}
int BuffManager::getBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind) const {
    return NOT_BUILT("getBuffCoolTime");
}
void BuffManager::setBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind,
                                  int milliseconds) {
    NOT_BUILT("setBuffCoolTime");
}
int BuffManager::getAttrWithBuff(std::uint32_t roleId, EBuffType kind, int base) const {
    return NOT_BUILT("getAttrWithBuff");
}
bool BuffManager::getIsHaveBuff(std::uint32_t roleId, EBuffType kind) const {
    return NOT_BUILT("getIsHaveBuff");
}
int BuffManager::getBuffValue(std::uint32_t roleId, EBuffType kind) const {
    return NOT_BUILT("getBuffValue");
}
bool BuffManager::getDamageAfterAbsorb(std::uint32_t targetId, std::int64_t& damage) {
    return NOT_BUILT("getDamageAfterAbsorb");
}
bool BuffManager::getDamageAfterBaoji(std::uint32_t targetId, std::int64_t& damage) const {
    return NOT_BUILT("getDamageAfterBaoji");
}
bool BuffManager::getDamageAfterMinus(std::uint32_t targetId, std::int64_t& damage) const {
    return NOT_BUILT("getDamageAfterMinus");
}
bool BuffManager::getDamageAfterAddition(std::uint32_t attackerId, int skill, std::int64_t& damage) const {
    return NOT_BUILT("getDamageAfterAddition");
}
