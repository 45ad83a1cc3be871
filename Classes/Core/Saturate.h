#pragma once

#include <cmath>
#include <concepts>
#include <limits>
#include <utility>

// Converts a number to an integer type, rounding toward zero. What doesn't fit becomes the type's min or max,
// and not-a-number becomes 0. For numbers that come from tables, servers or a division.
template <std::integral To, std::floating_point From>
To saturate(From value) {
    using Limits = std::numeric_limits<To>;
    if (std::isnan(value)) return 0;
    if (value <= static_cast<From>(Limits::min())) return Limits::min();
    if (value >= static_cast<From>(Limits::max())) return Limits::max();
    return static_cast<To>(value);
}

template <std::integral To, std::integral From>
constexpr To saturate(From value) {
    using Limits = std::numeric_limits<To>;
    if (std::cmp_less(value, Limits::min())) return Limits::min();
    if (std::cmp_greater(value, Limits::max())) return Limits::max();
    return static_cast<To>(value);
}
