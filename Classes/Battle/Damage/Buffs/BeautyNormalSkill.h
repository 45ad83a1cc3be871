#pragma once

#include <cstdint>

struct __stuMagictype__;

// A companion's skill that is cast at the interval of its cool-down, the first time after half of it.
class BeautyNormalSkill {
public:
    // The skill is a row of the battle tables, which outlast it.
    BeautyNormalSkill(std::uint32_t ownerId, const __stuMagictype__& skill)
        : skill_(&skill), ownerId_(ownerId) {}

    // Counts the seconds, and returns whether it cast. A skill that can't be cast stays due.
    bool tryRunSkill(float seconds);

private:
    const __stuMagictype__* skill_;
    std::uint32_t ownerId_;
    std::uint32_t elapsed_ = 0;  // milliseconds
    bool first_ = true;
};
