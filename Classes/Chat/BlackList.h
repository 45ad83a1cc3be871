#pragma once

#include "vlengine/VLString.h"

// Whether the player doesn't want to hear from this sender; scripts keep the list. What follows a "|" doesn't
// belong to the name.
bool isBlackFriend(const VLEngine::VLString& sender);
