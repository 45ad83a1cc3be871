/*
 * Stores what a slot button knows on the button itself and redraws the button from an item.
 * slotData hands out a copy, so a change counts once setSlotData writes it back.
 */
#include "Items/ItemSlot.h"

#include "Items/ItemProcessor.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/DragButton.h"

std::optional<Item_Script_Data> slotData(const DragButton* slot) {
    return slot ? scriptRecord<Item_Script_Data>(*slot) : std::nullopt;
}

void setSlotData(DragButton* slot, const Item_Script_Data& data) {
    setScriptRecord(*slot, data);
}

void showItemInSlot(DragButton* slot, const Item* item) {
    auto data = slotData(slot);
    if (!data) return;
    // A different item must end a drag in progress, while a refresh of the same item, such as a
    // new count, skips this block.
    if (!item || item->getID() != data->item) {
        // Hiding drops what the player carries, so the slot must name no item by then.
        data->item = 0;
        setSlotData(slot, *data);
        slot->setDragNodeIsVisible(false);
    }
    slot->setIconLev(0);
    slot->setCount(0);
    if (!item) return;

    data->item = item->getID();
    setSlotData(slot, *data);
    engine::Rect part;
    const auto icon = ItemProcessor::getSingleton()->getItemImagePath(item->getIconID(), part);
    if (!icon.isEmpty()) slot->setDragImg(icon.c_str(), part);
    slot->setDragImgIsVisible(!icon.isEmpty());
    slot->setDragNodeIsVisible(true);
    slot->setCount(item->getAmount());
}

// A part whose parent is no DragButton gives null too, and itemInSlotOf then finds no item.
DragButton* slotOf(const VLEngine::VLNode* part) {
    return part ? dynamic_cast<DragButton*>(part->getParent()) : nullptr;
}

Item* itemInSlotOf(const VLEngine::VLNode* part) {
    return ItemProcessor::getSingleton()->getItemByNode(slotOf(part));
}
