#pragma once

#include "engine/NotBuilt.h"
#include "vlengine/VLMainScene.h"

namespace VLEngine {
class VLNode;
}

// The map of the game scene, with all that lives on it.
class MapLayer : public VLEngine::VLMainScene {
public:
    // The parent of all that battles show; null outside of them.
    VLEngine::VLNode* getNewBattleManager() const { return NOT_BUILT("the battle controller"); }
    // Whether the player has reached the feature with this number.
    bool isUnlock(unsigned feature) const { return NOT_BUILT("features that the player has reached"); }
    // Whether the role fights beside the hero.
    bool isInForMation(unsigned role) const { return NOT_BUILT("the hero's formation"); }
};
