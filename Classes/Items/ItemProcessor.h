#pragma once

#include "Items/Item.h"
#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Singleton.h"

#include <deque>
#include <optional>

namespace VLEngine {
class VLImage;
}
class BagNode;
class DragButton;
struct Item_Script_Data;

// The player's items: their list, the messages that change it, and the requests about them.
//
// The server may delete an item at any moment. Across frames, keep its id and look it up again.
class ItemProcessor : public engine::Object, public engine::Singleton<ItemProcessor> {
public:
    using Stream = VLEngine::VLDataTransStream;
    using VLString = VLEngine::VLString;

    ItemProcessor();

    // Look-ups. Each gives null when there is no such item.
    Item* getItem(unsigned id) const;
    Item* getItem(const Item_Script_Data& slot) const;
    Item* getItemByTypeID(unsigned type) const;
    Item* getItemByPlace(int place) const;
    Item* getItemByPositionOwner(int position, int role) const;
    Item* getRoleWingsped(int role) const;
    Item* getItemInfo(int index) const;
    int ItemSize() const { return static_cast<int>(items_.size()); }
    const std::vector<engine::Ref<Item>>& items() const { return items_; }
    // An empty item, for scripts to fill.
    Item getItem() const { return {}; }
    int getItemQuantityWithTypeID(unsigned type) const;
    int getItemCountByTypeID(unsigned type) const { return getItemQuantityWithTypeID(type); }
    std::vector<Item*> getRoleEquipped(int role) const;

    // Tarot cards: freshly hunted ones, those in the hunter bag, and both with the worn ones.
    std::vector<Item*> getTarotTmpBagItem() const;
    std::vector<Item*> getHunterBagItem() const;
    std::vector<Item*> getAllHunterItem() const;
    int getTmpHunterItemSize() const { return static_cast<int>(getTarotTmpBagItem().size()); }
    int getHunterItemSize() const { return static_cast<int>(getHunterBagItem().size()); }
    int getAllHunterItemSize() const { return static_cast<int>(getAllHunterItem().size()); }
    unsigned getTmpHunterItemByPos(int index) const { return idAt(getTarotTmpBagItem(), index); }
    unsigned getHunterItemByPos(int index) const { return idAt(getHunterBagItem(), index); }
    unsigned getAllHunterItemByPos(int index) const { return idAt(getAllHunterItem(), index); }

    // Rules of item types
    static ItemUsage changeItemTypeToItemUsedType(unsigned type);
    static bool isPileAble(unsigned type);
    // The position class of an item that the hero has; kNotWearable without one.
    int getItemPostionType(int id) const;
    int getItemPostionTypeByTypeID(int type) const;
    static VLString getItemAttrName(int code);

    // Records that come with the hero's information
    void setPackageOpenFlag(Stream* message);
    void setCutWillInfo(Stream* message);
    stPackageOpenFlag* getPackageOpenFlag() { return packageFlags_ ? &*packageFlags_ : nullptr; }
    stCutWill& getCutWillInfo() { return cutWill_; }
    bool isUsedPackageItem(unsigned type) const { return packageFlags_ && packageFlags_->isUsed(type); }

    void deleteItem(unsigned id);
    void clear() { items_.clear(); }
    // Tells the open windows that items or money have changed.
    void refresh();
    void refreshItemWindow();

    // Requests. Each shows the waiting indicator.
    void sendDropEquip(unsigned id);
    void sendEquip(const EquitItemData& equip);
    void sendMoveItem(const Item_Move& move);
    void sendTidyup();
    void sendPickTarot(int id, unsigned char distils);
    void sendAutoCompose();
    void sendAutoDistiall(unsigned char distils);
    void sendAutoSell();
    void sendHunterInfo();
    void sendHunter(int spot);
    void sendAutoHunt();
    void sendCallOutHunter(int spot);
    void sendSellTarot(int id);
    // Shows the tip of another player's item, and asks for the item first unless it is cached.
    void sendLookOtherItem(unsigned id);
    void sendUseCutWill(unsigned type);

    // The full path of an icon, or of the one that stands in for it; empty when both are missing. The
    // rectangle is the part to show, in design units.
    VLString getItemImagePath(int iconId, engine::Rect& part) const;
    VLString getAugurImagePath(int iconId, engine::Rect& part) const;
    // A count of 0 isn't shown.
    VLEngine::VLImage* getItemImage(int iconId, int count) const;

    // Slot buttons (Items/ItemSlot.h)
    static DragButton* getBagDragBtn();
    void setItemDargBtnData(DragButton* slot) const;
    Item* getItemByNode(DragButton* slot) const;
    int getItemPos(DragButton* slot) const;
    int getItemPlace(DragButton* slot) const;
    // Makes a small bag in a window of its own, and shows that unless noAdd is set.
    BagNode* showTempBag(int noAdd, int kind);

private:
    static unsigned idAt(const std::vector<Item*>& items, int index);

    void processItemInfo(Stream& message);
    void processItem(Stream& message);
    void handleItemAction(ItemAction action, Stream& message);
    void addOrUpdateItem(const ItemInfo& info);
    void showOtherPlayersItem(const ItemInfo& info);
    void processDrop(Stream& message);
    void processMove(Stream& message);
    void onTarotHunter(const Item* card);
    void onTarotPosChange(int fromPlace, int toPlace);

    std::vector<engine::Ref<Item>> items_;  // in the order of arrival
    std::deque<Item> otherPlayersItems_;    // oldest first
    stCutWill cutWill_;
    std::optional<stPackageOpenFlag> packageFlags_;
};
