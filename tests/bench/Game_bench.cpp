#include "Compare.h"

#include "support/CrowdedTown.h"
#include "support/Fighting.h"
#include "support/Journey.h"

#include <ctime>
#include <numeric>

namespace {

constexpr bench::Seconds kFrame{1.0 / 60};
constexpr double kMaxShareOfAFrame = 0.02;
constexpr int kMaxDrawCalls = 10;

bench::Seconds timeOfThisThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

// The whole game against the sample server. Frames are put together but fill no pixels, so their time is the
// game's own, plus the little that the server takes.
class Game : public test::Journey {
public:
    // Plays until the end is reached. The floor is the length of a frame, and the limit a share of it.
    void measureFrames(benchmark::State& state, const std::function<bool()>& hasEnded) {
        std::vector<bench::Seconds> frames;
        int drawCalls = 0;
        while (!hasEnded()) {
            const bench::Seconds start = timeOfThisThread();
            runFrame();
            frames.push_back(timeOfThisThread() - start);
            drawCalls = std::max(drawCalls, player.drawCalls());
        }
        const bench::Seconds total = std::accumulate(frames.begin(), frames.end(), bench::Seconds{});
        state.SetIterationTime(total.count() / static_cast<double>(frames.size()));
        state.counters["slowest_ms"] = 1000 * std::ranges::max(frames).count();
        bench::judgeDrawCalls(state, drawCalls, kMaxDrawCalls);
        bench::judge(state, std::move(frames), {kFrame}, kMaxShareOfAFrame);
    }

private:
    void TestBody() override {}
};

void townWithFiftyPlayers(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        Game game;
        game.player.logIn();
        test::crowdTheTown(game.player);
        int framesLeft = 1200;
        game.measureFrames(state, [&] { return framesLeft-- == 0; });
    }
}
BENCHMARK(townWithFiftyPlayers)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

void battleOfThreeBlocks(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        Game game;
        test::Player& player = game.player;
        player.logIn();
        test::askForBattle(player, {"副本", "黑风寨"});
        test::waitForFight(player);
        player.tapWidget(test::kAutoFightButton);
        const auto hasEnded = [&] {
            return player.seesWidget(test::kWinBanner) || player.seesWidget(test::kLostWindow);
        };
        game.measureFrames(state, hasEnded);
    }
}
BENCHMARK(battleOfThreeBlocks)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
