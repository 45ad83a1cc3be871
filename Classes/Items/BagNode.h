#pragma once

#include "Protocol/GameKinds.h"
#include "VLDragNode.h"

#include <map>

namespace VLEngine {
class VLTableBox;
}
class DragButton;
class Item;

// The grid of item slots that role panel, shops, tarot and rune windows and the chat show. It keeps itself up
// to date as long as it lives. A tap on an item opens the tip that goes with the bag's kind (BagViewKind);
// what a dragged item's drop means is up to the host.
//
//     BagNode* bag = BagNode::bagNode(kTypeTarot);
//     bag->setItemDragDelete(this);
//     bag->init(BagNode::kMainLayout);
class BagNode : public VLEngine::VLDragNode {
public:
    static constexpr int kMainLayout = 2008;

    BagNode();
    ~BagNode() override;
    // The bag has no grid until init() is called with a layout.
    static BagNode* bagNode(int kind);
    using VLDragNode::init;
    // Returns false when the layout is missing.
    bool init(int layout);

    // Set these before init(). Afterwards, a new kind changes only the tips.
    BagNode* setUsedPlace(int kind);
    void setStartPlace(int place) { startPlace_ = place; }
    void setItemType(int type) { itemType_ = type; }
    void setItemDragDelete(const engine::Weak<VLEngine::VLDragNodeDelegate>& delegate) {
        dragDelegate_ = delegate;
    }

    // For kTypeChatShow. The callback gets the bag, whose tag is then the place of the chosen item.
    void setReturnSelector(const engine::Callback<VLNode*>& chosen) { chosen_ = chosen; }
    // Replaces the tips; the function asks getCurSelectItem().
    void luaSelectorBtn(int handler) { scriptClicked_.set(handler); }
    // Called for each new slot of a bag without drag delegate; the function asks getCurInitBtn().
    void luaSelectorOnBtnInit(int handler) { scriptSlotMade_.set(handler); }
    // The item that was tapped last in any bag; null once it is gone.
    static Item* getCurSelectItem();
    static DragButton* getCurInitBtn() { return m_pBtnInit; }

    void addItem(const Item* item);
    void delItem(unsigned short place);
    void refreshItemInfo();

    // The item in the slot under a world point, or null. The place becomes the slot's, or kNoPlace.
    Item* getPointItem(engine::Point point, int& place) const;
    Item* getPointItemLua(engine::Point point) const;
    int getPointItemPlaceLua(engine::Point point) const;

    void setVisibleWingsBtn(bool visible);

    // Handlers that a host may give to buttons and tips of its own.
    void onClickedAutoComposess();
    void onClickedGotoHunt();
    void onClickedSBCZF(VLNode* choice);
    void onClickedBuyTarot(VLNode* button);

private:
    using TipHandler = void (BagNode::*)(VLNode*);

    // BagNode.cpp
    void bulidItemTable();
    void itemTableInit();
    void addSlot(VLNode* cell, int place);
    DragButton* slotAt(int place) const;
    VLEngine::VLTableBox* tableBox() const;
    void onClickedShop();
    void onClickedTipup();
    void onClickedWings();

    // BagNode_tips.cpp
    void onClickedItem(VLNode* button);
    void normalTip(Item* item);
    void shangDianTip(Item* item);
    void chatShowTip(Item* item);
    void showPlainTip(Item* item, std::initializer_list<const char*> captionKeys, TipHandler handler);
    // The item of the tip that has just ended; null unless it is still there and this button was pressed.
    Item* chosenItem(const VLNode* choice, int button) const;
    VLNode* host() const;
    void onClickedEquiptTipWnd(VLNode* choice);
    void onClickedMagicginfosTipWnd(VLNode* choice);
    void onClickedGeneralTipWnd(VLNode* choice);
    void onClickedGeneralTipWndforonekey(VLNode* choice);
    void onClickedGemMosaicWnd(VLNode* choice);
    void onClickedRuneWnd(VLNode* choice);
    void onClickedMixGemItem(VLNode* choice);
    void onClickedArmyChargeNameCard(VLNode* choice);
    void onClickedTalentCard(VLNode* choice);
    void onClickedVouchersCard(VLNode* choice);
    void onClickedGeneralhufuWnd(VLNode* choice);
    void onClickendGiftChip(VLNode* choice);
    void onClikedShopTipWnd(VLNode* choice);
    void onClickedTarot(VLNode* choice);
    void onClickedChatShow(VLNode* choice);

    static inline unsigned selectedItem_ = 0;
    static inline DragButton* m_pBtnInit = nullptr;

    engine::Weak<VLEngine::VLDragNodeDelegate> dragDelegate_;
    engine::Weak<VLNode> root_;
    std::map<int, engine::Ref<DragButton>> slots_;  // by place
    engine::Callback<VLNode*> chosen_;
    engine::ScriptHandler scriptClicked_;
    engine::ScriptHandler scriptSlotMade_;
    unsigned tipItem_ = 0;
    unsigned rows_ = 0;
    unsigned columns_ = 0;
    int kind_ = kTypeNormalBag;
    int startPlace_ = 0;
    int itemType_ = 0;
};
