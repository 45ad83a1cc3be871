#pragma once

#include "engine/Ref.h"

namespace engine {

class Node;

// Something that happens to a node over time. The runner calls startWithTarget once, step every frame until
// isDone, and stop at the end, also when the action is taken off early.
class Action : public Object {
public:
    static constexpr int kNoTag = -1;

    virtual void startWithTarget(Node* target) { target_ = target; }
    virtual void step(float seconds) = 0;
    virtual void stop() { target_ = nullptr; }
    virtual bool isDone() const = 0;

    // A fresh one of the same kind and settings.
    Ref<Action> copy();
    // The opposite, or null when there is none.
    virtual Action* reverse() { return nullptr; }

    Node* target() const { return target_.get(); }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

private:
    Weak<Node> target_;
    int tag_ = kNoTag;
};

// Calls update with 0 to 1 over a duration; the last call is with exactly 1, the first one at time 0 whatever
// the frame took.
class IntervalAction : public Action {
public:
    bool initWithDuration(float seconds);

    float duration() const { return duration_; }
    float elapsed() const { return elapsed_; }

    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override { return started_ && elapsed_ >= duration_; }
    // progress runs from 0 to 1.
    virtual void update(float progress) override = 0;

protected:
    float duration_ = 0;
    float elapsed_ = 0;
    bool started_ = false;
};

// Happens at once: one update with 1.
class InstantAction : public Action {
public:
    void startWithTarget(Node* target) override;
    void step(float seconds) override;
    bool isDone() const override { return done_; }
    virtual void update(float progress) override = 0;

private:
    bool done_ = false;
};

}  // namespace engine
