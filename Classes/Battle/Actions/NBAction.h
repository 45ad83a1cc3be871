#pragma once

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"

class NBRole;

// A step of a fighter's motion. Fighters don't use the engine's actions, because theirs can follow the frames
// of an animation and add up with each other. Whoever drops a started action stops it.
// ActionTrees.h builds them in one line each.
class NBAction : public engine::Object {
public:
    enum class Type {
        Action,
        Interval,
        MoveTo,
        MoveBy,
        JumpBy,
        JumpTo,
        JumpUp,
        JumpDown,
        BezierBy = MoveBy,
        BezierTo = 9,
        BezierByAndRotate,
        FadeIn,
        FadeOut,
        DelayTime,
        CallFunc,
        PlayAnimation,
        PlayLayerAnimation,
        Sequence,
        Spawn,
    };

    virtual void startWithTarget(NBRole* role);
    virtual void stop() { target_ = nullptr; }
    // Asked before each step. Some actions do their last work here.
    virtual bool isDone() { return true; }
    virtual void step(float seconds) {}
    virtual Type getType() const { return Type::Action; }

    // Null before the start and after the stop.
    NBRole* getTarget() const { return target_.get(); }
    int getTag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    float getSpeed() const { return speed_; }
    void setSpeed(float speed) { speed_ = speed; }

private:
    engine::Weak<NBRole> target_;
    int tag_ = -1;
    float speed_ = 1;
};

// An action with a duration. Each step calls update() with its progress, 0 to 1.
class NBActionInterval : public NBAction {
public:
    bool initWithDuration(float seconds);

    bool isDone() override { return elapsed_ >= duration_; }
    void step(float seconds) override;
    Type getType() const override { return Type::Interval; }

    void setParent(NBActionInterval* parent) { parent_ = parent; }
    // A looping animation never ends by itself.
    virtual bool isLooping() const { return false; }
    // Tells the frame-synced actions of a tree that the animation which they follow is over.
    virtual void onAnimationEnded() {}

protected:
    // Lets the containers and the role's queue go on at once, without waiting for the next frame.
    void doStepZero();

private:
    float elapsed_ = 0;
    float duration_ = 0;
    engine::Weak<NBActionInterval> parent_;
};

class NBActionDelayTime : public NBActionInterval {
public:
    Type getType() const override { return Type::DelayTime; }
};

// Calls back once, when its turn has come.
class NBActionCallFunc : public NBActionInterval {
public:
    bool initWithTarget(const engine::Callback<>& callback);

    bool isDone() override;
    void step(float seconds) override {}
    Type getType() const override { return Type::CallFunc; }

private:
    engine::Callback<> callback_;
};

class NBActionFadeIn : public NBActionInterval {
public:
    void update(float progress) override;
    Type getType() const override { return Type::FadeIn; }
};

class NBActionFadeOut : public NBActionInterval {
public:
    void update(float progress) override;
    Type getType() const override { return Type::FadeOut; }
};
