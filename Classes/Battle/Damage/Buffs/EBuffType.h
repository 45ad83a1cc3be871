#pragma once

// What a buff does, by the number that the table of buff effects gives it.
enum EBuffType : int {
    // These change an attribute of their holder.
    BuffAtk = 1411,
    BuffDef = 1421,
    BuffSkillAtk = 1457,
    BuffSkillDef = 1458,
    BuffBlock = 1474,
    BuffSabotage = 1475,
    BuffCritResistance = 1476,  // is shown and timed, but no formula reads it
    BuffAttackStrength = 1477,
    BuffSkillStrength = 1478,
    BuffWithStand = 1479,
    BuffAccurate = 1480,
    BuffDefDamage = 1481,
    BuffBaojiRate = 1492,
    BuffDefBaojiRate = 1496,
    BuffBaojiDmg = 1497,
    BuffDamage = 1498,
    // This one changes the skill attack of whoever attacks its holder.
    BuffLowerSkillAtk = 2457,

    BuffFrozen = 3000,  // can neither walk nor cast
    BuffSpeedCut = 3001,
    BuffConstraint = 3002,  // can't walk
    BuffUnableToBlock = 3003,
    BuffAddHpByDamage = 3004,
    BuffReduceDamageTo = 3005,
    BuffRunSkill = 3006,  // the companion casts a skill
    BuffClearCD = 3007,
    BuffMustCrit = 3008,
    BuffLockSkill = 3009,
    BuffAddHpByCurHp = 3010,
    BuffAbsorbDamageByDef = 3011,
    BuffMinusGodWeaponDamage = 3012,
    BuffAdditionDamage = 3013,
    BuffMinusDamage = 3014,
};
