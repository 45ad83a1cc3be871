/*
 * Gives the wall time from the system clock, or from a stopped time that replaces it until it is
 * reset.
 */
#include "engine/Clock.h"

#include <chrono>
#include <optional>
#include <thread>

namespace engine {

namespace {

std::optional<TimeOfDay> stoppedAt;

}  // namespace

TimeOfDay timeOfDay() {
    if (stoppedAt) return *stoppedAt;
    using namespace std::chrono;
    const auto sinceEpoch = system_clock::now().time_since_epoch();
    // Rounds down, so the microseconds stay between 0 and 999999 even before 1970.
    const auto wholeSeconds = floor<seconds>(sinceEpoch);
    return {wholeSeconds.count(),
            static_cast<std::int32_t>(duration_cast<microseconds>(sinceEpoch - wholeSeconds).count())};
}

void sleepFor(std::chrono::milliseconds time) {
    if (!stoppedAt) return std::this_thread::sleep_for(time);
    constexpr std::int64_t kMicroseconds = 1'000'000;
    // Stopped at 5 s and 900000 µs, a sleep of 300 ms gives 1200000 µs, which carries to 6 s and
    // 200000 µs.
    const std::int64_t microseconds = stoppedAt->microseconds + std::chrono::microseconds(time).count();
    stoppedAt->seconds += microseconds / kMicroseconds;
    stoppedAt->microseconds = static_cast<std::int32_t>(microseconds % kMicroseconds);
}

void setTimeOfDay(TimeOfDay time) {
    stoppedAt = time;
}

void resetTimeOfDay() {
    stoppedAt.reset();
}

}  // namespace engine
