/*
 * Raises a fighter's attack with its lost life, adds damage against wounded targets, and rolls for
 * a second hit that weakens its target. Each talent has a map keyed by the holder's id, filled
 * from a table row, while weakenedTargets_ is keyed by the victim and shared by all attackers. For
 * each skill the rolled targets are reset first, then tryTriggerDamageAttr() may start a strike,
 * during which getPower() gives the changed power until the strike is ended. The timer runs down
 * cool-downs and weakenings.
 */
#include "Battle/Damage/Talents/TalentHuangZhong.h"

#include "Battle/Damage/Common.h"

void TalentHuangZhong::clearDatas() {
    *this = {};
}

void TalentHuangZhong::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    const stuMagicDynExpand row = expansionRow(skillId);
    const float first = fromThousandths(row.param1);
    const float second = fromThousandths(row.param2);
    const float third = fromThousandths(row.param3);

    if (kHuangZhongRageTalents.contains(skillId)) {
        // The steps are fixed from the holder's values at this moment. With 2000 max life and a
        // param2 of 250, one step is 500 life.
        rages_.insert({holder.idRole,
                       {.attackStep = scaleValue(holder.nAtk, first),
                        .skillAttackStep = scaleValue(holder.nSkillAtk, first),
                        .lifeStep = scaleValue(holder.nMaxLife, second)}});
    } else if (kHuangZhongLifeStrikeTalents.contains(skillId)) {
        lifeStrikes_.insert({holder.idRole, {.coolDown = first, .lifeRate = second, .damageRate = third}});
    } else if (kHuangZhongStrikeTalents.contains(skillId)) {
        secondHits_.insert(
            {holder.idRole,
             {.chance = row.param1, .power = row.param2, .reduction = third, .milliseconds = row.param4}});
    }
}

void TalentHuangZhong::onTalentCheckTimer(float seconds) {
    for (auto& [id, talent] : lifeStrikes_) countDown(talent.coolDownLeft, seconds);

    const int milliseconds = saturate<int>(seconds * 1000);
    // Entries that run out in this tick go before the rest is lowered, so those that stay have
    // time left. Erasing the entry is what ends the weakening.
    std::erase_if(weakenedTargets_,
                  [&](const auto& entry) { return entry.second.millisecondsLeft <= milliseconds; });
    for (auto& [id, state] : weakenedTargets_) state.millisecondsLeft -= milliseconds;
}

bool TalentHuangZhong::tryGetTalentAttr(const __stPlayFighterInfo__& attacker, int& attack,
                                        int& skillAttack) const {
    const auto* talent = findIn(rages_, attacker.idOrOwner());
    const NBRole* role = talent ? fighterById(attacker.idOrOwner()) : nullptr;
    // A life step of 0 would make the division below fail.
    if (!role || talent->lifeStep <= 0) return false;

    // Only whole steps count: with a step of 500, a loss of 1200 gives two.
    const int steps = saturate<int>(missingLife(*role) / talent->lifeStep);
    if (steps <= 0) return false;
    attack = sumOf(attack, std::int64_t{steps} * talent->attackStep);
    skillAttack = sumOf(skillAttack, std::int64_t{steps} * talent->skillAttackStep);
    return true;
}

int TalentHuangZhong::getLifeExtraDamage(const __stPlayFighterInfo__& attacker, std::uint32_t maxLife,
                                         std::uint32_t life) {
    auto* talent = findIn(lifeStrikes_, attacker.idOrOwner());
    if (!talent || talent->coolDownLeft) return 0;
    // Testing for full life first also keeps the unsigned subtraction below from wrapping around.
    if (life >= maxLife || static_cast<float>(life) > static_cast<float>(maxLife) * talent->lifeRate)
        return 0;

    // Asking for the damage spends it, so call this once for a hit. With 1000 max life, 400 left
    // and a damage rate of 0.25, it gives 150.
    talent->coolDownLeft = talent->coolDown;
    return scaleValue(maxLife - life, talent->damageRate);
}

bool TalentHuangZhong::tryTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId,
                                            NBRole* target) {
    auto* talent = findIn(secondHits_, attackerId);
    if (!talent || !target || !target->IsAlive()) return false;
    // The target is noted before the roll, so a failed roll isn't repeated until
    // resetDamageAttrTrigger().
    if (!talent->rolledTargets.insert(targetId).second || !rollTenThousandthsInclusive(talent->chance))
        return false;

    setTriggerDamageAttr(attackerId, targetId);
    talent->isStriking = true;
    return true;
}

void TalentHuangZhong::setTriggerDamageAttrEnd(std::uint32_t attackerId) {
    if (auto* talent = findIn(secondHits_, attackerId)) talent->isStriking = false;
}

// A target that is weakened already keeps its factor, and only its time starts anew.
void TalentHuangZhong::setTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId) {
    const auto* talent = findIn(secondHits_, attackerId);
    if (!talent) return;
    const auto entry =
        weakenedTargets_.insert({targetId, {.factor = std::max(1 - talent->reduction, 0.0F)}}).first;
    // The time is set and not added to. A strike isn't begun here, so a reported hit leaves
    // getPower() as it was.
    entry->second.millisecondsLeft = talent->milliseconds;
}

void TalentHuangZhong::resetDamageAttrTrigger(std::uint32_t roleId) {
    if (auto* talent = findIn(secondHits_, roleId)) talent->rolledTargets.clear();
}

int TalentHuangZhong::getPower(std::uint32_t attackerId, int power) const {
    const auto* talent = findIn(secondHits_, attackerId);
    // A power of 1200 with a talent power of 500 gives 600. The product is computed in 64 bits, as
    // it may not fit an int.
    return talent && talent->isStriking ? saturate<int>(std::int64_t{power} * talent->power / 1000) : power;
}

int TalentHuangZhong::getAttrAfterMinus(std::uint32_t id, int value) const {
    const auto* state = findIn(weakenedTargets_, id);
    // With a reduction of 0.25 the factor is 0.75, so a value of 400 becomes 300.
    return state ? scaleValue(value, state->factor) : value;
}

bool TalentHuangZhong::isInMinusAttr(std::uint32_t id) const {
    return weakenedTargets_.contains(id);
}
