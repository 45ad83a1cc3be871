/*
 * Plays animations on a fighter as actions that end with the animation and not by a clock. A
 * single pass hooks the animation's completion, which marks the action and steps its containers at
 * once; a loop sets no such hook and runs until it is stopped. A single animation is lent to the
 * role, while layers replace the role's whole display, which is recorded at the start and shown
 * again at the stop.
 */
#include "Battle/Actions/NBAnimationActions.h"

#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"

using namespace VLEngine;

namespace {

constexpr int kLayerCount = 10;

}  // namespace

void NBActionAnimate::onPlayAnimationCompleted() {
    // Set before the step, so that it already holds when the containers and the queue are stepped.
    isCompleted_ = true;
    doStepZero();
}

bool NBActionPlayAnimation::initWithAnimation(VLAnimation* animation, bool loop) {
    animation_ = animation;
    loops_ = loop;
    return true;
}

void NBActionPlayAnimation::startWithTarget(NBRole* role) {
    NBActionAnimate::startWithTarget(role);
    if (!role || !animation_) {
        // With no role or no animation no completion would ever come, so the action counts as
        // complete from the start.
        isCompleted_ = true;
        return;
    }
    if (!loops_) {
        animation_->setAutoremoveOnComplete(true);
        animation_->setSelectorOnComplete({this, &NBActionPlayAnimation::onPlayAnimationCompleted});
    }
    animation_->startup();
    animation_->setFPS(kFighterFps);
    // The animation is mirrored for a role that faces left.
    animation_->setTransMirror(!role->facesRight());
    role->setActionAnimation(animation_);
}

void NBActionPlayAnimation::stop() {
    if (animation_) {
        // The role lets go of the animation before it is cleaned up. The target is null if the
        // role is gone.
        if (NBRole* role = getTarget()) role->setActionAnimation(nullptr);
        animation_->cleanup();
    }
    isCompleted_ = true;
    // This clears the target, so it must come after the role has been used.
    NBActionAnimate::stop();
}

bool NBActionPlayLayerAnimation::initWithAnimations(LayerAnimations layers, bool loop) {
    layers_ = std::move(layers);
    loops_ = loop;
    return true;
}

// Records the ids of each shown layer and not the animations themselves, so show() can set them
// again after it has cleared the group.
NBActionPlayLayerAnimation::Display NBActionPlayLayerAnimation::displayOf(const NBRole& role) {
    Display display{{},
                    role.getDisplayFps(),
                    role.getDisplayUseAnimationGroup(),
                    role.getSelectorOnDisplayBegin(),
                    role.getSelectorOnDisplayEnd()};
    for (int layer = 0; layer < kLayerCount; ++layer)
        if (const VLAnimation* shown = role.getAnimationWithLayerId(layer))
            display.layers.push_back({layer, shown->getGroupId(), shown->getIdInGroup()});
    return display;
}

void NBActionPlayLayerAnimation::show(const Display& display, NBRole& role) {
    role.clearAnimationGroup();
    role.setDisplayUseAnimationGroup(display.usesGroup);
    role.setDisplayFps(display.fps);
    role.setSelectorOnDisplayBegin(display.onBegin);
    role.setSelectorOnDisplayEnd(display.onEnd);
    for (const LayerAnimation& layer : display.layers)
        role.setAnimationForDisplay(layer.layerId, layer.groupId, layer.animationId, EnumFrameAnchorFoot);
    // The title goes back to the height of the body.
    if (!display.usesGroup) role.resetAnimation();
}

void NBActionPlayLayerAnimation::startWithTarget(NBRole* role) {
    if (!role) return;
    NBActionAnimate::startWithTarget(role);
    // This must come before show() changes the role, since stop() restores from it.
    previous_ = displayOf(*role);

    // A loop keeps the role's own callbacks. A single pass replaces them, so that the end of the
    // display reports to this action.
    Display skill{layers_, kFighterFps, true, previous_.onBegin, previous_.onEnd};
    if (!loops_) {
        skill.onBegin = nullptr;
        skill.onEnd = {this, &NBActionPlayLayerAnimation::onPlayAnimationCompleted};
    }
    show(skill, *role);
    role->setTransMirror(!role->facesRight());

    // With missing art the group is empty: it would hide the role and never report its end.
    if (role->getFramesCount() > 0) return;
    // The role gets its former look back, and the action counts as complete so that it does not
    // hold up what follows.
    show(previous_, *role);
    isCompleted_ = true;
}

void NBActionPlayLayerAnimation::stop() {
    if (NBRole* role = getTarget()) show(previous_, *role);
    isCompleted_ = true;
    NBActionAnimate::stop();
}
