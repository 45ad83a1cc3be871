#pragma once

#include "engine/NotBuilt.h"

// Short requests to the game server, for windows and scripts.

// What the player's title says.
inline void gTitleMsg(int titleId) {
    NOT_BUILT("the request for a title");
}
