#pragma once

#include "vlengine/VLPath.h"

// Returns the full path of a file that the game keeps on the device. The name is not checked, so it must not
// come from a server or a script.
inline VLEngine::VLString writablePath(const char* name) {
    return VLEngine::VLPath::getWritableDirectory() + name;
}

// Scripts write the player's settings here, a byte for each: silence, music, effects and the joystick's kind.
inline constexpr const char* kPlayerSettingsFile = "SoundIsOpenSet";
// The hero writes his level here, and the next update chooses its level packages by it.
inline constexpr const char* kPlayerLevelFile = "Player_level_info";
