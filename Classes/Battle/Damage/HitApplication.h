#pragma once

#include "Battle/Damage/DamageFormula.h"
#include "Data/EShowDamageType.h"
#include "Protocol/BattleReports.h"
#include "engine/Ref.h"

#include <string>

// Applies one hit: asks the formula, lets buffs and talents change the damage, adds the strikes that follow,
// and takes the sum off the target's life. Scripts run in the middle of this, so it holds both fighters.
class HitApplication {
public:
    HitApplication(NBRole& attacker, NBRole& target);

    // Fills in the main hit and the kill, for the caller to send. Follow-up strikes and heals are sent at
    // once.
    void apply(EShowDamageType kind, __stAttackInfo__& attack, __stKillInfo__& kill);

private:
    HitDamage computeDamage();
    HitDamage computeCompanionHit();
    HitDamage computeOrdinaryHit();
    void triggerOnCriticalHit(const HitDamage& hit);
    std::string hitKey() const;
    void letScriptsCheck();
    void reportMainHit(EShowDamageType kind, Damage shown, Damage uncapped, __stAttackInfo__& attack);

    void strikeWithTalents();
    NBRole* lifeStealer() const;
    // Returns the life that the stealer loses instead, because he burns.
    int stealLife(const __stAttackInfo__& attack);
    void strikeWithGodWeapon();
    void share(Damage& damage);
    Damage take(Damage damage);

    void inflictStates();
    void reviveSurvivor(__stAttackInfo__& attack);

    bool isCompanionSkill() const;
    // A companion's hits are reported in her owner's name.
    std::uint32_t reportedAttackerId() const;

    engine::Ref<NBRole> attacker_;
    engine::Ref<NBRole> target_;
    std::uint32_t skillId_;
    HitDamage hit_;
    // The target's life is set once, at the end. Until then this is what it will have left.
    std::uint32_t remaining_ = 0;
    Damage mainDamage_ = 0;
    Damage totalDamage_ = 0;
    bool survives_ = false;  // the target's survival talent has fired
};
