#pragma once

#include "Protocol/ShopRecords.h"
#include "engine/Singleton.h"

// Receives the messages of the NPC, random and emblem shops and hands them to their windows, which some of
// them open first. Every request shows the waiting indicator.
class ShopProcessor : public engine::Object, public engine::Singleton<ShopProcessor> {
public:
    using Stream = VLEngine::VLDataTransStream;

    // In game money.
    static constexpr unsigned kPaidRefreshPrice = 88'888;

    ShopProcessor();
    ~ShopProcessor() override;

    void processShopCmd(Stream& message);
    void processWenZShopCmd(Stream& message);

    // Opens the NPC shop. It sends nothing, since that shop's goods come from the tables.
    void sendRequestGoodsInfo();
    // Buys, or sells an item that was dragged from the bag.
    static void sendItemOperateInfo(ShopCommand operation, const ShopOperation& fields);
    // Pays for new goods in the random shop, or lets a script say that the money isn't enough.
    static void sendRefreshShop(unsigned shopId);
    static void sendByWenZ(const EmblemPurchase& purchase);

    bool canBuyBack(unsigned itemId) const;
    const EmblemGoodsList& emblemGoods() const { return emblemGoods_; }
    // Returns null for unknown goods.
    const st_WenZGood* getWenZgood(unsigned goodsId) const;
    void clearWenZData() { emblemGoods_.goods.clear(); }

private:
    void processBuyBackList(Stream& message, bool appends);
    void processBuyBackRemoval(Stream& message);

    std::vector<__stBuyBack__> buyBack_;
    EmblemGoodsList emblemGoods_;
};
