/*
 * Looks up an animation by index, wraps it in a node centred on the parent, and either leaves it
 * there or removes it after one run and reports the end.
 */
#include "MoneyTree/TreeEffects.h"

#include "MapObjects/LookfaceParser.h"
#include "UI/Panels.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

namespace {

constexpr int kTreeGroup = 1100;

struct EffectNode : VLAnimationNode {
    void onPlayAniEnd() {
        // Removing the node from its parent could drop the last reference to it, while ended is
        // still to be called.
        engine::keepForThisFrame(this);
        removeSelfFromParentAndCleanup();
        ended();
    }

    engine::Callback<> ended;
};

EffectNode* addEffect(VLNode& parent, TreeEffect effect) {
    const int group = effect == kMoneyShower ? int{kMoneyShower} : kTreeGroup;
    VLAnimation* animation = LookfaceParser::getSingleton()->getAnimationByIndex(group, effect, 0);
    if (!animation) return nullptr;
    auto* node = engine::make<EffectNode>();
    node->setAnimation(animation);
    // The tag lets TreeNode find a running effect and avoid adding it twice.
    node->setTag(effect);
    addCentered(&parent, node);
    return node;
}

}  // namespace

VLNode* showEffect(VLNode& parent, TreeEffect effect) {
    return addEffect(parent, effect);
}

VLNode* playEffectOnce(VLNode& parent, TreeEffect effect, const engine::Callback<>& ended) {
    EffectNode* node = addEffect(parent, effect);
    if (!node) {
        ended();
        return nullptr;
    }
    node->ended = ended;
    node->getAnimation()->setAutoremoveOnComplete(true);
    node->getAnimation()->setSelectorOnComplete({node, &EffectNode::onPlayAniEnd});
    return node;
}
