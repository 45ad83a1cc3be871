#pragma once

#include <vector>

// Names the animation for one layer of a role's group display.
struct LayerAnimation {
    int layerId = 0;
    int groupId = 0;
    int animationId = 0;

    friend bool operator==(const LayerAnimation&, const LayerAnimation&) = default;
};

using LayerAnimations = std::vector<LayerAnimation>;
