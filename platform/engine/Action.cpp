#include "engine/Action.h"

#include "engine/Node.h"

#include <algorithm>

namespace engine {

namespace {

// Seconds. The frame in which a window is built and first drawn may be long; its movement must not begin with
// a jump for that.
constexpr float kLongestFirstStep = 1.0F / 30;
// Nobody sees less, and an action that repeats itself for ever would do little else.
constexpr float kShortest = 0.001F;

}  // namespace

void Action::startWithTarget(Node* target) {
    target_ = target;
}

bool IntervalAction::initWithDuration(float seconds) {
    duration_ = seconds >= kShortest ? seconds : 0;
    return true;
}

void IntervalAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    elapsed_ = 0;
    isStarted_ = false;
}

void IntervalAction::step(float seconds) {
    if (elapsed_ == 0) seconds = std::min(seconds, kLongestFirstStep);
    advanceTo(isStarted_ ? elapsed_ + seconds : 0);
}

void IntervalAction::advanceTo(float elapsed) {
    isStarted_ = true;
    elapsed_ = elapsed;
    update(elapsed >= duration_ ? 1 : std::max(elapsed, 0.0F) / duration_);
}

}  // namespace engine
