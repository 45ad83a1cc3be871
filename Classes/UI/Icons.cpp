/*
 * Turns the game's numbers into what stands for them on screen: picture paths, parts of icon
 * sheets, animations, colours and names. The functions keep no state of their own; they use small
 * tables and the digits of the numbers, and ask shared parsers and factories for the rest. Several
 * tables are read by position, so the order of their entries matters. Functions that return
 * pointers give null when nothing is found, which callers must test. Parts of sheets come in
 * design units or in points depending on the function, so they must not be converted twice.
 */
#include "UI/Icons.h"

#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Protocol/CombatAttribute.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/IdRange.h"
#include "UI/Build.h"
#include "UI/RichText.h"
#include "VLAnimationHelp.h"
#include "VLAnimationNode.h"
#include "VLButton.h"
#include "VLImage.h"
#include "vlengine/VLAnimationFactory.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <span>

using engine::Rect;
using VLEngine::VLAnimationNode;
using VLEngine::VLString;

namespace {

// There is one badge for each ten levels: 1 to 10, 11 to 20 and so on.
constexpr std::array kBadges{1, 1, 2, 2, 4, 4, 7, 5, 3, 6};

// The level must be 1 to 100, as the index is not checked here. Taking off 1 keeps 70 with 61 to
// 69: 69 / 10 is 6, which gives badge 7.
int badgeOf(int level) {
    return kBadges[static_cast<std::size_t>(level - 1) / 10];
}

// Returns null without the animation.
VLAnimationNode* animationNode(int animation, VLEngine::EnumFrameAnchor anchor) {
    auto* found = VLEngine::VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
        animation, static_cast<unsigned>(animation), anchor);
    return found ? VLAnimationNode::nodeWithAnimation(found) : nullptr;
}

struct NamedText {
    int number;
    const char* key;
};

// The first entry with the number wins; without one the key in the last parameter is used.
VLString textFor(std::span<const NamedText> texts, int number, const char* otherwise) {
    const auto text = std::ranges::find(texts, number, &NamedText::number);
    return languageText(text == texts.end() ? otherwise : text->key);
}

}  // namespace

VLString getImgIconPagth(int id, bool isItem) {
    return VLString(isItem ? "item/" : "icon/") + id + ".jpg";
}

VLString getFacePathById(int) {
    return {};
}

const VLString* getFaceImagePath(unsigned look, int variant) {
    // The position in this list becomes the last digit of the file number. Face 141010 is at 2, so
    // it gives 312003 for variant 0 and 311003 for others. Faces that are not listed keep their
    // own number.
    constexpr std::array kPlayers{121010U, 131010U, 141010U, 111010U, 151010U, 171010U};
    constexpr unsigned kFirstVariant = 311001;
    constexpr unsigned kSecondVariant = 312001;
    unsigned face = TableParser::getSingleton()->getFaceiconByKey(look);
    const auto* const player = std::ranges::find(kPlayers, face);
    if (player != kPlayers.end())
        face = (variant != 0 ? kFirstVariant : kSecondVariant) +
               static_cast<unsigned>(player - kPlayers.begin());
    return VLEngine::VLAnimationHelp::findUIResource(fmt::format("faceicon/{}.jpg", face).c_str());
}

VLEngine::VLImage* getFaceImg(unsigned look, int variant) {
    const VLString* path = getFaceImagePath(look, variant);
    return path ? VLEngine::VLImage::imageWithFile(path->c_str()) : nullptr;
}

const VLString* getInstanceFaceImgPath(unsigned look) {
    // The order differs from the list in getFaceImagePath() and decides the file: 141010 is at 3,
    // so 605 + 3 is padded to 00608 and gives instance/new00608.png. Other faces use their number
    // without padding.
    constexpr std::array kPlayers{111010U, 131010U, 121010U, 141010U, 151010U};
    constexpr int kFirstPlayerImage = 605;
    const unsigned face = TableParser::getSingleton()->getFaceiconByKey(look);
    const auto* const player = std::ranges::find(kPlayers, face);
    const std::string number = player != kPlayers.end()
                                   ? fmt::format("{:05}", kFirstPlayerImage + (player - kPlayers.begin()))
                                   : std::to_string(face);
    return VLEngine::VLAnimationHelp::findUIResource(fmt::format("instance/new{}.png", number).c_str());
}

Rect ImagePointer(int sheet, int index) {
    // The last four digits are width and height: 5662020 gives 20 by 20, so icon 3 starts at 60. A
    // sheet ending in 1616 is cut in steps of 28, and its icon 2 starts at 56.
    int width = sheet % 10000 / 100;
    int height = sheet % 100;
    // Sheets of this size hold larger icons than they say.
    if (width == 16 && height == 16) width = height = 28;
    const auto iconWidth = static_cast<float>(width);
    return setRealRect({static_cast<float>(index) * iconWidth, 0, iconWidth, static_cast<float>(height)});
}

Rect getItemTypeImage(int, int&) {
    return {0, 0, 42, 42};
}

Rect getSkillTypeImage(int skillType, int& sheet) {
    constexpr float kSize = 28;
    constexpr int kIconsInSheet = 100;
    constexpr std::int64_t kFirstSheet = 5'001'616;
    constexpr std::int64_t kSheetStep = 10'000;
    // Each sheet holds a hundred icons. Skill 205 is icon 5 of the third sheet, 5021616, and
    // starts at 5 * 28 = 140. The step of 10000 leaves the size digits at the end of the number
    // alone.
    sheet = static_cast<int>(kFirstSheet + skillType / kIconsInSheet * kSheetStep);
    return {static_cast<float>(skillType % kIconsInSheet) * kSize, 0, kSize, kSize};
}

int getChatIconIndex(int id) {
    constexpr struct {
        IdRange ids;
        int index;
    } kSharedIcons[] = {{{11, 3099}, 1}, {{3100, 5099}, 0}, {{5100, 7099}, 3}};
    for (const auto& icon : kSharedIcons)
        if (icon.ids.contains(id)) return icon.index;
    // Things outside the ranges are their own index, cut to eight bits: 7 stays 7, while 7100
    // becomes 188.
    return static_cast<std::uint8_t>(id);
}

void setItemBtnTitle(int itemType, VLEngine::VLNode* node) {
    auto* button = dynamic_cast<VLEngine::VLButton*>(node);
    if (!button) return;
    Rect part;
    const VLString icon = itemIconPath(itemType, part);
    // The part is in design units but a title takes points, hence the conversion. Without an icon
    // the button keeps its title.
    if (!icon.isEmpty()) button->setTitle(icon.c_str(), setRealRect(part));
}

// The level must be below 100, since the tens are drawn as one digit: 42 puts a 4 left of the
// middle and a 2 right of it. Earlier digits are not removed, so a second call would draw over
// them.
void addLevelDigits(VLEngine::VLNode* icon, unsigned level) {
    const auto addDigit = [icon](unsigned digit, float offset) {
        addImagePart(icon, "img/new00074.png", {10 * static_cast<float>(digit), 0, 10, 12},
                     {.position = middleOf(icon) + engine::Point{offset, 0}});
    };
    if (level < 10) return addDigit(level, 0);
    addDigit(level / 10, -4);
    addDigit(level % 10, 4);
}

VLAnimationNode* getQualityNode(int quality) {
    constexpr std::array kAnimations{1013, 1014, 1015, 1030, 1027, 1072, 1072, 1072};
    constexpr int kOther = 1012;
    // Qualities count from 1, and 6, 7 and 8 share an animation. Any other number, 0 and negative
    // ones included, gets kOther instead of null.
    const bool isKnown = quality >= 1 && quality <= static_cast<int>(kAnimations.size());
    return animationNode(isKnown ? kAnimations[static_cast<std::size_t>(quality - 1)] : kOther,
                         VLEngine::EnumFrameAnchorFoot);
}

VLAnimationNode* getWizardAniNodeWithLevel(int level) {
    constexpr IdRange kLevels{1, 100};
    constexpr int kBadgeAnimations = 7000;
    // This test must come before badgeOf(), which would read outside its table. Level 95 has badge
    // 6 and so animation 7006.
    if (!kLevels.contains(level)) return nullptr;
    return animationNode(kBadgeAnimations + badgeOf(level), VLEngine::EnumFrameAnchorCenter);
}

int getWizardKingWithLevel(int level) {
    if (level == 0) return 0;
    // These are the levels after which kBadges changes its number, so the two tables must be
    // changed together. 10, 30 and 50 are left out because the next ten levels have the same
    // badge.
    constexpr std::array kBetweenBadges{20, 40, 60, 70, 80, 90};
    const bool isBetween = std::ranges::find(kBetweenBadges, level) != kBetweenBadges.end();
    // Level 50 gives badge 4, but 60 gives the last one, 6. Negative levels and those above 90
    // also end there, which keeps badgeOf() within its table.
    return level < 0 || level > 90 || isBetween ? kBadges.back() : badgeOf(level);
}

int qualityColorNumber(long itemType) {
    // Type 1235 ends in 5 and gives colour 3. The colour numbers do not rise with the quality, and
    // last digits below 5 share colour 0.
    switch (itemType % 10) {
        case 5:
            return 3;
        case 6:
            return 4;
        case 7:
            return 7;
        case 8:
            return 6;
        case 9:
            return 5;
        default:
            return 0;
    }
}

engine::Color gGetItemColor(unsigned int itemType) {
    return richTextColor(qualityColorNumber(itemType));
}

VLString getAttributeNameByTypeIdOfHunter(int attributeType) {
    constexpr NamedText kAttributes[] = {{AttributeStrength, "str30339"},
                                         {AttributePhysique, "str30340"},
                                         {AttributeAtk, "str0388"},
                                         {AttributeDef, "str0389"},
                                         {AttributeRage, "str3353"},
                                         {AttributeSkillAtk, "str0390"},
                                         {AttributeSkillDef, "str0391"},
                                         {AttributeDivineMight, "strmr000015"},
                                         {AttributeBlock, "str30337"},
                                         {AttributeSabotage, "str30338"},
                                         {AttributeCritResistance, "str30332"},
                                         {AttributeAttackStrength, "str30333"},
                                         {AttributeSkillStrength, "str30334"},
                                         {AttributeWithStand, "str30335"},
                                         {AttributeAccurate, "str30336"},
                                         {AttributeDefDamage, "str0403"},
                                         {AttributeBaojiRate, "str3354"},
                                         {AttributeDefBaojiRate, "str0405"},
                                         {AttributeBaojiDmg, "str0406"},
                                         {AttributeDamage, "str0402"}};
    // The last digit of the type plays no part in the name: 120 to 129 all look up 12.
    return textFor(kAttributes, attributeType / 10, "");
}

const char* professionKey(int profession) {
    constexpr const char* kKeys[] = {"str6041", "str6042", "str6043", "str6044", "str21112", "stryf000382"};
    // Professions count from 1, so 1 takes the first key, while 0 and 7 give null.
    return profession >= 1 && profession <= std::ssize(kKeys) ? kKeys[profession - 1] : nullptr;
}

VLString getProfession() {
    // Before there is hero data, the name falls back to the same text as for an unknown
    // profession.
    const char* key = heroInfo() ? professionKey(heroInfo()->ucProfession) : nullptr;
    return languageText(key ? key : "str6008");
}
