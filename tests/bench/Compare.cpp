/*
 * Turns measurements into verdicts and the verdicts into the program's exit code. The judging
 * functions store their figures as counters and put a failure label on the benchmark's state; the
 * reporter later finds that label in the finished runs, and main asks it for the result.
 */
#include "Compare.h"

#include <malloc.h>
#include <algorithm>
#include <memory>

namespace bench {

namespace {

constexpr const char* kTooSlow = "TOO SLOW";
constexpr const char* kTooManyDrawCalls = "TOO MANY DRAW CALLS";
constexpr const char* kTooMuchMemory = "TOO MUCH MEMORY";

// Prints the runs as usual, and collects their verdicts. A benchmark also has short runs, with which the
// library finds the number of turns: they aren't printed and don't count.
class Verdicts : public benchmark::BenchmarkReporter {
public:
    bool areGood() const { return areGood_; }

    bool ReportContext(const Context& context) override { return printer_->ReportContext(context); }
    void ReportRuns(const std::vector<Run>& runs) override {
        // The label is compared by its text and must match in full, so a new kind of failure has
        // to be added to this list too. Once false, the result stays false for the remaining runs.
        for (const Run& run : runs)
            for (const char* failure : {kTooSlow, kTooManyDrawCalls, kTooMuchMemory})
                if (run.report_label == failure) areGood_ = false;
        printer_->ReportRuns(runs);
    }
    void Finalize() override { printer_->Finalize(); }

private:
    std::unique_ptr<BenchmarkReporter> printer_{benchmark::CreateDefaultDisplayReporter()};
    bool areGood_ = true;
};

// Takes its own copy because nth_element reorders it. The list must not be empty; for an even
// count this is the upper middle, such as index 25 of 50.
Seconds median(std::vector<Seconds> times) {
    const auto middle = times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2);
    std::nth_element(times.begin(), middle, times.end());
    return *middle;
}

}  // namespace

void judge(benchmark::State& state, std::vector<Seconds> work, std::vector<Seconds> floor, double limit) {
    const double floors = median(std::move(work)) / median(std::move(floor));
    state.counters["floors"] = floors;
    state.counters["limit"] = limit;
    // A result exactly at the limit passes: with a limit of 4, 4.0 floors gets no label.
    if (floors > limit) state.SetLabel(kTooSlow);
}

void judgeDrawCalls(benchmark::State& state, int calls, int limit) {
    state.counters["calls"] = calls;
    state.counters["calls_limit"] = limit;
    if (calls > limit) state.SetLabel(kTooManyDrawCalls);
}

double megabytesInUse() {
    // Large blocks that malloc maps separately are counted in hblkhd, not in uordblks, so the sum
    // needs both.
    const struct mallinfo2 memory = mallinfo2();
    return static_cast<double>(memory.uordblks + memory.hblkhd) / (1 << 20);
}

void judgeMegabytes(benchmark::State& state, double megabytes, double limit) {
    state.counters["megabytes"] = megabytes;
    state.counters["megabytes_limit"] = limit;
    if (megabytes > limit) state.SetLabel(kTooMuchMemory);
}

}  // namespace bench

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    // Mistyped options end with 2, which keeps them apart from the 1 of a failed verdict.
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
    bench::Verdicts verdicts;
    benchmark::RunSpecifiedBenchmarks(&verdicts);
    return verdicts.areGood() ? 0 : 1;
}
