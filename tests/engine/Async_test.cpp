/*
 * Checks background work: a job runs on another thread, and its result goes to a callback on the
 * engine's thread. Callbacks come only when the engine's thread asks for them, here through
 * finishAsyncWork or deliverAsyncResults, so they may change plain local variables without a lock.
 */
#include "engine/Async.h"

#include "engine/Object.h"
#include "engine/Ref.h"

#include <gtest/gtest.h>

#include <atomic>
#include <memory>
#include <thread>

namespace {

TEST(Async, ResultsArriveOnTheEnginesThreadInALaterFrame) {
    const auto engineThread = std::this_thread::get_id();
    constexpr int kJobs = 100;
    int finished = 0;
    int sum = 0;
    for (int i = 0; i < kJobs; ++i) {
        engine::runAsync(
            [i, engineThread] {
                EXPECT_NE(std::this_thread::get_id(), engineThread);
                return std::make_unique<int>(i);
            },
            [&](std::unique_ptr<int> result) {
                EXPECT_EQ(std::this_thread::get_id(), engineThread);
                ++finished;
                sum += *result;
            });
    }
    // Even jobs that are done by now must not have reported yet.
    EXPECT_EQ(finished, 0);
    engine::finishAsyncWork();
    EXPECT_EQ(finished, kJobs);
    EXPECT_EQ(sum, kJobs * (kJobs - 1) / 2);
}

TEST(Async, WorkMayFollowWork) {
    bool second = false;
    // The second job is only queued by the first one's callback, so finishAsyncWork has to go on
    // until nothing new turns up.
    engine::runAsync([] {}, [&] { engine::runAsync([] {}, [&] { second = true; }); });
    engine::finishAsyncWork();
    EXPECT_TRUE(second);
}

TEST(Async, DroppedWorkReportsNothingAndLetsGo) {
    std::atomic<bool> begun = false;
    const engine::Ref<engine::Object> held = engine::make<engine::Object>();
    const unsigned before = held->retainCount();
    bool reported = false;
    // The callback holds a reference of its own to the object, and the count shows below whether
    // dropping the work released it.
    engine::runAsync([&] { begun = true; }, [&, held] { reported = true; });
    while (!begun) std::this_thread::yield();
    engine::dropAsyncWork();
    engine::deliverAsyncResults();
    EXPECT_FALSE(reported);
    EXPECT_EQ(held->retainCount(), before);
}

}  // namespace
