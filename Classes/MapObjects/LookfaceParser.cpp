/*
 * Turns a look and an action, or the id of an effect, into an animation or a setting by way of two
 * property lists. A look that its list knows gets the animation named there; when that fails, file
 * and id are computed from the numbers, and the fallback animation is the last resort. The lists
 * have to be loaded before the queries, which otherwise find no entries and give computed or
 * default values.
 */
#include "MapObjects/LookfaceParser.h"

#include "DesignUnits.h"
#include "MapObjects/Player.h"
#include "VLAnimationHelp.h"

using namespace VLEngine;

namespace {

constexpr unsigned kStanding = 0;
constexpr int kDefaultEffectFps = 20;
constexpr int kScaleTypePlace = 10'000'000;

// The id of an action's animation in the frame file of a look that the list doesn't have.
unsigned unlistedAnimationId(unsigned action) {
    switch (action) {
        case kStanding:
        case 5:
            return 10;
        case 7:
            return 50;
        case 8:
            return 60;
        default:
            return action;
    }
}

}  // namespace

VLAnimation* LookfaceParser::getAnimationByIndex(unsigned group, unsigned index, int anchor) const {
    return makeAnimation(group, index,
                         anchor == EnumFrameAnchorFoot ? EnumFrameAnchorFoot : EnumFrameAnchorCenter);
}

VLAnimation* LookfaceParser::getAnimationWithFPS(unsigned group, unsigned index, int framesPerSecond) const {
    VLAnimation* animation = getAnimationByIndex(group, index);
    if (animation) animation->setFPS(static_cast<float>(framesPerSecond));
    return animation;
}

VLAnimation* LookfaceParser::getAnimationByLookFaceAndIndex(unsigned lookface, unsigned action,
                                                            bool fallback) const {
    // The pair holds the animation first and the frame file second, so "1100_1101" makes animation
    // 1100 of file 1101.
    const auto entry = looks_.actionNumbers(lookface, static_cast<int>(action));
    VLAnimation* animation =
        entry ? makeAnimation(entry->second, entry->first, EnumFrameAnchorFoot) : nullptr;
    // Reached also when the listed animation can't be made. Look 123456 with action 7 gives
    // animation 50 of file 1234.
    if (!animation)
        animation = makeAnimation(lookface / 100, unlistedAnimationId(action), EnumFrameAnchorFoot);
    return animation || !fallback ? animation : makeFallbackAnimation();
}

VLAnimation* LookfaceParser::getStandAnimation(const Player* player, unsigned char mirror) const {
    if (!player) return nullptr;
    const auto lookface = static_cast<unsigned>(player->getLookFace());
    const VLAnimation* shown = player->getAnimation();
    // A look that isn't listed has no pair and so never equals what is shown; it gets a new
    // animation on each call.
    if (shown && looks_.actionNumbers(lookface, kStanding) ==
                     std::pair<unsigned, unsigned>(shown->getIdInGroup(), shown->getGroupId()))
        return nullptr;

    VLAnimation* animation = getAnimationByLookFaceAndIndex(lookface, kStanding);
    if (animation && mirror == 1) animation->setTransMirror(true);
    return animation;
}

int LookfaceParser::getAniOffSet(int effect) const {
    return VLString(effects_.text(effect, "offset")).toInt();
}

engine::Point LookfaceParser::getOffSetPoint(int effect) const {
    return VLAnimationHelp::unpackOffset(getAniOffSet(effect));
}

effectType LookfaceParser::getEffectScaleType(int effect) const {
    // 21015030 gives type 2, and a number with fewer than eight digits gives 0.
    return static_cast<effectType>(getAniOffSet(effect) / kScaleTypePlace);
}

int LookfaceParser::getEffectFPS(int effect) const {
    const VLString value = effects_.text(effect, "FPS");
    // An entry of "0" stays 0; the default is for an absent or empty one.
    return value.isEmpty() ? kDefaultEffectFps : value.toInt();
}

bool LookfaceParser::isNeedChangeDir(int effect) const {
    return VLString(effects_.text(effect, "isChangeDir")).toInt() == 1;
}

engine::Point LookfaceParser::getEffectScaleValue(int effect) const {
    return VLAnimationHelp::scaleIn(getDictOfEeffct(effect));
}

engine::Point LookfaceParser::getOffsetScaleValue(int effect) const {
    return isLargeDisplay() ? engine::Point{2, 2} : engine::Point{1, 1};
}
