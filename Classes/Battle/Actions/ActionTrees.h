#pragma once

#include "Battle/Actions/NBAction.h"
#include "Battle/Fighters/LayerAnimation.h"

#include <vector>

namespace VLEngine {
class VLAnimation;
}
struct _vlBezierConfig;

// Builds the actions of fighters. All are autoreleased, and all durations are in seconds.
//
//     role->addAction(act::sequence({act::delay(0.5F), act::call({role, &NBRole::removeSelf})}));
namespace act {

using Step = NBActionInterval*;

// Null steps are left out.
Step sequence(const std::vector<Step>& steps);
Step spawn(const std::vector<Step>& steps);

Step delay(float seconds);
Step call(const engine::Callback<>& callback);
Step fadeOut(float seconds);

Step moveTo(float seconds, engine::Point point);
Step moveBy(float seconds, engine::Point offset);
// Follows the frames of the role's animation and ends with it.
Step moveWithFrames(engine::Point offset);
Step jumpUp(float seconds, float height);
Step jumpDown(float seconds, float height);
// Comes down by this height, taking longer the higher it is.
Step fall(float height);
Step bezierBy(float seconds, const _vlBezierConfig& curve);
// A curve that leaves flat and is pulled up to this height halfway to its end.
Step arc(float seconds, engine::Point end, float height);

enum Passes { Once, Looping };
// Both return null when there is nothing to play.
Step play(VLEngine::VLAnimation* animation, Passes passes);
Step playLayers(LayerAnimations layers, Passes passes);

}  // namespace act
