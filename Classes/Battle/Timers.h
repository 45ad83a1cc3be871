#pragma once

#include "engine/Director.h"
#include "engine/Scheduler.h"

// Timers of objects that are no nodes. An interval of 0 means every frame.

// A timer that is running keeps the time that it has counted.
inline void keepTimerRunning(const engine::TickCallback& timer, float interval) {
    engine::director()->scheduler().schedule(timer, interval);
}

inline void stopTimer(const engine::TickCallback& timer) {
    engine::director()->scheduler().unschedule(timer);
}

inline void restartTimer(const engine::TickCallback& timer, float interval) {
    stopTimer(timer);
    keepTimerRunning(timer, interval);
}
