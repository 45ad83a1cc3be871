/*
 * Measures whether showing a chat line gets slower, or keeps more memory, as the history grows.
 * One scene and one running line number serve the whole benchmark: hearLines moves the number on,
 * and the timed stretches are compared by their medians.
 */
#include "Chat/ChatController.h"
#include "Chat/ChatProcessor.h"
#include "Compare.h"
#include "VLBaseScene.h"
#include "support/Stage.h"

#include <malloc.h>

namespace {

using namespace VLEngine;

constexpr int kSamples = 50;

// Shows further lines in the open window, one a frame, and returns the time that each took.
std::vector<bench::Seconds> hearLines(test::Stage& stage, int& number, int last) {
    std::vector<bench::Seconds> times;
    // The number belongs to the caller, so each call goes on where the last one stopped, and last
    // itself isn't shown.
    for (; number < last; ++number) {
        const auto start = std::chrono::steady_clock::now();
        ChatProcessor::getSingleton()->showProcessorMessage(
            {.idSender = 111010,
             .usType = TALK_WORLD,
             .szSender = VLString("Player") + number % 20,
             .szContent = VLString("渡口见 b5 line ") + number});
        // The time is taken before the wait, so the frame that follows isn't part of it.
        times.emplace_back(std::chrono::steady_clock::now() - start);
        stage.wait(test::Stage::kFrameSeconds);
    }
    return times;
}

// The lines around the 5,000th against those around the 100th.
void lateChatLines(benchmark::State& state) {
    test::Stage stage;
    stage.show(VLBaseScene::scene());
    ChatProcessor::pushChatController();
    stage.wait(1);

    for ([[maybe_unused]] auto _ : state) {
        int number = 0;
        hearLines(stage, number, 100 - kSamples / 2);
        const auto early = hearLines(stage, number, 100 + kSamples / 2);
        const std::size_t earlyBytes = mallinfo2().uordblks;
        hearLines(stage, number, 5000 - kSamples / 2);
        const auto late = hearLines(stage, number, 5000 + kSamples / 2);
        // Both counts are unsigned, so they become doubles first: a heap that shrank gives a
        // negative growth, not a huge one.
        const double growth = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(earlyBytes);
        state.counters["grownBytes"] = growth;
        state.SetIterationTime(late.back().count());
        bench::judge(state, late, early, 1.5);
        if (!ChatController::open()) state.SkipWithError("the chat window is not open");
        if (growth > 256 * 1024) state.SkipWithError("memory has grown");
    }
}
BENCHMARK(lateChatLines)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
