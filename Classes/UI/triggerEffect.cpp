/*
 * Puts an animation into a node of its own above the running scene. Both ways to create an effect
 * lead through show, which builds the animation before adding anything to the screen, so a missing
 * animation leaves nothing behind. An effect that plays once removes itself through onAniRunEnd,
 * while the others stay until stopShowedEffect finds them by their tag.
 */
#include "UI/triggerEffect.h"

#include "Core/SceneFunctions.h"
#include "UI/Build.h"
#include "VLAnimationNode.h"
#include "engine/Director.h"
#include "vlengine/VLAnimationFactory.h"

using VLEngine::VLAnimation;
using VLEngine::VLAnimationNode;

namespace {

// All effects that play once share this tag.
constexpr int kPlaysOnceTag = 77777;

}  // namespace

engine::Point triggerEffect::centerOfScreen() {
    return engine::director()->windowSize().middle();
}

triggerEffect* triggerEffect::createShowedEffect(unsigned group, unsigned index, engine::Point center) {
    return show(group, index, kPlaysOnceTag, center, true);
}

triggerEffect* triggerEffect::createShowedEffect(unsigned group, unsigned index, int tag,
                                                 engine::Point center) {
    return show(group, index, tag, center, false);
}

triggerEffect* triggerEffect::show(unsigned group, unsigned index, int tag, engine::Point center,
                                   bool playsOnce) {
    auto* effect = engine::make<triggerEffect>();
    if (!effect->createEffectAni(group, index, center, playsOnce)) return nullptr;
    // Without a running screen, the effect is still returned, but nothing holds it there.
    if (VLNode* screen = runningUINode()) screen->addChild(effect, kTopZOrder, tag);
    return effect;
}

bool triggerEffect::createEffectAni(unsigned group, unsigned index, engine::Point center, bool playsOnce) {
    VLAnimation* animation = VLEngine::VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
        static_cast<int>(group), index, VLEngine::EnumFrameAnchorCenter);
    if (!animation) return false;
    if (playsOnce) {
        animation->setAutoremoveOnComplete(true);
        // Set only for effects that play once, so the others never call ended_.
        animation->setSelectorOnComplete({this, &triggerEffect::onAniRunEnd});
    }
    constexpr int kAnimationTag = -10;
    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(animation);
    node->setTag(kAnimationTag);
    node->setAnchorPoint(kCenterAnchor);
    // The effect itself is not moved; only the animation inside it is placed at the center.
    node->setPosition(center);
    addChild(node);
    return true;
}

void triggerEffect::onAniRunEnd() {
    // The callback gets this effect, so it runs before the removal.
    ended_(this);
    removeSelfFromParentAndCleanup();
}

// Removes one effect per call, even when several share the tag.
void triggerEffect::stopShowedEffect(int tag) {
    VLNode* screen = runningUINode();
    VLNode* effect = screen ? screen->getChildByTag(tag) : nullptr;
    if (effect) effect->removeSelfFromParentAndCleanup();
}
