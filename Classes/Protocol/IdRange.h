#pragma once

#include <cstdint>

// The ids from the first to the last, both included.
struct IdRange {
    std::int64_t first = 0;
    std::int64_t last = 0;

    constexpr bool contains(std::int64_t id) const { return id >= first && id <= last; }
};
