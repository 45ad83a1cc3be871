#include "engine/Clock.h"

#include <chrono>
#include <optional>

namespace engine {

namespace {

std::optional<TimeOfDay> stoppedAt;

}  // namespace

TimeOfDay timeOfDay() {
    if (stoppedAt) return *stoppedAt;
    using namespace std::chrono;
    const auto sinceEpoch = system_clock::now().time_since_epoch();
    const auto wholeSeconds = floor<seconds>(sinceEpoch);
    return {wholeSeconds.count(),
            static_cast<std::int32_t>(duration_cast<microseconds>(sinceEpoch - wholeSeconds).count())};
}

void setTimeOfDay(TimeOfDay time) {
    stoppedAt = time;
}

void resetTimeOfDay() {
    stoppedAt.reset();
}

}  // namespace engine
