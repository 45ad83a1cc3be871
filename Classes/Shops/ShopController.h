#pragma once

#include "Protocol/ShopRecords.h"
#include "ScriptSupport/LayoutController.h"
#include "VLDragNode.h"
#include "VLListBox.h"
#include "VLMultiPage.h"

class BagNode;
class Item;

// The NPC shop and the emblem shop, told apart by the window's tag: goods on one side, the bag on the other.
// The NPC shop takes its goods from the tables, a batch at a time, and also buys items and sells them back.
class ShopController : public LayoutController,
                       public VLEngine::VLMultiPageDelegate,
                       public VLEngine::VLDragNodeDelegate,
                       public VLEngine::VLListBoxDelegate {
public:
    using VLNode = VLEngine::VLNode;

    static ShopController* newShopController();
    static ShopController* newWenZShopController();

    // Layout and money (ShopController.cpp)

    bool init(int tag);
    void onPushEnded() override;
    void cleanup() override;
    // Also darkens the buy buttons of shown goods that have become too dear. They never turn light again.
    void refreshMoney();
    void onPageSelected(VLEngine::VLMultiPage* pages, int index) override;
    void onListBoxScrollToEnd(VLEngine::VLListBox* list) override;

    // Rows (ShopController_rows.cpp)

    // Adds the goods to the list of a MoneyType, and shows that list.
    void fillGoods(const __Goods_Info__& info, int list, bool clear);
    void fillBuyBackItem(const __MSG_BuyBackInfo__& sold, bool append);
    void fillDelBuyBackItem(unsigned itemId);

    // Buying and selling (ShopController_trade.cpp)

    void onNodeEndDrag(VLEngine::VLDragNode* node, const engine::Point& place) override;
    static void sendSellInfo(unsigned itemId, unsigned short amount);

private:
    struct GoodsList {
        engine::Weak<VLEngine::VLListBox> box;
        std::size_t takenCount = 0;  // of the table's item types
    };

    static constexpr const char* kGoodsPages = "1-2";
    static constexpr int kBuyButtonTag = 100;

    GoodsList& goodsList(int list) { return list == kGameMoney ? moneyList_ : premiumList_; }
    bool hasGoodsLists() const { return moneyList_.box && premiumList_.box; }
    void setUpNpcShop();
    void addBag();
    void showList(int list);
    void setShowInfo(int list);
    void addBatch(int list, bool clear);
    void darkenUnaffordable(int list);

    VLNode* makeGoodsRow(const __IdGoods__& goods, const __Goods_Info__& info);
    VLNode* makeBuyBackRow(const __stBuyBack__& item);
    void wenZshowItem();

    void onClickItemImgBtn(VLNode* icon);
    void onClickBuyBackImgBtn(VLNode* icon);
    void onClickWenZItemImgBtn(VLNode* icon);
    void onClickBuyIn(VLNode* button);
    void onClickBuyBack(VLNode* button);
    void exChangePackItem(const Item& item, const Item* target, int place);

    engine::Weak<BagNode> bag_;
    engine::Weak<VLEngine::VLListBox> buyBackList_;
    GoodsList moneyList_;
    GoodsList premiumList_;
    // All goods that the window has shown, under the id of the first list and the money type of the last.
    __Goods_Info__ registry_;
    bool isRegistryFilled_ = false;
    MoneyType shownList_ = kGameMoney;
    int listsFilled_ = 0;  // the MoneyType of the last list that has got its first batch
};
