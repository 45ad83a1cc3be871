#pragma once

#include "DesignUnits.h"

enum SeedKind { kMoneySeed = 1, kExperienceSeed = 2 };

// Qualities count from 1.
constexpr int kBestQuality = 5;

// The picture with the fruits of all qualities side by side.
inline const char* seedStrip(int kind) {
    return kind == kMoneySeed ? "img/img1036.png" : "img/img1037.png";
}

// The part of that picture for one quality, in points.
inline engine::Rect seedPart(int quality) {
    constexpr float kSize = 36;
    return setRealRect({kSize * static_cast<float>(quality - 1), 0, kSize, kSize});
}
