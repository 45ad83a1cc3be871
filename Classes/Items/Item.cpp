/*
 * Joins a server record with the row of its type and answers questions from the pair. init(),
 * setItemtypeInfo() and setIdType() change the record's type id and the row together, so that
 * look-ups by either agree. Effects are read through effectAt(), which passes over the empty ones.
 */
#include "Items/Item.h"

#include "Core/Clocks.h"
#include "Data/TableParser.h"
#include "Items/ItemProcessor.h"

namespace {

// Counts down on filled effects alone: with the types 7, 0 and 9, position 1 gives 9. A negative
// position or one past the last filled effect gives an empty effect.
ItemEffect effectAt(const stuItemtype& type, int position) {
    for (const ItemEffect& effect : effectsOf(type))
        if (effect.type != 0 && position-- == 0) return effect;
    return {};
}

// What an effect gains with each up-level, by the equipment's position, the effect and the quality.
constexpr int kQualityCount = 7;
constexpr int kStrengthenGains[6][3][kQualityCount] = {
    {{5, 10, 15, 20, 25, 30, 35}, {3, 5, 7, 9, 11, 13, 15}, {0, 0, 0, 0, 0, 2, 3}},
    {{3, 4, 5, 6, 7, 8, 9}, {2, 3, 4, 5, 6, 7, 8}, {0, 0, 0, 0, 0, 2, 3}},
    {{3, 6, 9, 12, 15, 18, 21}, {15, 25, 35, 45, 55, 65, 75}, {0, 0, 0, 0, 0, 6, 7}},
    {{15, 25, 35, 45, 55, 65, 75}, {2, 4, 6, 8, 10, 12, 14}, {0, 0, 0, 0, 0, 6, 7}},
    {{4, 6, 8, 10, 12, 14, 16}, {2, 3, 4, 5, 6, 7, 8}, {0, 0, 0, 0, 0, 6, 7}},
    {{3, 4, 5, 6, 7, 8, 9}, {3, 4, 5, 6, 7, 8, 9}, {0, 0, 0, 0, 0, 6, 7}},
};

}  // namespace

// A record that can't be read gives an item with empty data.
Item::Item(VLEngine::VLDataTransStream& message) : Item(readRecord<ItemInfo>(message).value_or(ItemInfo{})) {}

bool Item::init(const ItemInfo& info) {
    info_ = info;
    // The counts are taken from the lists themselves, so they match what the index checks see.
    info_.ucGemAmount = static_cast<std::uint8_t>(info.vecGem.size());
    info_.ucAttrAmount = static_cast<std::uint8_t>(info.vecAttr.size());
    type_ = TableParser::getSingleton()->getItemInfoByKey(info.idType);
    tip_ = {};
    return true;
}

void Item::setItemtypeInfo(const stuItemtype& type) {
    type_ = type;
    info_.idType = type.id;
}

void Item::setIdType(unsigned type) {
    constexpr int kLostLevels = 11;
    info_.idType = type;
    type_ = TableParser::getSingleton()->getItemInfoByKey(type);
    // The cast keeps 16 bits: level 5 becomes 65530, and adding 11 in 16 bits gives 5 again.
    info_.usUpLev = static_cast<std::uint16_t>(info_.usUpLev - kLostLevels);
}

ItemUsage Item::usage() const {
    return ItemProcessor::changeItemTypeToItemUsedType(info_.idType);
}

bool Item::isPileAble() const {
    return ItemProcessor::isPileAble(info_.idType);
}

bool Item::isExpiredVoucher() const {
    // The comparison is strict, so a voucher still counts during the very second in dwData1.
    return info_.dwData1 < currentTimeInSecond();
}

int Item::getEffectAmount() const {
    // The type serves as the condition, so an effect of type 0 isn't counted.
    return static_cast<int>(std::ranges::count_if(effectsOf(type_), &ItemEffect::type));
}

int Item::getEffectByPos(int position) const {
    return effectAt(type_, position).type;
}

int Item::getParamByPos(int position) const {
    return effectAt(type_, position).value;
}

// The range checks must come before the table is read. A type ending in 05 has quality 0 and one
// ending in 11 has 6, while one ending in 00 would give the index -5.
int Item::GetStrengthenAdd(int position) const {
    const bool isInTable = kEquipmentTypes.contains(info_.idType) && IdRange{0, 2}.contains(position) &&
                           IdRange{0, kQualityCount - 1}.contains(quality());
    return isInTable ? kStrengthenGains[info_.idType / kEquipmentTypes.first - 1][position][quality()] : 0;
}

// Searches by the gem's slot number, not by its index in the list. The pointer leads into the list
// and is lost when init() replaces that.
stGemInfo* Item::getvecGem(int slot) {
    const auto gem = std::ranges::find(info_.vecGem, slot, &stGemInfo::ucPos);
    return gem == info_.vecGem.end() ? nullptr : &*gem;
}

int Item::getGemParamByPos(int index) const {
    return effectAt(gemType(index), index).value;
}

stuItemtype Item::gemType(int index) const {
    if (index < 0 || index >= std::ssize(info_.vecGem)) return {};
    return TableParser::getSingleton()->getItemInfoByKey(
        info_.vecGem[static_cast<std::size_t>(index)].idType);
}
