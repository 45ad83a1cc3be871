/*
 * Checks who is served when a touch is dispatched, and in what order. Takers register either as
 * standard delegates, which get the whole set of touches, or as targeted ones, which are asked
 * whether they claim a touch and then follow it. Each call is written into one shared list, which
 * dispatch() returns and empties, so an expectation names exactly the calls of one event.
 */
#include "engine/TouchDispatcher.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <vector>

namespace {

using engine::make;
using engine::Ref;
using engine::Touch;
using engine::TouchPhase;
using engine::TouchSet;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> served;

class Taker : public engine::Object, public engine::TouchDelegate {
public:
    bool init(const char* name, std::function<void(TouchSet&)> onTouches = {}) {
        name_ = name;
        onTouches_ = std::move(onTouches);
        return true;
    }

    bool touchBegan(Touch*) override {
        note("claims");
        return claims;
    }
    void touchMoved(Touch*) override { note("moved"); }
    void touchEnded(Touch*) override { note("ended"); }
    void touchesBegan(TouchSet& touches) override { take(touches); }
    void touchesEnded(TouchSet& touches) override { take(touches); }

    bool claims = true;

private:
    void take(TouchSet& touches) {
        // Noted before the hook runs, so the count is that of the set on arrival, even if the hook
        // clears it.
        note(touches.isEmpty() ? "gets none" : "gets " + std::to_string(touches.count()));
        if (onTouches_) onTouches_(touches);
    }
    void note(const std::string& what) { served.push_back(name_ + " " + what); }

    std::string name_;
    std::function<void(TouchSet&)> onTouches_;
};

class TouchDispatcherTest : public testing::Test {
protected:
    TouchDispatcherTest() {
        // The list is global, so it has to be emptied for each test.
        served.clear();
        finger.add(make<Touch>());
    }
    std::vector<std::string> dispatch(TouchPhase phase) {
        dispatcher.dispatch(phase, finger);
        return std::exchange(served, {});
    }

    engine::TouchDispatcher dispatcher;
    TouchSet finger;
};

TEST_F(TouchDispatcherTest, ServesByPriorityAndThenTheLatestFirst) {
    Taker* refreshed = make<Taker>("refreshed");
    Taker* targeted = make<Taker>("targeted");
    // It is asked but declines, so the touch goes on to the standard delegates.
    targeted->claims = false;
    dispatcher.addStandard(refreshed, 0);
    dispatcher.addStandard(make<Taker>("early"), 0);
    dispatcher.addStandard(make<Taker>("late"), 0);
    dispatcher.addStandard(make<Taker>("urgent"), -128);
    dispatcher.addTargeted(targeted, 5, false);
    // Refreshing puts it ahead of late and early, though it was added before them; the 99 does not
    // push it to the end.
    dispatcher.refresh(refreshed, 99);
    dispatcher.refresh(targeted, 99);
    // The targeted delegate comes first in spite of its higher number. The standard ones follow by
    // rising priority, -128 before 0, and among equals the latest comes first.
    EXPECT_THAT(dispatch(TouchPhase::Began), ElementsAre("targeted claims", "urgent gets 1",
                                                         "refreshed gets 1", "late gets 1", "early gets 1"));
}

TEST_F(TouchDispatcherTest, EmptiedSetIsStillPassedOn) {
    dispatcher.addStandard(make<Taker>("behind"), 0);
    // Added last, so it is served first and empties the set before the other sees it.
    dispatcher.addStandard(make<Taker>("button", [](TouchSet& touches) { touches.clear(); }), 0);
    EXPECT_THAT(dispatch(TouchPhase::Ended), ElementsAre("button gets 1", "behind gets none"));
    // Clearing affected what the delegates were handed, not the caller's own set.
    EXPECT_EQ(finger.count(), 1);
}

TEST_F(TouchDispatcherTest, SwallowedTouchStaysWithItsDelegate) {
    Ref<Taker> indicator = make<Taker>("indicator");
    dispatcher.addStandard(make<Taker>("button"), 0);

    // The press that made the indicator appear ends where it began.
    dispatch(TouchPhase::Began);
    dispatcher.addTargeted(indicator, -100, true);
    // The indicator has not claimed this touch, so although it swallows touches and comes first,
    // the end goes to the button.
    EXPECT_THAT(dispatch(TouchPhase::Ended), ElementsAre("button gets 1"));

    EXPECT_THAT(dispatch(TouchPhase::Began), ElementsAre("indicator claims"));
    // Adding it again in the middle of a touch must not lose the claim: the move and the end still
    // reach it.
    dispatcher.addTargeted(indicator, -100, true);
    EXPECT_THAT(dispatch(TouchPhase::Moved), ElementsAre("indicator moved"));
    EXPECT_THAT(dispatch(TouchPhase::Ended), ElementsAre("indicator ended"));
    // The claim ended with the touch, so a further end without a new beginning goes to the button
    // again.
    EXPECT_THAT(dispatch(TouchPhase::Ended), ElementsAre("button gets 1"));
}

TEST_F(TouchDispatcherTest, DelegatesMayChangeDuringAnEvent) {
    Ref<Taker> removed = make<Taker>("removed");
    Ref<Taker> ended = make<Taker>("ended");
    // Declared apart from its value, because the hook captures it by reference and uses it later.
    Ref<Taker> again;
    again = make<Taker>("again", [&](TouchSet&) {
        dispatcher.remove(removed);
        ended = nullptr;
        dispatcher.remove(again);
        dispatcher.addStandard(again, 50);
        dispatcher.addStandard(make<Taker>("new"), 50);
    });
    dispatcher.addStandard(removed, 1);
    dispatcher.addStandard(ended, 2);
    dispatcher.addStandard(again, 0);
    // Leaves the references above as the owners, so that clearing ended in the hook really gives
    // it up.
    engine::drainAutoreleasePool();
    // Whoever ends during an event lives until it is over.
    EXPECT_THAT(dispatch(TouchPhase::Began), ElementsAre("again gets 1", "ended gets 1"));
    again = nullptr;
    // The dispatcher doesn't keep its delegates alive: with the last references gone, nobody is
    // left to serve.
    engine::drainAutoreleasePool();
    EXPECT_THAT(dispatch(TouchPhase::Began), IsEmpty());
}

TEST_F(TouchDispatcherTest, SwitchStopsAll) {
    Taker* taker = make<Taker>("taker");
    dispatcher.addStandard(taker, 0);
    // Switching off keeps the registrations, so the taker is served again afterwards without being
    // added anew.
    dispatcher.setTouchesOn(false);
    EXPECT_THAT(dispatch(TouchPhase::Began), IsEmpty());
    dispatcher.setTouchesOn(true);
    EXPECT_THAT(dispatch(TouchPhase::Began), ElementsAre("taker gets 1"));
}

}  // namespace
