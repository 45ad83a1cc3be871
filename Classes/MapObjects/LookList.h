#pragma once

#include "engine/Dictionary.h"
#include "vlengine/VLAnimation.h"

#include <optional>
#include <utility>

// A property list that holds a dictionary of texts for each look or effect.
class LookList {
public:
    // A missing file is reported to the server, and what was loaded before stays.
    void load(const char* resourcePath);

    // Null when the list isn't loaded or doesn't have the id.
    engine::Dictionary* entriesOf(long long id) const;
    // The empty text when anything is missing.
    const char* text(long long id, const char* key) const { return textIn(entriesOf(id), key); }
    const char* actionText(unsigned lookface, int action) const;
    // The two numbers of an entry such as "1100_1101". Entries under four characters don't count.
    std::optional<std::pair<unsigned, unsigned>> actionNumbers(unsigned lookface, int action) const;

    static const char* textIn(const engine::Dictionary* dictionary, const char* key);

private:
    engine::Ref<engine::Dictionary> root_;
};

// Null when the frame file or the animation is missing.
VLEngine::VLAnimation* makeAnimation(unsigned frameFile, unsigned id, VLEngine::EnumFrameAnchor anchor);
// Stands in for every look whose animation is missing. The number is both its id and that of its frame file.
constexpr int kFallbackAnimation = 1100;
VLEngine::VLAnimation* makeFallbackAnimation();
