/*
 * Runs timed actions on a node and compares where it ends up, and when its callbacks come, with
 * numbers worked out by hand. The fixture shows an Actor at (3, 4) on a test stage. Tests start
 * actions on it and let stage.wait pass the time, or step the director or the action itself where
 * the exact times matter. The onCall hook lets a test look at the node, stop actions or start new
 * ones from within a running step.
 */
#include "engine/Actions.h"

#include "engine/ActionManager.h"
#include "engine/Director.h"
#include "engine/Node.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <vector>

namespace {

using engine::IntervalAction;
using engine::Node;
using engine::Point;
using engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr float kFrame = 1.0F / 60;

class Actor : public Node {
public:
    void whenCalled() { noteCall("called"); }
    void noteCall(const char* what) {
        // The call is recorded before the hook runs, so the hook can tell from the size of the
        // list which call it is in.
        calls.push_back(what);
        if (onCall) onCall();
    }
    void noteData(Node* node, void* data) {
        EXPECT_EQ(node, this);
        noteCall(static_cast<const char*>(data));
    }

    std::vector<std::string> calls;
    std::function<void()> onCall;
};

class ActionsTest : public testing::Test {
protected:
    ActionsTest() {
        stage.show(actor);
        actor->setPosition({3, 4});
    }
    IntervalAction* call() { return engine::callFunc({actor.get(), &Actor::whenCalled}); }
    IntervalAction* call(const char* text) {
        // The selector's data is a plain void pointer, hence the cast. noteData only reads the
        // text, so a literal may be passed.
        return engine::callFunc({actor.get(), &Actor::noteData}, const_cast<char*>(text));
    }
    int running() const { return engine::director()->actions().countFor(actor); }

    test::Stage stage;
    Ref<Actor> actor = engine::make<Actor>();
};

TEST_F(ActionsTest, EndExactlyOnTarget) {
    struct Case {
        const char* what;
        std::function<IntervalAction*(float seconds)> make;
        Point position;
        float rotation = 0;
        Point scale = {1, 1};
    };
    // A float holds neither number exactly, so a path that only comes close to its end would fail
    // the exact comparisons below.
    const Point target{0.1F, 77.7F};
    const Case cases[] = {
        {"moveTo", [&](float seconds) { return engine::moveTo(seconds, target); }, target},
        {"moveBy", [&](float seconds) { return engine::moveBy(seconds, target); }, Point{3, 4} + target},
        {"jumpBy", [&](float seconds) { return engine::jumpBy(seconds, target, 50, 3); },
         Point{3, 4} + target},
        {"bezierBy",
         [&](float seconds) {
             return engine::bezierBy(seconds, {.end = target, .control1 = {9, 9}, .control2 = {1, 5}});
         },
         Point{3, 4} + target},
        {"bounce", [&](float seconds) { return engine::easeBounceOut(engine::moveTo(seconds, target)); },
         target},
        {"exponential",
         [&](float seconds) { return engine::easeExponentialOut(engine::moveTo(seconds, target)); }, target},
        {"rotateTo", [](float seconds) { return engine::rotateTo(seconds, -30); }, {3, 4}, -30},
        {"rotateBy", [](float seconds) { return engine::rotateBy(seconds, 360); }, {3, 4}, 360},
        {"scaleTo",
         [](float seconds) { return engine::scaleTo(seconds, 0.3F, 2.1F); },
         {3, 4},
         0,
         {0.3F, 2.1F}},
        {"spawn",
         [&](float seconds) {
             // The move is over after a third of the time and has to stay at its target while the
             // rotation goes on.
             return engine::spawn({engine::moveTo(seconds / 3, target), engine::rotateBy(seconds, 360)});
         },
         target, 360},
        {"sequence",
         [&](float seconds) {
             return engine::sequence(
                 {engine::moveTo(seconds, {9, 9}), engine::scaleTo(seconds / 7, 3), engine::place(target)});
         },
         target,
         0,
         {3, 3}},
        {"eased sequence",  // whose times, as floats, add up to less than their sum
         [&](float seconds) {
             return engine::easeExponentialOut(
                 engine::sequence({engine::moveTo(seconds, {9, 9}), engine::moveTo(0.9F, target)}));
         },
         target},
        {"repeat",
         [](float seconds) {
             // Each round starts where the last one ended: 3 + 3 * 2 = 9.
             return engine::repeat(engine::moveBy(seconds, {2, 0}), 3);
         },
         {9, 4}},
    };
    for (const Case& wanted : cases) {
        // No time, or less than none, has to lead to the same end as a real duration.
        for (const float seconds : {-1.0F, 0.0F, 0.1F, 0.333F}) {
            SCOPED_TRACE(testing::Message() << wanted.what << " in " << seconds << " s");
            // All cases share one actor, and the relative actions count from where it stands.
            actor->setPosition({3, 4});
            actor->setRotation(0);
            actor->setScale(1);
            actor->runAction(wanted.make(seconds));
            // This outlasts the longest case, the eased sequence with 0.333 + 0.9 s.
            stage.wait(2);
            EXPECT_EQ(running(), 0);
            EXPECT_EQ(actor->getPosition(), wanted.position);
            EXPECT_EQ(actor->getRotation(), wanted.rotation);
            EXPECT_EQ((Point{actor->getScaleX(), actor->getScaleY()}), wanted.scale);
        }
    }
}

TEST_F(ActionsTest, CallComesInTheFrameInWhichTheStepBeforeItEnds) {
    // The move has to be at its target before the call, not one frame later.
    actor->onCall = [&] { EXPECT_EQ(actor->getPosition().y, 0); };
    actor->runAction(
        engine::sequence({engine::moveTo(0.1F, {0, 0}), call("first"), engine::delay(0.1F), call()}));
    // The limit ends the loop if the call never comes.
    int frames = 0;
    while (actor->calls.empty() && ++frames < 100) stage.wait(kFrame);
    // The first frame is at time 0.
    EXPECT_EQ(frames, 7);
    stage.wait(0.1F);
    EXPECT_THAT(actor->calls, ElementsAre("first", "called"));
}

// As floats, the time since the last step may be a hair below nothing when the next one begins.
TEST_F(ActionsTest, CallComesOnceWhateverTheRounding) {
    IntervalAction* steps =
        engine::sequence({engine::delay(0.50955999F), engine::delay(2.369F), call(), engine::delay(1)});
    // The action is driven by hand to land as close as floats allow to the end of the two delays,
    // about 2.87856 s. The step to 3 then goes past that end and must not call again.
    steps->startWithTarget(actor);
    steps->advanceTo(2.8785598F);
    steps->advanceTo(3);
    EXPECT_THAT(actor->calls, ElementsAre("called"));
}

// A window moves from where it was told to, however long it took to build and draw it.
TEST_F(ActionsTest, BeginWithoutAJumpAfterALongFrame) {
    actor->runAction(engine::moveTo(0.2F, {103, 4}));
    engine::director()->step(kFrame);
    // The move covers 500 units a second. If this frame counted in full, x would be 3 + 75 = 78.
    // To stay below 23, it may count for less than 0.04 s.
    engine::director()->step(0.15F);
    EXPECT_LT(actor->getPosition().x, 23);
}

TEST_F(ActionsTest, CallMayStopAllOfANodeOrStartAnew) {
    const Ref<Actor> other = engine::make<Actor>();
    stage.show(other);
    // Both delays end in the same frame, and the actor's call has to keep the other's from coming.
    actor->onCall = [&] { other->stopAllActions(); };
    actor->runAction(engine::sequence({engine::delay(0.1F), call()}));
    other->runAction(
        engine::sequence({engine::delay(0.1F), engine::callFunc({other.get(), &Actor::whenCalled})}));
    stage.wait(1);
    EXPECT_EQ(actor->calls.size(), 1);
    EXPECT_THAT(other->calls, IsEmpty()) << "it was still due in the same frame";

    // Its own steps, too.
    actor->calls.clear();
    actor->onCall = [&] { actor->stopAllActions(); };
    // The first call takes off the sequence it belongs to, so neither the second call nor the move
    // may follow, although the move needs no time.
    actor->runAction(engine::sequence({call(), call(), engine::moveTo(0, {50, 50})}));
    stage.wait(1);
    EXPECT_EQ(actor->calls.size(), 1);
    EXPECT_EQ(actor->getPosition(), (Point{3, 4}));

    actor->calls.clear();
    const Ref<IntervalAction> twice =
        engine::sequence({engine::delay(0.1F), call(), engine::moveBy(0, {1, 0})});
    // Only the first call starts the action anew, or it would restart without end. That cuts the
    // first run off before its moveBy, and the second run completes, so x grows by 1 just once,
    // from 3 to 4.
    actor->onCall = [&] {
        if (actor->calls.size() == 1) actor->runAction(twice);
    };
    actor->runAction(twice);
    stage.wait(1);
    EXPECT_EQ(actor->calls.size(), 2);
    EXPECT_EQ(actor->getPosition(), (Point{4, 4}));
}

TEST_F(ActionsTest, LatestOfTwoMovesDecides) {
    actor->runAction(engine::moveTo(0.2F, {100, 0}));
    stage.wait(0.1F);
    actor->runAction(engine::moveTo(0.2F, {0, 100}));
    EXPECT_EQ(running(), 2);
    // The first move has 0.1 s left and the second 0.2 s, so the second is the last to set the
    // position.
    stage.wait(0.3F);
    EXPECT_EQ(actor->getPosition(), (Point{0, 100}));
}

TEST_F(ActionsTest, WaitsForTheStage) {
    // Off the stage the action is kept but gets no time, and it begins to move the node once that
    // is shown again.
    actor->removeFromParentAndCleanup(false);
    actor->runAction(engine::moveTo(0.1F, {0, 0}));
    stage.wait(1);
    EXPECT_EQ(actor->getPosition(), (Point{3, 4}));
    stage.show(actor);
    stage.wait(0.2F);
    EXPECT_EQ(actor->getPosition(), (Point{0, 0}));
}

TEST_F(ActionsTest, RepeatsForeverWithoutLosingTime) {
    Ref<engine::Action> swing = engine::repeatForever(engine::sequence({engine::delay(0.025F), call()}));
    swing->setTag(35010);
    actor->runAction(swing);
    // A round takes one and a half frames, and 10 s hold 400 rounds. If the rest of a frame were
    // lost at the end of each round, a round would take two frames and only about 300 would fit.
    stage.wait(10 + kFrame);
    EXPECT_NEAR(actor->calls.size(), 400, 1);
    EXPECT_EQ(actor->getActionByTag(35010), swing);
    actor->stopActionByTag(35010);
    EXPECT_EQ(running(), 0);

    // Rounds that take next to no time must not be caught up on: at 1e-9 s each, one frame would
    // hold over 16 million. Instead, each of the 60 frames in a second calls once.
    const Ref<IntervalAction> momentary[] = {call(), engine::sequence({engine::delay(1e-9F), call()})};
    for (const auto& action : momentary) {
        actor->stopAllActions();
        actor->calls.clear();
        actor->runAction(engine::repeatForever(action));
        stage.wait(1);
        EXPECT_EQ(actor->calls.size(), 60);
    }
}

TEST_F(ActionsTest, TakenOffEarlyIsStopped) {
    class Shake : public IntervalAction {
    public:
        void startWithTarget(Node* target) override {
            IntervalAction::startWithTarget(target);
            start_ = target->getPosition();
        }
        void update(float) override { target()->setPosition(start_ + Point{5, 5}); }
        // Puts the node back, so that its position tells whether stop reached the action, even
        // inside a sequence, a spawn or an easing.
        void stop() override {
            target()->setPosition(start_);
            IntervalAction::stop();
        }

    private:
        Point start_;
    };
    const auto shake = [] { return engine::make<Shake>(&Shake::initWithDuration, 1.0F); };
    const Ref<IntervalAction> actions[] = {shake(), engine::sequence({shake(), engine::delay(1)}),
                                           engine::spawn({shake(), engine::delay(2)}),
                                           engine::easeBounceOut(shake())};
    for (const auto& action : actions) {
        actor->runAction(action);
        // The shake lasts a second, so it is still under way in each of the four forms when it is
        // taken off.
        stage.wait(0.5F);
        EXPECT_EQ(actor->getPosition(), (Point{8, 9}));
        actor->stopAction(action);
        EXPECT_EQ(actor->getPosition(), (Point{3, 4}));
    }
}

}  // namespace
