/*
 * Keeps a list of timers, each an interval with two running counts; tick() adds the frame's
 * seconds to them and calls those that are due. A callback has one timer at most, because
 * schedule() looks for it first. Removing just marks an entry, and the walk in tick() sweeps the
 * marked ones at its end, so a callback may unschedule itself.
 */
#include "engine/Scheduler.h"

#include "engine/TargetList.h"

#include <algorithm>

namespace engine {

namespace {

// Seconds by which a timer may come early, so that rounding never costs it a whole frame.
constexpr double kRounding = 1e-6;

struct Timer {
    TickCallback callback;
    double interval;
    double counted = 0;
    double sinceLastCall = 0;
};

}  // namespace

struct Scheduler::State {
    TargetList<Timer> timers;

    auto* find(const TickCallback& callback) const {
        return timers.find(callback.target(), [&](const Timer& timer) { return timer.callback == callback; });
    }
};

Scheduler::Scheduler() : state_(std::make_unique<State>()) {}
Scheduler::~Scheduler() = default;

void Scheduler::schedule(const TickCallback& callback, float interval, bool paused) {
    if (!callback) return;
    const double seconds = std::max(interval, 0.0F);
    // For a callback already scheduled, the paused argument has no effect: its timer stays paused
    // or running.
    if (auto* entry = state_->find(callback))
        entry->item.interval = seconds;
    else
        state_->timers.add(callback.target(), {callback, seconds}, paused);
}

void Scheduler::unschedule(const TickCallback& callback) {
    if (auto* entry = state_->find(callback)) state_->timers.remove(*entry);
}

bool Scheduler::isScheduled(const TickCallback& callback) const {
    return state_->find(callback) != nullptr;
}

void Scheduler::scheduleUpdate(Object* target, bool paused) {
    schedule({target, &Object::update}, 0, paused);
}

void Scheduler::unscheduleUpdate(Object* target) {
    unschedule({target, &Object::update});
}

void Scheduler::unscheduleAll(const Object* target) {
    state_->timers.forTarget(target, [this](auto& entry) { state_->timers.remove(entry); });
}

void Scheduler::pauseTarget(const Object* target) {
    state_->timers.setPaused(target, true);
}

void Scheduler::resumeTarget(const Object* target) {
    state_->timers.setPaused(target, false);
}

std::size_t Scheduler::timerCount() const {
    return state_->timers.count();
}

void Scheduler::tick(float seconds) {
    state_->timers.walk([seconds](auto& entry) {
        Timer& timer = entry.item;
        timer.counted += seconds;
        timer.sinceLastCall += seconds;
        if (timer.counted + kRounding < timer.interval) return;
        // With 0.1 s and frames of 0.04 s, the third frame counts 0.12: the call gets 0.12 and
        // 0.02 stays. A tick of 0.5 s would leave 0.4, cut to 0.1; an early call would leave less
        // than nothing, raised to 0.
        timer.counted = std::clamp(timer.counted - timer.interval, 0.0, timer.interval);
        timer.callback(static_cast<float>(std::exchange(timer.sinceLastCall, 0)));
    });
}

}  // namespace engine
