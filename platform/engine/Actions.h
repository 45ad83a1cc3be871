#pragma once

#include "engine/Action.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"

#include <vector>

namespace engine {

// All durations are in seconds. All factories give autoreleased actions, and null when an inner action is
// null.

IntervalAction* moveTo(float seconds, Point position);
IntervalAction* moveBy(float seconds, Point offset);
IntervalAction* jumpBy(float seconds, Point offset, float height, int jumps);
// Degrees, clockwise. Turns the shorter way.
IntervalAction* rotateTo(float seconds, float degrees);
IntervalAction* rotateBy(float seconds, float degrees);
IntervalAction* scaleTo(float seconds, float factorX, float factorY);
inline IntervalAction* scaleTo(float seconds, float factor) {
    return scaleTo(seconds, factor, factor);
}
IntervalAction* scaleBy(float seconds, float factorX, float factorY);
inline IntervalAction* scaleBy(float seconds, float factor) {
    return scaleBy(seconds, factor, factor);
}

// Relative to where the node stands.
struct BezierCurve {
    Point end;
    Point control1;
    Point control2;
};
IntervalAction* bezierBy(float seconds, const BezierCurve& curve);

IntervalAction* delay(float seconds);

IntervalAction* place(Point position);
IntervalAction* show();
IntervalAction* hide();

// The function may take the node and the data, the node, or nothing, and may remove the node. Whoever makes
// the action keeps what the data points to alive.
IntervalAction* callFunc(const Callback<Node*, void*>& function, void* data = nullptr);

// One after the other. A step that ends hands the rest of its frame to the next one, so a call step runs in
// the frame in which the step before it ended.
IntervalAction* sequence(const std::vector<IntervalAction*>& steps);
// All at once.
IntervalAction* spawn(const std::vector<IntervalAction*>& actions);
IntervalAction* repeat(IntervalAction* action, int times);
Action* repeatForever(IntervalAction* action);

// Other timings of an action; all end exactly where the action ends.
IntervalAction* easeBounceOut(IntervalAction* action);
IntervalAction* easeExponentialOut(IntervalAction* action);

// Goes to its end at once when it is stopped early.
IntervalAction* alwaysFinish(IntervalAction* action);

}  // namespace engine
