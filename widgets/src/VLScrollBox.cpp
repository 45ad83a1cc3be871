/*
 * Scrolls content by moving a container inside a clipped box. A touch that begins in the box is
 * remembered, its moves shift the container directly, and its end starts a glide that runs frame
 * by frame until it is slow, passes an edge or is interrupted; then the content springs to the
 * nearest offset within its edges. The stored offset is where the content is heading, while the
 * container's position is where it is drawn, so the two differ during an animation. The box's own
 * node size is the visible window, and the content's size is kept apart from it.
 */
#include "VLScrollBox.h"

#include "VLSlider.h"
#include "engine/Actions.h"
#include "engine/Director.h"

#include <algorithm>
#include <cmath>

namespace VLEngine {

namespace {

constexpr float kReturnSeconds = 0.3F;
// The share of its speed that gliding content keeps each frame, and the points a frame at which it rests.
constexpr float kGlide = 0.95F;
constexpr float kSlowest = 1;
// Frames after which a finger that stands still has no speed left to give.
constexpr int kRestingFinger = 6;

void moveNode(engine::Node& node, engine::Point place, bool animated) {
    // An earlier move that went on running would pull the node away from its new place.
    node.stopAllActions();
    if (animated && node.getPosition() != place)
        node.runAction(engine::easeBounceOut(engine::moveTo(kReturnSeconds, place)));
    else
        node.setPosition(place);
}

}  // namespace

VLRuntimeClass VLScrollBox::classVLScrollBox("VLScrollBox", sizeof(VLScrollBox), &VLNode::classVLNode);

VLScrollBox::VLScrollBox() = default;
VLScrollBox::~VLScrollBox() = default;

bool VLScrollBox::initWithWidthHeight(unsigned width, unsigned height) {
    // Calls on VLNode here reach the box itself; the overrides would reach the container, which is
    // still missing the first time.
    VLNode::removeAllChildrenWithCleanup(true);
    width_ = width;
    height_ = height;
    offset_ = {};
    extent_ = {static_cast<float>(width), static_cast<float>(height)};
    VLNode::setContentSize(extent_);
    setIsRelativeAnchorPoint(true);
    setAnchorPoint({0, 0});
    setPosition(0, 0);
    setIsTouchEnabled(true);

    container_ = VLNode::node();
    container_->setContentSize(extent_);
    VLNode::addChild(container_, 0, kNoTag);

    const auto addSlider = [this](SliderType type) {
        // A slider that cannot be made stays null, which the later uses of both sliders allow for.
        VLSlider* slider = VLSlider::sliderWithType(type);
        if (!slider) return slider;
        slider->setSize(extent_.height);
        slider->setAnchorPoint({1, 1});
        slider->setPosition(extent_.width + slider->getContentSize().width, extent_.height);
        slider->setIsVisible(sliderVisible_);
        VLNode::addChild(slider, 0, kNoTag);
        return slider;
    };
    track_ = addSlider(SliderTypeTrack);
    thumb_ = addSlider(SliderTypeThumb);
    return true;
}

void VLScrollBox::setVisibleVerticalSlider(bool visible) {
    sliderVisible_ = visible;
    for (VLSlider* slider : {track_.get(), thumb_.get()})
        if (slider) slider->setIsVisible(visible);
}

void VLScrollBox::addChild(VLNode* child, int zOrder, int tag) {
    if (container_) container_->addChild(child, zOrder, tag);
}

engine::Array* VLScrollBox::getChildren() {
    return container_ ? container_->getChildren() : nullptr;
}

VLNode* VLScrollBox::getChildByTag(int tag) {
    return container_ ? container_->getChildByTag(tag) : nullptr;
}

void VLScrollBox::removeChild(engine::Node* child, bool cleanup) {
    if (container_) container_->removeChild(child, cleanup);
}

void VLScrollBox::removeAllChildrenWithCleanup(bool cleanup) {
    if (!container_) return;
    container_->removeAllChildrenWithCleanup(cleanup);
    // This also brings the offset back to zero, as content of the box's size leaves no room to
    // scroll.
    setContentSize(storedContentSize());
}

void VLScrollBox::setContentSize(engine::Size size) {
    extent_ = size;
    setOffset(offset_);
}

void VLScrollBox::setOffset(engine::Point offset) {
    setOffset(relocateOffset(offset), true);
}

// Content that is smaller than the box lies at its bottom.
engine::Point VLScrollBox::relocateOffset(engine::Point offset) const {
    // In a view of 100 with content of 250, an offset of 200 becomes 150 and -20 becomes 0.
    // Content of 60 gives -40 for any offset, since the upper limit is applied last.
    const engine::Size view = storedContentSize();
    return {std::min(std::max(offset.x, 0.0F), extent_.width - view.width),
            std::min(std::max(offset.y, 0.0F), extent_.height - view.height)};
}

engine::Point VLScrollBox::shownOffset() const {
    const engine::Point place = container_ ? container_->getPosition() : engine::Point{};
    return {-place.x, place.y};
}

void VLScrollBox::setOffset(engine::Point offset, bool animated) {
    if (!container_) return;
    offset_ = offset;
    // Off the stage the content is put in place at once instead of being left to an action.
    const bool isSeen = animated && isRunning();
    moveNode(*container_, {-offset.x, offset.y}, isSeen);
    placeThumb(isSeen);
}

void VLScrollBox::placeThumb(bool animated) {
    if (!thumb_) return;
    const engine::Size view = storedContentSize();
    // With a view of 100, content of 400 and an offset of 150, the thumb asks for a length of 25
    // and, if it gets it, stands 37.5 below the top. The limits on the travel keep it inside the
    // track while the content is pulled beyond an edge.
    const float shownPart = extent_.height > view.height ? view.height / extent_.height : 1;
    const float length = thumb_->possibleLength(std::trunc(shownPart * view.height));
    const float travel = std::min(std::max(offset_.y, 0.0F) * shownPart, view.height - length);

    if (animated)
        thumb_->setSize(length, kReturnSeconds);
    else
        thumb_->setSize(length);
    moveNode(*thumb_, {view.width + thumb_->getContentSize().width, view.height - travel}, animated);
}

engine::Touch* VLScrollBox::draggingFinger(const engine::TouchSet& touches) const {
    return touches.contains(finger_.get()) ? finger_.get() : nullptr;
}

void VLScrollBox::touchesBegan(engine::TouchSet& touches) {
    engine::Touch* touch = touches.first();
    // A second finger is ignored while the first one drags.
    if (finger_ || !touch || !isShown() || isClipped(touch->locationInWorld())) return;
    const engine::Point place = touch->locationIn(*this);
    if (!engine::Rect({}, storedContentSize()).contains(place)) return;
    finger_ = touch;
    lastPlace_ = place;
    velocity_ = {};
}

void VLScrollBox::touchesMoved(engine::TouchSet& touches) {
    const engine::Touch* finger = draggingFinger(touches);
    if (!finger) return;
    const engine::Point place = finger->locationIn(*this);
    // The offset grows as the finger goes left or up: from x = 120 to 110 gives 10. A direction
    // that does not scroll keeps the zero from touchesBegan.
    if (scrollsHorizontally_) velocity_.x = lastPlace_.x - place.x;
    if (scrollsVertically_) velocity_.y = place.y - lastPlace_.y;
    lastPlace_ = place;
    frameOfLastMove_ = engine::director()->framesDrawn();
    // From where it is: it may have been caught on its way back.
    setOffset(shownOffset() + velocity_, false);
    // Taken out so that whoever gets the set next does not act on the same finger.
    touches.remove(finger);
}

void VLScrollBox::touchesEnded(engine::TouchSet& touches) {
    if (touches.isEmpty() && finger_) {
        // A button in the content has taken the finger and clicked.
        endDrag();
        setOffset(offsetAfterClick());
    } else if (draggingFinger(touches)) {
        endDrag();
        if (engine::director()->framesDrawn() - frameOfLastMove_ > kRestingFinger) velocity_ = {};
        schedule({this, &VLScrollBox::deaccelerateScrolling});
    }
}

void VLScrollBox::deaccelerateScrolling() {
    // They differ when setOffset has started an animation to another place; the glide then gives
    // way to it.
    const bool isSentElsewhere = offset_ != shownOffset();
    // A step may pass the edge; the next frame then fails this test and springs back. A new finger
    // also ends the glide here. From a speed of 10, it takes 45 steps to come to rest.
    if (!finger_ && !isSentElsewhere && offset_ == relocateOffset(offset_)) {
        setOffset(offset_ + velocity_, false);
        velocity_ = velocity_ * kGlide;
        if (std::max(std::abs(velocity_.x), std::abs(velocity_.y)) > kSlowest) return;
    }
    unschedule({this, &VLScrollBox::deaccelerateScrolling});
    setOffset(offset_);
}

void VLScrollBox::onExit() {
    VLNode::onExit();
    endDrag();
    // The animation may never go on.
    setOffset(relocateOffset(offset_), false);
}

void VLScrollBox::visit() {
    if (!container_ || !getIsVisible()) return;
    // The window is given in the container's coordinates, where its children have their positions.
    if (hidesOutside_)
        showOnlyThoseIn({engine::Point{} - container_->getPosition(), storedContentSize()},
                        container_->getChildren());
    engine::Size drawn = storedContentSize();
    // The thumb stands to the right of the box and would otherwise be clipped away.
    if (sliderVisible_ && thumb_) drawn.width += thumb_->getContentSize().width;
    visitClipped(drawn);
}

}  // namespace VLEngine
