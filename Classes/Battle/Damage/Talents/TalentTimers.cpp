/*
 * Advances the timed skill, support and burning entries of the talent tables by the seconds of
 * each timer call. The three methods of NewBattleMessage at the end loop over one table each and
 * leave the single entry to the helpers above them. Each entry carries its own clocks, so nothing
 * but the tables is kept between calls.
 */
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/HitOutcome.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/SpecialMagic.h"

// The talents of pets that act over time: the timed skill, support and burning.

namespace {

void advance(TalentTables::TimedSkill& skill, float seconds) {
    skill.elapsed += seconds;
    if (!skill.active || skill.elapsed < skill.activeLength) return;
    skill.active = false;
    skill.elapsed = 0;
    if (NBRole* pet = fighterById(skill.pet)) pet->setIsPauseAi(false);
}

void showInHud(NBManager& manager, const TalentTables::TimedSkill& skill, const char* name, bool isHeros) {
    constexpr int kNoCountDown = -1;
    const int secondsLeft = saturate<int>(skill.activeLength - skill.elapsed);
    // After the end the clock has restarted, so a skill of 10 seconds keeps writing -1 for about
    // 12 more seconds and then leaves the HUD alone.
    if (secondsLeft < kNoCountDown) return;

    const int shown = skill.active ? secondsLeft : kNoCountDown;
    if (isHeros) {
        manager.setHeroSkillName(name);
        manager.setHeroSkillCD(shown);
    } else {
        manager.setPlayerSkillName(name);
        manager.setPlayerSkillCD(shown);
    }
}

void endSupport(TalentTables::Support& support, std::uint32_t owner) {
    support.active = false;
    support.damage.value = support.reduction.value = 0;
    battle().setSupportStatus(false, owner);
}

// A period that begins before the last one has ended raises the bonuses by another step.
void beginSupport(TalentTables::Support& support, std::uint32_t owner) {
    support.active = true;
    support.waitTime = support.activeTime = 0;
    // With a step of 0.1 and a max of 0.25, overlapping periods give 0.1, 0.2 and then 0.25.
    for (auto* bonus : {&support.damage, &support.reduction})
        bonus->value = std::min(bonus->value + bonus->step, bonus->max);
    battle().setSupportStatus(true, owner);
}

void burn(NBRole& role, const __stTalentInfo__& burning) {
    Damage damage = withinUpperLimit(scaleValue(role.getInfo().nMaxLife, burning.damageRate));
    const bool guarded = runLifeGuards(role, burning.holderId, damage);
    // Other clients would read a report of no damage as the end of an aid form.
    if (damage <= 0) return;

    role.doDamage(damage, role.getDirection(), ShowDamage);
    battle().sendAttackMessage(
        {.idMap = currentMapId(),
         .idAttacker = burning.holderId,
         .vecTargets = {NewBatteHelper::entryOf(role, damage, HitBurning | (guarded ? HitLifeGuarded : 0))},
         .idAttackerOwner = burning.holderOwner});
    takeLife(role, damage, burning.holderId, burning.holderOwner);
}

// Returns false when the burning is over: a full second after its duration, or with its fighter.
bool keepBurning(__stTalentInfo__& burning, float seconds) {
    burning.elapsed += seconds;
    burning.tickTime += seconds;
    // Checked before the tick: with a duration of 5, an interval of 1 and steps of 0.5 it ticks at
    // 1 to 5 and ends at 6 without a sixth tick.
    if (burning.duration - burning.elapsed <= -1) return false;
    if (burning.tickTime < burning.tickInterval) return true;

    // Set to 0 rather than lowered by the interval, so a late call loses the surplus and never
    // ticks twice.
    burning.tickTime = 0;
    NBRole* role = fighterById(burning.targetId);
    if (!role || !role->IsAlive()) return false;
    // An invincible fighter skips this tick but goes on burning.
    if (role->getProperty() != PropertyInvincible) burn(*role, burning);
    return true;
}

}  // namespace

void NewBattleMessage::onTalentTime(float seconds) {
    NBManager* manager = battleManager();
    if (!manager) return;
    if (manager->IsGoStatus()) {
        manager->setHeroSkillName(" ");
        manager->setPlayerSkillName(" ");
        return;
    }

    for (auto& [owner, skill] : talents_.timedSkills) {
        advance(skill, seconds);
        showInHud(*manager, skill, talents_.timedSkillName.c_str(), owner == heroId());
    }
}

void NewBattleMessage::supportTime(float seconds) {
    bool anyPetLeft = false;
    for (auto& [owner, support] : talents_.supports) {
        if (support.pet == 0) {
            if (support.active) endSupport(support, owner);
            continue;
        }
        anyPetLeft = true;
        support.waitTime += seconds;
        support.activeTime += seconds;
        // Ending comes before beginning, so an active length of 8 and an interval of 10 drop the
        // bonus to 0 between periods, while 12 and 10 restart the clock before it runs out and let
        // the bonus grow.
        if (support.active && support.activeTime >= support.activeLength) endSupport(support, owner);
        if (support.waitTime >= support.interval) beginSupport(support, owner);
    }
    if (!anyPetLeft) stopSupport();
}

void NewBattleMessage::onBurningTime(float seconds) {
    // A death may end the battle, so the loop walks a copy.
    for (auto& [id, burning] : std::map(talents_.burning)) {
        // The clocks were advanced in the copy and must be written back, but only to an entry that
        // still exists; adding it again would set the fighter on fire anew.
        if (!keepBurning(burning, seconds))
            talents_.burning.erase(id);
        else if (auto* stored = findIn(talents_.burning, id))
            *stored = burning;
    }
}
