#include "Battle/Damage/Talents/TalentHuangZhong.h"

#include "engine/NotBuilt.h"

void TalentHuangZhong::clearDatas() {
    NOT_BUILT("clearDatas");
}
void TalentHuangZhong::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    NOT_BUILT("tryAddTalentSkill");
}
void TalentHuangZhong::onTalentCheckTimer(float seconds) {
    NOT_BUILT("onTalentCheckTimer");
}
bool TalentHuangZhong::tryGetTalentAttr(const __stPlayFighterInfo__& attacker, int& attack,
                                        int& skillAttack) const {
    return NOT_BUILT("tryGetTalentAttr");
}
int TalentHuangZhong::getLifeExtraDamage(const __stPlayFighterInfo__& attacker, std::uint32_t maxLife,
                                         std::uint32_t life) {
    return NOT_BUILT("getLifeExtraDamage");
}
bool TalentHuangZhong::tryTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId,
                                            NBRole* target) {
    return NOT_BUILT("tryTriggerDamageAttr");
}
void TalentHuangZhong::setTriggerDamageAttrEnd(std::uint32_t attackerId) {
    NOT_BUILT("setTriggerDamageAttrEnd");
}
void TalentHuangZhong::setTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId) {
    NOT_BUILT("setTriggerDamageAttr");
}
void TalentHuangZhong::resetDamageAttrTrigger(std::uint32_t roleId) {
    NOT_BUILT("resetDamageAttrTrigger");
}
int TalentHuangZhong::getPower(std::uint32_t attackerId, int power) const {
    return NOT_BUILT("getPower");
}
int TalentHuangZhong::getAttrAfterMinus(std::uint32_t id, int value) const {
    return NOT_BUILT("getAttrAfterMinus");
}
bool TalentHuangZhong::isInMinusAttr(std::uint32_t id) const {
    return NOT_BUILT("isInMinusAttr");
}
