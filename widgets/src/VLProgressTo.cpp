/*
 * Moves the percentage of a timer evenly from from_ to to_ while the action runs. VLProgressFromTo
 * gets both ends when it is made, whereas VLProgressTo takes its start from the timer in
 * startWithTarget(), which must therefore come before update().
 */
#include "VLProgressTo.h"

#include "VLProgressTimer.h"

namespace VLEngine {

bool VLProgressFromTo::initWithDuration(float seconds, float from, float to) {
    from_ = from;
    to_ = to;
    return IntervalAction::initWithDuration(seconds);
}

void VLProgressFromTo::update(float progress) {
    // Targets of another kind are left alone. From 20 to 80, a progress of 0.5 sets 50.
    if (auto* timer = dynamic_cast<VLProgressTimer*>(target()))
        timer->setPercentage(from_ + (to_ - from_) * progress);
}

engine::Action* VLProgressFromTo::reverse() {
    return VLProgressFromTo::actionWithDuration(duration(), to_, from_);
}

engine::Ref<engine::Object> VLProgressFromTo::copyWithZone(engine::CopyZone* zone) {
    return engine::makeIn<VLProgressFromTo>(zone, &VLProgressFromTo::initWithDuration, duration(), from_,
                                            to_);
}

engine::Ref<engine::Object> VLProgressTo::copyWithZone(engine::CopyZone* zone) {
    // The 0 only fills the place of the start, which startWithTarget() sets.
    return engine::makeIn<VLProgressTo>(zone, &VLProgressTo::initWithDuration, duration(), 0.0F, to_);
}

void VLProgressTo::startWithTarget(engine::Node* target) {
    VLProgressFromTo::startWithTarget(target);
    const auto* timer = dynamic_cast<const VLProgressTimer*>(target);
    // Only exactly 100 starts over: a timer at 99 goes on from 99.
    from_ = timer && timer->getPercentage() != 100 ? timer->getPercentage() : 0;
}

}  // namespace VLEngine
