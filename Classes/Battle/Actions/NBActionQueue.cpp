/*
 * Keeps a fighter's actions in order with a reference to each, and takes an action out of the list
 * before stopping it, so that stop() meets a queue already without it.
 */
#include "Battle/Actions/NBActionQueue.h"

#include <algorithm>
#include <utility>

void NBActionQueue::add(NBAction* action) {
    if (action) actions_.emplace_back(action);
}

void NBActionQueue::remove(const NBAction* action) {
    const auto found = std::find(actions_.begin(), actions_.end(), action);
    if (found == actions_.end()) return;
    // This reference keeps the action alive after the erase, until stop() has run.
    const engine::Ref<NBAction> removed = *found;
    actions_.erase(found);
    removed->stop();
}

void NBActionQueue::clear() {
    // The list is emptied first, so an action added during a stop() stays in the queue.
    for (const auto& action : std::exchange(actions_, {})) action->stop();
}

NBAction* NBActionQueue::find(int tag) const {
    const auto found =
        std::ranges::find_if(actions_, [&](const auto& action) { return action->getTag() == tag; });
    return found == actions_.end() ? nullptr : found->get();
}
