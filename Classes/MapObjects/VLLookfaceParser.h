#pragma once

#include "MapObjects/LookList.h"
#include "Protocol/GameKinds.h"
#include "engine/Singleton.h"

// Finds the animation for what a look does: stand, walk, fall and so on. The entries of its list name the
// frame file first and then the animation.
class VLLookfaceParser : public engine::Object,
                         public engine::Singleton<VLLookfaceParser, engine::SingletonGroup::Data> {
public:
    void preLoadLookfaceDict() { actions_.load("common/ani/dat/VLLookface.plist"); }

    const char* valueForKey(const char* key, const engine::Dictionary* dictionary) const {
        return LookList::textIn(dictionary, key);
    }
    const char* getActionString(unsigned lookface, int action) const {
        return actions_.actionText(lookface, action);
    }

    VLEngine::VLAnimation* getAnimationByIndex(
        unsigned group, unsigned index,
        VLEngine::EnumFrameAnchor anchor = VLEngine::EnumFrameAnchorFoot) const {
        return makeAnimation(group, index, anchor);
    }
    // Gives the fallback animation when the look has none for the action.
    VLEngine::VLAnimation* getAnimationByLookfaceAndIndex(unsigned lookface,
                                                          dirAction action = dirAction_Stand) const;
    // Returns 0 when the look has no entry for the action.
    int getAnimationIdByLookfaceAndIndex(unsigned lookface, dirAction action) const;
    // The effect that goes with the action, or null.
    VLEngine::VLAnimation* getEffectByLookfaceAndIndex(unsigned lookface, dirAction action) const;

private:
    LookList actions_;
};
