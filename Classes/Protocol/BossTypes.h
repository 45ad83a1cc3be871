#pragma once

#include "Protocol/IdRange.h"

#include <cstdint>

// What a fighter's ucBossType says about it.
enum BossType : std::uint8_t {
    kNoBoss = 0,
    kCopyBoss = 1,
    kSceneMaskFighter = 13,  // hides scenery; no battle waits for its death
    kUncountedFighter = 14,  // no battle waits for its death either

    // In the camp war, each camp's buildings open to hits one after the other.
    kCamp1OuterTower = 111,
    kCamp1InnerTower = 112,
    kCamp1Base = 115,
    kCamp2OuterTower = 116,
    kCamp2InnerTower = 117,
    kCamp2Base = 120,
    kSupplyMonster = 121,
};

// Bosses have a life bar in the HUD. Event bosses are all of them but the boss of a copy.
constexpr IdRange kBossTypes{kCopyBoss, 8};
constexpr IdRange kEventBossTypes{2, 8};

constexpr bool isTowerType(int type) {
    return type == kCamp1OuterTower || type == kCamp1InnerTower || type == kCamp2OuterTower ||
           type == kCamp2InnerTower;
}
constexpr bool isBaseType(int type) {
    return type == kCamp1Base || type == kCamp2Base;
}
