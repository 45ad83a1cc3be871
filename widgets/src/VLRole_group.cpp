// Several animations in lock-step, on the role's own clock.
#include "VLRole.h"
#include "vlengine/VLAnimationFactory.h"

#include <algorithm>

namespace VLEngine {

void VLRole::setDisplayUseAnimationGroup(bool use) {
    usesGroup_ = use;
    // Only the clock restarts; displayFrame_ keeps its value until the next update.
    displayTime_ = 0;
}

void VLRole::setAnimationForDisplay(int layerId, int fileId, int animationId, EnumFrameAnchor anchor) {
    // The old animation goes first, so the layer stays empty if no new one can be made.
    removeAnimationWithLayerId(layerId);
    VLAnimation* animation = VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
        fileId, static_cast<unsigned>(animationId), anchor);
    if (!animation) return;
    group_[layerId] = animation;
    animation->startup();
    animation->setPosition(getPosition());
    animationGroupSetFrameRect();
    titleNode_->setContentSize(getFrameRect().size);
    onAnimationChange_(this);
}

VLAnimation* VLRole::getAnimationWithLayerId(int layerId) const {
    const auto found = group_.find(layerId);
    return found == group_.end() ? nullptr : found->second.get();
}

void VLRole::removeAnimationWithLayerId(int layerId) {
    // The extracted entry holds the animation until its cleanup is done.
    if (const auto removed = group_.extract(layerId)) removed.mapped()->cleanup();
}

void VLRole::clearAnimationGroup() {
    cleanupAniGroup();
    group_.clear();
    displayFrame_ = 0;
}

void VLRole::cleanupAniGroup() {
    for (const auto& [layerId, animation] : group_) animation->cleanup();
}

void VLRole::animationGroupSetFrameRect() {
    if (group_.empty()) return;
    engine::Rect cover;
    for (const auto& [layerId, animation] : group_) cover = cover.united(animation->getFrameRect());
    setFrameRect(cover);
}

void VLRole::updateAniGroup(float seconds) {
    if (!usesGroup_) return;
    if (holdsFrame_) {
        // The clock stands still meanwhile. A count of 3 skips three updates, a count of 0 still
        // skips one.
        frameHoldCount_ = std::max(0, frameHoldCount_ - 1);
        holdsFrame_ = frameHoldCount_ > 0;
        return;
    }
    if (group_.empty()) return;
    onDisplayBegin_(this);
    scriptOnDisplayBegin_(getTag());

    // Those calls may have changed the group.
    const VLAnimation* first = firstOfGroup();
    if (!first) return;
    displayTime_ += seconds;
    const float frames = displayTime_ * displayFps_;
    const unsigned count = first->getFrameCount();
    // At 20 frames a second, 0.45 seconds make 9 frames, which is index 1 of 8. The lower bounds
    // keep a negative number out of the cast and a zero out of the division.
    displayFrame_ = static_cast<unsigned>(std::max(0.0F, frames)) % std::max(1U, count);
    // displayTime_ runs on after a pass, so with 8 frames the end is reported on each update from
    // 0.4 seconds on.
    if (frames < static_cast<float>(count)) return;
    onDisplayEnd_(this);
    scriptOnDisplayEnd_(getTag());
}

int VLRole::getFramesCount() const {
    return usesGroup_ && !group_.empty() ? firstOfGroup()->getFrameCount() : 0;
}

void VLRole::setCurrentFramePauseOneTime() {
    if (getAnimation() && !usesGroup_)
        getAnimation()->setCurrentFramePauseOneTime();
    else
        holdsFrame_ = true;
}

}  // namespace VLEngine
