#pragma once

#include "Items/DragExchange.h"

// The content of the tarot window: the hunter bag beside the roles' card slots, or beside the card shop.
class TarotBagNode : public VLEngine::VLNode, public DragExchange {
public:
    static VLEngine::VLRuntimeClass classTarotBagNode;
    VLEngine::VLRuntimeClass* getRuntimeClass() const override { return &classTarotBagNode; }

    static TarotBagNode* newTarotBagNode() { return engine::make<TarotBagNode>(); }
    bool init() override;

    int getCurRoleID() const { return shownRole(); }
    void setCurPage(int page);
    // Builds the role pages again, for a party that has changed.
    void refreshPageScroll();
    void setPageScrollBoxVisible(bool visible);
    void showTarotShop();
    void showRoleInfo();

private:
    bool accepts(const Item& item) const override;
    void exChangeEquipItem(const Item& item, int position) override;
    void EquipToPack(const Item& item, int place) override;

    void createBagNode();

    engine::Weak<VLNode> shop_;
};
