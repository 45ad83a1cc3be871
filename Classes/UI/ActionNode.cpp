/*
 * Runs moves and changes of size as engine actions, and fades the background colour with a timer.
 * An action that reports its end is followed by onMoveEnd() or onScaleEnd(), which call the
 * handlers and may then remove the node. A fade goes through onFaceTime() tick by tick, turns
 * round above full alpha, and removes the node once it has passed below zero.
 */
#include "UI/ActionNode.h"

#include <algorithm>

namespace {

constexpr float kFadeTick = 0.1F;  // seconds
constexpr int kOpaque = 255;

}  // namespace

void ActionNode::run(engine::IntervalAction* action, bool reportsEnd, void (ActionNode::*end)()) {
    // The callback is the last part of the sequence, so it runs only when the action is complete.
    runAction(reportsEnd ? engine::sequence({action, engine::callFunc({this, end})}) : action);
}

void ActionNode::moveTo(engine::Point target, float seconds, bool reportsEnd) {
    run(engine::moveTo(seconds, target), reportsEnd, &ActionNode::onMoveEnd);
}

void ActionNode::moveAndSpawnTo(engine::Point target, float seconds, bool reportsEnd) {
    run(engine::spawn({engine::moveTo(seconds, target), engine::rotateBy(seconds, 360)}), reportsEnd,
        &ActionNode::onMoveEnd);
}

void ActionNode::moveToRetuen(engine::Point first, engine::Point second, float seconds, bool repeats) {
    if (repeats)
        runAction(engine::repeatForever(
            engine::sequence({engine::moveTo(seconds, first), engine::moveTo(seconds, second)})));
}

void ActionNode::moveAndBezierTo(const engine::BezierCurve& curve, float seconds) {
    constexpr float kLean = -30;  // degrees
    runAction(engine::spawn({engine::bezierBy(seconds, curve), engine::rotateTo(seconds, kLean)}));
}

void ActionNode::scale(float factorX, float factorY, float seconds, bool reportsEnd) {
    run(engine::scaleBy(seconds, factorX, factorY), reportsEnd, &ActionNode::onScaleEnd);
}

void ActionNode::onMoveEnd() {
    scriptMoveEnded_(getTag());
    moveEnded_(this);
    // Removal comes last because it may destroy the node, which the callbacks above still use.
    if (removesItself_) removeSelfFromParentAndCleanup();
}

void ActionNode::onScaleEnd() {
    scriptScaleEnded_(getTag());
    if (removesItself_) removeSelfFromParentAndCleanup();
}

void ActionNode::fadein(float seconds) {
    // Two seconds give 255 * 0.1 / 2 = 12.75, cut to 12 for each tick. The lower limit of 1 keeps
    // a very long fade from standing still, and a time of 0 or less takes the whole range in one
    // tick.
    const float step = seconds > 0 ? kOpaque * kFadeTick / seconds : kOpaque;
    fadeStep_ = static_cast<int>(std::clamp(step, 1.0F, static_cast<float>(kOpaque)));
    unschedule({this, &ActionNode::onFaceTime});
    schedule({this, &ActionNode::onFaceTime}, kFadeTick);
}

void ActionNode::onFaceTime() {
    engine::Color color = getBackgroundColor();
    // Kept as an unclamped int, so that the checks below can see it pass the ends. Exactly 255 or
    // 0 doesn't count yet; the turn or the end comes a tick later.
    const int alpha = color.a + (fadesAway_ ? -fadeStep_ : fadeStep_);
    color.a = static_cast<std::uint8_t>(std::clamp(alpha, 0, kOpaque));
    setBackgroundColor(color);

    if (alpha > kOpaque) onFadeOut();
    if (alpha < 0) onFadeIn();
}

void ActionNode::onFadeOut() {
    fadesAway_ = true;
    appeared_(this);
}

void ActionNode::onFadeIn() {
    unschedule({this, &ActionNode::onFaceTime});
    vanished_(this);
    removeSelfFromParentAndCleanup();
}
