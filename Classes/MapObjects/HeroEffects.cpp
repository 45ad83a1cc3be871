/*
 * Picks animations by number and puts them on a figure or on the map. A rank leads through a table
 * to an aura, which becomes the figure's foot animation. A map effect gets a node of its own,
 * placed in the map's coordinates and taken away by a timed action.
 */
#include "MapObjects/HeroEffects.h"

#include "Protocol/IdRange.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "UI/Anchors.h"
#include "VLAnimationNode.h"
#include "engine/Actions.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMainScene.h"

using VLEngine::VLAnimation;
using VLEngine::VLAnimationNode;

namespace {

VLAnimation* standingAnimation(unsigned number) {
    return VLEngine::VLAnimationFactory::getSingleton()->generateAnimationById(static_cast<int>(number),
                                                                               number);
}

// The ranges neither overlap nor leave a gap between 1 and 20, so a rank has at most one row: rank
// 7 lies in 4 to 10 and gives 1047.
constexpr struct {
    IdRange ranks;
    unsigned animation;
} kAuras[] = {{{1, 1}, 1050}, {{2, 2}, 1049}, {{3, 3}, 1048}, {{4, 10}, 1047}, {{11, 20}, 1046}};

constexpr float kEffectFramesPerSecond = 30;

}  // namespace

VLAnimation* capacityRankAura(int rank) {
    for (const auto& aura : kAuras)
        if (aura.ranks.contains(rank)) return standingAnimation(aura.animation);
    return nullptr;
}

// Without a figure the rank isn't even looked up. With rank 0 or 21 the setter isn't called, so a
// foot animation set earlier stays.
void setHeroFootAnimation(int rank, VLAnimationNode* figure) {
    VLAnimation* animation = figure ? capacityRankAura(rank) : nullptr;
    if (animation) figure->setFootAnimation(animation);
}

void setHeroBackAnimation(VLAnimation* animation, VLAnimationNode* figure) {
    if (animation && figure) figure->setBackAnimation(animation);
}

void resetHeroBackAnimationPosition(VLAnimationNode* figure, const engine::Point& position) {
    if (figure) figure->resetBackAnimationPosition(position);
}

void playEffect(unsigned int effect, engine::Point mapPoint, float seconds) {
    if (MapLayer* map = getMapLayer()) playEffect(*map, effect, mapPoint, seconds);
}

void playEffect(VLEngine::VLMainScene& map, unsigned int effect, engine::Point mapPoint, float seconds) {
    VLAnimation* animation = standingAnimation(effect);
    if (!animation) return;
    animation->setFPS(kEffectFramesPerSecond);
    animation->setAutoremoveOnComplete(true);
    const float height = animation->getFrameRect().size.height;

    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(animation);
    node->setAnchorPoint(kLowerMiddle);
    // Map points count y from the top, nodes from the bottom. With a map height of 1000, y 300 and
    // a frame height of 80, the node's lower edge lands at 1000 - 300 + 80 = 780.
    node->setPosition(mapPoint.x, map.getMapSize().height - mapPoint.y + height);
    map.addChild(node);
    node->runAction(
        engine::sequence({engine::delay(seconds),
                          engine::callFunc({node, &VLAnimationNode::removeSelfFromParentAndCleanup})}));
}
