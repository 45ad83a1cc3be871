#pragma once

#include "Protocol/TalentIds.h"

#include <algorithm>
#include <array>
#include <cstdint>

// The rules of a battle tell skills and statuses apart by their ids. The last three digits are the level, and
// the rest is the group.
constexpr std::uint32_t skillGroupOf(std::uint32_t id) {
    return id / 1000;
}

// The steps of the basic attack, by the role type that NBManager::getRoleTypeWithLookface() gives. The second
// class runs its skills backwards.
constexpr int kBasicAttackSteps = 4;
constexpr std::array<std::array<std::uint32_t, kBasicAttackSteps>, 6> kBasicAttacks{{
    {101'001'001, 101'002'001, 101'003'001, 101'004'001},
    {102'004'001, 102'003'001, 102'002'001, 102'001'001},
    {103'001'001, 103'002'001, 103'003'001, 103'004'001},
    {104'001'001, 104'002'001, 104'003'001, 104'004'001},
    {105'001'001, 105'002'001, 105'003'001, 105'004'001},
    {110'001'001, 110'002'001, 110'003'001, 110'004'001},
}};

// Basic attacks use a fighter's attack and defence, and all other skills his skill attack and skill defence.
constexpr bool isBasicAttack(std::uint32_t skillId) {
    constexpr IdRange kOthers[] = {{109'000'000, 109'999'999}, {159'000'000, 159'999'999}};
    return std::ranges::any_of(kBasicAttacks,
                               [&](const auto& steps) { return std::ranges::count(steps, skillId) > 0; }) ||
           std::ranges::any_of(kOthers, [&](const IdRange& ids) { return ids.contains(skillId); });
}

constexpr std::uint32_t kGodWeaponSkill = 106'001'001;
constexpr std::uint32_t kLifeStealSkill = firstIdOf(kLifeStealTalents);
constexpr IdRange kGroundLockSkills{221'000'000, 221'000'999};  // BaMenJinSuo, which is placed on the ground
constexpr IdRange kPublicSkills{500'101'001, 500'104'001};      // a player shares them with his pets
constexpr IdRange kRatioDamageSkills{600'000'000, 699'999'999};
constexpr IdRange kCompanionSkills{700'000'000, 749'999'999};

// What an upanishad or a talent does. A fighter shows the text image of this number.
enum StatusKind : int {
    kNoStatus = 0,
    kStatusFirstUpanishad = 1,  // only shows its text
    kStatusLifeGuard = 2,
    kStatusProtection = 3,
    kStatusKuangBao = 4,
    kStatusMianshang = 5,
    kStatusHuiXin = 8,
    kStatusReduction = 9,
    kStatusBonus = 10,
    kStatusJianqi = 11,
    kStatusFreeze = 12,
    kStatusSecondFreeze = 13,
    kStatusJiaShang = 14,
    kStatusStun = 15,
    kStatusBurning = 16,
    kStatusSurvival = 18,
    kStatusHunYuanLingBi = 1001,
    kStatusSeal = 1003,
};

// How long a fighter is safe after its survival talent has fired.
constexpr float kSurvivalEffectSeconds = 2;

// The kind of a talent's status; kNoStatus for any other id.
constexpr int getStatusKindById(std::uint32_t id) {
    if (kBurningTalents.contains(id)) return kStatusBurning;
    if (kSurvivalTalents.contains(id)) return kStatusSurvival;
    return kBaMenJinSuoTalents.contains(id) ? kStatusHunYuanLingBi : kNoStatus;
}

// The kind of an upanishad or of a talent's status. What kinds 6 and 7 mean is up to the scripts.
constexpr int upanishadTypeOf(std::uint32_t id) {
    struct Groups {
        IdRange range;
        int kind;
    };
    constexpr Groups kKinds[] = {{{400'001, 400'010}, kStatusFirstUpanishad},
                                 {{400'011, 400'020}, kStatusLifeGuard},
                                 {{400'021, 400'030}, kStatusProtection},
                                 {{400'031, 400'040}, kStatusKuangBao},
                                 {{400'041, 400'050}, kStatusMianshang},
                                 {{400'051, 400'100}, 6},
                                 {{400'101, 400'150}, 7},
                                 {{400'151, 400'160}, kStatusHuiXin},
                                 {{400'161, 400'170}, kStatusBonus},
                                 {{400'171, 400'180}, kStatusReduction},
                                 {{500'001, 500'001}, kStatusJianqi},
                                 {{500'002, 500'002}, kStatusFreeze},
                                 {{500'003, 500'003}, kStatusSecondFreeze},
                                 {{107'021, 107'021}, kStatusJiaShang},
                                 {{167'000, 167'000}, kStatusStun}};
    for (const Groups& groups : kKinds)
        if (groups.range.contains(skillGroupOf(id))) return groups.kind;
    return getStatusKindById(id);
}
