/*
 * Turns the progress of an action into positions of the role. update() takes the progress from the
 * elapsed time or, for frame-synced motions, from the role's current frame, and moveRole() applies
 * the offset that the curve gives for it. startWithTarget() must come first, since it records the
 * start from which offsets are measured. The curves only compute offsets, so a new one usually
 * needs no more than its own offsetAt().
 */
#include "Battle/Actions/NBMotionActions.h"

#include "Battle/Fighters/NBRole.h"

#include <cmath>
#include <utility>

namespace {

// The first frame already shows its share of the motion.
float frameProgress(const NBRole& role) {
    // Without frames the motion counts as complete, which also avoids a division by zero. With 4
    // frames, index 0 gives 0.25 and index 3 gives 1.
    const int count = role.getRoleFramesCount();
    return count == 0 ? 1 : static_cast<float>(role.getRoleFrameIndex() + 1) / static_cast<float>(count);
}

}  // namespace

bool NBActionMotion::initFrameSynced() {
    isFrameSynced_ = true;
    return true;
}

void NBActionMotion::startWithTarget(NBRole* role) {
    NBActionInterval::startWithTarget(role);
    if (role) start_ = role->getPosition();
    // The first step of a new run must be measured from a zero offset, or the role would jump back
    // by the distance of the last run.
    previousOffset_ = {};
}

// Asking has a side effect for a frame-synced motion: once the animation has ended, the role is
// put at the end of the curve, as the last update may have seen an earlier frame. Asking again
// adds nothing, because the offset no longer changes. Without a target the answer is false.
bool NBActionMotion::isDone() {
    if (!isFrameSynced_) return NBActionInterval::isDone();
    NBRole* role = getTarget();
    if (!role || !(hasAnimationEnded_ || role->isPlayAnimationCompleted())) return false;
    moveRole(*role, 1);
    return true;
}

void NBActionMotion::update(float progress) {
    if (NBRole* role = getTarget()) moveRole(*role, isFrameSynced_ ? frameProgress(*role) : progress);
}

void NBActionMotion::moveRole(NBRole& role, float progress) {
    const engine::Point offset = offsetAt(progress);
    // Only the difference to the last offset is added, and the exchange stores the new one for the
    // next step. For a move by 100, progress 0.25 adds 25 and progress 0.5 adds another 25.
    role.setPosition(role.getPosition() + (offset - std::exchange(previousOffset_, offset)));
}

bool NBActionMoveTo::initWithDuration(float seconds, engine::Point point) {
    point_ = point;
    return NBActionInterval::initWithDuration(seconds);
}

bool NBActionMoveTo::initWithDefault(engine::Point point) {
    point_ = point;
    return initFrameSynced();
}

void NBActionMoveTo::reset(float seconds, engine::Point point) {
    if (!getTarget() || isDone()) return;
    initWithDuration(seconds, point);
    // Starting again takes the current position as the start and clears the old offset, so the new
    // move does not inherit the distance already covered.
    startWithTarget(getTarget());
}

bool NBActionJumpBy::initWithDuration(float seconds, engine::Point delta, float height, unsigned jumps) {
    delta_ = delta;
    height_ = height;
    jumps_ = jumps;
    return NBActionInterval::initWithDuration(seconds);
}

engine::Point NBActionJumpBy::offsetAt(float progress) const {
    // The remainder is the share of the current jump. With 2 jumps, progress 0.75 gives 1.5 and so
    // 0.5, the top of the second jump. At progress 1 it is 0, so the role ends at the delta with
    // no height left.
    const float shareOfJump = std::fmod(static_cast<float>(jumps_) * progress, 1.0F);
    return {delta_.x * progress, -(parabola(shareOfJump) + delta_.y * progress)};
}

void NBActionJumpTo::startWithTarget(NBRole* role) {
    NBActionJumpBy::startWithTarget(role);
    delta_ = delta_ - start();
}

bool NBActionJumpUp::initWithDuration(float seconds, float height) {
    // The offsets of a half jump read only the height, so the delta stays zero.
    return NBActionJumpBy::initWithDuration(seconds, {}, height, 1);
}

bool NBActionBezierBy::initWithDuration(float seconds, const _vlBezierConfig& config) {
    config_ = config;
    return NBActionInterval::initWithDuration(seconds);
}

bool NBActionBezierBy::initWithDefault(const _vlBezierConfig& config) {
    config_ = config;
    return initFrameSynced();
}

// The start of the curve is the zero point, so its term drops out of the cubic formula. At
// progress 0.5 the control points weigh 0.375 each and the end 0.125; at 1 only the end counts.
engine::Point NBActionBezierBy::offsetAt(float progress) const {
    const float t = progress;
    const float s = 1 - progress;
    return config_.controlPoint1 * (3 * t * s * s) + config_.controlPoint2 * (3 * t * t * s) +
           config_.endPosition * (t * t * t);
}

void NBActionBezierBy::moveRole(NBRole& role, float progress) {
    // The position is set, not added to, so any other movement of the role since the last step is
    // overwritten.
    role.setPosition(start() + offsetAt(progress));
}

void NBActionBezierTo::startWithTarget(NBRole* role) {
    NBActionBezierBy::startWithTarget(role);
    // The base must have recorded the start before this. The points are overwritten with relative
    // ones, so another start needs a new init first.
    config_ = {config_.endPosition - start(), config_.controlPoint1 - start(),
               config_.controlPoint2 - start()};
}

void NBActionBezierByAndRotate::moveRole(NBRole& role, float progress) {
    constexpr float kQuarterTurn = 90;
    // Skips the direct placement of the parent class, so this motion adds its steps and combines
    // with others. The rotation below is set outright: progress 0.5 gives 45 degrees.
    NBActionMotion::moveRole(role, progress);  // NOLINT(bugprone-parent-virtual-call)
    role.setRotation(progress * kQuarterTurn);
}
