#pragma once

#include "engine/Dictionary.h"
#include "engine/Geometry.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

namespace VLEngine {

// Answers questions about looks and effects from their tables, and finds the pictures of the user interface.
// Without a table, or for an unknown effect, the answers are those of a plain effect.
class VLAnimationHelp : public engine::Object,
                        public engine::Singleton<VLAnimationHelp, engine::SingletonGroup::Data> {
public:
    // The full path of a picture of the user interface: from the folder for this display's size if it is
    // there, else from the bare path. Null when there is none.
    static const char* getRealUIResourcePath(const char* path);
    // Returns the same path as a text that lasts as long as the process.
    static const VLString* findUIResource(const char* path);
    // The folder for this display's size, below that of the resources.
    static VLString uiResourceFolder();

    // "common/ani/dat/LookFace.plist": look → action → text. Null while the file is missing.
    engine::Dictionary* getLookFaceDict();
    // "common/ani/dat/specialAniCfg.plist": effect → settings.
    engine::Dictionary* getAniOffserDict();
    engine::Dictionary* getDictOfEeffct(int effect);
    // Empty when there is no such text.
    static VLString valueForKey(const char* key, const engine::Dictionary* dictionary);

    VLString getActionString(unsigned look, int action);

    int getEffectFPS(int effect);
    // Packed in decimal digits: scale type, signs, three for x, three for y.
    int getAniOffSet(int effect);
    int getEffectScaleType(int effect);
    // The unpacked offset in points.
    engine::Point getOffSetPoint(int effect);
    // Whether the effect turns with its role.
    bool isNeedChangeDir(int effect);
    engine::Point getEffectScaleValue(int effect);
    bool isNeedScale(int effect);
    engine::Point getOffsetScaleValue(int effect);
    engine::Point getResolutionScaleValue(int effect);

    // Offset and scale from an effect's settings, also those of a list that another class has loaded.
    static engine::Point unpackOffset(int packed);
    static engine::Point scaleIn(const engine::Dictionary* settings);

private:
    engine::Ref<engine::Dictionary> looks_;
    engine::Ref<engine::Dictionary> effects_;
};

}  // namespace VLEngine
