#pragma once

#include "VLNode.h"
#include "vlengine/VLAnimation.h"

// The animations of the money tree, by their indices.
enum TreeEffect {
    kRipeEffect = 1,
    kFruitGlow = 1101,
    kCoinSpin = 1103,
    kBurst = 1104,
    kClosedMark = 1105,
    kReachedLevel1 = 1106,
    kFruitSparks = 1107,
    kReachedLevel2 = 1109,
    kFieldOpened = 1110,
    kMoneyShower = 30012,
};

// Adds an effect to the middle of the parent, tagged with its index, where it stays. Returns null when its
// animation is missing.
VLEngine::VLNode* showEffect(VLEngine::VLNode& parent, TreeEffect effect);
// The same for an effect that plays once, removes itself and then calls back. Without its animation, it calls
// back at once.
VLEngine::VLNode* playEffectOnce(VLEngine::VLNode& parent, TreeEffect effect,
                                 const engine::Callback<>& ended = {});
