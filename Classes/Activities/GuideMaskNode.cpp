/*
 * Places an arrow beside a rectangle, can move it and darken the surroundings, and filters touches
 * by that rectangle. addGuidePoint sets the opening and the tag of the current arrow, on which the
 * moving methods and the filter then rely. A touch is withheld by clearing the touch set that is
 * passed in.
 */
#include "Activities/GuideMaskNode.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Touch.h"

using namespace VLEngine;

namespace {

// Gives the point for the arrow's middle, half its size outside the chosen edge. With a left edge
// at 100 and an arrow 40 wide, x is 80 and the arrow spans 60 to 100.
engine::Point placeBeside(const engine::Rect& rect, engine::Size arrow, int direction) {
    const engine::Point center = rect.origin + rect.size.middle();
    switch (direction) {
        case kArrowLeft:
            return {rect.left() - arrow.width / 2, center.y};
        case kArrowRight:
            return {rect.right() + arrow.width / 2, center.y};
        case kArrowBelow:
            return {center.x, rect.bottom() - arrow.height / 2};
        default:
            return {center.x, rect.top() + arrow.height / 2};
    }
}

}  // namespace

bool GuideMaskNode::initWidthHeightRect(const engine::Rect& rect, int tag, int direction) {
    return VLNode::init() && addGuidePoint(rect, tag, direction);
}

bool GuideMaskNode::addGuidePoint(const engine::Rect& rect, int tag, int direction) {
    arrowTag_ = tag;
    opening_ = rect;
    // Runs before the direction is checked, so a call without an arrow still moves the opening and
    // removes the old arrow with this tag.
    removeGuidePoint(tag);
    if (!hasArrow(direction)) return true;
    VLNode* arrow = makeGuideArrow(direction);
    if (!arrow) return false;
    addWidget(this, arrow, {.position = placeBeside(rect, getNodeContentSize(arrow), direction), .tag = tag});
    return true;
}

void GuideMaskNode::resetArrowPosition(const engine::Point& position) {
    if (VLNode* arrow = getChildByTag(arrowTag_)) arrow->setPosition(position);
}

void GuideMaskNode::moveFromTo(const engine::Point& from, const engine::Point& to, float seconds,
                               bool repeats) {
    VLNode* arrow = getChildByTag(arrowTag_);
    if (!arrow) return;
    from_ = from;
    to_ = to;
    seconds_ = seconds;
    arrow->setPosition(from);
    engine::IntervalAction* move = engine::moveTo(seconds, to);
    // The repeat is a chain: at the end of a move onMoveEnd calls this method again with the
    // stored values, which puts the arrow back at the start. The chain ends once no arrow has the
    // current tag.
    arrow->runAction(repeats ? engine::sequence({move, engine::callFunc({this, &GuideMaskNode::onMoveEnd})})
                             : move);
}

void GuideMaskNode::beDard(const engine::Rect& rect) {
    const auto [width, height] = engine::director()->windowSize();
    // Four strips surround the rectangle without overlapping, as an overlap would look darker. For
    // a 480 x 320 window and a rectangle of 50 x 40 at (100, 100) they are 480 x 100 below, 330 x
    // 220 to the right, 150 x 180 above and 100 x 40 to the left.
    const engine::Rect sides[] = {{0, 0, width, rect.bottom()},
                                  {rect.right(), rect.bottom(), width - rect.right(), height - rect.bottom()},
                                  {0, rect.top(), rect.right(), height - rect.top()},
                                  {0, rect.bottom(), rect.left(), rect.size.height}};
    for (const engine::Rect& side : sides) {
        VLNode* shade = VLNode::node();
        shade->setBackgroundColor({0, 0, 0, 120});
        setNodeContentSize(shade, side.size);
        addWidget(this, shade, {.position = side.origin, .anchor = kLowerLeft});
    }
}

void GuideMaskNode::filter(engine::TouchSet& touches) const {
    // Only the first touch is tested, and it decides for the whole set.
    if (getIsVisible() && !touches.isEmpty() && !opening_.contains(touches.first()->locationIn(*this)))
        touches.clear();
}

void GuideMaskNode::touchesMoved(engine::TouchSet& touches) {
    if (getIsVisible()) touches.clear();
}
