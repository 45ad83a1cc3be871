#pragma once

#include "PictureTile.h"
#include "UI/RichText.h"

#include <optional>
#include <vector>

// What the numbers of an icon stand for when it lies among the words of a text.
struct TextIcon {
    VLEngine::VLString picture;
    VLEngine::PicturePart part;
    // Only icons that can be clicked have a link.
    std::optional<stringObj> link;
};

// Returns nothing for numbers that no icon has.
std::optional<TextIcon> textIcon(const std::vector<VLEngine::VLString>& numbers);

// Returns the link of an icon that stands for an item or another thing. Emotes and red packets are neither.
std::optional<stringObj> thingLink(const std::vector<VLEngine::VLString>& numbers);

// Returns the image of the VIP badge that stands beside a player's name.
VLEngine::VLString vipPicture(int level);
