#pragma once

#include "engine/Ref.h"

namespace engine {

class Node;

// Something that happens to a node over time. The runner calls startWithTarget once, step every frame until
// isDone, and stop at the end, also when the action is taken off early. A node that ends takes its actions
// with it, without stop.
class Action : public Object {
public:
    static constexpr int kNoTag = -1;

    virtual void startWithTarget(Node* target);
    virtual void step(float seconds) = 0;
    virtual void stop() { target_ = nullptr; }
    virtual bool isDone() const = 0;

    // The opposite, or null when there is none.
    virtual Action* reverse() { return nullptr; }

    // Null before the start and after the stop.
    Node* target() const { return target_.get(); }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

private:
    Weak<Node> target_;
    int tag_ = kNoTag;
};

// Calls update with 0 to 1 over a duration. The first call is at time 0, whatever the frame took; the last
// one is with exactly 1.
class IntervalAction : public Action {
public:
    // Without a duration, or with one below a millisecond, it is one call, with 1.
    bool initWithDuration(float seconds);

    float duration() const { return duration_; }
    // Goes on past the duration in the last step.
    float elapsed() const { return elapsed_; }

    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override { return isStarted_ && elapsed_ >= duration_; }

    // Puts the action at a time after its start. Actions that are made of others move them with it.
    void advanceTo(float elapsed);

    // Progress runs from 0 to 1.
    void update(float progress) override = 0;

private:
    float duration_ = 0;
    float elapsed_ = 0;
    bool isStarted_ = false;
};

// Happens at once, in one update.
class InstantAction : public IntervalAction {};

}  // namespace engine
