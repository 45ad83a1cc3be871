#pragma once

#include "PictureTile.h"
#include "Protocol/IdRange.h"
#include "UI/RichText.h"

#include <optional>
#include <vector>

// The first number of an icon that shows a red packet, which is also the mark of its link.
constexpr IdRange kRedPackets{10'000'001, 19'999'999};

// What the numbers of an icon stand for when it lies among the words of a text.
struct TextIcon {
    VLEngine::VLString picture;
    VLEngine::PicturePart part;
    // Only icons that can be clicked have a link.
    std::optional<stringObj> link;
};

// Returns nothing for numbers that no icon has.
std::optional<TextIcon> textIcon(const std::vector<VLEngine::VLString>& numbers);

// Returns the image of an emote, which are counted from 0.
TextIcon emote(int number);

// Returns the link of an icon that stands for an item or another thing. Emotes and red packets are neither.
std::optional<stringObj> thingLink(const std::vector<VLEngine::VLString>& numbers);

// Returns the image of the VIP badge that stands beside a player's name.
VLEngine::VLString vipPicture(int level);
