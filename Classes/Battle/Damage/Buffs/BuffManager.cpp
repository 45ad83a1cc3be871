/*
 * Runs buffs from their start through ageing to their end, with one entry per fighter, kind and
 * effect key. They come in two ways: addBuff applies a trigger's effect list and reports it, while
 * setMessageBuff mirrors what another client reports and marks the entry as paused. Both go
 * through start, which stores the buff before it runs the kind's hook. The timer drops the buffs
 * of the fallen, ages the rest, and counts down the cooldowns last. The damage formula reads the
 * same entries, and a hit that empties a shield can end one between two ticks.
 */
#include "Battle/Damage/Buffs/BuffManager.h"

#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffMessageManager.h"
#include "Battle/Damage/Common.h"
#include "Data/NewTableParser.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <set>

namespace {

// Every tick ages buffs by exactly this much, however late it comes.
constexpr int kTickMilliseconds = 100;

const _stuBuffEffect_* findEffect(const std::vector<_stuBuffEffect_>* list, EBuffType kind,
                                  std::uint32_t effectKey) {
    if (!list) return nullptr;
    const auto effect = std::ranges::find_if(*list, [&](const _stuBuffEffect_& row) {
        return row.buffType == kind && row.effectKey == effectKey;
    });
    return effect == list->end() ? nullptr : &*effect;
}

// Report a start after the buff is stored: addBuffActive looks its left time up in BuffInfos, and
// would otherwise read 0, which stands for an end.
void report(std::uint32_t roleId, const _BuffInfo_& buff, bool active) {
    BuffMessageManager::getSingleton()->addBuffActive(roleId, *buff.Trigger, *buff.Effect, active);
}

}  // namespace

// The fighter's entries of one kind, in the order of their effect keys.
auto BuffManager::buffsOf(std::uint32_t roleId, EBuffType kind) const {
    // Relies on the order of the fields in Key: fighter, kind, effect key. The range points into
    // the map, so nothing in it may be erased while a loop walks it.
    return std::ranges::subrange(
        BuffInfos.lower_bound({roleId, kind, 0}),
        BuffInfos.upper_bound({roleId, kind, std::numeric_limits<std::uint32_t>::max()}));
}

// For loops that end buffs.
std::vector<BuffManager::Key> BuffManager::keysOf(std::uint32_t roleId, EBuffType kind) const {
    std::vector<Key> keys;
    for (const auto& [key, buff] : buffsOf(roleId, kind)) keys.push_back(key);
    return keys;
}

void BuffManager::startBuffCheck() {
    restartTimer({this, &BuffManager::onBuffCheckTimer}, fromThousandths(kTickMilliseconds));
}

void BuffManager::stopBuffCheck() {
    stopTimer({this, &BuffManager::onBuffCheckTimer});
}

void BuffManager::clearDatas() {
    BuffInfos.clear();
    BuffCoolTimes.clear();
    holds_.clear();
    stopBuffCheck();
}

void BuffManager::addBuff(NBRole* role, const _stuBuffTrigger_* trigger, std::uint32_t amount) {
    if (trigger) addBuff(role, *trigger, trigger->effectListId, amount);
}

// The type of the third argument picks the overload. A plain int converts to both equally well and
// doesn't compile.
void BuffManager::addBuff(NBRole* role, const _stuBuffTrigger_* trigger, bool first) {
    if (trigger) addBuff(role, *trigger, first ? trigger->effectListId : trigger->effectListId2, 0);
}

void BuffManager::addBuff(NBRole* role, const _stuBuffTrigger_& trigger, std::uint32_t listId,
                          std::uint32_t amount) {
    const auto* effects = NewTableParser::getSingleton()->getBuffEffectList(listId);
    if (!effects || !role || !role->IsAlive() || role->getInfo().idRole == 0) return;

    bool needsAnimation = false;
    for (const _stuBuffEffect_& effect : *effects) {
        const Key key{role->getInfo().idRole, static_cast<EBuffType>(effect.buffType), effect.effectKey};
        // An effect that is of no listed kind or still cooling down is skipped alone; the rest of
        // the list applies.
        if (!findBuffKind(key.kind) || getBuffCoolTime(key.roleId, key.effectKey, key.kind) > 0) continue;

        const _BuffInfo_* old = findIn(BuffInfos, key);
        // The same trigger again only restarts the time, and its animation stays. Another trigger
        // takes the entry over, so the old one's animation goes and its end is reported first,
        // while old still points to it: start overwrites that entry.
        const bool isRefresh = old && old->Trigger->id == trigger.id;
        if (old && !isRefresh) {
            role->delBuffEffect(old->Trigger->effectId);
            report(key.roleId, *old, false);
        }
        // One animation serves the whole list. It is added once after the loop, unless the applied
        // effects were mere refreshes.
        needsAnimation |= !isRefresh;

        // The cooldown runs from the start of the buff, not from its end: with a duration of 5000
        // and a cooldown of 8000, the buff can return 3000 after it ended.
        setBuffCoolTime(key.roleId, key.effectKey, key.kind, trigger.coolTime);
        const _BuffInfo_ buff{.Effect = &effect, .Trigger = &trigger};
        start(key, buff, *role, amount);
        report(key.roleId, buff, true);
    }
    if (needsAnimation) role->addBuffEffect(trigger.effectId);
}

void BuffManager::start(const Key& key, _BuffInfo_ buff, NBRole& role, std::uint32_t amount) {
    // Not checked for null, because addBuff and setMessageBuff let no unlisted kind through. Keep
    // that check in front of new callers.
    const BuffKind& kind = *findBuffKind(key.kind);
    // The hook must get the stored entry. A pool or skill list written into the parameter would be
    // lost when this method returns.
    _BuffInfo_& stored = BuffInfos[key] = std::move(buff);
    if (kind.holds != 0) holds_[key.roleId] |= kind.holds;
    if ((kind.holds & HoldSkillLock) != 0 && key.roleId == heroId())
        if (NBManager* manager = battleManager()) manager->creatLockSkillAll();
    if (kind.start) kind.start(stored, role, amount);
}

void BuffManager::dropHolds(std::uint32_t roleId, unsigned holds) {
    if (unsigned* held = findIn(holds_, roleId)) *held &= ~holds;
    if ((holds & HoldSkillLock) != 0 && roleId == heroId())
        if (NBManager* manager = battleManager()) manager->clearLockSkillAll();
}

bool BuffManager::isHeld(std::uint32_t roleId, BuffHold hold) const {
    const unsigned* held = findIn(holds_, roleId);
    return held && (*held & hold) != 0;
}

// Undoes what the buff did at its start, and forgets it.
void BuffManager::remove(const Key& key) {
    // The key is read again after the erase, so it must be the caller's own copy and not a
    // reference into BuffInfos. A key that isn't stored changes nothing, so an end may arrive
    // twice.
    if (BuffInfos.erase(key) == 0) return;
    const BuffKind& kind = *findBuffKind(key.kind);
    dropHolds(key.roleId, kind.holds);
    if (NBRole* role = fighterById(key.roleId); role && kind.end) kind.end(*role);
}

// Removes the buff together with its animation.
void BuffManager::end(const Key& key) {
    const _BuffInfo_* buff = findIn(BuffInfos, key);
    if (NBRole* role = fighterById(key.roleId); role && buff) role->delBuffEffect(buff->Trigger->effectId);
    remove(key);
}

void BuffManager::endAndReport(const Key& key) {
    // Comes before end, which erases the entry that this pointer refers to.
    if (const _BuffInfo_* buff = findIn(BuffInfos, key)) report(key.roleId, *buff, false);
    end(key);
}

void BuffManager::delBuff(std::uint32_t roleId, EBuffType kind) {
    for (const Key& key : keysOf(roleId, kind)) endAndReport(key);
}

void BuffManager::setMessageBuff(const stBuffTime& report) {
    const Key key{report.roleId, static_cast<EBuffType>(report.buffType), report.effectKey};
    const BuffKind* kind = findBuffKind(key.kind);
    const auto* trigger = NewTableParser::getSingleton()->getBuffTrigger(report.triggerId);
    NBRole* role = fighterById(report.roleId);
    if (!kind || !kind->isMirrored || !trigger || !role) return;

    // A left time of 0 means that the buff has ended. Neither branch files a report, or the two
    // clients would send the same buff back and forth.
    if (report.leftTime != 0) return addMessageBuff(key, *role, *trigger, report.leftTime);
    role->delBuffEffect(trigger->effectId);
    remove(key);
}

void BuffManager::addMessageBuff(const Key& key, NBRole& role, const _stuBuffTrigger_& trigger,
                                 std::uint32_t leftTime) {
    const auto* tables = NewTableParser::getSingleton();
    const auto* firstList = tables->getBuffEffectList(trigger.effectListId);
    if (!firstList) return;
    const _stuBuffEffect_* effect = findEffect(firstList, key.kind, key.effectKey);
    // A report names the trigger but not the list that was applied, so the second is searched when
    // the first lacks the effect.
    if (!effect && trigger.effectListId2 != 0)
        effect = findEffect(tables->getBuffEffectList(trigger.effectListId2), key.kind, key.effectKey);
    if (!effect) return;

    // The other client repeats its running buffs. That doesn't fill a shield again that was hit here.
    const _BuffInfo_* old = findIn(BuffInfos, key);
    // A left time that has grown means a new application. After 3000, a report of 2500 is a repeat
    // and keeps what is left of the shield, while 5000 fills it again. A buff started here has
    // ReportedLeftTime 0, so a first report is no repeat.
    const bool isRepeat = old && old->Trigger == &trigger && leftTime <= old->ReportedLeftTime;
    const int absorbLeft = isRepeat ? old->AbsorbLeft : 0;

    role.addBuffEffect(trigger.effectId);
    // The age is worked out backwards: a duration of 5000 with 1200 left gives 3800. A left time
    // above the duration counts as the duration, since the unsigned subtraction would wrap.
    start(key,
          {.Effect = effect,
           .Trigger = &trigger,
           .Elapsed = trigger.duration - std::min(trigger.duration, leftTime),
           .IsPaused = true,
           .ReportedLeftTime = leftTime},
          role, 0);
    // The start hook has just filled the pool, so the old rest can go back in only now.
    if (isRepeat) BuffInfos.at(key).AbsorbLeft = absorbLeft;
}

void BuffManager::endMirroredBuffs() {
    // Walks a copy, because end erases from BuffInfos.
    for (const auto& [key, buff] : std::map(BuffInfos))
        if (buff.IsPaused) end(key);
}

// A paused buff goes on ageing. What changes is its end: it waits kMillisecondsForReport longer
// and then ends without a report.
void BuffManager::resetBuffs(bool paused) {
    if (!battleManager()) return;
    for (auto& [key, buff] : BuffInfos)
        if (!kPlayerIds.contains(key.roleId)) buff.IsPaused = paused;
}

void BuffManager::onBuffCheckTimer() {
    // Without a running fight, or while the hero watches, buffs and cooldowns alike stand still.
    if (!isFightRunning() || isHeroWatching()) return;
    dropBuffsOfFallen();

    std::vector<Key> ended;
    for (auto& [key, buff] : BuffInfos) {
        buff.Elapsed += kTickMilliseconds;
        // With a duration of 3000, an own buff ends at 3000 and a paused one at 4500, unless a
        // report renews it before. The 64 bits keep the sum from wrapping.
        const std::uint64_t patience = buff.IsPaused ? kMillisecondsForReport : 0;
        if (buff.Elapsed >= buff.Trigger->duration + patience) ended.push_back(key);
    }
    for (const Key& key : ended) {
        const _BuffInfo_* buff = findIn(BuffInfos, key);
        if (buff && buff->IsPaused)
            end(key);
        else
            endAndReport(key);
    }
    checkBuffCoolTime();
}

void BuffManager::dropBuffsOfFallen() {
    std::set<std::uint32_t> fallen;
    for (const auto& [key, buff] : BuffInfos)
        if (const NBRole* role = fighterById(key.roleId); !role || !role->IsAlive())
            fallen.insert(key.roleId);
    for (const std::uint32_t roleId : fallen) dropBuffsOf(roleId);
}

// Runs no end hooks and files no reports. Cooldowns stay, so a fighter who comes back under the
// same id still has to wait for them.
void BuffManager::dropBuffsOf(std::uint32_t roleId) {
    constexpr unsigned kAllHolds = ~0U;
    std::erase_if(BuffInfos, [roleId](const auto& entry) { return entry.first.roleId == roleId; });
    dropHolds(roleId, kAllHolds);
}

void BuffManager::checkBuffCoolTime() {
    // Erasing before subtracting keeps the stored times above 0 after a tick: 250 becomes 150,
    // then 50, and is gone at the third.
    std::erase_if(BuffCoolTimes, [](const auto& entry) { return entry.second <= kTickMilliseconds; });
    for (auto& [key, milliseconds] : BuffCoolTimes) milliseconds -= kTickMilliseconds;
}

const _BuffInfo_* BuffManager::getBuffInfo(std::uint32_t roleId, std::uint32_t effectKey,
                                           EBuffType kind) const {
    return findIn(BuffInfos, Key{roleId, kind, effectKey});
}

std::uint32_t BuffManager::getBuffLeftTime(std::uint32_t roleId, std::uint32_t effectKey,
                                           EBuffType kind) const {
    const _BuffInfo_* buff = getBuffInfo(roleId, effectKey, kind);
    // Also 0 for a paused buff that has outlived its duration and waits for its report; the
    // comparison keeps the subtraction from wrapping.
    return buff && buff->Elapsed < buff->Trigger->duration ? buff->Trigger->duration - buff->Elapsed : 0;
}

int BuffManager::getBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind) const {
    const int* milliseconds = findIn(BuffCoolTimes, Key{roleId, kind, effectKey});
    return milliseconds ? *milliseconds : -1;
}

void BuffManager::setBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind,
                                  int milliseconds) {
    BuffCoolTimes[{roleId, kind, effectKey}] = milliseconds;
}

// Buffs apply in the order of their effect keys, and that order counts. From 1000, a CutShare of
// 500 and then an Add of 100 give 600; the other way round they give 550.
int BuffManager::getAttrWithBuff(std::uint32_t roleId, EBuffType kind, int base) const {
    int value = base;
    for (const auto& [key, buff] : buffsOf(roleId, kind)) value = changedAttribute(*buff.Effect, value, base);
    return value;
}

bool BuffManager::getIsHaveBuff(std::uint32_t roleId, EBuffType kind) const {
    return !buffsOf(roleId, kind).empty();
}

int BuffManager::getBuffValue(std::uint32_t roleId, EBuffType kind) const {
    int sum = 0;
    // Adds the raw values whatever their valueType, so a Subtract raises the sum too.
    for (const auto& [key, buff] : buffsOf(roleId, kind)) sum = sumOf(sum, buff.Effect->value);
    return sum;
}

// The shields take the hit in turn: 500 damage against pools of 300 and 400 empties the first,
// leaves 200 in the second and lets 0 through. The result is true even if nothing was absorbed.
bool BuffManager::getDamageAfterAbsorb(std::uint32_t targetId, Damage& damage) {
    const std::vector<Key> keys = keysOf(targetId, BuffAbsorbDamageByDef);
    for (const Key& key : keys) {
        _BuffInfo_& shield = BuffInfos.at(key);
        // The lower bound of 0 keeps negative damage from refilling a shield.
        const auto absorbed = static_cast<int>(std::clamp<Damage>(damage, 0, shield.AbsorbLeft));
        damage -= absorbed;
        shield.AbsorbLeft -= absorbed;
        if (shield.AbsorbLeft > 0) continue;
        // The client that times a shield repeats it until it hears of its end, and then ends it here too.
        if (!shield.IsPaused)
            endAndReport(key);
        else if (absorbed > 0)
            report(key.roleId, shield, false);
    }
    return !keys.empty();
}

// The value is the share that remains, while in getDamageAfterMinus it is the share taken away.
bool BuffManager::getDamageAfterBaoji(std::uint32_t targetId, Damage& damage) const {
    const auto buffs = buffsOf(targetId, BuffReduceDamageTo);
    for (const auto& [key, buff] : buffs)
        damage =
            toDamage(static_cast<float>(damage) * static_cast<float>(buff.Effect->value) / fight_per_mille);
    return !buffs.empty();
}

bool BuffManager::getDamageAfterMinus(std::uint32_t targetId, Damage& damage) const {
    const auto buffs = buffsOf(targetId, BuffMinusDamage);
    if (buffs.empty()) return false;
    for (const auto& [key, buff] : buffs)
        damage = scaleDamage(damage, 1 - fromThousandths(buff.Effect->value));
    // Holders of such a buff take at least 1, even from a hit of 0. Others left the method above
    // with their damage unchanged.
    damage = std::max<Damage>(damage, 1);
    return true;
}

bool BuffManager::getDamageAfterAddition(std::uint32_t attackerId, int skill, Damage& damage) const {
    // The shares refer to the damage before this step and don't compound: 1000 with two matching
    // buffs of 500 becomes 2000, not 2250.
    const auto before = static_cast<float>(saturate<int>(damage));
    bool matched = false;
    for (const auto& [key, buff] : buffsOf(attackerId, BuffAdditionDamage)) {
        if (!isListed(buff.SkillIds, skill)) continue;
        damage = toDamage(static_cast<float>(damage) + fromThousandths(buff.Effect->value) * before);
        matched = true;
    }
    return matched;
}
