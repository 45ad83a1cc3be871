#pragma once

#include "Protocol/ShopRecords.h"
#include "VLDragNode.h"

// The panel of an exchange shop, which the tarot and rune windows show beside their bag. It asks for the
// goods each time it comes onto the stage, and receives the shop's messages while it is there.
class TarotShopExNode : public VLEngine::VLDragNode {
public:
    // Returns null when the layout is missing.
    static TarotShopExNode* newTarotShopExNode(int kind) { return engine::make<TarotShopExNode>(kind); }

    using VLDragNode::init;
    bool init(int kind);
    void onEnter() override;
    void onExit() override;
    void processShopExCmd(VLEngine::VLDataTransStream& message);

private:
    void ask(const VLEngine::VLDataTransStream& message);
    void showGoods(const ExchangeGoodsList& shop);
    VLNode* makeRow(const st_ExtraGood& goods);
    void onClickTip(VLNode* icon);
    void onClickBuy(VLNode* button);

    engine::Weak<VLNode> root_;
    std::int32_t idShop_ = 0;
};
