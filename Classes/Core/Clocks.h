#pragma once

#include "engine/Clock.h"

#include <cstdint>

// The time of day under the names that the game and its scripts know.

inline unsigned int currentTimeInSecond() {
    return static_cast<unsigned int>(engine::currentSeconds());
}
inline unsigned int timeForLua() {
    return currentTimeInSecond();
}
// Returns the milliseconds since 1970.
inline std::int64_t getCurTimeInMS() {
    const engine::TimeOfDay now = engine::timeOfDay();
    return now.seconds * 1000 + now.microseconds / 1000;
}
inline std::int64_t getCurrentTime() {
    return getCurTimeInMS();
}
// Returns the low 32 bits of the time in hundredths of seconds, in spite of its name.
inline unsigned int currentTimeInMS() {
    return static_cast<unsigned int>(getCurTimeInMS() / 10);
}
