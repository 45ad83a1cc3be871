/*
 * Shows a main animation as a node, with optional back, horse and foot layers. The main one gives
 * the node its size, and setLayer() places a layer by that size, so the main animation should be
 * set first; changing it later doesn't move the layers. The node starts animations when they are
 * set and cleans them up when they are replaced or the node goes away.
 */
#include "VLAnimationNode.h"

#include "engine/Director.h"

namespace VLEngine {

VLRuntimeClass VLAnimationNode::classVLAnimationNode("VLAnimationNode", sizeof(VLAnimationNode),
                                                     &VLNode::classVLNode);

VLAnimationNode* VLAnimationNode::nodeWithAnimation(VLAnimation* animation) {
    VLAnimationNode* result = node();
    if (result) result->setAnimation(animation);
    return result;
}

VLAnimationNode::VLAnimationNode() {
    VLNode::setContentSize({});
}

VLAnimationNode::~VLAnimationNode() {
    for (const auto& animation : {animation_, foot_, back_, horse_})
        if (animation) animation->cleanup();
}

void VLAnimationNode::setAnimation(VLAnimation* animation) {
    // Holding the new animation first keeps it alive if it is the one already shown; it is then
    // cleaned up and started again.
    const engine::Ref<VLAnimation> next = animation;
    if (animation_) animation_->cleanup();
    animation_ = next;
    if (!next) return;
    next->startup();
    const engine::Rect rect = next->getPanelRect();
    // Shifts the animation by its panel's origin: a panel 100 wide that begins at y -80, with the
    // animation at y 0, puts it at (50, 80).
    next->setPosition({rect.size.width / 2, next->getPosition().y - rect.origin.y});
    VLNode::setContentSize(rect.size);
}

void VLAnimationNode::setLayer(engine::Ref<VLAnimation>& layer, VLAnimation* animation) {
    const engine::Ref<VLAnimation> next = animation;
    if (layer) layer->cleanup();
    layer = next;
    if (!next) return;
    next->startup();
    // In a node of 100 by 80 this is (50, 80).
    next->setPosition({getContentSize().width / 2, getContentSize().height});
}

void VLAnimationNode::resetBackAnimationPosition(engine::Point position) {
    if (back_) back_->setPosition(position);
}

void VLAnimationNode::resetHorseAnimationPosition(engine::Point position) {
    if (horse_) horse_->setPosition(position);
}

void VLAnimationNode::draw() {
    const engine::Size pixels = getContentSize() * engine::director()->contentScaleFactor();
    // The order is the stacking: back lies lowest, and the main animation covers the other three.
    for (VLAnimation* animation : {back_.get(), horse_.get(), foot_.get(), animation_.get()})
        if (animation) animation->drawEx(pixels);
    VLNode::draw();
}

}  // namespace VLEngine
