#pragma once

#include "Protocol/IdRange.h"

// The server tells what a role is by the range of its id.
constexpr IdRange kMonsterIds{400'001, 699'999};
constexpr IdRange kPlayerIds{1'000'000, 999'999'999};
