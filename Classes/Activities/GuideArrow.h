#pragma once

#include "VLNode.h"

// The side of a rectangle on which a guide's arrow stands. Any other number means no arrow. Scripts name the
// same numbers after the way in which the arrow points.
enum ArrowSide : int { kArrowLeft = 1, kArrowRight, kArrowBelow, kArrowAbove };

constexpr bool hasArrow(int direction) {
    return direction >= kArrowLeft && direction <= kArrowAbove;
}

// Makes the animated arrow for a direction that has one. Returns null when its animation is missing.
VLEngine::VLNode* makeGuideArrow(int direction);
