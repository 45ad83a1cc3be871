#pragma once

// What a number over a fighter tells, which decides the digits that draw it.
enum EShowDamageType : int {
    ShowDamage = 0,
    ShowCriticalDamage = 1,
    ShowGodWeaponDamage = 2,
    ShowTalentDamage = 3,
    ShowLifeGain = 4,
    ShowCompanionSkillDamage = 5,
    ShowCompanionShare = 6,
    ShowOtherDigits = 7,
    ShowLifeStrike = 8,
    ShowTriggeredHit = 9,
};
