/*
 * Plays a shared set of frames by time and draws the current one part by part. startup() registers
 * with the scheduler, whose update() calls turn seconds into steps of showNextFrame(), and the
 * step after the last frame ends in completePass(). Position, mirroring and scale go through
 * fromAnchor() both for the rectangles and for drawing, so the two agree. Frames are measured in
 * pixels, rectangles in map units, and the content scale factor converts between them.
 */
#include "vlengine/VLAnimation.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "vlengine/VLMainScene.h"
#include "vlengine/VLTile.h"

#include <algorithm>
#include <limits>

namespace VLEngine {

bool VLAnimation::initWithFrames(std::shared_ptr<const VLAnimationFrames> frames, int groupId, int idInGroup,
                                 EnumFrameAnchor anchor) {
    // drawEx() takes the last frame as the size minus one, so an empty set must not get in.
    if (!frames || frames->frames.empty()) return false;
    frames_ = std::move(frames);
    groupId_ = groupId;
    idInGroup_ = idInGroup;
    anchor_ = anchor;
    framesPerSecond_ = frames_->framesPerSecond;
    placeRects();
    return true;
}

engine::Ref<engine::Object> VLAnimation::copyWithZone(engine::CopyZone* zone) {
    auto* copy = engine::makeIn<VLAnimation>(zone, &VLAnimation::initWithFrames, frames_, groupId_,
                                             idInGroup_, anchor_);
    if (!copy) return nullptr;
    copy->framesPerSecond_ = framesPerSecond_;
    copy->mirrored_ = mirrored_;
    copy->onlyFirstFrame_ = onlyFirstFrame_;
    copy->removeOnComplete_ = removeOnComplete_;
    copy->color_ = color_;
    copy->scale_ = scale_;
    // initWithFrames() placed this rectangle before the copy had its scale and mirroring, so the
    // original's replaces it.
    copy->sourceFrameRect_ = sourceFrameRect_;
    copy->resetAnimation();
    // The zone carries the finished copy, so that the base class goes on with this object.
    engine::CopyZone copyZone{copy};
    return VLSceneElement::copyWithZone(&copyZone);
}

void VLAnimation::setPosition(engine::Point position) {
    VLSceneElement::setPosition(position);
    placeRects();
}

void VLAnimation::startup() {
    // A second call would send a playing animation back to its first frame.
    if (isStarted()) return;
    resetAnimation();
    VLSceneElement::startup();
    engine::director()->scheduler().scheduleUpdate(this);
}

void VLAnimation::setTransMirror(bool mirrored) {
    mirrored_ = mirrored;
    placeRects();
}

void VLAnimation::setScale(engine::Point scale) {
    scale_ = scale;
    placeRects();
}

engine::Rect VLAnimation::getSourceFrameRectInPixels() const {
    return sourceFrameRect_ * engine::director()->contentScaleFactor();
}

unsigned char VLAnimation::getFrameCount() const {
    constexpr std::size_t kMax = std::numeric_limits<unsigned char>::max();
    // Capped at 255, so currentFrame_ cannot overflow while it counts up to the last frame.
    return frames_ ? static_cast<unsigned char>(std::min(frames_->frames.size(), kMax)) : 0;
}

void VLAnimation::resetAnimation() {
    currentFrame_ = 0;
    frameAge_ = 0;
    holdsFrame_ = false;
    completed_ = false;
    removed_ = false;
}

void VLAnimation::update(float seconds) {
    if (onlyFirstFrame_ || framesPerSecond_ <= 0) return;
    // After a very long frame, one pass is enough to make up for.
    frameAge_ = std::min(frameAge_ + seconds * framesPerSecond_, static_cast<float>(getFrameCount()));
    // Completion may take the element off its map and run callbacks that let go of it, while the
    // loop still needs its members.
    const engine::Ref<VLAnimation> alive = this;
    while (frameAge_ >= 1 && isStarted()) {
        frameAge_ -= 1;
        showNextFrame();
    }
}

void VLAnimation::showNextFrame() {
    // A held frame uses up one step without moving on.
    if (holdsFrame_) {
        holdsFrame_ = false;
    } else if (currentFrame_ + 1 < getFrameCount()) {
        ++currentFrame_;
    } else {
        completePass();
    }
}

void VLAnimation::completePass() {
    completed_ = true;
    if (!removeOnComplete_) {
        currentFrame_ = 0;
        return;
    }
    // Set before the callbacks run, so drawEx() already shows nothing when they are called.
    removed_ = true;
    if (VLMainScene* map = getMainScene()) map->removeElement(this);
    cleanup();
    onComplete_(this);
    scriptOnComplete_(getTag());
}

engine::Rect VLAnimation::fromAnchor(const engine::Rect& inBox) const {
    engine::Rect rect = inBox;
    rect.origin = inBox.origin - (anchor_ == EnumFrameAnchorFoot ? frames_->foot : frames_->box.middle());
    // Mirrors around the anchor at x = 0: a rectangle from 10 to 40 then reaches from -40 to -10.
    // Scaling comes afterwards and leaves the anchor in place.
    if (mirrored_) rect.origin.x = -rect.right();
    return {rect.origin.x * scale_.x, rect.origin.y * scale_.y, rect.size.width * scale_.x,
            rect.size.height * scale_.y};
}

void VLAnimation::placeRects() {
    // The position, mirroring or scale may be set before there are frames; initWithFrames() places
    // the rectangles then.
    if (!frames_) return;
    const float toMap = 1 / engine::director()->contentScaleFactor();
    const auto onMap = [&](const engine::Rect& inBox) {
        engine::Rect rect = fromAnchor(inBox) * toMap;
        rect.origin += getPosition();
        return rect;
    };
    sourceFrameRect_ = onMap({{}, frames_->box});
    setFrameRect(onMap(frames_->cover));
}

void VLAnimation::draw() {
    const VLMainScene* map = getMainScene();
    if (map) drawEx(map->getMapSize() * engine::director()->contentScaleFactor());
}

void VLAnimation::drawEx(engine::Size targetPixels, const VLPlaceTextures* placeTextures) const {
    if (!frames_ || removed_) return;
    const engine::Point anchor = getPosition() * engine::director()->contentScaleFactor();
    // setCurrentFrameIndex() takes any index, so it is limited here.
    const std::size_t shown = std::min<std::size_t>(currentFrame_, frames_->frames.size() - 1);
    for (const VLAnimationFrames::Part& part : frames_->frames[onlyFirstFrame_ ? 0 : shown]) {
        const bool canSwap = placeTextures && part.place != VLAnimationFrames::Part::kNoPlace;
        engine::Texture* swapped =
            canSwap ? (*placeTextures)[static_cast<std::size_t>(part.place)].get() : nullptr;
        // A null entry for the place falls back to the frame's own picture.
        VLTile tile(swapped ? swapped : part.picture.get());
        tile.setSourceRect(part.source);
        tile.setViewportSize(targetPixels);
        // Only the origin is used, already mirrored and scaled; the tile gets scale and flip
        // separately for the picture itself.
        tile.setPosition(anchor + fromAnchor({part.offset, part.source.size}).origin);
        tile.setScale(scale_);
        tile.setColor(color_);
        if (mirrored_) tile.setTransform(VLTileTransform::FlipHorizontal);
        tile.draw();
    }
}

}  // namespace VLEngine
