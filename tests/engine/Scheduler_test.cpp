/*
 * Drives a scheduler with made-up frame times and checks when its timers call back. The fixture
 * holds one scheduler, one ticker and a callback bound to the ticker's method, and runFrames
 * stands in for the game loop, so no real time has to pass. The ticker logs the seconds it is
 * told, and its onTick hook lets a test change the timers, or drop the ticker, from inside a call.
 */
#include "engine/Scheduler.h"

#include <gmock/gmock.h>

#include <functional>
#include <numeric>
#include <vector>

namespace {

using engine::Ref;
using engine::Scheduler;
using testing::ElementsAre;
using testing::FloatNear;

constexpr float kFrame = 1.0F / 60;

class Ticker : public engine::Object {
public:
    void tick(float seconds) {
        // Logged before the hook runs, so that a hook can already count the call it is in.
        calls.push_back(seconds);
        if (onTick) onTick();
    }
    void otherTick(float) { ++otherCalls; }
    void update(float) override { ++updates; }

    std::vector<float> calls;
    int otherCalls = 0;
    int updates = 0;
    std::function<void()> onTick;
};

class SchedulerTest : public testing::Test {
protected:
    void runFrames(int count, float seconds = kFrame) {
        for (int i = 0; i < count; ++i) scheduler.tick(seconds);
    }

    Scheduler scheduler;
    Ref<Ticker> ticker = engine::make<Ticker>();
    engine::TickCallback callback{ticker.get(), &Ticker::tick};
};

TEST_F(SchedulerTest, KeepsItsRateWhateverTheFramesAre) {
    struct Case {
        float interval;
        int callsInTenSeconds;
    };
    // Intervals up to one frame, zero and negative ones included, give a call per frame: 600 in 10
    // s. Longer ones give as many calls as whole intervals fit: 10 / 0.3 = 33.3 gives 33. An
    // interval of 0.025 s is one and a half frames, so its 400 calls need the remainder carried
    // over; counting from zero after each call would give 300.
    const Case cases[] = {{0, 600},      {-1, 600},   {0.01F, 600}, {1.0F / 60, 600}, {1.0F / 30, 300},
                          {0.025F, 400}, {0.1F, 100}, {0.3F, 33},   {0.8F, 12},       {1, 10}};
    for (const Case& wanted : cases) {
        SCOPED_TRACE(wanted.interval);
        ticker->calls.clear();
        scheduler.schedule(callback, wanted.interval);
        runFrames(600);
        EXPECT_EQ(ticker->calls.size(), wanted.callsInTenSeconds);
        const float reported = std::accumulate(ticker->calls.begin(), ticker->calls.end(), 0.0F);
        // The time since the last call is not reported yet, so the sum may fall short by up to an
        // interval: 33 calls at 0.3 s cover about 9.9 s.
        EXPECT_NEAR(reported, 10, std::max(wanted.interval, kFrame));
        scheduler.unschedule(callback);
    }
}

TEST_F(SchedulerTest, LongFrameIsOneCallAndAtMostOneMoreAfterIt) {
    scheduler.schedule(callback, 0.1F);
    // Ten intervals fit into this second, yet one call reports them all. The five frames after it
    // last 0.083 s, less than an interval, so the second call is still owed to the long frame.
    scheduler.tick(1);
    runFrames(5);
    EXPECT_THAT(ticker->calls, ElementsAre(1, FloatNear(kFrame, 1e-6F)));
}

TEST_F(SchedulerTest, NewIntervalKeepsTheTimeCounted) {
    scheduler.schedule(callback, 1);
    runFrames(1, 0.75F);
    scheduler.schedule(callback, 0.8F);
    // 0.75 s counted under the old interval and 0.05 s now reach the new 0.8 s.
    runFrames(1, 0.05F);
    EXPECT_EQ(ticker->calls.size(), 1);

    runFrames(1, 0.75F);
    // Unscheduling, unlike a new interval, drops the 0.75 s counted, so the 0.05 s below are too
    // few for a call.
    scheduler.unschedule(callback);
    scheduler.schedule(callback, 0.8F);
    runFrames(1, 0.05F);
    EXPECT_EQ(ticker->calls.size(), 1);
}

TEST_F(SchedulerTest, TicksMayChangeTheTimers) {
    const engine::TickCallback other{ticker.get(), &Ticker::otherTick};
    scheduler.schedule(callback, 0);
    ticker->onTick = [&] {
        // Starts with the next tick.
        scheduler.schedule(other, 0);
        // Starts anew: the next call is due after the interval.
        scheduler.unschedule(callback);
        scheduler.schedule(callback, 3 * kFrame);
    };
    runFrames(1);
    EXPECT_EQ(ticker->otherCalls, 0);
    // Frames two and three each call the other timer, while the restarted one waits for the fourth
    // frame, three after its first call.
    runFrames(2);
    EXPECT_EQ(ticker->otherCalls, 2);
    EXPECT_EQ(ticker->calls.size(), 1);
    runFrames(1);
    EXPECT_EQ(ticker->calls.size(), 2);

    // What is due in the same tick, but later, hears of it.
    ticker->onTick = [&] { scheduler.unscheduleAll(ticker); };
    scheduler.unscheduleAll(ticker);
    // The order matters: this timer comes first in the tick, and its hook must remove the other
    // before its turn.
    scheduler.schedule(callback, 0);
    scheduler.schedule(other, 0);
    ticker->otherCalls = 0;
    runFrames(2);
    EXPECT_EQ(ticker->calls.size(), 3);
    EXPECT_EQ(ticker->otherCalls, 0);
}

TEST_F(SchedulerTest, TargetMayEndInItsOwnTick) {
    const engine::Weak<Ticker> life = ticker;
    int callsSeen = 0;
    ticker->onTick = [&] {
        ticker = nullptr;
        callsSeen = static_cast<int>(life->calls.size());
    };
    // Releases what the pool still holds, so that clearing the fixture's reference inside the tick
    // really ends the ticker.
    engine::drainAutoreleasePool();
    scheduler.schedule(callback, 0);
    runFrames(2);
    EXPECT_EQ(callsSeen, 1);
    EXPECT_FALSE(life);
}

TEST_F(SchedulerTest, UpdateCountsOnceAndPauses) {
    scheduler.scheduleUpdate(ticker);
    scheduler.scheduleUpdate(ticker);
    runFrames(1);
    EXPECT_EQ(ticker->updates, 1);
    scheduler.pauseTarget(ticker);
    // Paused frames are not made up for: after resuming, one frame adds one update.
    runFrames(5);
    scheduler.resumeTarget(ticker);
    runFrames(1);
    EXPECT_EQ(ticker->updates, 2);
    scheduler.unscheduleUpdate(ticker);
    runFrames(1);
    EXPECT_EQ(ticker->updates, 2);
}

}  // namespace
