#pragma once

#include "Protocol/MessageIds.h"

// The sub-commands of _MSG_INTERACT.
enum class Interact : std::uint16_t { ResCheck = 20, ChangeAi = 21, EnterBackground = 24 };

constexpr MessageId messageOf(Interact) {
    return _MSG_INTERACT;
}
