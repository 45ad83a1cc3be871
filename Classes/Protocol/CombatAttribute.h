#pragma once

// The attributes of fighters and items. Servers, tables and scripts add one digit, which says how the value
// changes.
enum CombatAttribute : int {
    AttributeStrength = 201,
    AttributePhysique = 202,
    AttributeAtk = 411,
    AttributeDef = 421,
    AttributeAccuracy = 431,
    AttributeDodge = 441,
    AttributeLife = 451,
    AttributeRage = 455,
    AttributeRageRecovery = 456,
    AttributeSkillAtk = 457,
    AttributeSkillDef = 458,
    AttributeMaxLife = 461,
    AttributeMaxMana = 462,
    AttributeDivineMight = 463,
    AttributeBlock = 474,
    AttributeSabotage = 475,
    AttributeCritResistance = 476,
    AttributeAttackStrength = 477,
    AttributeSkillStrength = 478,
    AttributeWithStand = 479,
    AttributeAccurate = 480,
    AttributeDefDamage = 481,
    AttributeEliteWeaponsHurt = 489,
    AttributeEliteWeaponsDef = 490,
    AttributeBaojiRate = 492,
    AttributeDefBaojiRate = 496,
    AttributeBaojiDmg = 497,
    AttributeDamage = 498,
};
