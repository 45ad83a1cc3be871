#pragma once

#include "Protocol/IdRange.h"

// The server tells what a role is by the range of its id.
constexpr IdRange kMonsterIds{400'001, 699'999};
constexpr IdRange kAidIds{700'001, 799'999};  // military-aid fighters
constexpr IdRange kPlayerIds{1'000'000, 999'999'999};
constexpr IdRange kPetIds{1'000'000'000, 3'999'999'999};
constexpr IdRange kPlayerOrPetIds{kPlayerIds.first, kPetIds.last};
