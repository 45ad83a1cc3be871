#pragma once

#include <chrono>
#include <cstdint>

namespace engine {

struct TimeOfDay {
    std::int64_t seconds = 0;  // since 1970
    std::int32_t microseconds = 0;
};

// The wall clock that count-downs follow.
TimeOfDay timeOfDay();
inline std::int64_t currentSeconds() {
    return timeOfDay().seconds;
}

// Holds up the engine's thread. A clock that was stopped for a test moves on at once instead.
void sleepFor(std::chrono::milliseconds time);

// Stops the clock at this time, for tests; resetTimeOfDay() lets it run again.
void setTimeOfDay(TimeOfDay time);
void resetTimeOfDay();

}  // namespace engine
