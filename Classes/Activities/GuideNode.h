#pragma once

#include "Activities/GuideArrow.h"
#include "engine/ScriptHandler.h"

// An area with an arrow beside it. It tells a script of a tap on it, and lets the touch go on to what is
// below.
class GuideNode : public VLEngine::VLNode {
public:
    // The node takes the rectangle's size, in points; the script places it. Returns null when the arrow's
    // animation is missing. The direction is an ArrowSide.
    static GuideNode* newGuideNode(const engine::Rect& rect, int tag, int direction = kArrowLeft) {
        return engine::make<GuideNode>(&GuideNode::initWidthHeightRect, rect, tag, direction);
    }
    bool initWidthHeightRect(const engine::Rect& rect, int tag, int direction);

    // The function gets the node's tag.
    void luaSetSelectorOnClicked(int handler) { clicked_.set(handler); }

    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;

private:
    bool isTouchedBy(const engine::TouchSet& touches) const;
    void clearTouchStatus();

    engine::ScriptHandler clicked_;
    bool isArmed_ = false;  // a touch has begun on the node a moment ago, and has not moved
};
