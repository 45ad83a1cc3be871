#pragma once

#include "engine/Node.h"

// The numbers, words and bursts over fighters are children of the map layer, all with this tag.
constexpr int kFloatingEffectTag = 10'090;

// The map layer outlives its map, so what still floats would show on the next one.
inline void removeFloatingEffects(engine::Node& mapLayer) {
    while (mapLayer.getChildByTag(kFloatingEffectTag)) mapLayer.removeChildByTag(kFloatingEffectTag, true);
}
