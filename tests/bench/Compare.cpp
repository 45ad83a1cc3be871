#include "Compare.h"

#include <algorithm>

namespace bench {

namespace {

bool withinLimits = true;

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
    if (floors <= limit) return;
    withinLimits = false;
    state.SetLabel("TOO SLOW");
}

void judgeDrawCalls(benchmark::State& state, int calls, int limit) {
    state.counters["calls"] = calls;
    state.counters["calls_limit"] = limit;
    if (calls <= limit) return;
    withinLimits = false;
    state.SetLabel("TOO MANY DRAW CALLS");
}

}  // namespace bench

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
    benchmark::RunSpecifiedBenchmarks();
    return bench::withinLimits ? 0 : 1;
}
