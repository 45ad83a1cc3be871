/*
 * Looks up the pair of numbers listed for a look and an action, and builds the body animation, its
 * id or the matching effect from it.
 */
#include "MapObjects/VLLookfaceParser.h"

using namespace VLEngine;

VLAnimation* VLLookfaceParser::getAnimationByLookfaceAndIndex(unsigned lookface, dirAction action) const {
    const auto entry = actions_.actionNumbers(lookface, action);
    // A missing entry and an animation that cannot be made both end in the fallback.
    VLAnimation* animation =
        entry ? makeAnimation(entry->first, entry->second, EnumFrameAnchorFoot) : nullptr;
    return animation ? animation : makeFallbackAnimation();
}

int VLLookfaceParser::getAnimationIdByLookfaceAndIndex(unsigned lookface, dirAction action) const {
    const auto entry = actions_.actionNumbers(lookface, action);
    return entry ? static_cast<int>(entry->second) : 0;
}

VLAnimation* VLLookfaceParser::getEffectByLookfaceAndIndex(unsigned lookface, dirAction action) const {
    // Added to both numbers: an entry of 20 and 31 leads to the effect 10020 and 10031.
    constexpr unsigned kEffectOffset = 10'000;
    const auto entry = actions_.actionNumbers(lookface, action);
    if (!entry) return nullptr;
    return makeAnimation(entry->first + kEffectOffset, entry->second + kEffectOffset, EnumFrameAnchorCenter);
}
