#pragma once

#include <cstdint>
#include <optional>

namespace VLEngine {
class VLNode;
}
class DragButton;
class Item;

// The slots of worn items and of wings name their item by position and owner, those of bags by place.
enum SlotKind : std::uint32_t {
    kBagSlot = 1,
    kWornSlot = 2,
    kTarotSlot = 3,
    kRuneSlot = 4,
    kWingsSlot = 6,
};

// What a slot button knows: which item it shows, and where the slot is.
struct Item_Script_Data {
    std::uint32_t item = 0;  // 0 while the slot is empty
    std::uint32_t place = 0;
    std::uint32_t position = 0;
    std::uint32_t owner = 0;
    std::uint32_t kind = 0;  // a SlotKind
};

// Nothing for a null button and for one that is no item slot.
std::optional<Item_Script_Data> slotData(const DragButton* slot);
void setSlotData(DragButton* slot, const Item_Script_Data& data);
// Shows the item's icon and count; null empties the slot. When the player is carrying the slot's previous
// item, that drag ends without effect.
void showItemInSlot(DragButton* slot, const Item* item);
// The slot of a tapped button or of a dropped drag node.
DragButton* slotOf(const VLEngine::VLNode* part);
Item* itemInSlotOf(const VLEngine::VLNode* part);
