/*
 * Fades a VLNode from the colour it has at the start to a fixed goal colour, all four channels
 * alike; a target of another kind is left alone.
 */
#include "VLTintTo.h"

#include "VLNode.h"

namespace VLEngine {

bool VLTintTo::initWithDuration(float seconds, engine::Color color) {
    to_ = color;
    return IntervalAction::initWithDuration(seconds);
}

void VLTintTo::startWithTarget(engine::Node* target) {
    IntervalAction::startWithTarget(target);
    // Read at each start, so a second run sets out from the colour of that moment.
    if (const auto* widget = dynamic_cast<const VLNode*>(target)) from_ = widget->getColor();
}

void VLTintTo::update(float progress) {
    auto* widget = dynamic_cast<VLNode*>(target());
    if (!widget) return;
    const auto between = [progress](std::uint8_t from, std::uint8_t to) {
        // The difference is an int and may be negative: from 200 to 100 at progress 0.25 gives 200
        // - 25 = 175. Fractions are cut off.
        return static_cast<std::uint8_t>(static_cast<float>(from) + progress * static_cast<float>(to - from));
    };
    widget->setColor(
        {between(from_.r, to_.r), between(from_.g, to_.g), between(from_.b, to_.b), between(from_.a, to_.a)});
}

}  // namespace VLEngine
