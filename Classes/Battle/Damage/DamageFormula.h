#pragma once

#include "Battle/Damage/DamageTerms.h"

class NBRole;
struct __stPlayFighterInfo__;

// What one hit of the attacker's current skill is worth. NewBattleMessage::sendHurtInfo() chooses the
// formula, and takes the result off the target's life.
struct HitDamage {
    Damage damage = 1;          // at least 1
    Damage companionShare = 0;  // the part of the damage that is shown as the companion's
    Damage godWeapon = 0;       // a strike of its own after the hit
    bool isCritical = false;    // false when it was blocked or parried, although HitCritical stays set
    int flags = 0;              // of HitFlag
};

// An ordinary hit. It rolls for critical hit, block and parry, and fires both sides' upanishads and talents.
HitDamage getDamageValue(NBRole& attacker, NBRole& defender);
// A hit on a building.
Damage getDamageValueBase(const NBRole& attacker, const NBRole& building);
// A skill that takes a share of the defender's max life. The defender's life guards may fire.
HitDamage getDamageValueRatio(const NBRole& attacker, NBRole& defender);
// A companion's skill, which knows neither buffs nor rolls.
Damage getDamageValueBeauty(const NBRole& attacker, const NBRole& defender);

// For debugging: writes both records and an amount of companion damage to the log "fight_attr". The note may
// be null.
void LogAttr(const __stPlayFighterInfo__& attacker, const __stPlayFighterInfo__& defender, int amount,
             bool isCompanionSkill, const char* note);
