/*
 * Moves a node to random places around its starting position, which is stored on start and
 * restored on stop.
 */
#include "VLShake.h"

#include "engine/Node.h"
#include "engine/Random.h"

bool VLShake::initWithDuration(float seconds, float strengthX, float strengthY) {
    strength_ = {strengthX, strengthY};
    return IntervalAction::initWithDuration(seconds);
}

void VLShake::startWithTarget(engine::Node* target) {
    home_ = target->getPosition();
    IntervalAction::startWithTarget(target);
}

void VLShake::shake(float part) {
    // For a random number from 0 to 1, half of a strength of 8 gives -4 to 4.
    const auto offset = [part](float strength) { return part * strength * (2 * engine::random01() - 1); };
    const float x = offset(strength_.x);
    const float y = offset(strength_.y);
    target()->setPosition(home_ + engine::Point{x, y});
}

void VLShake::stop() {
    if (target()) target()->setPosition(home_);
    IntervalAction::stop();
}
