#include "VLProgressTo.h"

#include "VLProgressTimer.h"

namespace VLEngine {

bool VLProgressFromTo::initWithDuration(float seconds, float from, float to) {
    from_ = from;
    to_ = to;
    return IntervalAction::initWithDuration(seconds);
}

void VLProgressFromTo::update(float progress) {
    if (auto* timer = dynamic_cast<VLProgressTimer*>(target()))
        timer->setPercentage(from_ + (to_ - from_) * progress);
}

engine::Action* VLProgressFromTo::reverse() {
    return VLProgressFromTo::actionWithDuration(duration(), to_, from_);
}

engine::Ref<engine::Object> VLProgressFromTo::copyWithZone(engine::CopyZone* zone) {
    auto* copy = zone ? dynamic_cast<VLProgressFromTo*>(zone->object) : nullptr;
    if (!copy) return actionWithDuration(duration(), from_, to_);
    copy->initWithDuration(duration(), from_, to_);
    return copy;
}

engine::Ref<engine::Object> VLProgressTo::copyWithZone(engine::CopyZone* zone) {
    if (zone && zone->object) return VLProgressFromTo::copyWithZone(zone);
    return actionWithDuration(duration(), to_);
}

void VLProgressTo::startWithTarget(engine::Node* target) {
    VLProgressFromTo::startWithTarget(target);
    const auto* timer = dynamic_cast<const VLProgressTimer*>(target);
    from_ = timer && timer->getPercentage() != 100 ? timer->getPercentage() : 0;
}

}  // namespace VLEngine
