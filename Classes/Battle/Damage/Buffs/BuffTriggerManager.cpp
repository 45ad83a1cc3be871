/*
 * Decides when the triggers of a fighter fire and who receives their buffs; BuffManager applies
 * them. Triggers are first filed by fighter and event through addConditionTypes, and the events
 * look them up there, while talents and wards bring their triggers along. Some events are served
 * at once. Others, hits and kills, are gathered in two queues that timers empty twice a second.
 * Each trigger makes its own chance roll, and one that has fired counts as fired even if nobody
 * was there to receive its buffs.
 */
#include "Battle/Damage/Buffs/BuffTriggerManager.h"

#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Common.h"
#include "Data/NewTableParser.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Log.h"

#include <algorithm>

namespace {

constexpr float kQueueSeconds = 0.5F;

// Who gets the buffs of a trigger. Not every event has all of them.
enum TargetType { Self = 1, Other = 2, OwnCamp = 3, OtherCamp = 4, AllHit = 5 };

using Receivers = std::vector<engine::Ref<NBRole>>;

void logUnsupported(int type) {
    engine::log("不支持buff触发类型:%u", static_cast<unsigned>(type));
}

// The meaning of the value depends on the event. For CondiHitTarget it is the number of targets
// hit. For CondiBeCritHit it is measured against a share of the fighter's own maximum life: with a
// condiValue of 250 and a life of 8000, it must reach 2000.
bool checkTrigger(const _stuBuffTrigger_& trigger, const NBRole& role, std::int64_t value) {
    switch (trigger.condiType) {
        case CondiHitTarget:
        case CondiCritTarget:
            return value >= trigger.condiValue;
        case CondiBeCritHit:
            return static_cast<float>(value) >=
                   fromThousandths(trigger.condiValue) * static_cast<float>(role.getInfo().nMaxLife);
        default:
            return true;
    }
}

bool fires(const _stuBuffTrigger_& trigger, const NBRole& role, std::int64_t value = 0) {
    return rollTenThousandthsInclusive(trigger.chance) && checkTrigger(trigger, role, value);
}

// The queued events read a trigger's range in thousandths of a pixel; all others in pixels.
float radiusOf(const _stuBuffTrigger_& trigger) {
    const bool isQueued = trigger.condiType == CondiHitTarget || trigger.condiType == CondiKillTarget;
    return isQueued ? fromThousandths(trigger.range) : static_cast<float>(trigger.range);
}

Receivers campAround(NBRole& role, std::uint8_t camp, const _stuBuffTrigger_& trigger) {
    MapLayer* map = getMapLayer();
    if (!map) return {};
    // The distance is taken from the fighter who owns the trigger, not from the target of the
    // event.
    const auto roles = map->getSameCampNBRoles(camp, radiusOf(trigger), role.getPosition());
    return {roles.begin(), roles.end()};
}

// The receivers that need nothing but the fighter itself.
Receivers receiversAround(NBRole& role, const _stuBuffTrigger_& trigger) {
    const std::uint8_t camp = role.getInfo().ucCamp;
    switch (trigger.targetType) {
        case Self:
            return {&role};
        case OwnCamp:
            return campAround(role, camp, trigger);
        case OtherCamp:
            return campAround(role, battle().getOtherCamp(camp), trigger);
        // Other and AllHit end up here too. They depend on the event, so a caller that supports
        // them must resolve them before the call.
        default:
            logUnsupported(trigger.targetType);
            return {};
    }
}

void giveBuffs(const _stuBuffTrigger_& trigger, const Receivers& receivers, std::uint32_t amount = 0) {
    for (NBRole* receiver : receivers) BuffManager::getSingleton()->addBuff(receiver, &trigger, amount);
}

}  // namespace

void BuffTriggerManager::startTriggerCheck() {
    restartTimer({this, &BuffTriggerManager::onHitBuffCheckTimer}, kQueueSeconds);
    restartTimer({this, &BuffTriggerManager::onKillBuffCheckTimer}, kQueueSeconds);
}

void BuffTriggerManager::stopTriggerCheck() {
    stopTimer({this, &BuffTriggerManager::onHitBuffCheckTimer});
    stopTimer({this, &BuffTriggerManager::onKillBuffCheckTimer});
}

void BuffTriggerManager::clearDatas() {
    TypeConditions.clear();
    HitInfos.clear();
    KillInfos.clear();
    stopTriggerCheck();
}

void BuffTriggerManager::addConditionTypes(std::uint32_t roleId, std::uint32_t triggerId) {
    const _stuBuffTrigger_* trigger = NewTableParser::getSingleton()->getBuffTrigger(triggerId);
    // Talents are not filed: their trigger is handed straight to the overload of tryTriggerBuffs
    // that takes one.
    if (!trigger || trigger->condiType == CondiTalent) return;
    // Keeps numbers outside the enumeration from being cast to it and filed where no event would
    // look.
    if (trigger->condiType < CondiHitTarget || trigger->condiType > CondiTalent)
        return logUnsupported(trigger->condiType);
    // Duplicates are kept: a trigger added twice rolls twice at each event.
    TypeConditions[{roleId, static_cast<EBuffTriggerCondiType>(trigger->condiType)}].push_back(trigger);
}

const BuffTriggerManager::Conditions* BuffTriggerManager::getMapConditionTypes(
    std::uint32_t roleId, EBuffTriggerCondiType type) const {
    return findIn(TypeConditions, std::pair(roleId, type));
}

// Returns a copy, so a loop over it stays valid even if TypeConditions changes while buffs are
// handed out.
BuffTriggerManager::Conditions BuffTriggerManager::conditionsOf(std::uint32_t roleId,
                                                                EBuffTriggerCondiType type) const {
    const Conditions* conditions = getMapConditionTypes(roleId, type);
    return conditions ? *conditions : Conditions();
}

bool BuffTriggerManager::tryTriggerBuffs(NBRole* role, NBRole* other, EBuffTriggerCondiType type,
                                         std::int64_t value) {
    if (!role) return false;
    bool fired = false;
    for (const _stuBuffTrigger_* trigger : conditionsOf(role->getInfo().idRole, type)) {
        if (!fires(*trigger, *role, value)) continue;
        // The other fighter may be null. It is still put in the list, because addBuff ignores a
        // null receiver.
        giveBuffs(*trigger,
                  trigger->targetType == Other ? Receivers{other} : receiversAround(*role, *trigger));
        fired = true;
    }
    return fired;
}

bool BuffTriggerManager::tryTriggerBuffs(std::uint32_t roleId, EBuffTriggerCondiType type) {
    return tryTriggerBuffs(fighterById(roleId), nullptr, type, 0);
}

bool BuffTriggerManager::tryTriggerBuffs(NBRole* role, const _stuBuffTrigger_* talentTrigger) {
    if (!role || !talentTrigger || talentTrigger->condiType != CondiTalent || !fires(*talentTrigger, *role))
        return false;
    giveBuffs(*talentTrigger, receiversAround(*role, *talentTrigger));
    return true;
}

// Serves the kill at once, without the queue that addKillInfo fills. The life of the killed target
// becomes the amount from which healByAmount works out its heal.
bool BuffTriggerManager::tryTriggerBuffsKill(std::uint32_t roleId, std::uint32_t life) {
    return fireOnKill(roleId, CondiKillTargetImmediately, life);
}

bool BuffTriggerManager::fireOnKill(std::uint32_t roleId, EBuffTriggerCondiType type, std::uint32_t life) {
    NBRole* role = fighterById(roleId);
    if (!role) return false;
    bool fired = false;
    for (const _stuBuffTrigger_* trigger : conditionsOf(roleId, type)) {
        if (!fires(*trigger, *role)) continue;
        // The amount is meant for the killer's side, so enemies get nothing here. The trigger
        // counts as fired all the same, which ends the round in onKillBuffCheckTimer.
        if (trigger->targetType == OtherCamp)
            logUnsupported(trigger->targetType);
        else
            giveBuffs(*trigger, receiversAround(*role, *trigger), life);
        fired = true;
    }
    return fired;
}

void BuffTriggerManager::tryTriggerBuffsWards(const Conditions* wards, NBRole* touched, bool sameCamp) {
    if (!wards || !touched) return;
    // The bool picks the overload of addBuff that chooses a list: the first for a fighter of the
    // ward's camp, the second for others.
    for (const _stuBuffTrigger_* trigger : *wards)
        if (fires(*trigger, *touched)) BuffManager::getSingleton()->addBuff(touched, trigger, sameCamp);
}

void BuffTriggerManager::addHitInfo(std::uint32_t roleId, std::uint32_t targetId, std::uint32_t damage) {
    // Fighters without such a trigger are not queued, which saves the timer from sorting hits that
    // can lead to nothing.
    if (!getMapConditionTypes(roleId, CondiHitTarget)) return;
    Hits& hits = HitInfos[roleId];
    // A target hit again before the next tick counts once, with the damage of its first hit.
    if (std::ranges::find(hits, targetId, &_BuffTriggerHitInfo_::targetId) == hits.end())
        hits.push_back({targetId, damage});
}

void BuffTriggerManager::addKillInfo(std::uint32_t roleId, std::uint32_t life) {
    // Several kills before a tick become one with the largest life: 3000 and 5000 leave 5000.
    if (getMapConditionTypes(roleId, CondiKillTarget)) KillInfos[roleId] = std::max(KillInfos[roleId], life);
}

void BuffTriggerManager::onHitBuffCheckTimer() {
    if (!isFightRunning() || isHeroWatching()) return;
    // The queue is emptied before the buffs are given, so hits that these cause are left for the
    // next tick and don't disturb the loop.
    for (auto& [roleId, hits] : std::exchange(HitInfos, {})) tryTriggerBuffsHit(roleId, std::move(hits));
}

void BuffTriggerManager::tryTriggerBuffsHit(std::uint32_t roleId, Hits hits) {
    NBRole* role = fighterById(roleId);
    if (!role) return;

    // Stable, so that targets with equal damage stay in the order in which they were hit.
    std::ranges::stable_sort(hits, std::greater(), &_BuffTriggerHitInfo_::damage);
    Receivers hardestHitFirst;
    for (const _BuffTriggerHitInfo_& hit : hits)
        if (NBRole* target = fighterById(hit.targetId)) hardestHitFirst.emplace_back(target);

    for (const _stuBuffTrigger_* trigger : conditionsOf(roleId, CondiHitTarget)) {
        // Counts the targets that have left meanwhile, too. With three hit and one gone, a
        // condiValue of 3 is still met, and two remain as receivers.
        if (!fires(*trigger, *role, std::ssize(hits))) continue;
        const bool goesToTargets = trigger->targetType == Other || trigger->targetType == AllHit;
        Receivers receivers = goesToTargets ? hardestHitFirst : receiversAround(*role, *trigger);
        // Only Other is limited. With damages of 400, 900 and 700 and a maxTargets of 2, the buffs
        // go to the targets hit for 900 and 700; AllHit would serve all three.
        if (trigger->targetType == Other && receivers.size() > trigger->maxTargets)
            receivers.resize(trigger->maxTargets);
        giveBuffs(*trigger, receivers);
    }
}

// Only the first fighter whose trigger fires is served; the kills of the others are lost.
void BuffTriggerManager::onKillBuffCheckTimer() {
    if (!isFightRunning()) return;
    // The map is sorted by role id, so fighters with lower ids get their chance first.
    for (const auto& [roleId, life] : std::exchange(KillInfos, {}))
        if (fireOnKill(roleId, CondiKillTarget, life)) return;
}
