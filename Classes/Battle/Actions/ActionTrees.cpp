/*
 * Builds the actions that fighters run, so that a caller can nest a whole motion in one
 * expression. The basic builders pair an action class with one of its init methods and let make()
 * create it, while fall() and arc() only work out arguments for another builder. play() and
 * playLayers() return null when there is nothing to play, and sequence() and spawn() leave null
 * steps out, so callers can nest them without a check.
 */
#include "Battle/Actions/ActionTrees.h"

#include "Battle/Actions/NBAnimationActions.h"
#include "Battle/Actions/NBContainerActions.h"
#include "Battle/Actions/NBMotionActions.h"
#include "engine/Director.h"

#include <algorithm>
#include <cmath>

namespace act {

using engine::make;

Step sequence(const std::vector<Step>& steps) {
    return make<NBActionSequence>(&NBActionSequence::initWithActions, steps);
}

Step spawn(const std::vector<Step>& steps) {
    return make<NBActionSpawn>(&NBActionSpawn::initWithActions, steps);
}

Step delay(float seconds) {
    return make<NBActionDelayTime>(&NBActionDelayTime::initWithDuration, seconds);
}

Step call(const engine::Callback<>& callback) {
    return make<NBActionCallFunc>(&NBActionCallFunc::initWithTarget, callback);
}

Step fadeOut(float seconds) {
    return make<NBActionFadeOut>(&NBActionFadeOut::initWithDuration, seconds);
}

Step moveTo(float seconds, engine::Point point) {
    return make<NBActionMoveTo>(&NBActionMoveTo::initWithDuration, seconds, point);
}

Step moveBy(float seconds, engine::Point offset) {
    return make<NBActionMoveBy>(&NBActionMoveBy::initWithDuration, seconds, offset);
}

// No duration is passed, since the frames of the role's animation set the pace.
Step moveWithFrames(engine::Point offset) {
    return make<NBActionMoveBy>(&NBActionMoveBy::initWithDefault, offset);
}

Step jumpUp(float seconds, float height) {
    return make<NBActionJumpUp>(&NBActionJumpUp::initWithDuration, seconds, height);
}

Step jumpDown(float seconds, float height) {
    return make<NBActionJumpDown>(&NBActionJumpDown::initWithDuration, seconds, height);
}

// The time grows by 0.0025 seconds for each pixel. A height of 40 points at a scale of 2 is 80
// pixels and takes 0.2 seconds; from 120 pixels on it stays at 0.3.
Step fall(float height) {
    constexpr float kSecondsPerPixel = 0.1F / 40;
    constexpr float kMaxSeconds = 0.3F;
    // An action without duration is never stepped, which would leave a role that is below its ground there.
    constexpr float kMinSeconds = 0.001F;
    const float seconds = std::trunc(height) * engine::director()->contentScaleFactor() * kSecondsPerPixel;
    // Only a height of exactly 0 gets no duration. A height of 0.5 truncates to 0 and a negative
    // one gives negative seconds, and both are raised to 0.001.
    return jumpDown(height == 0 ? 0 : std::clamp(seconds, kMinSeconds, kMaxSeconds), height);
}

Step bezierBy(float seconds, const _vlBezierConfig& curve) {
    return make<NBActionBezierBy>(&NBActionBezierBy::initWithDuration, seconds, curve);
}

Step arc(float seconds, engine::Point end, float height) {
    // For an end of (200, 0) and a height of 80 the three points are (200, 0), (0, 0) and (100,
    // -80).
    return bezierBy(seconds, {end, {}, {end.x / 2, -height}});
}

Step play(VLEngine::VLAnimation* animation, Passes passes) {
    if (!animation) return nullptr;
    return make<NBActionPlayAnimation>(&NBActionPlayAnimation::initWithAnimation, animation,
                                       passes == Looping);
}

Step playLayers(LayerAnimations layers, Passes passes) {
    if (layers.empty()) return nullptr;
    return make<NBActionPlayLayerAnimation>(&NBActionPlayLayerAnimation::initWithAnimations,
                                            std::move(layers), passes == Looping);
}

}  // namespace act
