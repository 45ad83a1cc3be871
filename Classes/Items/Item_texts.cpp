/*
 * Builds the texts that describe an item: attribute names, effect and gem lines, and the whole
 * tip. One table turns an attribute index into a language key, in three namings, and the methods
 * that start from an effect type drop its last digit to get that index. Strengthening, star, mark
 * and wings bonuses are worked out on the way and go only into the text. The result of getTip is
 * also kept in the item, since callers get a bare pointer to it.
 */
#include "Core/FormatText.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Items/Item.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTexts.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "Protocol/CombatAttribute.h"

#include <fmt/format.h>

#include <ctime>

using VLEngine::VLString;

namespace {

struct AttributeName {
    int index;
    const char* key;
    const char* newKey;
    // A row without a fourth string reuses its key here, so itemKey is set in each row.
    const char* itemKey = key;
};
constexpr AttributeName kAttributeNames[] = {
    {AttributeStrength, "str8127", "str0400"},
    {AttributePhysique, "str8128", "str0401"},
    {AttributeAtk, "str5074", "str0388"},
    {AttributeDef, "str5075", "str0389"},
    {AttributeRage, "str8129", "str8129"},
    {AttributeRageRecovery, "str8130", "str8130"},
    {AttributeSkillAtk, "str9175", "str0390"},
    {AttributeSkillDef, "str9178", "str0391"},
    {AttributeBlock, "str9318", "str9318"},
    {AttributeSabotage, "str9319", "str9319"},
    {AttributeCritResistance, "str9313", "str30332"},
    {AttributeAttackStrength, "str9314", "str30333"},
    {AttributeSkillStrength, "str9315", "str30334"},
    {AttributeWithStand, "str9316", "str9316"},
    {AttributeAccurate, "str9317", "str9317"},
    {AttributeDefDamage, "str21235", "str0403", "str8132"},
    {AttributeBaojiRate, "str8131", "str0404"},
    {AttributeDefBaojiRate, "str3097", "str0405", "str8125"},
    {AttributeBaojiDmg, "str21234", "str0406", "str8126"},
    {AttributeDamage, "str8133", "str0402"},
};

// The third effect of equipment appears at this up-level.
constexpr int kThirdEffectLevel = 140;
constexpr std::size_t kMaxFormattedBytes = 31;
// Their description is a format for the item's second data word.
constexpr IdRange kCountingTypes{3'412'000'001, 3'412'000'002};

// The naming is a pointer to the member that holds the wanted key, so one search serves all three.
// An index that isn't in the table gives an empty name.
VLString attributeName(int index, const char* AttributeName::*naming) {
    const auto* name = std::ranges::find(kAttributeNames, index, &AttributeName::index);
    return name == std::end(kAttributeNames) ? "" : languageText(name->*naming);
}

// The type's last digit plays no part in the name: type 53 is looked up as index 5.
VLString effectText(int type, std::int64_t value) {
    return Item::getAttrNameByIndex(type / 10) + "+" + value;
}

VLString bonusText(std::int64_t bonus) {
    return VLString("*3(+") + bonus + ")";
}

// Rounds a positive value up, so a small bonus doesn't show as zero: 200 gives 2, 201 gives 3 and
// 1 gives 1.
std::int64_t hundredthRoundedUp(std::int64_t value) {
    return value / 100 + (value % 100 != 0 ? 1 : 0);
}

// A line for each effect with a value, followed by the bonus text that the function gives for that value.
VLString gemLines(const std::array<ItemEffect, 3>& effects, const auto& bonusOf) {
    VLString text;
    for (const ItemEffect& effect : effects) {
        if (effect.value <= 0) continue;
        text += effectText(effect.type, effect.value) + bonusOf(std::int64_t{effect.value});
        // The separator goes by the effect's place in the array, not by whether another line
        // follows: with the values 5, 0 and 0 the text still ends in an underscore.
        if (&effect != &effects.back()) text += "_";
    }
    return text;
}

VLString formatShort(const char* key, const auto&... arguments) {
    const VLString text = formatText(languageText(key), arguments...);
    return VLEngine::cutText(text, kMaxFormattedBytes);
}

VLString expiryLine(std::time_t seconds) {
    std::tm time{};
    localtime_r(&seconds, &time);
    // A tm counts years from 1900 and months from 0, so 125 and 0 become 2025 and 1. The brackets
    // go around the text after it is cut, so the closing one is kept at any length.
    return "_(" +
           formatShort("strcjun00073", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour,
                       time.tm_min) +
           ")";
}

}  // namespace

VLString Item::getAttrNameByIndex(SPE index) {
    return attributeName(index, &AttributeName::key);
}

VLString Item::getNewAttrNameByIndex(SPE index) {
    const std::string name = attributeName(index, &AttributeName::newKey).str();
    // For a name that is empty or all spaces the search gives npos, which wraps to 0 when 1 is
    // added, so the result is empty.
    return name.substr(0, name.find_last_not_of(' ') + 1);
}

VLString ItemProcessor::getItemAttrName(int code) {
    return attributeName(code / 10, &AttributeName::itemKey);
}

VLString Item::getEffectNameByPos(int position) const {
    return getAttrNameByIndex(getEffectByPos(position) / 10);
}

VLString Item::getNewEffectNameByPos(int position) const {
    return getNewAttrNameByIndex(getEffectByPos(position) / 10);
}

int Item::markPercent() const {
    return TableParser::getSingleton()->getTallyByKey(static_cast<int>(info_.dwMarkGroup)).nAddNum;
}

VLString Item::getAttr(bool showMark, int starKey) const {
    // Without a star the record stays zeroed, and its bonuses then add nothing.
    const auto star =
        starKey > 0 ? TableParser::getSingleton()->getEquipmentStarByKey(starKey) : stuEquipmentStar{};
    const auto [first, second, third] = effectsOf(type_);
    VLString text;
    int lines = 0;
    const auto addLine = [&](ItemEffect effect, int baseLevel, ItemEffect starBonus, const char* end) {
        // An effect that is skipped here doesn't advance the line counter, so GetStrengthenAdd
        // goes by the lines shown and not by the effect's position.
        if (effect.type == 0 || effect.value == 0) return;
        // Each up-level above the base adds the same amount: value 100 at up-level 11, with base 1
        // and an add of 5, gives 100 + 10 * 5 = 150.
        std::int64_t value =
            effect.value + std::int64_t{info_.usUpLev - baseLevel} * GetStrengthenAdd(lines++);
        // The star's bonus counts only when it raises the same attribute, and it isn't multiplied
        // by the up-level.
        if (starBonus.type == effect.type) value += starBonus.value;
        value = std::max<std::int64_t>(value, 0);
        text += "*5" + effectText(effect.type, value);
        // The mark's share is taken from the final value and shown beside it, not added to it: 15
        // percent of 150 is 22.5 and shows as 23.
        if (showMark && info_.dwMarkGroup > 0) text += bonusText(hundredthRoundedUp(value * markPercent()));
        text += end;
    };
    addLine(first, 1, {star.attrtype_1, star.attrdata_1}, "_");
    addLine(second, 1, {star.attrtype_2, star.attrdata_2}, "_");
    // The third effect starts from its plain value at the level that unlocks it, so up-level 145
    // counts as five steps.
    if (info_.usUpLev >= kThirdEffectLevel) addLine(third, kThirdEffectLevel, {}, "");
    return text;
}

VLString Item::getAttrEx() const {
    const std::int64_t thousandths = isWorn() ? wingsFantasyOf(info_.idOwner).bonus : 0;
    VLString text;
    for (const stAttrInfo& attribute : info_.vecAttr) {
        if (!text.isEmpty()) text += "_";
        const std::int64_t value = attribute.nAttrData;
        text += "*5" + effectText(attribute.nAttrType, value);
        // Whole percents are taken first and the result is rounded down, unlike the mark's bonus:
        // 255 thousandths become 25 percent, and a value of 210 shows 262 - 210 = 52.
        if (thousandths != 0) text += bonusText(value * (thousandths / 10 + 100) / 100 - value);
    }
    return text;
}

VLString Item::getGemAttrByIndex(int index, bool showMark) const {
    return gemLines(effectsOf(gemType(index)), [&](std::int64_t value) {
        return showMark && info_.dwMarkGroup > 0 ? bonusText(hundredthRoundedUp(value * markPercent())) : "";
    });
}

VLString Item::getGemAttrByIndexforbs(int index, bool showMark, bool wingsMode, unsigned extra) const {
    const stuItemtype gem = gemType(index);
    if (gem.id == 0) return {};
    const auto position = wingsMode ? kWingsPosition : info_.idType / kEquipmentTypes.first;
    const int slot = info_.vecGem[static_cast<std::size_t>(index)].ucPos;
    // The row's key is the position, the slot and the last two digits of the gem's id in a row:
    // position 3, slot 2 and an id ending in 07 give 3207.
    const VLString key = fmt::format("{}{}{:02}", position, slot, gem.id % 100);
    const BaoShuxing row = TableParser::getSingleton()->getBOS(static_cast<unsigned>(key.toInt()));
    if (row.id == 0) return {};

    // Equipment gets its bonus from its mark, wings get theirs from the fashion that is worn with them.
    std::optional<std::int64_t> percent;
    if (!wingsMode && info_.dwMarkGroup > 0) percent = markPercent();
    if (wingsMode && isWorn()) {
        const Item* fashion = ItemProcessor::getSingleton()->getItemByPositionOwner(
            kWingsFashionPosition, static_cast<int>(info_.idOwner));
        // data1 is in thousandths, so 250 becomes 25 percent. Below 100 the fashion gives no bonus
        // at all.
        if (fashion && fashion->type_.data1 >= 100) percent = fashion->type_.data1 / 10;
    }
    return gemLines(effectsOf(row), [&](std::int64_t value) {
        VLString bonuses;
        if (showMark && percent) bonuses += bonusText(hundredthRoundedUp(value * *percent));
        // The extra is in thousandths too: 35 on a value of 200 gives 700 hundredths, shown as 7.
        // It doesn't depend on showMark, so wings can show two bonuses in a row.
        if (wingsMode && extra != 0) bonuses += bonusText(hundredthRoundedUp(value * extra / 10));
        return bonuses;
    });
}

VLString Item::descriptionLine() const {
    // An item whose description equals this language text is treated as having none.
    if (type_.description == languageText("str5001")) return {};
    return "_" + (kCountingTypes.contains(info_.idType) ? formatShort("strywl00059", info_.dwData2)
                                                        : type_.description);
}

const char* Item::getTip() {
    const bool isTarotCard = kHunterBagPlaces.contains(getPlace()) ||
                             kHuntedCardPlaces.contains(getPlace()) || kTarotPositions.contains(getPostion());
    // Cards in these places show their effects multiplied by the second data word: a parameter of
    // 12 with 3 there shows 36.
    const std::int64_t factor = isTarotCard ? info_.dwData2 : 1;
    VLString text = levelRequirement(type_.need_level);
    for (int i = 0; i < getEffectAmount(); ++i)
        text += "_*5" + getEffectNameByPos(i) + " +" + getParamByPos(i) * factor;
    text += descriptionLine();
    if (kVoucherTypes.contains(info_.idType)) text += expiryLine(info_.dwData1);
    if (type_.price > 0) text += VLString("__") + languageText("str8121") + getPrice() + "_";
    if (isScrolltype(type_.id)) {
        if (type_.id == kScrollPackageType && ItemProcessor::getSingleton()->ItemSize() > 0) text += "_";
        text += ownedScrollsLine(type_.id) + treasureMadeLine(type_.id);
    }
    // The pointer leads into the member, so it holds only until the next getTip of this item or
    // the item's end.
    tip_ = text;
    return tip_.c_str();
}
