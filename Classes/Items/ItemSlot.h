#pragma once

#include <cstdint>
#include <optional>

namespace VLEngine {
class VLNode;
}
class DragButton;
class Item;

// What a slot button knows: which item it shows, and where the slot is.
struct Item_Script_Data {
    // Slots of these kinds name their item by position and owner. All others are in bags and name it by
    // place.
    static constexpr std::uint32_t kWornSlot = 2;
    static constexpr std::uint32_t kWingsSlot = 6;

    std::uint32_t item = 0;  // 0 while the slot is empty
    std::uint32_t place = 0;
    std::uint32_t position = 0;
    std::uint32_t owner = 0;
    std::uint32_t kind = 0;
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
