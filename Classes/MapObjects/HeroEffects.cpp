#include "MapObjects/HeroEffects.h"

#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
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

// 0 for none.
unsigned footAnimation(int rank) {
    if (rank < 1 || rank > 20) return 0;
    if (rank > 10) return 1046;
    if (rank > 3) return 1047;
    return static_cast<unsigned>(1051 - rank);
}

}  // namespace

VLAnimation* capacityRankAura(int rank) {
    const unsigned number = footAnimation(rank);
    return number != 0 ? standingAnimation(number) : nullptr;
}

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
    animation->setFPS(30);
    animation->setAutoremoveOnComplete(true);
    const float height = animation->getFrameRect().size.height;

    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(animation);
    node->setAnchorPoint({0.5F, 0});
    node->setPosition(mapPoint.x, map.getMapSize().height - mapPoint.y + height);
    map.addChild(node);
    node->runAction(
        engine::sequence({engine::delay(seconds),
                          engine::callFunc({node, &VLAnimationNode::removeSelfFromParentAndCleanup})}));
}
