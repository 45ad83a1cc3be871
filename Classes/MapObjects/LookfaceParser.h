#pragma once

#include "MapObjects/LookList.h"
#include "MapObjects/LookfaceObject.h"
#include "engine/Singleton.h"

class Player;

// How an effect is scaled; only scripts know what the numbers mean.
enum effectType : int {};

// Decodes looks, finds the animations that windows show for them, and knows the settings of effects. The
// entries of its list of looks name the animation first and then the frame file.
class LookfaceParser : public engine::Object,
                       public engine::Singleton<LookfaceParser, engine::SingletonGroup::Data> {
public:
    // These two load the lists.
    void getLookFaceDict() { looks_.load("common/ani/dat/LookFace.plist"); }
    void getAniOffserDict() { effects_.load("common/ani/dat/specialAniCfg.plist"); }

    LookfaceObject* parser(int lookface, bool alternative = false) const {
        return engine::make<LookfaceObject>(lookface, alternative);
    }
    const char* valueForKey(const char* key, const engine::Dictionary* dictionary) const {
        return LookList::textIn(dictionary, key);
    }
    const char* getActionString(unsigned lookface, int action) const {
        return looks_.actionText(lookface, action);
    }

    // These return null when the animation is missing.
    VLEngine::VLAnimation* getAnimationByIndex(unsigned group, unsigned index,
                                               int anchor = VLEngine::EnumFrameAnchorCenter) const;
    VLEngine::VLAnimation* getAnimationWithFPS(unsigned group, unsigned index, int framesPerSecond) const;
    VLEngine::VLAnimation* getAnimationByLookFaceAndIndex(unsigned lookface, unsigned action = 0,
                                                          bool fallback = true) const;
    // Returns null also when the player shows this animation already.
    VLEngine::VLAnimation* getStandAnimation(const Player* player, unsigned char mirror) const;
    // This list has no walking animations, but scripts may ask.
    VLEngine::VLAnimation* getMoveAnimation(const Player*, unsigned char, unsigned char) const {
        return nullptr;
    }

    // The settings of an effect; one without any gets the defaults.
    engine::Dictionary* getDictOfEeffct(int effect) const { return effects_.entriesOf(effect); }
    // The digits hold the scale type, the quadrant, and three each for x and y.
    int getAniOffSet(int effect) const;
    engine::Point getOffSetPoint(int effect) const;
    effectType getEffectScaleType(int effect) const;
    int getEffectFPS(int effect) const;
    bool isNeedChangeDir(int effect) const;
    engine::Point getEffectScaleValue(int effect) const;
    bool isNeedScale(int effect) const { return getEffectScaleValue(effect) != engine::Point{1, 1}; }
    // Depends on the display only.
    engine::Point getOffsetScaleValue(int effect) const;

private:
    LookList looks_;
    LookList effects_;
};
