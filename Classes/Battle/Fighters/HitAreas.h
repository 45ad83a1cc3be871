#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

// A rectangle of an animation frame, in half pixels of a frame box that is 1024 high.
struct __STU_AREA__ {
    static constexpr int kAttack = 0;
    static constexpr int kBody = 1;

    std::int32_t type = 0;  // any other type counts as both
    std::int32_t x = 0;
    std::int32_t y = 0;
    std::int32_t w = 0;
    std::int32_t h = 0;
};

struct __STU_FRAME__ {
    std::int32_t value = 0;  // the game doesn't use it
    std::vector<__STU_AREA__> areas;
};

// The frames of each animation, by the animation's id in its group.
using HitAreaTable = std::unordered_map<std::int32_t, std::vector<__STU_FRAME__>>;

// The file is made of little-endian 32-bit words: a count of animations, each an id and a count of frames,
// each a value and a count of areas. Of a file that is cut short, the complete animations are kept.
HitAreaTable readPlistArea(std::span<const std::byte> file);
