#pragma once

#include "engine/Geometry.h"

namespace VLEngine {
class VLAnimation;
class VLAnimationNode;
class VLMainScene;
}  // namespace VLEngine

// Glows that go with the hero, and effects on the map. Missing animations show nothing; null changes nothing.

// Returns the aura of ranks 1 to 20 in fighting strength; null for other ranks.
VLEngine::VLAnimation* capacityRankAura(int rank);
// Shows the aura at the feet of figures with a rank from 1 to 20. Other ranks change nothing.
void setHeroFootAnimation(int rank, VLEngine::VLAnimationNode* figure);
void setHeroBackAnimation(VLEngine::VLAnimation* animation, VLEngine::VLAnimationNode* figure);
void resetHeroBackAnimationPosition(VLEngine::VLAnimationNode* figure, const engine::Point& position);

// Plays an effect once on the map around the hero, and removes it after so many seconds.
void playEffect(unsigned int effect, engine::Point mapPoint, float seconds);
void playEffect(VLEngine::VLMainScene& map, unsigned int effect, engine::Point mapPoint, float seconds);
