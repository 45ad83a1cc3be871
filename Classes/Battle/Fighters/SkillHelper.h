#pragma once

#include "Battle/Fighters/LayerAnimation.h"

#include <cstdint>

class NBActionInterval;
struct __stuMagictype__;
namespace VLEngine {
class VLMainScene;
}

// Turns a row of the skill table into what its caster shows and how it moves. A tool is what a skill throws.
class SkillHelper {
public:
    static LayerAnimations getSkillAnimations(const __stuMagictype__& skill, std::uint32_t roleId,
                                              int lookface, bool isTool);
    // Null for a skill with id 0.
    static NBActionInterval* getSkillAction(const __stuMagictype__& skill, const VLEngine::VLMainScene* map,
                                            std::uint32_t roleId, int lookface, std::uint8_t direction,
                                            bool isTool);
};

class NBAnimation {
public:
    // The two layers of a look's action; empty when the look doesn't have it.
    static LayerAnimations get(int lookface, int action);
};
