/*
 * Keeps a list of running actions with their targets and steps them once per tick. An action
 * enters through run and leaves through State::end, whether it is done or taken off early, so its
 * stop is called in both cases.
 */
#include "engine/ActionManager.h"

#include "engine/Node.h"
#include "engine/TargetList.h"

namespace engine {

struct ActionManager::State {
    TargetList<Ref<Action>> running;

    // The entry leaves the list before stop is called, because stop may run callbacks that come
    // back to this manager. The entry itself must stay readable after remove.
    void end(TargetList<Ref<Action>>::Entry& entry) {
        running.remove(entry);
        entry.item->stop();
    }
};

ActionManager::ActionManager() : state_(std::make_unique<State>()) {}
ActionManager::~ActionManager() = default;

void ActionManager::run(Action* action, Node* target, bool paused) {
    if (!action || !target) return;
    // An action holds a single target and a single progress, so it is taken off its old run before
    // it starts anew.
    stop(action);
    state_->running.add(target, action, paused);
    action->startWithTarget(target);
}

void ActionManager::stop(Action* action) {
    if (!action) return;
    // Searches by the action's own target, so this has to come before stop clears it.
    auto* entry =
        state_->running.find(action->target(), [&](const Ref<Action>& item) { return item == action; });
    if (entry) state_->end(*entry);
}

void ActionManager::stopAll(const Node* target) {
    state_->running.forTarget(target, [this](auto& entry) { state_->end(entry); });
}

void ActionManager::stopByTag(int tag, const Node* target) {
    stop(getByTag(tag, target));
}

Action* ActionManager::getByTag(int tag, const Node* target) const {
    const auto* entry =
        state_->running.find(target, [&](const Ref<Action>& action) { return action->tag() == tag; });
    return entry ? entry->item.get() : nullptr;
}

int ActionManager::countFor(const Node* target) const {
    int count = 0;
    state_->running.forTarget(target, [&](const auto&) { ++count; });
    return count;
}

void ActionManager::pauseTarget(const Node* target) {
    state_->running.setPaused(target, true);
}

void ActionManager::resumeTarget(const Node* target) {
    state_->running.setPaused(target, false);
}

void ActionManager::tick(float seconds) {
    state_->running.walk([&](auto& entry) {
        entry.item->step(seconds);
        // The step may have taken the action off.
        if (!entry.removed && entry.item->isDone()) state_->end(entry);
    });
}

}  // namespace engine
