#pragma once

#include "engine/Ref.h"

#include <map>

namespace VLEngine {
class VLAnimation;
}

// Keeps the skill and hurt animations of one kind of fighter loaded, from before the first use until the last
// fighter that needs them has left. Without countUse, an animation that is there already isn't counted again.
class AnimationCache {
public:
    AnimationCache();
    ~AnimationCache();

    // With little memory, only the animations of what the skill throws are loaded in advance.
    void preloadSkill(unsigned skillId, bool countUse, bool smallMemory);
    void preloadHurtNBAnimation(int lookface, bool countUse);

    // Each counts one fighter out, and returns whether an animation was released.
    bool updataSingleSkill(unsigned skillId);
    bool updataHurtAnimation(int lookface);

    void clear();
    int useCount(unsigned animationId) const;

private:
    struct Entry {
        engine::Ref<VLEngine::VLAnimation> animation;
        int uses = 0;
    };

    bool reuse(unsigned animationId, bool countUse);
    void store(unsigned animationId, VLEngine::VLAnimation* animation);
    bool countOut(unsigned animationId);

    std::map<unsigned, Entry> entries_;
};
