/*
 * Turns the progress of a timed action into an opacity on its target. Each update computes a value
 * from 0 to 255 and hands it to the shared setOpacity, which skips targets without
 * VLOpacityProtocol. Only VLFadeTo depends on the target's state, so its startWithTarget has to
 * run before update.
 */
#include "VLFade.h"

#include "VLOpacityProtocol.h"
#include "engine/Node.h"

namespace VLEngine {

namespace {

constexpr float kOpaque = 255;

void setOpacity(engine::Node* target, float opacity) {
    // The conversion cuts off fractions and is defined only while the value fits 0 to 255.
    if (auto* widget = dynamic_cast<VLOpacityProtocol*>(target))
        widget->setOpacity(static_cast<std::uint8_t>(opacity));
}

}  // namespace

bool VLFadeTo::initWithDuration(float seconds, std::uint8_t opacity) {
    opacity_ = opacity;
    return IntervalAction::initWithDuration(seconds);
}

void VLFadeTo::startWithTarget(engine::Node* target) {
    IntervalAction::startWithTarget(target);
    const auto* widget = dynamic_cast<const VLOpacityProtocol*>(target);
    startOpacity_ = widget ? widget->getOpacity() : 0;
}

void VLFadeTo::update(float progress) {
    const float start = startOpacity_;
    // From 0 to 200, a progress of 0.5 gives 100.
    setOpacity(target(), start + (static_cast<float>(opacity_) - start) * progress);
}

engine::Ref<engine::Object> VLFadeTo::copyWithZone(engine::CopyZone* zone) {
    // The copy gets duration and goal but no start value; it reads that when it is started itself.
    return engine::makeIn<VLFadeTo>(zone, &VLFadeTo::initWithDuration, duration(), opacity_);
}

void VLFadeIn::update(float progress) {
    setOpacity(target(), progress * kOpaque);
}

engine::Action* VLFadeIn::reverse() {
    return VLFadeOut::create(duration());
}

engine::Ref<engine::Object> VLFadeIn::copyWithZone(engine::CopyZone* zone) {
    return engine::makeIn<VLFadeIn>(zone, &VLFadeIn::initWithDuration, duration());
}

void VLFadeOut::update(float progress) {
    setOpacity(target(), (1 - progress) * kOpaque);
}

engine::Action* VLFadeOut::reverse() {
    return VLFadeIn::create(duration());
}

engine::Ref<engine::Object> VLFadeOut::copyWithZone(engine::CopyZone* zone) {
    return engine::makeIn<VLFadeOut>(zone, &VLFadeOut::initWithDuration, duration());
}

}  // namespace VLEngine
