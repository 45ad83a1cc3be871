/*
 * Holds the timing that fighters' actions share: an interval adds up the seconds it is given and
 * hands its progress to update(), which the fades turn into the role's opacity. An action that
 * ends on an event calls doStepZero() to move its containers and the role's queue on at once.
 */
#include "Battle/Actions/NBAction.h"

#include "Battle/Fighters/NBRole.h"

#include <algorithm>
#include <utility>

namespace {

void showWithOpacity(NBRole* role, float opacity) {
    if (!role) return;
    engine::Color color = engine::kWhite;
    // A speed above 1 can push the progress past 1, so it is clamped to fit a byte. 0.5 gives 127.
    color.a = static_cast<std::uint8_t>(std::clamp(opacity, 0.0F, 1.0F) * 255);
    role->setColor(color);
}

}  // namespace

void NBAction::startWithTarget(NBRole* role) {
    target_ = role;
}

bool NBActionInterval::initWithDuration(float seconds) {
    duration_ = seconds;
    elapsed_ = 0;
    return true;
}

void NBActionInterval::step(float seconds) {
    elapsed_ += seconds;
    // At or past the duration the progress is 1, so a duration of 0 is never divided by. The speed
    // scales the progress and not the time, so it does not change when isDone() turns true.
    update((elapsed_ < duration_ ? elapsed_ / duration_ : 1) * getSpeed());
}

void NBActionInterval::doStepZero() {
    // These steps may end the actions and drop the role, so all are held until the end.
    const engine::Ref<NBRole> role = getTarget();
    // The path runs from this action up to the outermost one. The outermost is told of the end
    // first, then the steps go from the inside out, so a container sees its child's new state.
    std::vector<engine::Ref<NBActionInterval>> path;
    for (NBActionInterval* action = this; action; action = action->parent_.get()) path.emplace_back(action);

    path.back()->onAnimationEnded();
    for (const auto& action : path) action->step(0);
    if (role) role->actionScheduler(0);
}

bool NBActionCallFunc::initWithTarget(const engine::Callback<>& callback) {
    callback_ = callback;
    return true;
}

bool NBActionCallFunc::isDone() {
    // The callback is taken out of the member before it runs, so it stays valid even if it gets
    // this action dropped.
    std::exchange(callback_, nullptr)();
    return true;
}

void NBActionFadeIn::update(float progress) {
    showWithOpacity(getTarget(), progress);
}

void NBActionFadeOut::update(float progress) {
    showWithOpacity(getTarget(), 1 - progress);
}
