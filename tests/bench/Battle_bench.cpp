#include "Compare.h"

#include "support/CrowdedBattle.h"

namespace {

constexpr int kRounds = 24;

// There can be only one battle at a time, so these compare rounds that were timed one after the other.
class Battle : public test::CrowdedBattle {
public:
    // A round takes a second, which is longer than a blow and its answer.
    std::vector<bench::Seconds> secondsPerFrame(void (CrowdedBattle::*frame)()) {
        constexpr int kFramesInRound = 60;
        std::vector<bench::Seconds> rounds;
        for (int round = 0; round < kRounds; ++round) {
            const std::clock_t start = std::clock();
            for (int i = 0; i < kFramesInRound; ++i) (this->*frame)();
            rounds.emplace_back(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / kFramesInRound);
        }
        return rounds;
    }

private:
    void TestBody() override {}
};

void compareWithFortyFighters(benchmark::State& state, unsigned fighters,
                              void (test::CrowdedBattle::*floorFrame)(), double limit) {
    for ([[maybe_unused]] auto _ : state) {
        Battle battle;
        battle.fill(40);
        const std::vector<bench::Seconds> floor = battle.secondsPerFrame(floorFrame);
        battle.fill(fighters);
        const std::vector<bench::Seconds> work = battle.secondsPerFrame(&Battle::fightForAFrame);
        state.SetIterationTime(work.back().count());
        bench::judge(state, work, floor, limit);
    }
}

void fortyFightersAgainstStandingStill(benchmark::State& state) {
    compareWithFortyFighters(state, 40, &Battle::standForAFrame, 4);
}
BENCHMARK(fortyFightersAgainstStandingStill)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

void fourTimesAsManyFighters(benchmark::State& state) {
    compareWithFortyFighters(state, 160, &Battle::fightForAFrame, 6);
}
BENCHMARK(fourTimesAsManyFighters)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
