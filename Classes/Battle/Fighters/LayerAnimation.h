#pragma once

#include <vector>

// Layers of a skill's group display.
constexpr int kBodyLayer = 1;
constexpr int kWeaponLayer = 2;
constexpr int kEffectLayer = 3;

// Names the animation for one layer of a role's group display.
struct LayerAnimation {
    int layerId = 0;
    int groupId = 0;
    int animationId = 0;

    friend bool operator==(const LayerAnimation&, const LayerAnimation&) = default;
};

using LayerAnimations = std::vector<LayerAnimation>;
