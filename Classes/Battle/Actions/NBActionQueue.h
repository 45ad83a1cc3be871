#pragma once

#include "Battle/Actions/NBAction.h"

#include <vector>

// A fighter's actions, of which the first one runs. An action is stopped when it leaves the queue.
class NBActionQueue {
public:
    // Null is ignored.
    void add(NBAction* action);
    void remove(const NBAction* action);
    void clear();

    // Null when there is none.
    NBAction* front() const { return actions_.empty() ? nullptr : actions_.front().get(); }
    NBAction* find(int tag) const;
    int count() const { return static_cast<int>(actions_.size()); }
    bool isEmpty() const { return actions_.empty(); }

private:
    std::vector<engine::Ref<NBAction>> actions_;
};
