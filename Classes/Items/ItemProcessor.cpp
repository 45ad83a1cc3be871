/*
 * Finds the player's items and classifies item types. The look-ups scan the list in order of
 * arrival, so of several matches the earliest wins, and they hand out plain pointers while the
 * list keeps the ownership. Whether an item is worn or in the bag decides if its position or its
 * place is compared. The usage of a type comes from the range of ids it falls into, and
 * isPileAble() builds on that.
 */
#include "Items/ItemProcessor.h"

#include "Data/TableParser.h"
#include "Items/ItemSlot.h"

namespace {

// Both ends belong to the range: 3'900'209'999 is still a gem, and 3'900'210'000 is the first
// mixed gem.
struct UsageRange {
    IdRange types;
    ItemUsage usage;
};
// The first match wins.
constexpr UsageRange kUsages[] = {
    {{3'410'000'002, 3'410'000'002}, kUsageArmyNameCard},
    {kEquipmentTypes, kUsageEquipment},
    {kTarotCardTypes, kUsageTarotCard},
    {kEquipScrollTypes, kUsageEquipScroll},
    {{3'903'002'000, 3'903'002'999}, kUsageTreasureScroll},
    {{3'462'000'000, 3'462'999'999}, kUsageBox},
    {{3'461'000'000, 3'461'999'999}, kUsagePackage},
    {{3'900'000'000, 3'900'209'999}, kUsageGem},
    {{3'801'100'000, 3'801'600'000}, kUsageMark},
    {{3'903'000'000, 3'903'001'999}, kUsage13},
    {{3'901'000'000, 3'901'999'999}, kUsageMaterial},
    {kWingsTypes, kUsageWings},
    {kWingsFashionTypes, kUsageWingsFashion},
    {{3'600'050'001, 3'600'090'000}, kUsage14},
    {{4'000'000'000, 4'000'000'001}, kUsageCutWill},
    {{3'471'000'000, 3'471'999'999}, kUsageGiftChip},
    {{2'510'000'212, 2'561'200'806}, kUsageMount},
    {{3'600'010'001, 3'600'050'000}, kUsageHufu},
    {{3'481'000'000, 3'481'999'999}, kUsageScriptViewed},
    {{3'400'000'000, 3'400'000'999}, kUsageTalentCard},
    {kVoucherTypes, kUsageVoucher},
    {{4'000'000'002, 4'000'000'003}, kUsageHorn},
    {{3'900'210'000, 3'900'999'999}, kUsageMixedGem},
};

using Items = std::vector<engine::Ref<Item>>;

// The pointer is borrowed from the list. A caller that runs scripts or deletes items while using
// it must hold a Ref.
Item* firstOf(const Items& items, const auto& matches) {
    const auto found = std::ranges::find_if(items, [&](const Item* item) { return matches(*item); });
    return found == items.end() ? nullptr : found->get();
}

// The result is a snapshot of plain pointers, to be used up before the list changes.
std::vector<Item*> allOf(const Items& items, const auto& matches) {
    std::vector<Item*> found;
    for (Item* item : items)
        if (matches(*item)) found.push_back(item);
    return found;
}

// The owner alone isn't enough, because an item in the bag can carry the same owner id.
bool isWornBy(const Item& item, int role) {
    return item.isWorn() && item.getOwnerID() == static_cast<unsigned>(role);
}

}  // namespace

Item* ItemProcessor::getItem(unsigned id) const {
    // Id 0 stands for no item, so the list isn't searched for it.
    return id == 0 ? nullptr : firstOf(items_, [&](const Item& item) { return item.getID() == id; });
}

Item* ItemProcessor::getItem(const Item_Script_Data& slot) const {
    // Worn slots name a position and an owner; the other kinds of slot name a place in the bag.
    if (slot.kind == kWornSlot || slot.kind == kWingsSlot)
        return getItemByPositionOwner(static_cast<int>(slot.position), static_cast<int>(slot.owner));
    return getItemByPlace(static_cast<int>(slot.place));
}

Item* ItemProcessor::getItemByTypeID(unsigned type) const {
    return firstOf(items_, [&](const Item& item) { return item.getIdType() == type; });
}

// Worn items keep a place number too. Without the check one of them could be found instead of the
// item that lies in the bag.
Item* ItemProcessor::getItemByPlace(int place) const {
    return firstOf(items_, [&](const Item& item) { return !item.isWorn() && item.getPlace() == place; });
}

Item* ItemProcessor::getItemByPositionOwner(int position, int role) const {
    // Without this, role 0 would match a worn item whose owner id is 0.
    if (role == 0) return nullptr;
    return firstOf(items_,
                   [&](const Item& item) { return isWornBy(item, role) && item.getPostion() == position; });
}

// Goes by the position class of the type, whereas getItemByPositionOwner() compares the position
// stored in the record.
Item* ItemProcessor::getRoleWingsped(int role) const {
    return firstOf(items_, [&](const Item& item) {
        return isWornBy(item, role) && item.positionClass() == kWingsPosition;
    });
}

Item* ItemProcessor::getItemInfo(int index) const {
    return index >= 0 && index < ItemSize() ? items_[static_cast<std::size_t>(index)].get() : nullptr;
}

// Adds up the piles, worn items included: piles of 20 and 5 give 25.
int ItemProcessor::getItemQuantityWithTypeID(unsigned type) const {
    int count = 0;
    for (const Item* item : items_)
        if (item->getIdType() == type) count += item->getAmount();
    return count;
}

std::vector<Item*> ItemProcessor::getRoleEquipped(int role) const {
    return allOf(items_, [&](const Item& item) {
        return isWornBy(item, role) && kEquipmentPositions.contains(item.positionClass());
    });
}

std::vector<Item*> ItemProcessor::getTarotTmpBagItem() const {
    return allOf(items_, [](const Item& item) { return kHuntedCardPlaces.contains(item.getPlace()); });
}

std::vector<Item*> ItemProcessor::getHunterBagItem() const {
    return allOf(items_, [](const Item& item) { return kHunterBagPlaces.contains(item.getPlace()); });
}

// The place of a worn card is ignored; its position decides. For the others it is the place.
std::vector<Item*> ItemProcessor::getAllHunterItem() const {
    return allOf(items_, [](const Item& item) {
        if (item.isWorn()) return kTarotPositions.contains(item.getPostion());
        return kHunterBagPlaces.contains(item.getPlace()) || kHuntedCardPlaces.contains(item.getPlace());
    });
}

// The callers build their list anew for each call, so an index holds only until the items change.
// An index outside the list gives 0, the id that getItem() answers with null.
unsigned ItemProcessor::idAt(const std::vector<Item*>& items, int index) {
    return index >= 0 && index < std::ssize(items) ? items[static_cast<std::size_t>(index)]->getID() : 0;
}

ItemUsage ItemProcessor::changeItemTypeToItemUsedType(unsigned type) {
    const auto* range =
        std::ranges::find_if(kUsages, [&](const UsageRange& row) { return row.types.contains(type); });
    if (range == std::end(kUsages)) return kUsageNone;
    // The batch table is asked about packages alone, and the scroll package keeps its plain usage
    // whatever the table says.
    const bool opensInBatches = range->usage == kUsagePackage && type != kScrollPackageType &&
                                TableParser::getSingleton()->isBatchOpenType(type);
    return opensInBatches ? kUsageBatchPackage : range->usage;
}

// A type outside the ranges has kUsageNone and so counts as one that piles.
bool ItemProcessor::isPileAble(unsigned type) {
    const ItemUsage usage = changeItemTypeToItemUsedType(type);
    return usage != kUsageEquipment && usage != kUsageTarotCard;
}

int ItemProcessor::getItemPostionType(int id) const {
    const Item* item = getItem(static_cast<unsigned>(id));
    return item ? item->positionClass() : kNotWearable;
}

// The type is looked up among the items in the list, so one that the list doesn't hold gives
// kNotWearable even if it is equipment.
int ItemProcessor::getItemPostionTypeByTypeID(int type) const {
    const Item* item = getItemByTypeID(static_cast<unsigned>(type));
    return item ? item->positionClass() : kNotWearable;
}
