#pragma once

#include "Protocol/IdRange.h"

#include <cstdint>

// Skills that work without being cast. What one does is told by the range of its id, whose last three digits
// are its level. Where a status change reports one, the range's first id stands for all levels.

// Talents of pets
constexpr IdRange kJiaShangTalents{107'021'000, 107'021'999};
constexpr IdRange kSkillAttackTalents[] = {{200'000'000, 200'099'999}, {210'000'001, 210'000'999}};
constexpr IdRange kBlockTalents{200'100'000, 200'199'999};
constexpr IdRange kExtraDamageTalents{210'010'001, 210'010'999};
constexpr IdRange kLifeStealTalents{210'100'001, 210'109'999};
constexpr IdRange kSupportTalents{210'200'001, 210'200'999};
constexpr IdRange kTimedTalents{210'300'001, 210'399'999};
constexpr IdRange kBurningTalents{210'500'001, 210'599'999};
constexpr IdRange kSurvivalTalents{210'700'001, 210'799'999};
constexpr IdRange kWeakeningTalents{210'800'001, 210'899'999};
constexpr IdRange kCharmTalents{210'900'001, 210'999'999};
constexpr IdRange kWildfireTalents{211'000'001, 211'000'999};
constexpr IdRange kBaMenJinSuoTalents{221'001'000, 221'001'999};

// Talents of the generals
constexpr IdRange kMaChaoAttackTalents{211'001'001, 211'001'999};
constexpr IdRange kMaChaoExtraDamageTalents{211'002'001, 211'002'999};
constexpr IdRange kHuangZhongRageTalents{211'011'001, 211'011'999};
constexpr IdRange kHuangZhongLifeStrikeTalents{211'012'001, 211'012'999};
constexpr IdRange kHuangZhongStrikeTalents{211'013'001, 211'013'999};
constexpr IdRange kDianWeiLinkTalents{211'021'001, 211'021'999};
constexpr IdRange kDianWeiReductionTalents{211'022'001, 211'022'999};
constexpr IdRange kDianWeiLastStandTalents{211'023'001, 211'023'999};

// Upanishads
constexpr IdRange kLifeGuardUpanishads{400'011'000, 400'020'999};
constexpr IdRange kSteadfastUpanishads{400'021'000, 400'030'999};
constexpr IdRange kKuangBaoUpanishads{400'031'000, 400'040'999};
constexpr IdRange kMianshangUpanishads{400'041'000, 400'050'999};
constexpr IdRange kHuiXinUpanishads{400'151'000, 400'160'999};
constexpr IdRange kBonusUpanishads{400'161'000, 400'170'999};
constexpr IdRange kReductionUpanishads{400'171'000, 400'180'999};
constexpr IdRange kJianqiUpanishads{500'001'000, 500'001'999};
constexpr IdRange kFreezeUpanishads{500'002'000, 500'002'999};

// Special effects
constexpr IdRange kCriticalBonusEffects{500'101'000, 500'101'999};
constexpr IdRange kBlockGuardEffects{500'102'000, 500'102'999};
constexpr IdRange kSealEffects{500'103'000, 500'103'999};

constexpr std::uint32_t firstIdOf(const IdRange& range) {
    return static_cast<std::uint32_t>(range.first);
}
