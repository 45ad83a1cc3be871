#pragma once

#include "VLDragNode.h"
#include "engine/Actions.h"

// A panel that moves, grows, turns or fades by itself. Places are the parent's; each action runs beside those
// that were started before.
class ActionNode : public VLEngine::VLDragNode {
public:
    using Callback = engine::Callback<ActionNode*>;

    static ActionNode* newActionNode() { return engine::make<ActionNode>(); }

    // Callbacks and setAutoRemove() take effect only for a move or a change of size that reports its end.
    void moveTo(engine::Point target, float seconds, bool reportsEnd);
    // Moves to the target and makes a full turn on the way.
    void moveAndSpawnTo(engine::Point target, float seconds, bool reportsEnd);
    // Moves to and fro for ever; does nothing when it isn't to repeat.
    void moveToRetuen(engine::Point first, engine::Point second, float seconds, bool repeats);
    void moveAndBezierTo(const engine::BezierCurve& curve, float seconds);
    void scale(float factorX, float factorY, float seconds, bool reportsEnd);
    // Lets the background colour appear, in about this time, and fade away again; then the node is removed.
    void fadein(float seconds);

    void setAutoRemove(bool removes) { removesItself_ = removes; }
    void setMoveEndSelector(const Callback& callback) { moveEnded_ = callback; }
    // Called with the node's tag, before the native function.
    void luaSetSelectorOnMoveEnd(int handler) { scriptMoveEnded_.set(handler); }
    void luaSetSelectorOnScaleEnd(int handler) { scriptScaleEnded_.set(handler); }
    // Against what the names suggest, "out" is when the colour is full, and "in" when it is gone again.
    void setFadeOutEndSelector(const Callback& callback) { appeared_ = callback; }
    void setFadeInEndSelector(const Callback& callback) { vanished_ = callback; }

private:
    void run(engine::IntervalAction* action, bool reportsEnd, void (ActionNode::*end)());
    void onMoveEnd();
    void onScaleEnd();
    void onFaceTime();
    void onFadeOut();
    void onFadeIn();

    Callback moveEnded_;
    Callback appeared_;
    Callback vanished_;
    engine::ScriptHandler scriptMoveEnded_;
    engine::ScriptHandler scriptScaleEnded_;
    int fadeStep_ = 0;  // of the alpha, each tick
    bool fadesAway_ = false;
    bool removesItself_ = false;
};
