/*
 * Passes buff times between BuffManager and the other client. BuffManager files starts and ends
 * here, a timer sends them in batches, and incoming batches go back to BuffManager to be mirrored.
 * A left time of 0 stands for an end throughout. Left times are looked up again at sending, so the
 * pending entries need no ageing of their own.
 */
#include "Battle/Damage/Buffs/BuffMessageManager.h"

#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Common.h"
#include "Core/Send.h"
#include "Data/NewTableParser.h"
#include "Protocol/Interact.h"

namespace {

constexpr float kReportSeconds = 0.5F;
constexpr std::size_t kMaxBuffsInReport = 49;

std::uint32_t leftTimeOf(const stBuffTime& buff) {
    return BuffManager::getSingleton()->getBuffLeftTime(buff.roleId, buff.effectKey,
                                                        static_cast<EBuffType>(buff.buffType));
}

// Running buffs are repeated in every report, except those on another player.
bool isRepeated(const stBuffTime& buff) {
    return buff.leftTime != 0 && (buff.roleId == heroId() || !kPlayerIds.contains(buff.roleId));
}

}  // namespace

void BuffMessageManager::startSendMessageCheck() {
    if (battle().isHandPvpMilitaryAid())
        restartTimer({this, &BuffMessageManager::onSendTimeMessageCheckTimer}, kReportSeconds);
}

void BuffMessageManager::clearDatas() {
    PendingBuffTimes.clear();
    nextToSend_ = {};
    stopTimer({this, &BuffMessageManager::onSendTimeMessageCheckTimer});
}

void BuffMessageManager::addBuffActive(std::uint32_t roleId, const _stuBuffTrigger_& trigger,
                                       const _stuBuffEffect_& effect, bool active) {
    const BuffKind* kind = findBuffKind(effect.buffType);
    if (!kind || !kind->isMirrored || !battle().isHandPvpMilitaryAid()) return;

    stBuffTime buff{roleId, effect.effectKey, trigger.id, static_cast<std::uint32_t>(effect.buffType)};
    if (active) buff.leftTime = leftTimeOf(buff);
    // Replaces an unsent entry of the same key, so a buff that starts and ends between two reports
    // goes out as ended.
    PendingBuffTimes[{roleId, buff.buffType, trigger.id}] = buff;
}

void BuffMessageManager::removeSendBuff(std::uint32_t roleId) {
    std::erase_if(PendingBuffTimes, [&](const auto& entry) { return entry.second.roleId == roleId; });
}

void BuffMessageManager::sendInteractSynBuffTime() {
    if (PendingBuffTimes.empty() || !battle().isHandPvpMilitaryAid() || isHeroWatching()) return;

    const bool allFit = PendingBuffTimes.size() <= kMaxBuffsInReport;
    std::vector<stBuffTime> report(std::min(PendingBuffTimes.size(), kMaxBuffsInReport));
    // The place is kept as a key, not an iterator, because entries may be erased between reports;
    // the search then lands on the next one left.
    auto entry = PendingBuffTimes.lower_bound(nextToSend_);
    for (stBuffTime& buff : report) {
        // The map can't be empty here: the report is no longer than what was pending, so an entry
        // not yet visited remains.
        if (entry == PendingBuffTimes.end()) entry = PendingBuffTimes.begin();
        buff = entry->second;
        // The buffs of a fallen fighter vanish without being filed as ended; their time reads 0 here.
        if (buff.leftTime != 0) buff.leftTime = leftTimeOf(buff);
        entry = isRepeated(buff) ? std::next(entry) : PendingBuffTimes.erase(entry);
    }
    // With 60 running buffs pending, one report carries the first 49, and the next begins at the
    // 50th and wraps round. Starting at the front each time would starve the last 11.
    nextToSend_ = allFit || entry == PendingBuffTimes.end() ? Key() : entry->first;
    send(makeMessage(Interact::BuffTime, counted<std::uint8_t>(report)));
}

void BuffMessageManager::processMessageInteractSynBuffTime(VLEngine::VLDataTransStream& message) {
    std::vector<stBuffTime> report;
    // When the fields can't be read, no buff of the message is applied.
    if (!readFields(message, counted<std::uint8_t>(report))) return;
    for (const stBuffTime& buff : report) BuffManager::getSingleton()->setMessageBuff(buff);
}

// Whoever leads, each client goes on reporting the buffs of players.
void BuffMessageManager::changeAI(bool leader) {
    // The lead decides who times the buffs of non-players, so what was filed about them under the
    // old role is dropped. Their running buffs are then paused, or resumed for a new leader, whose
    // client reports their ends from then on.
    std::erase_if(PendingBuffTimes,
                  [](const auto& entry) { return !kPlayerIds.contains(entry.second.roleId); });
    BuffManager::getSingleton()->resetBuffs(!leader);
}

void BuffMessageManager::showMessageBuff(const stBuffTime& report) {
    NBRole* role = fighterById(report.roleId);
    const _stuBuffTrigger_* trigger = NewTableParser::getSingleton()->getBuffTrigger(report.triggerId);
    if (!role || !trigger) return;
    if (report.leftTime != 0)
        role->addBuffEffect(trigger->effectId);
    else
        role->delBuffEffect(trigger->effectId);
}
