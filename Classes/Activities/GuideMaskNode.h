#pragma once

#include "Activities/GuideArrow.h"

// Covers the screen and points at a rectangle with an arrow. Once its touches are enabled, and while it is
// visible, it lets through only taps on that rectangle, and no drags at all.
class GuideMaskNode : public VLEngine::VLNode {
public:
    // Returns null when the arrow's animation is missing. The direction is an ArrowSide.
    static GuideMaskNode* newGuideMaskNode(const engine::Rect& rect, int tag, int direction = kArrowLeft) {
        return engine::make<GuideMaskNode>(&GuideMaskNode::initWidthHeightRect, rect, tag, direction);
    }
    bool initWidthHeightRect(const engine::Rect& rect, int tag, int direction);

    // Points at another rectangle, and replaces the arrow with this tag. The arrow is placed in design units,
    // while touches are compared in points.
    bool addGuidePoint(const engine::Rect& rect, int tag, int direction = kArrowLeft);
    void removeGuidePoint(int tag) { removeChildByTag(tag, true); }
    // These two take points.
    void resetArrowPosition(const engine::Point& position);
    void moveFromTo(const engine::Point& from, const engine::Point& to, float seconds = 2,
                    bool repeats = true);
    // Darkens all but the rectangle, which is in design units.
    void beDard(const engine::Rect& rect);

    void touchesBegan(engine::TouchSet& touches) override { filter(touches); }
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override { filter(touches); }
    void touchesCancelled(engine::TouchSet& touches) override { filter(touches); }

private:
    void filter(engine::TouchSet& touches) const;
    void onMoveEnd() { moveFromTo(from_, to_, seconds_, true); }

    engine::Rect opening_;
    engine::Point from_;
    engine::Point to_;
    float seconds_ = 0;
    int arrowTag_ = 0;
};
