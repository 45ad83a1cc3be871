/*
 * Steps groups of child actions against one fighter, in turn or side by side. Children are held by
 * reference, and both step loops take their own reference to the child at hand, because its
 * callback may stop the container in the middle of the call. For the same reason they ask for the
 * target and for isDone() again before each child. A sequence moves an index along its children,
 * while a spawn removes the finished ones from the shared list.
 */
#include "Battle/Actions/NBContainerActions.h"

#include <algorithm>

bool NBActionContainer::initWithActions(const std::vector<NBActionInterval*>& actions) {
    for (NBActionInterval* action : actions) addAction(action);
    return true;
}

void NBActionContainer::addAction(NBActionInterval* action) {
    if (!action) return;
    action->setParent(this);
    children_.emplace_back(action);
}

NBActionInterval* NBActionContainer::getActionByIndex(std::size_t index) const {
    return index < children_.size() ? children_[index].get() : nullptr;
}

void NBActionContainer::stop() {
    // The children stop first, while the container still has its own target.
    for (const auto& child : children_) child->stop();
    NBActionInterval::stop();
}

void NBActionContainer::onAnimationEnded() {
    for (const auto& child : children_) child->onAnimationEnded();
}

// Finished children are passed over within the same call, so the next one starts and steps without
// a lost frame: with the first of two done, current_ goes from 0 to 1 and the second gets this
// step's full seconds. At most one child is stepped per call.
void NBActionSequence::step(float seconds) {
    while (getTarget() && !isDone()) {
        const engine::Ref<NBActionInterval> child = children_[current_];
        if (child->isDone()) {
            ++current_;
            continue;
        }
        // A child gets its target only when its turn comes, so it starts from the state that the
        // earlier children left behind.
        if (!child->getTarget()) child->startWithTarget(getTarget());
        child->step(seconds);
        return;
    }
}

void NBActionSpawn::startWithTarget(NBRole* role) {
    for (const auto& child : children_) child->startWithTarget(role);
    NBActionContainer::startWithTarget(role);
}

// A finished child that does not loop still counts as pending until step() has removed it. An
// empty spawn is done.
bool NBActionSpawn::isDone() {
    return std::ranges::all_of(children_, [](const auto& child) { return child->isLooping(); });
}

void NBActionSpawn::step(float seconds) {
    for (std::size_t i = 0; i < children_.size() && getTarget() && !isDone();) {
        const engine::Ref<NBActionInterval> child = children_[i];
        if (child->isDone()) {
            child->stop();
            // The next child slides into index i, so i must not advance here. The local reference
            // keeps the erased child alive until the end of this pass.
            std::erase(children_, child);
        } else {
            child->step(seconds);
            ++i;
        }
    }
}
