/*
 * Answers questions about effects and looks from two property lists, and finds the full paths of
 * interface pictures. Questions about an effect's settings go through getDictOfEeffct() and then
 * valueForKey(), which turns a missing table, entry or key into an empty text, so the callers need
 * no checks of their own. The display's size decides the picture folder, the key of the scale and
 * the factor for offsets.
 */
#include "VLAnimationHelp.h"

#include "DesignUnits.h"
#include "engine/FileUtility.h"
#include "engine/Missing.h"
#include "vlengine/AssetPaths.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <iterator>
#include <string>

namespace VLEngine {

namespace {

constexpr int kDefaultFPS = 10;

// Which of the offset's numbers are negative.
constexpr int kYNegative[] = {2, 8, 6};
constexpr int kXNegative[] = {3, 5, 6};

float offsetScale() {
    return isLargeDisplay() ? 2 : 1;
}

const VLString* findForDisplay(const char* path) {
    const VLString* found = findAsset(VLAnimationHelp::uiResourceFolder() + path);
    return found ? found : VLPath::getResourceFile(nullptr, path);
}

// Read on first use; a missing file is looked for again.
engine::Dictionary* table(engine::Ref<engine::Dictionary>& known, const char* path) {
    if (known) return known;
    const VLString* file = VLPath::getResourceFile(nullptr, path);
    if (file) known = engine::readPropertyList(file->c_str());
    return known;
}

}  // namespace

VLString VLAnimationHelp::uiResourceFolder() {
    return isLargeDisplay() ? "common/UIResource_HD/" : "common/UIResource/";
}

const VLString* VLAnimationHelp::findUIResource(const char* path) {
    if (!path) return nullptr;
    const VLString* found = findForDisplay(path);
    // Some names end in ".pn" or ".jp", but the art may have these images with the full ending.
    const std::string_view name = path;
    // "button.pn" is tried again as "button.png", and "photo.jp" as "photo.jpg", each in the
    // display's folder first and then as the bare path.
    if (!found && (name.ends_with(".pn") || name.ends_with(".jp")))
        found = findForDisplay((VLString(path) + "g").c_str());
    // An empty path counts as no picture wanted and isn't logged.
    if (!found && *path) engine::logMissing("image", path);
    return found;
}

const char* VLAnimationHelp::getRealUIResourcePath(const char* path) {
    const VLString* found = findUIResource(path);
    return found ? found->c_str() : nullptr;
}

engine::Dictionary* VLAnimationHelp::getLookFaceDict() {
    return table(looks_, "common/ani/dat/LookFace.plist");
}

engine::Dictionary* VLAnimationHelp::getAniOffserDict() {
    return table(effects_, "common/ani/dat/specialAniCfg.plist");
}

engine::Dictionary* VLAnimationHelp::getDictOfEeffct(int effect) {
    const engine::Dictionary* effects = getAniOffserDict();
    // Keys are decimal texts: the settings of effect 12 are found under "12".
    return effects ? effects->child(std::to_string(effect)) : nullptr;
}

VLString VLAnimationHelp::valueForKey(const char* key, const engine::Dictionary* dictionary) {
    // Accepting a null dictionary lets callers pass on the result of child() unchecked.
    const std::string* text = key && dictionary ? dictionary->text(key) : nullptr;
    return text ? VLString(*text) : VLString();
}

VLString VLAnimationHelp::getActionString(unsigned look, int action) {
    const engine::Dictionary* looks = getLookFaceDict();
    // The look comes first: look 5 with action 3 reads the text "3" inside the entry "5".
    return looks ? valueForKey(std::to_string(action).c_str(), looks->child(std::to_string(look)))
                 : VLString();
}

int VLAnimationHelp::getEffectFPS(int effect) {
    const VLString text = valueForKey("FPS", getDictOfEeffct(effect));
    // The default stands in only for a missing or empty text. A "0" in the file is passed on as 0,
    // so a caller that divides by the rate must expect it.
    return text.isEmpty() ? kDefaultFPS : text.toInt();
}

int VLAnimationHelp::getAniOffSet(int effect) {
    return valueForKey("offset", getDictOfEeffct(effect)).toInt();
}

int VLAnimationHelp::getEffectScaleType(int effect) {
    return getAniOffSet(effect) / 10'000'000;
}

engine::Point VLAnimationHelp::getOffSetPoint(int effect) {
    return unpackOffset(getAniOffSet(effect));
}

// Reads the digits from the right. 16020035 splits into scale type 1, signs 6, x 020 and y 035.
// Code 6 is in both lists of negatives, so the result is (-20, -35), doubled to (-40, -70) on a
// large display. Codes 3 and 5 turn only x, 2 and 8 only y, and others leave both positive.
engine::Point VLAnimationHelp::unpackOffset(int packed) {
    const int signs = packed / 1'000'000 % 10;
    const auto isOneOf = [&](const auto& codes) {
        return std::find(std::begin(codes), std::end(codes), signs) != std::end(codes);
    };
    const auto x = static_cast<float>(packed / 1000 % 1000);
    const auto y = static_cast<float>(packed % 1000);
    return engine::Point{isOneOf(kXNegative) ? -x : x, isOneOf(kYNegative) ? -y : y} * offsetScale();
}

bool VLAnimationHelp::isNeedChangeDir(int effect) {
    return valueForKey("isChangeDir", getDictOfEeffct(effect)).toInt() == 1;
}

engine::Point VLAnimationHelp::getEffectScaleValue(int effect) {
    return scaleIn(getDictOfEeffct(effect));
}

engine::Point VLAnimationHelp::scaleIn(const engine::Dictionary* settings) {
    // The files also have "800scacle", for a class of displays that the game doesn't tell apart.
    const auto parts = valueForKey(isLargeDisplay() ? "960scacle" : "480scacle", settings).split("_");
    // "1.5_2" gives (1.5, 2). A text that doesn't split into exactly two parts, such as one number
    // alone, leaves the effect unscaled.
    if (parts.size() != 2) return {1, 1};
    return {parts.at(0).toFloat(), parts.at(1).toFloat()};
}

bool VLAnimationHelp::isNeedScale(int effect) {
    // Comparing floats exactly works here, because the fallback is exactly (1, 1).
    return getEffectScaleValue(effect) != engine::Point{1, 1};
}

engine::Point VLAnimationHelp::getOffsetScaleValue(int effect) {
    // The same for each effect. unpackOffset() has already applied this factor to the points it
    // returns.
    return {offsetScale(), offsetScale()};
}

engine::Point VLAnimationHelp::getResolutionScaleValue(int effect) {
    return {1, 1};
}

}  // namespace VLEngine
