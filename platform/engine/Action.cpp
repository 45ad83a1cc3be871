#include "engine/Action.h"

#include "engine/Node.h"

#include <algorithm>

namespace engine {

void Action::startWithTarget(Node* target) {
    target_ = target;
}

bool IntervalAction::initWithDuration(float seconds) {
    duration_ = seconds > 0 ? seconds : 0;
    return true;
}

void IntervalAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    elapsed_ = 0;
    isStarted_ = false;
}

void IntervalAction::step(float seconds) {
    advanceTo(isStarted_ ? elapsed_ + seconds : 0);
}

void IntervalAction::advanceTo(float elapsed) {
    isStarted_ = true;
    elapsed_ = elapsed;
    update(elapsed >= duration_ ? 1 : std::max(elapsed, 0.0F) / duration_);
}

}  // namespace engine
