#pragma once

#include "engine/Action.h"
#include "engine/Callback.h"
#include "engine/Geometry.h"

#include <initializer_list>
#include <vector>

namespace engine {

// All durations are in seconds; all factories give autoreleased actions, null when an inner action is null.

IntervalAction* moveTo(float seconds, Point position);
IntervalAction* moveBy(float seconds, Point offset);
IntervalAction* jumpBy(float seconds, Point offset, float height, int jumps);
// Degrees, clockwise.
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

InstantAction* place(Point position);
InstantAction* show();
InstantAction* hide();
// The function may take the node or nothing, and may remove the node.
InstantAction* callFunc(const Callback<Node*>& function);
// Hands a value on with the node; whoever makes the action keeps what it points to alive.
InstantAction* callFuncWithData(const Callback<Node*, void*>& function, void* data);

// One after the other. A step that ends hands the rest of its frame to the next one, so a call step runs in
// the frame in which the step before it ended.
Action* sequence(const std::vector<Action*>& steps);
inline Action* sequence(std::initializer_list<Action*> steps) {
    return sequence(std::vector<Action*>(steps));
}
// All at once.
Action* spawn(const std::vector<Action*>& actions);
inline Action* spawn(std::initializer_list<Action*> actions) {
    return spawn(std::vector<Action*>(actions));
}
Action* repeat(Action* action, int times);
Action* repeatForever(Action* action);

// Other timings of an action; all end exactly where the action ends.
IntervalAction* easeBounceOut(IntervalAction* action);
IntervalAction* easeExponentialOut(IntervalAction* action);

}  // namespace engine
