#pragma once

#include "engine/NotBuilt.h"
#include "vlengine/VLString.h"

// The version that servers know this client by.
constexpr int kClientVersion = 1600;

// The name of this build. It tells by which distributor the player came.
inline VLEngine::VLString getAppName() {
    return NOT_BUILT("the name of this build, from the shell");
}
