#pragma once

// What happened in a hit: the bits that an attack report carries for each target.
enum HitFlag : int {
    HitParried = 0x1,
    HitBlocked = 0x2,
    HitCritical = 0x4,
    HitWithoutNumber = 0x8,
    HitLifeGuarded = 0x10,
    HitShielded = 0x20,  // the target's protection lets only 1 damage through
    HitReduced = 0x40,
    HitBurning = 0x80,
    HitMinimal = 0x100,  // the base damage was 1 or less
    HitHuiXin = 0x200,
    HitLifeGain = 0x800,
    HitCompanionShare = 0x1000,
    HitTalentDamage = 0x2000,
    HitLifeStrike = 0x4000,
    HitTriggered = 0x40000000,  // Huang Zhong's second hit
};
