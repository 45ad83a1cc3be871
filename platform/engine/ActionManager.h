#pragma once

#include "engine/Action.h"

#include <memory>

namespace engine {

// Steps the actions of all nodes. It keeps no node alive, but holds one while its actions are stepped.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();

    void run(Action* action, Node* target, bool paused);
    void stop(Action* action);
    // Also keeps the target's actions that are still due in this frame from running.
    void stopAll(const Node* target);
    void stopByTag(int tag, const Node* target);
    Action* getByTag(int tag, const Node* target) const;
    int countFor(const Node* target) const;

    void pauseTarget(const Node* target);
    void resumeTarget(const Node* target);

    void tick(float seconds);

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
