#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <iostream>
#include <iterator>
#include <optional>
#include <random>
#include <string>

namespace test {

// Chance and length for a test that goes on for as long as one likes:
//
//     test::Endurance run(500);
//     while (run.goesOn()) player.tap(run.oneOf(places));
//
// By default it takes a fixed number of steps from a fixed seed, and so does the same on every machine. The
// environment variable GAME_SEED chooses another seed, and GAME_MINUTES has it run by the clock instead.
class Endurance {
public:
    explicit Endurance(long steps) : steps_(steps) {
        // A sanitizer ends the process without the trace, so the seed is printed beforehand too.
        std::cout << seedText() << std::endl;
        if (const char* minutes = std::getenv("GAME_MINUTES")) limit_ = Minutes(std::atof(minutes));
    }

    // Begins the next step, or returns false when the steps or the time are used up.
    bool goesOn() {
        const bool isOver = limit_ ? Clock::now() - start_ >= *limit_ : step_ >= steps_;
        if (!isOver) ++step_;
        return !isOver;
    }
    // The steps that have begun so far.
    long step() const { return step_; }

    static std::string seedText() { return "GAME_SEED=" + std::to_string(seed()); }

    // These avoid the standard distributions, whose results differ between libraries.

    std::uint32_t bits() { return static_cast<std::uint32_t>(generator_()); }
    // From 0 to count - 1. The count must not be 0.
    std::size_t below(std::size_t count) { return bits() % count; }
    bool oneIn(std::size_t count) { return below(count) == 0; }
    float between(float low, float high) {
        return low + (high - low) * static_cast<float>(bits() / (std::mt19937::max() + 1.0));
    }
    // A copy of one element of a container or array, which must not be empty.
    auto oneOf(const auto& choices) { return *std::next(std::begin(choices), below(std::size(choices))); }

private:
    using Clock = std::chrono::steady_clock;
    using Minutes = std::chrono::duration<double, std::ratio<60>>;

    static std::uint32_t seed() {
        const char* chosen = std::getenv("GAME_SEED");
        return chosen ? static_cast<std::uint32_t>(std::strtoul(chosen, nullptr, 10)) : 1;
    }

    std::mt19937 generator_{seed()};
    testing::ScopedTrace trace_{__FILE__, __LINE__, seedText()};
    long steps_;
    long step_ = 0;
    Clock::time_point start_ = Clock::now();
    std::optional<Minutes> limit_;
};

}  // namespace test
