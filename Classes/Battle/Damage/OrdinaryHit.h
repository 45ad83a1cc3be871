#pragma once

#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Buffs/EBuffType.h"
#include "Battle/Damage/SpecialMagic.h"

#include <optional>

struct AttackValues;

// The formula of an ordinary hit, stage by stage. The order of the stages is also that of their rolls.
class OrdinaryHit {
public:
    OrdinaryHit(NBRole& attacker, NBRole& defender);

    HitDamage compute();

private:
    AttackValues attackValues() const;
    void computeBaseDamage();
    void rollCriticalHit();
    void rollBlockAndParry();
    void strikeWithGodWeapon();
    void addStates();
    void addJiaShang();
    void addPetTalents();
    void sumUp();

    // An attribute after the buffs of its side.
    int attackerValue(EBuffType attribute, int base) const;
    int defenderValue(EBuffType attribute, int base) const;
    // A value after the other side's weakening talent.
    int weakenedAttack(int value) const { return scaleValue(value, attackFactor_.value_or(1)); }
    int weakenedDefence(int value) const { return scaleValue(value, defenceFactor_.value_or(1)); }
    void triggerAttackersBuffs(EBuffTriggerCondiType event);

    Hit hit_;
    const __stPlayFighterInfo__& attacker_;
    const __stPlayFighterInfo__& defender_;
    HitDamage& result_;
    NBRole* owner_;  // the attacker's; may be null
    std::optional<float> attackFactor_;
    std::optional<float> defenceFactor_;
    int companionShare_ = 0;
    bool isBlocked_ = false;
};
