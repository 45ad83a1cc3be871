#pragma once

#include <benchmark/benchmark.h>

#include <chrono>
#include <vector>

namespace bench {

using Seconds = std::chrono::duration<double>;

// Ends the benchmark with an error, and the whole run too, when the work took more than limit times its
// floor.
void judge(benchmark::State& state, std::vector<Seconds> work, std::vector<Seconds> floor, double limit);

// The same verdict for the draw calls of a frame.
void judgeDrawCalls(benchmark::State& state, int calls, int limit);

double megabytesInUse();
// The same verdict for the memory that stays in use.
void judgeMegabytes(benchmark::State& state, double megabytes, double limit);

// Times the work and its floor by turns, since absolute times mean little on a shared machine.
// BENCHMARK(…)->UseManualTime() shows the work's time; "floors" is how many times the floor's it is.
void compare(benchmark::State& state, auto work, auto floor, double limit) {
    using Clock = std::chrono::steady_clock;
    std::vector<Seconds> workTimes;
    std::vector<Seconds> floorTimes;
    const auto takeTurn = [&] {
        const auto start = Clock::now();
        floor();
        const auto middle = Clock::now();
        work();
        const auto end = Clock::now();
        floorTimes.emplace_back(middle - start);
        workTimes.emplace_back(end - middle);
    };
    for ([[maybe_unused]] auto _ : state) {
        takeTurn();
        state.SetIterationTime(workTimes.back().count());
    }
    // A few turns say little, and every run must end with a verdict.
    constexpr std::size_t kMinTurns = 20;
    while (workTimes.size() < kMinTurns) takeTurn();
    judge(state, std::move(workTimes), std::move(floorTimes), limit);
}

}  // namespace bench
