#pragma once

#include "engine/Callback.h"

#include <memory>

namespace engine {

using TickCallback = Callback<float>;

// Calls targets again and again, with the seconds since their last call. It keeps no target alive.
// A callback is called at most once a frame, however short its interval; what an interval overshoots counts
// towards the next one (never more than one interval), so 1/30 s stays 30 calls a second at 60 frames.
// What is added during a tick starts with the next one. Everything may be changed from inside a callback.
class Scheduler {
public:
    Scheduler();
    ~Scheduler();

    // An interval of 0 or less means every frame. A callback that is already scheduled gets the new interval
    // and keeps the time counted so far; unschedule first to start afresh.
    void schedule(const TickCallback& callback, float interval, bool paused = false);
    void unschedule(const TickCallback& callback);
    bool isScheduled(const TickCallback& callback) const;

    // Object::update every frame; asking twice counts once.
    void scheduleUpdate(Object* target, bool paused = false);
    void unscheduleUpdate(Object* target);

    void unscheduleAll(const Object* target);
    void pauseTarget(const Object* target);
    void resumeTarget(const Object* target);

    void tick(float seconds);
    // Paused timers count too.
    std::size_t timerCount() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
