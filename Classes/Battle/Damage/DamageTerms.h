#pragma once

#include "Core/Saturate.h"

#include <cstdint>

// The arithmetic of damage. Clients compute hits for each other and must agree, so every term is computed in
// single precision, in the order written, and is rounded toward zero.

using Damage = std::int64_t;

// Far below the type's max, so that a few amounts can be added without overflow.
constexpr Damage kMaxDamage = Damage{1} << 60;

Damage toDamage(float value);
inline Damage scaleDamage(Damage damage, float factor) {
    return toDamage(static_cast<float>(damage) * factor);
}
inline int scaleValue(std::int64_t value, float factor) {
    return saturate<int>(static_cast<float>(value) * factor);
}
// Adds attributes without overflow.
int sumOf(std::integral auto... values) {
    return saturate<int>((std::int64_t{0} + ... + values));
}
constexpr float fromThousandths(std::int64_t value) {
    return static_cast<float>(value) / 1000;
}

// Each draws one number from rand(). Chances in thousandths or ten-thousandths pass when they are above the
// number.
bool rollThousandths(std::int64_t chance);
bool rollTenThousandths(std::int64_t chance);
// Passes when the chance is at or above the number, so 0 passes once in 10,000 and 9999 always.
bool rollTenThousandthsInclusive(std::int64_t chance);

// The constants of the formula, under the names by which the library exports them.
extern const float fight_atk_strength_xiu;
extern const float fight_per_mille;
extern const float fight_qingchen_rate;

// The share of an attack that gets through a defence: at least 0.15. The amend is the attacker's god-weapon
// level.
float shareThroughDefence(float defence, int amend);
// The share of the base damage that the defender's companion wards off: at most 0.8.
float companionProtection(int attackerBless, int defenderBless);
// The factor by which strength raises damage: from 1 toward 2.
float strengthFactor(int strength);
// The share of a hit that the attacker's companion adds to it; she adds nothing unless it is above 0.
float qingchenRatio(int attackerIncrease, int defenderDecrease);
// 2, changed by the difference in thousandths, and at least 1.5.
float criticalMultiplier(int criticalDamage, int resistance);
// The factor between pets of different grades; 1 when either has none.
float gradeFactor(unsigned attackerGrade, unsigned defenderGrade, float advantage);
// So many thousandths of a max life.
int lifeLine(std::uint32_t maxLife, int thousandths);
