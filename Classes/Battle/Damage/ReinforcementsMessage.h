#pragma once

#include "engine/NotBuilt.h"

// Fighters who come to help.
class ReinforcementsMessage {
public:
    static void Init() { NOT_BUILT("messages about reinforcements"); }
};
