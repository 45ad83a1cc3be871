#pragma once

#include "Battle/Actions/NBAction.h"

#include <vector>

// An action made of others. A child's callback may stop the container in the middle of a step.
class NBActionContainer : public NBActionInterval {
public:
    // Null actions are left out.
    bool initWithActions(const std::vector<NBActionInterval*>& actions);
    void addAction(NBActionInterval* action);
    // Null when the index is out of range.
    NBActionInterval* getActionByIndex(std::size_t index) const;

    void stop() override;
    void onAnimationEnded() override;

protected:
    std::vector<engine::Ref<NBActionInterval>> children_;
};

// Runs its children one after another. They are stopped only with the sequence, so the looping animation of
// a finished child stays on screen.
class NBActionSequence : public NBActionContainer {
public:
    bool isDone() override { return current_ >= children_.size(); }
    void step(float seconds) override;
    Type getType() const override { return Type::Sequence; }

private:
    std::size_t current_ = 0;
};

// Runs its children together, and is done when only looping animations are left.
class NBActionSpawn : public NBActionContainer {
public:
    void startWithTarget(NBRole* role) override;
    bool isDone() override;
    void step(float seconds) override;
    Type getType() const override { return Type::Spawn; }
};
