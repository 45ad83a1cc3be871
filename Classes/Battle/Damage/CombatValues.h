#pragma once

#include "Battle/Damage/Buffs/EBuffType.h"
#include "Battle/Damage/DamageTerms.h"
#include "Battle/Damage/Talents/TalentTables.h"

#include <optional>

class NBRole;
struct __stPlayFighterInfo__;
struct __stuMagictype__;

// What scripts have added to the attribute that buffs of this kind change.
int statusBonus(const NBRole& role, EBuffType attribute);

// The attacker's side of the base damage.
struct AttackValues {
    int attack = 0;
    int skillAttack = 0;
    int armourBreak = 0;

    static AttackValues statusBonusesOf(const NBRole& role);
    // The attacker's attributes after buffs and its pets' talents, plus the bonuses.
    static AttackValues of(const __stPlayFighterInfo__& attacker, std::uint32_t defenderId,
                           const AttackValues& bonuses);
    void scale(float factor);
};

// The defender's side.
struct DefenceValues {
    int defence = 0;
    int skillDefence = 0;
    int reduction = 0;

    // The defender's attributes after buffs and status bonuses.
    static DefenceValues of(const NBRole& defender);
    void scale(float factor);
};

// The two parts of a hit's damage before any factor. The defender's reduction comes off the first part of a
// basic attack, and off the second of a skill; either may be negative.
struct BaseDamage {
    Damage throughDefence = 0;
    Damage flat = 0;

    static BaseDamage of(const AttackValues& attack, const DefenceValues& defence,
                         const __stuMagictype__& skill, int power, int amend);
};

// What the pets of this owner take from those they fight; null without the talent, or where it doesn't work.
const TalentTables::Weakening* weakeningBy(std::uint32_t ownerId);
// The factors on the attributes of a weakened attacker and of a weakened defender; empty for one who isn't.
std::optional<float> weakenedAttackFactor(const __stPlayFighterInfo__& defender);
std::optional<float> weakenedDefenceFactor(const __stPlayFighterInfo__& attacker);

// The player behind a fighter, a pet, or a tool of either.
std::optional<std::uint32_t> playerBehind(const __stPlayFighterInfo__& attacker);
// Whether it is a military aid, or the tool of one.
bool strikesAsAid(const __stPlayFighterInfo__& attacker);
// The share of damage that the attacker's camp gains in the camp war; 0 on other maps.
float campBonusOf(const __stPlayFighterInfo__& attacker);
