#pragma once

#include "Battle/Damage/DamageFormula.h"
#include "Data/SkillRecords.h"
#include "Protocol/HitFlags.h"

#include <vector>

// Passive skills that act on ordinary hits: upanishads, special effects and the burning talent. Those that
// fire show a text over their fighter and are reported to the other clients.

// An ordinary hit while its damage is being computed.
struct Hit {
    NBRole& attacker;
    NBRole& defender;
    HitDamage result{};
    // The damage will be multiplied by 1 + this, and then by 1 - each reduction.
    float ratioSum = 0;
    std::vector<float> reductions{};
    // A running estimate of the damage, by which life guards decide. It doesn't become the damage.
    Damage workingDamage = 0;

    void addReduction(float ratio) {
        reductions.push_back(ratio);
        result.flags |= HitReduced;
    }
};

// Before the damage is summed up: both sides' upanishads, then their special effects.
void runEudUpanishadMagic(Hit& hit, bool allowsHuiXin);
void runSpecialMagic(Hit& hit, bool isCritical, bool isBlocked);

// After it: sword qi, freezing and the seal, then burning. These leave the hit's damage as it is.
void runPlayerUpanishadMagicAll(const Hit& hit);
void runEudTalentMagic(const Hit& hit);

// For damage that is no ordinary hit: fires each of the fighter's life guards that the damage calls for, and
// then holds the damage below the fighter's life. Returns whether one fired.
bool runLifeGuards(NBRole& role, std::uint32_t sourceId, Damage& damage);

// A charmed fighter can't use its upanishads.
bool isCharmed(std::uint32_t fighterId);
// The table rows of those of the skills that have one.
std::vector<stuEudMagicInfo> magicRowsOf(const std::vector<std::uint32_t>& skills);
