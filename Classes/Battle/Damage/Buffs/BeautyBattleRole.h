#pragma once

#include "Battle/Fighters/NBRole.h"

// The invisible role that casts a companion's skills. It stays on the map from its first cast on.
class BeautyBattleRole : public NBRole {};
