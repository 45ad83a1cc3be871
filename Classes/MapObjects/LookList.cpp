/*
 * Loads a property list and answers lookups in it, with numeric ids and actions turned into text
 * keys. Until load() has succeeded, entriesOf() gives null.
 */
#include "MapObjects/LookList.h"

#include "Core/Upcalls.h"
#include "engine/FileUtility.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

// If the file is missing, that is reported and the root stays what it was.
void LookList::load(const char* resourcePath) {
    if (const VLString* file = VLPath::getResourceFile(nullptr, resourcePath))
        root_ = engine::readPropertyList(file->c_str());
    else
        reportMissingFile(resourcePath);
}

engine::Dictionary* LookList::entriesOf(long long id) const {
    return root_ ? root_->child(std::to_string(id)) : nullptr;
}

const char* LookList::actionText(unsigned lookface, int action) const {
    return text(lookface, std::to_string(action).c_str());
}

// Splits an entry such as "12_345" into 12 and 345. "1_2" is too short with 3 characters, and
// "1_2_3" has too many parts.
std::optional<std::pair<unsigned, unsigned>> LookList::actionNumbers(unsigned lookface, int action) const {
    constexpr int kMinLength = 4;
    const VLString entry = actionText(lookface, action);
    auto parts = entry.split("_");
    if (entry.length() < kMinLength || parts.size() != 2) return std::nullopt;
    return std::pair<unsigned, unsigned>(parts[0].toInt(), parts[1].toInt());
}

// Gives an empty text instead of null, so callers needn't check. The text belongs to the
// dictionary and must not outlive it.
const char* LookList::textIn(const engine::Dictionary* dictionary, const char* key) {
    const std::string* text = dictionary && key ? dictionary->text(key) : nullptr;
    return text ? text->c_str() : "";
}

VLAnimation* makeAnimation(unsigned frameFile, unsigned id, EnumFrameAnchor anchor) {
    return VLAnimationFactory::getSingleton()->generateAnimationFormPlist(static_cast<int>(frameFile), id,
                                                                          anchor);
}

VLAnimation* makeFallbackAnimation() {
    return makeAnimation(kFallbackAnimation, kFallbackAnimation, EnumFrameAnchorFoot);
}
