/*
 * Lays a tappable area of a given size, with an optional arrow, and reports quick taps on it. A
 * touch that begins inside arms the node for 0.8 seconds; a release inside while it is armed calls
 * the callback, and a drag or the timer disarms it.
 */
#include "Activities/GuideNode.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "engine/Touch.h"

using namespace VLEngine;

namespace {

constexpr float kMaxTapSeconds = 0.8F;

// Returns design units. Guide scripts are written for these places, though each side treats the rectangle's
// origin in its own way.
engine::Point placeBeside(const engine::Rect& rect, VLNode* arrow, int direction) {
    const engine::Point half = middleOf(arrow);
    const engine::Point middle = rect.size.middle();
    switch (direction) {
        case kArrowLeft:
            return getPoint({rect.left() - arrow->getContentSize().width / 2, middle.y});
        case kArrowRight:
            return {rect.right() + half.x, middle.y};
        case kArrowBelow:
            return {middle.x, rect.bottom() - half.y};
        default:
            return {middle.x, rect.size.height + half.y};
    }
}

}  // namespace

bool GuideNode::initWidthHeightRect(const engine::Rect& rect, int tag, int direction) {
    if (!VLNode::init()) return false;
    setIsTouchEnabled(true);
    // Taps are compared with this size from the node's own origin, so the rectangle's origin
    // matters only for the arrow.
    setContentSize(rect.size);
    if (!hasArrow(direction)) return true;
    VLNode* arrow = makeGuideArrow(direction);
    if (!arrow) return false;
    addWidget(this, arrow,
              {.position = placeBeside(rect, arrow, direction), .zOrder = kTopZOrder, .tag = tag});
    return true;
}

bool GuideNode::isTouchedBy(const engine::TouchSet& touches) const {
    return getIsVisible() && !touches.isEmpty() &&
           engine::Rect({}, getContentSize()).contains(touches.first()->locationIn(*this));
}

void GuideNode::touchesBegan(engine::TouchSet& touches) {
    // A further touch while the node is armed does not extend the time.
    if (isArmed_ || !isTouchedBy(touches)) return;
    isArmed_ = true;
    schedule({this, &GuideNode::clearTouchStatus}, kMaxTapSeconds);
}

void GuideNode::touchesMoved(engine::TouchSet& touches) {
    if (getIsVisible()) clearTouchStatus();
}

void GuideNode::touchesEnded(engine::TouchSet& touches) {
    // A release after 0.3 seconds counts, one after 0.9 does not. The callback gets the tag of
    // this node, not the arrow's.
    if (isArmed_ && isTouchedBy(touches)) clicked_(getTag());
}

void GuideNode::clearTouchStatus() {
    isArmed_ = false;
    // The timer is stopped as well, or it would cut a later tap short: after a drag at 0.5
    // seconds, a new tap at 0.6 would be disarmed at 0.8.
    unschedule({this, &GuideNode::clearTouchStatus});
}
