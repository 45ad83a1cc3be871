/*
 * The arithmetic that the damage formulas share: rounding, rolls and curves that flatten out.
 * Apart from the rolls, results depend only on the arguments. A roll that is added, dropped or
 * moved shifts the numbers that later rolls draw from rand().
 */
#include "Battle/Damage/DamageTerms.h"

#include <algorithm>
#include <cstdlib>

const float fight_atk_strength_xiu = 6000;
const float fight_per_mille = 1000;
const float fight_qingchen_rate = 20000;

namespace {

// Grows from 0 toward 1, and is one half when the value reaches the half point.
float diminishing(float value, float halfPoint) {
    return value / (value + halfPoint);
}

}  // namespace

Damage toDamage(float value) {
    // Bounds both ends, as damage may be negative on its way through a formula.
    return std::clamp(saturate<Damage>(value), -kMaxDamage, kMaxDamage);
}

bool rollThousandths(std::int64_t chance) {
    // The number runs from 0 to 999, so a chance of 0 never passes and 1000 always does.
    return std::rand() % 1000 < chance;
}

bool rollTenThousandths(std::int64_t chance) {
    return std::rand() % 10'000 < chance;
}

bool rollTenThousandthsInclusive(std::int64_t chance) {
    return std::rand() % 10'000 <= chance;
}

float shareThroughDefence(float defence, int amend) {
    constexpr float kHalfPoint = 4000;
    constexpr float kMaxStopped = 0.85F;
    // Defence 4000 stops half at amend 0, but only a third at amend 4000.
    return 1 - std::min(defence / (defence + kHalfPoint + static_cast<float>(amend)), kMaxStopped);
}

float companionProtection(int attackerBless, int defenderBless) {
    constexpr double kAttackerWeight = 0.4;
    constexpr float kHalfPoint = 8000;
    constexpr float kMaxProtection = 0.8F;
    // Blessings of 10,000 against 5,000 leave a lead of 8000, which wards off one half.
    const auto lead = static_cast<float>(defenderBless - kAttackerWeight * attackerBless);
    return lead < 0 ? 0 : std::min(diminishing(lead, kHalfPoint), kMaxProtection);
}

float strengthFactor(int strength) {
    return 1 + diminishing(static_cast<float>(strength), fight_atk_strength_xiu);
}

float qingchenRatio(int attackerIncrease, int defenderDecrease) {
    return diminishing(static_cast<float>(attackerIncrease), fight_qingchen_rate) -
           diminishing(static_cast<float>(defenderDecrease), fight_qingchen_rate);
}

float criticalMultiplier(int criticalDamage, int resistance) {
    constexpr float kUsual = 2;
    constexpr float kMin = 1.5F;
    // 300 against a resistance of 1200 would give 1.1, and is raised to 1.5.
    return std::max(fromThousandths(std::int64_t{criticalDamage} - resistance) + kUsual, kMin);
}

float gradeFactor(unsigned attackerGrade, unsigned defenderGrade, float advantage) {
    if (attackerGrade == 0 || defenderGrade == 0 || attackerGrade == defenderGrade) return 1;
    // An advantage of 0.2 gives 1.2 or 0.8, however far apart the grades are.
    return attackerGrade > defenderGrade ? 1 + advantage : 1 - advantage;
}

int lifeLine(std::uint32_t maxLife, int thousandths) {
    return saturate<int>(static_cast<float>(maxLife) * static_cast<float>(thousandths) / fight_per_mille);
}
