#pragma once

#include "Battle/Actions/NBAction.h"

// Actions that move a fighter along a curve. Points are map points, so up is a negative y.
//
// All but NBActionBezierBy and NBActionBezierTo add each step to wherever the role is now, so that they
// combine with each other and with the role's own position rules.
class NBActionMotion : public NBActionInterval {
public:
    void startWithTarget(NBRole* role) override;
    bool isDone() override;
    void update(float progress) override;
    void onAnimationEnded() override { hasAnimationEnded_ = getTarget() != nullptr; }

protected:
    // A frame-synced motion has no duration: it follows the role's animation and ends with it.
    bool initFrameSynced();
    engine::Point start() const { return start_; }
    // Where the curve is at this progress, relative to its start.
    virtual engine::Point offsetAt(float progress) const = 0;
    virtual void moveRole(NBRole& role, float progress);

private:
    engine::Point start_;
    engine::Point previousOffset_;
    bool isFrameSynced_ = false;
    bool hasAnimationEnded_ = false;
};

class NBActionMoveTo : public NBActionMotion {
public:
    bool initWithDuration(float seconds, engine::Point point);
    // Makes it frame-synced.
    bool initWithDefault(engine::Point point);
    // Aims a running move anew, from where the role is now.
    void reset(float seconds, engine::Point point);
    Type getType() const override { return Type::MoveTo; }

protected:
    engine::Point offsetAt(float progress) const override { return (point_ - start()) * progress; }

    engine::Point point_;
};

// Its point is a distance.
class NBActionMoveBy : public NBActionMoveTo {
public:
    Type getType() const override { return Type::MoveBy; }

protected:
    engine::Point offsetAt(float progress) const override { return point_ * progress; }
};

class NBActionJumpBy : public NBActionMotion {
public:
    // The delta's y counts upward.
    bool initWithDuration(float seconds, engine::Point delta, float height, unsigned jumps);
    Type getType() const override { return Type::JumpBy; }

protected:
    engine::Point offsetAt(float progress) const override;
    // The height of one jump at this share of it.
    float parabola(float share) const { return 4 * height_ * share * (1 - share); }

    engine::Point delta_;
    float height_ = 0;
    unsigned jumps_ = 0;
};

// Its delta is a point of the map.
class NBActionJumpTo : public NBActionJumpBy {
public:
    void startWithTarget(NBRole* role) override;
    Type getType() const override { return Type::JumpTo; }
};

// The first half of a jump on the spot.
class NBActionJumpUp : public NBActionJumpBy {
public:
    bool initWithDuration(float seconds, float height);
    Type getType() const override { return Type::JumpUp; }

protected:
    engine::Point offsetAt(float progress) const override { return {0, -parabola(progress / 2)}; }
};

// The second half, which ends its height below its start.
class NBActionJumpDown : public NBActionJumpUp {
public:
    Type getType() const override { return Type::JumpDown; }

protected:
    engine::Point offsetAt(float progress) const override {
        return {0, height_ - parabola((progress + 1) / 2)};
    }
};

struct _vlBezierConfig {
    engine::Point endPosition;
    engine::Point controlPoint1;
    engine::Point controlPoint2;
};

// Places the role on a cubic curve whose points are relative to its start.
class NBActionBezierBy : public NBActionMotion {
public:
    bool initWithDuration(float seconds, const _vlBezierConfig& config);
    // Makes it frame-synced.
    bool initWithDefault(const _vlBezierConfig& config);
    Type getType() const override { return Type::BezierBy; }

protected:
    engine::Point offsetAt(float progress) const override;
    void moveRole(NBRole& role, float progress) override;

    _vlBezierConfig config_;
};

// Its points are points of the map.
class NBActionBezierTo : public NBActionBezierBy {
public:
    void startWithTarget(NBRole* role) override;
    Type getType() const override { return Type::BezierTo; }
};

// Also turns the role by a quarter of a circle.
class NBActionBezierByAndRotate : public NBActionBezierBy {
public:
    Type getType() const override { return Type::BezierByAndRotate; }

protected:
    void moveRole(NBRole& role, float progress) override;
};
