/*
 * Builds the actions that the rest of the program composes: the functions at the end wrap a few
 * private classes. Changes of a node are made by Change, which measures the node at the start and
 * then works from progress alone. Sequence, Spawn, RepeatForever and Ease hold other actions and
 * do the runner's work for them: they start them, move them in time and stop them. The parts are
 * therefore not handed to the runner themselves.
 */
#include "engine/Actions.h"

#include "engine/Node.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>

namespace engine {

namespace {

// std::lerp gives exactly the second value at 1.
Point between(Point from, Point to, float progress) {
    return {std::lerp(from.x, to.x, progress), std::lerp(from.y, to.y, progress)};
}

// Changes a node from where it stands when the action starts.
class Change : public IntervalAction {
public:
    using Step = std::function<void(Node&, float progress)>;
    using Plan = std::function<Step(const Node&)>;

    bool init(float seconds, Plan plan) {
        plan_ = std::move(plan);
        return initWithDuration(seconds);
    }

    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        // The plan runs at the start and not at creation. A moveBy in a sequence thus measures
        // from where the step before left the node, and a repeated one measures anew in each
        // round.
        step_ = plan_(*target);
    }

    void update(float progress) override { step_(*target(), progress); }

private:
    Plan plan_;
    Step step_;
};

// init sets no duration, so it stays 0 and the first advance calls update once, with 1. The data
// pointer is merely passed on and must be valid until then.
class Call : public InstantAction {
public:
    bool init(const Callback<Node*, void*>& function, void* data) {
        function_ = function;
        data_ = data;
        return true;
    }

    void update(float progress) override { function_(target(), data_); }

private:
    Callback<Node*, void*> function_;
    void* data_ = nullptr;
};

// An action made of others. What they call may stop it, or start it anew, in the middle of an update.
class Group : public IntervalAction {
public:
    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        ++run_;
    }

    void stop() override {
        ++run_;
        IntervalAction::stop();
    }

protected:
    // Moves a part. False when the group was stopped by it.
    bool advance(IntervalAction& part, float elapsed) {
        const unsigned run = run_;
        part.advanceTo(elapsed);
        return run == run_;
    }

private:
    // Rises at a start and at a stop. A callback that stops the group and starts it again raises
    // it by two, where a flag would look unchanged. After a difference, update must return at
    // once, since its place in the group is out of date.
    unsigned run_ = 0;
};

class Sequence : public Group {
public:
    bool init(const std::vector<IntervalAction*>& steps) {
        // One null step refuses the whole sequence. An empty list is accepted and is done from the
        // start.
        if (std::ranges::count(steps, nullptr) > 0) return false;
        steps_.assign(steps.begin(), steps.end());
        return initWithDuration(
            std::accumulate(steps.begin(), steps.end(), 0.0F,
                            [](float sum, const IntervalAction* step) { return sum + step->duration(); }));
    }

    void startWithTarget(Node* target) override {
        Group::startWithTarget(target);
        current_ = 0;
        currentStart_ = 0;
        startCurrent();
    }

    void update(float progress) override {
        // One long frame may finish several steps, and the time left over goes to the next. With
        // steps of 0.3, 0 and 0.5 seconds and 0.4 elapsed, the first ends, the second happens, and
        // the third stands at 0.1.
        while (!isDone()) {
            IntervalAction& step = *steps_[current_];
            // Rounding must not put a step before its own start, nor leave the last one unfinished.
            float inStep = std::max(elapsed() - currentStart_, 0.0F);
            if (progress == 1) inStep = std::max(inStep, step.duration());
            if (!advance(step, inStep) || !step.isDone()) return;
            currentStart_ += step.duration();
            step.stop();
            ++current_;
            startCurrent();
        }
    }

    void stop() override {
        // Only the current step can be running: those before it were stopped in update, and those
        // after it haven't started.
        if (!isDone()) steps_[current_]->stop();
        Group::stop();
    }

    // By its steps, since their sum may be rounded to a little more or less.
    bool isDone() const override { return current_ == steps_.size(); }

private:
    void startCurrent() {
        // A step starts when the one before has ended, so it sees the node in that state. The test
        // guards the end of the list and an empty one.
        if (!isDone()) steps_[current_]->startWithTarget(target());
    }

    std::vector<Ref<IntervalAction>> steps_;
    std::size_t current_ = 0;
    float currentStart_ = 0;
};

class Spawn : public Group {
public:
    bool init(const std::vector<IntervalAction*>& actions) {
        if (std::ranges::count(actions, nullptr) > 0) return false;
        actions_.assign(actions.begin(), actions.end());
        float longest = 0;
        // The group lasts as long as its longest part. With parts of 0.2 and 0.5 seconds it takes
        // 0.5, and the first is stopped at 0.2.
        for (const IntervalAction* action : actions) longest = std::max(longest, action->duration());
        return initWithDuration(longest);
    }

    void startWithTarget(Node* target) override {
        Group::startWithTarget(target);
        for (const auto& action : actions_) action->startWithTarget(target);
    }

    void update(float progress) override {
        for (const auto& action : actions_) {
            // A part stays done after its stop, since stop clears the target but not the time. So
            // it isn't moved or stopped twice.
            if (action->isDone()) continue;
            if (!advance(*action, elapsed())) return;
            if (action->isDone()) action->stop();
        }
    }

    void stop() override {
        for (const auto& action : actions_)
            if (!action->isDone()) action->stop();
        Group::stop();
    }

private:
    std::vector<Ref<IntervalAction>> actions_;
};

class RepeatForever : public Action {
public:
    bool init(IntervalAction* action) {
        action_ = action;
        return action;
    }

    void startWithTarget(Node* target) override {
        Action::startWithTarget(target);
        action_->startWithTarget(target);
    }

    void step(float seconds) override {
        action_->step(seconds);
        // The time beyond the end is carried into the next round, so the rhythm doesn't drift.
        // With a duration of 0.5 and 1.3 elapsed, two new starts follow, at 0.8 and then at 0.3.
        // The target is tested because a callback may have stopped this action meanwhile.
        while (target() && action_->isDone()) {
            const float rest = action_->elapsed() - action_->duration();
            action_->stop();
            action_->startWithTarget(target());
            // What takes no time happens once a frame.
            if (action_->duration() == 0) return;
            action_->advanceTo(rest);
        }
    }

    void stop() override {
        action_->stop();
        Action::stop();
    }

    bool isDone() const override { return false; }

private:
    Ref<IntervalAction> action_;
};

// Runs an action on another timing.
class Ease : public IntervalAction {
public:
    using Curve = float (*)(float progress);

    bool init(IntervalAction* action, Curve curve) {
        action_ = action;
        curve_ = curve;
        return action && initWithDuration(action->duration());
    }

    void startWithTarget(Node* target) override {
        IntervalAction::startWithTarget(target);
        action_->startWithTarget(target);
    }

    void update(float progress) override {
        // The end is set exactly, since a curve need not reach 1: exponentialOut gives about 0.999
        // there, which would leave the inner action unfinished.
        action_->advanceTo(progress == 1 ? duration() : duration() * curve_(progress));
    }

    void stop() override {
        action_->stop();
        IntervalAction::stop();
    }

private:
    Ref<IntervalAction> action_;
    Curve curve_ = nullptr;
};

class AlwaysFinish : public Ease {
public:
    void stop() override {
        // Taken off early, the action first jumps to its end state. This must come before
        // Ease::stop, which clears the target that the update needs. Without a target there is
        // nothing left to finish.
        if (target() && !isDone()) advanceTo(duration());
        Ease::stop();
    }
};

IntervalAction* changePosition(float seconds, const std::function<Point(Point from)>& target) {
    return make<Change>(seconds, [target](const Node& start) {
        const Point from = start.getPosition();
        return [from, to = target(from)](Node& node, float progress) {
            // Sets a position worked out from the start, not a difference. Two moves that run on
            // one node at the same time don't add up; the one stepped last wins.
            node.setPosition(between(from, to, progress));
        };
    });
}

IntervalAction* changeScale(float seconds, const std::function<Point(Point from)>& target) {
    return make<Change>(seconds, [target](const Node& start) {
        // The point serves here as a pair of factors, so that between can be used for both.
        const Point from{start.getScaleX(), start.getScaleY()};
        return [from, to = target(from)](Node& node, float progress) {
            const Point scale = between(from, to, progress);
            node.setScale(scale.x, scale.y);
        };
    });
}

IntervalAction* setVisible(bool visible) {
    return make<Change>(
        0, [visible](const Node&) { return [visible](Node& node, float) { node.setIsVisible(visible); }; });
}

// Four hops, each lower than the one before, as a ball falls.
float bounceOut(float progress) {
    // One piece of the curve, a parabola: it holds up to progress end and has its lowest value,
    // bottom, at middle. For progress 0.5 the second hop applies: 0.5 lies 0.04545 before its
    // middle, which gives 0.015625 above 0.75, so 0.765625.
    struct Hop {
        float end;
        float middle;
        float bottom;
    };
    constexpr Hop kHops[] = {{1 / 2.75F, 0, 0},
                             {2 / 2.75F, 1.5F / 2.75F, 0.75F},
                             {2.5F / 2.75F, 2.25F / 2.75F, 0.9375F},
                             {1, 2.625F / 2.75F, 0.984375F}};
    // Chosen so that the first hop climbs from 0 to exactly 1 at progress 1 / 2.75.
    constexpr float kGravity = 2.75F * 2.75F;
    // The result is used without a test, so progress must not exceed 1, the end of the last hop.
    const Hop& hop =
        *std::ranges::find_if(kHops, [&](const Hop& candidate) { return progress <= candidate.end; });
    const float fromMiddle = progress - hop.middle;
    return kGravity * fromMiddle * fromMiddle + hop.bottom;
}

float exponentialOut(float progress) {
    // Fast at first: 0.1 gives 0.5 already, and 0.5 gives about 0.97.
    return 1 - std::exp2(-10 * progress);
}

}  // namespace

IntervalAction* moveTo(float seconds, Point position) {
    return changePosition(seconds, [position](Point) { return position; });
}

IntervalAction* moveBy(float seconds, Point offset) {
    return changePosition(seconds, [offset](Point from) { return from + offset; });
}

IntervalAction* jumpBy(float seconds, Point offset, float height, int jumps) {
    return make<Change>(seconds, [=](const Node& start) {
        return [=, from = start.getPosition()](Node& node, float progress) {
            const float inJump = std::fmod(progress * static_cast<float>(jumps), 1.0F);
            // A parabola that is 0 at both ends of a jump and reaches height in its middle. With
            // two jumps, progress 0.25 is the top of the first. At progress 1 the remainder is 0,
            // so the node lands exactly on the offset.
            const float above = height * 4 * inJump * (1 - inJump);
            node.setPosition(between(from, from + offset, progress) + Point{0, above});
        };
    });
}

IntervalAction* rotateTo(float seconds, float degrees) {
    return make<Change>(seconds, [degrees](const Node& start) {
        // The remainder lies between -180 and 180, which is the shorter way round. From 350 to 10
        // degrees the difference of -340 becomes 20, so the turn runs from -10 to 10 and ends on
        // the exact angle asked for.
        const float way = std::remainder(degrees - start.getRotation(), 360.0F);
        return [from = degrees - way, degrees](Node& node, float progress) {
            node.setRotation(std::lerp(from, degrees, progress));
        };
    });
}

IntervalAction* rotateBy(float seconds, float degrees) {
    return make<Change>(seconds, [degrees](const Node& start) {
        return [degrees, from = start.getRotation()](Node& node, float progress) {
            // Not reduced to the shorter way, so 720 degrees are two full turns.
            node.setRotation(std::lerp(from, from + degrees, progress));
        };
    });
}

IntervalAction* scaleTo(float seconds, float factorX, float factorY) {
    return changeScale(seconds, [=](Point) { return Point{factorX, factorY}; });
}

IntervalAction* scaleBy(float seconds, float factorX, float factorY) {
    // Multiplies the scale found at the start: a node at 0.5 with a factor of 2 ends at 1.
    return changeScale(seconds, [=](Point from) { return Point{from.x * factorX, from.y * factorY}; });
}

IntervalAction* bezierBy(float seconds, const BezierCurve& curve) {
    return make<Change>(seconds, [curve](const Node& start) {
        return [curve, from = start.getPosition()](Node& node, float progress) {
            const float left = 1 - progress;
            // The control points and the end are offsets from the start, whose own term is
            // therefore zero and left out. Halfway, the weights are 0.375, 0.375 and 0.125.
            node.setPosition(from + curve.control1 * (3 * progress * left * left) +
                             curve.control2 * (3 * progress * progress * left) +
                             curve.end * (progress * progress * progress));
        };
    });
}

IntervalAction* delay(float seconds) {
    // Does nothing to the node; its duration alone holds up the steps that follow in a sequence.
    return make<Change>(seconds, [](const Node&) { return [](Node&, float) {}; });
}

IntervalAction* place(Point position) {
    return moveTo(0, position);
}

IntervalAction* show() {
    return setVisible(true);
}

IntervalAction* hide() {
    return setVisible(false);
}

IntervalAction* callFunc(const Callback<Node*, void*>& function, void* data) {
    return make<Call>(function, data);
}

IntervalAction* sequence(const std::vector<IntervalAction*>& steps) {
    return make<Sequence>(steps);
}

IntervalAction* spawn(const std::vector<IntervalAction*>& actions) {
    return make<Spawn>(actions);
}

// Zero or negative times give an empty sequence. Three times an action of 0.4 seconds takes 1.2.
IntervalAction* repeat(IntervalAction* action, int times) {
    // A sequence starts each of its steps anew, so one action can be all of them.
    return sequence(std::vector<IntervalAction*>(static_cast<std::size_t>(std::max(times, 0)), action));
}

// Returns a plain Action, since it has no duration; so the types keep it out of sequences, spawns
// and easings.
Action* repeatForever(IntervalAction* action) {
    return make<RepeatForever>(action);
}

// The curve runs backwards between the hops. A Change follows that, but a sequence doesn't return
// to a step that has ended.
IntervalAction* easeBounceOut(IntervalAction* action) {
    return make<Ease>(action, bounceOut);
}

IntervalAction* easeExponentialOut(IntervalAction* action) {
    return make<Ease>(action, exponentialOut);
}

IntervalAction* alwaysFinish(IntervalAction* action) {
    // The straight curve leaves the timing as it is; only the behaviour at an early stop differs.
    return make<AlwaysFinish>(action, [](float progress) { return progress; });
}

}  // namespace engine
