/*
 * Looks up the animation for an arrow side in a small table and wraps it in a node.
 */
#include "Activities/GuideArrow.h"

#include "MapObjects/LookfaceParser.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

VLNode* makeGuideArrow(int direction) {
    struct Animation {
        int group;
        int index;
    };
    constexpr Animation kArrows[] = {{1102, 1143}, {1170, 1170}, {1102, 1144}, {1102, 1145}};
    // The table follows the order of ArrowSide: kArrowRight is 2 and takes entry 1. Callers check
    // hasArrow first, since 0 would index before the table.
    const Animation& arrow = kArrows[direction - kArrowLeft];
    VLAnimation* animation = LookfaceParser::getSingleton()->getAnimationByIndex(arrow.group, arrow.index, 0);
    return animation ? VLAnimationNode::nodeWithAnimation(animation) : nullptr;
}
