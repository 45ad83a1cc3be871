#include "UI/TextIcons.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "DesignUnits.h"
#include "Protocol/IdRange.h"
#include "UI/Icons.h"

#include <cstddef>
#include <cstdint>

using VLEngine::VLString;

namespace {

// An icon's first number decides what it shows and where its link leads.
constexpr std::int64_t kLastItemIcon = 9999;
constexpr IdRange kEmotes{10'000, 10'099};
constexpr std::int64_t kLastEmote = 10'049;  // the rest of the range shows nothing
constexpr IdRange kHiddenIcons{20'000, 29'999};
constexpr IdRange kCodeLinkIcons{30'001, 39'999};
constexpr IdRange kIdLinkIcons{50'001, 59'999};
// Second numbers above these hide one of kHiddenIcons, and give any other icon a link.
constexpr std::int64_t kMaxShownCode = 10'000;
constexpr std::int64_t kMaxCodeWithoutLink = 1'000'000'000;

class IconNumbers {
public:
    explicit IconNumbers(const std::vector<VLString>& numbers) : numbers_(numbers) {}
    // Returns 0 for one that is missing.
    std::int64_t operator[](std::size_t i) const { return i < numbers_.size() ? numbers_[i].toInt64() : 0; }
    std::size_t size() const { return numbers_.size(); }

private:
    const std::vector<VLString>& numbers_;
};

// Makes the small icon that stands for an item or another thing.
TextIcon thing(std::int64_t number, const std::optional<stringObj>& link) {
    constexpr int kSheet = 5662020;
    return {.picture = "item/5662020.png",
            .part = ImagePointer(kSheet, getChatIconIndex(static_cast<int>(number))),
            .link = link};
}

// Makes the link to an item: a click on (0,1032001,7788,5) shows item 7788.
stringObj itemLink(const IconNumbers& numbers) {
    stringObj link;
    link.nItemFlag = 1;
    const std::int64_t code = numbers[1];
    if (code <= 0) return link;
    link.setCode(code);
    if (numbers.size() == 2) link.nId = static_cast<int>(code);
    link.nParam1 = numbers[2];
    link.nParam2 = numbers[3];
    constexpr int kItemDetails = 1032;
    if (numbers.size() >= 4 && link.nId == kItemDetails && link.nKind == 0 && link.nParam1 == -1) {
        link.nId = -1;
        link.nParam2 = -1;
    }
    return link;
}

stringObj codeLink(const IconNumbers& numbers) {
    stringObj link;
    if (numbers[1] <= 0) return link;
    link.setCode(numbers[1]);
    link.nParam1 = numbers[2];
    link.nParam2 = numbers[3];
    return link;
}

stringObj idLink(const IconNumbers& numbers) {
    stringObj link;
    if (numbers[1] <= 0) return link;
    link.nId = static_cast<int>(numbers[1]);
    link.nParam1 = numbers[2];
    return link;
}

// Makes the icon of a red packet. A script tells whether the player has already opened it.
TextIcon redPacket(const IconNumbers& numbers) {
    stringObj link;
    link.nMark = static_cast<int>(numbers[0]);
    link.nId = static_cast<int>(numbers[1]);
    LuaReCall::getSingleton()->setnID(link.nId);
    const bool isOpen = callScript("ActivityMain_getRedpacketAwardFlagById") != 0;
    return {
        .picture = isOpen ? "active/dscz/dsczHB4.png" : "active/dscz/dsczHB3.png", .part = {}, .link = link};
}

}  // namespace

std::optional<stringObj> thingLink(const std::vector<VLString>& list) {
    const IconNumbers numbers(list);
    const std::int64_t kind = numbers[0];
    if (kind <= kLastItemIcon) return itemLink(numbers);
    if (kCodeLinkIcons.contains(kind)) return codeLink(numbers);
    if (kIdLinkIcons.contains(kind)) return idLink(numbers);
    if (numbers[1] <= kMaxCodeWithoutLink) return std::nullopt;
    stringObj link;
    link.nParam2 = numbers[1];
    return link;
}

TextIcon emote(int number) {
    constexpr int kInFirstSheet = 12;  // the others lie in a second one
    constexpr float kSize = 16;        // design units
    const bool isInFirstSheet = number < kInFirstSheet;
    const auto frame = static_cast<float>(isInFirstSheet ? number : number - kInFirstSheet);
    return {.picture = isInFirstSheet ? "img/5861818.png" : "img/5871818.png",
            .part = setRealRect({frame * kSize, 0, kSize, kSize}),
            .link = {}};
}

std::optional<TextIcon> textIcon(const std::vector<VLString>& list) {
    const IconNumbers numbers(list);
    const std::int64_t kind = numbers[0];
    const std::int64_t code = numbers[1];
    if (kHiddenIcons.contains(kind) && code > kMaxShownCode) return std::nullopt;
    if (kEmotes.contains(kind)) {
        if (kind > kLastEmote || code > kEmotes.last) return std::nullopt;
        return emote(static_cast<int>(kind - kEmotes.first));
    }
    if (kRedPackets.contains(kind)) return redPacket(numbers);
    return thing(kind, thingLink(list));
}

VLString vipPicture(int level) {
    constexpr std::int64_t kBeforeFirst = 608;
    return VLString("2.8/VIP/new00") + VLString(level + kBeforeFirst) + ".png";
}
