#include "Battle/Damage/Talents/TalentDianWei.h"

#include "engine/NotBuilt.h"

void TalentDianWei::clearDatas() {
    NOT_BUILT("clearDatas");
}
void TalentDianWei::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    NOT_BUILT("tryAddTalentSkill");
}
void TalentDianWei::onTalentCheckTimer(float seconds) {
    NOT_BUILT("onTalentCheckTimer");
}
void TalentDianWei::tryRemoveTalent(std::uint32_t roleId) {
    NOT_BUILT("tryRemoveTalent");
}
void TalentDianWei::tryTriggerTalent1(std::uint32_t holderId, std::uint8_t camp) {
    NOT_BUILT("tryTriggerTalent1");
}
void TalentDianWei::setTriggerTalent1(std::uint32_t holderId, std::uint32_t fighterId) {
    NOT_BUILT("setTriggerTalent1");
}
void TalentDianWei::showOrHideLinkTalent(std::uint32_t holderId, bool show) {
    NOT_BUILT("showOrHideLinkTalent");
}
bool TalentDianWei::getDamageAfterShareDamage(NBRole* attacker, NBRole* target, std::uint32_t skillId,
                                              std::int64_t& damage) {
    return NOT_BUILT("getDamageAfterShareDamage");
}
float TalentDianWei::getSelfMinusDamageRate(std::uint32_t holderId, std::uint32_t templateId) const {
    return NOT_BUILT("getSelfMinusDamageRate");
}
bool TalentDianWei::tryTriggerTalent3(NBRole* role, std::int64_t lifeAfter, std::uint32_t& buffId) {
    return NOT_BUILT("tryTriggerTalent3");
}
void TalentDianWei::tryTriggerTalent3Buff(NBRole* role, std::uint32_t buffId) {
    NOT_BUILT("tryTriggerTalent3Buff");
}
void TalentDianWei::playFullHpEffect(const NBRole& role) {
    NOT_BUILT("playFullHpEffect");
}
