#include "Battle/Damage/Buffs/BuffMessageManager.h"

#include "engine/NotBuilt.h"

void BuffMessageManager::startSendMessageCheck() {
    NOT_BUILT("startSendMessageCheck");
}
void BuffMessageManager::clearDatas() {
    NOT_BUILT("clearDatas");
}
void BuffMessageManager::addBuffActive(std::uint32_t roleId, const _stuBuffTrigger_& trigger,
                                       const _stuBuffEffect_& effect, bool active) {
    NOT_BUILT("addBuffActive");
}
void BuffMessageManager::removeSendBuff(std::uint32_t roleId) {
    NOT_BUILT("removeSendBuff");
}
void BuffMessageManager::sendInteractSynBuffTime() {
    NOT_BUILT("sendInteractSynBuffTime");
}
void BuffMessageManager::processMessageInteractSynBuffTime(VLEngine::VLDataTransStream& message) {
    NOT_BUILT("processMessageInteractSynBuffTime");
}
void BuffMessageManager::changeAI(bool leader) {
    NOT_BUILT("changeAI");
}
void BuffMessageManager::showMessageBuff(const stBuffTime& report) {
    NOT_BUILT("showMessageBuff");
}
