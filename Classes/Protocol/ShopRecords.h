#pragma once

#include "Protocol/Fields.h"

// The sub-commands of _MSG_SHOP.
enum class ShopCommand : std::uint16_t {
    Buy = 1,               // out: ShopOperation
    Sell = 2,              // out: ShopOperation after a drag; only the item's id and amount from its tip
    Goods = 7,             // in: __Goods_Info__
    BuyBack = 9,           // out: the item's id
    BuyBackAdded = 10,     // in: __MSG_BuyBackInfo__
    BuyBackList = 11,      // out: nothing; in: __MSG_BuyBackInfo__
    RandomGoods = 12,      // in: RandomGoodsList
    RandomCountDown = 13,  // in: RandomCountDown
    RandomBought = 14,     // in: nothing
    RandomRefresh = 15,    // out: the shop's id and 16-bit kind; in: RandomGoodsList
    BuyBackRemoved = 16,   // in: the item's id
    TarotSold = 17,        // in: read by the divination window
    PaidRefresh = 18,      // out: a byte 0 and the shop's id
    MountsChanged = 19,    // in: nothing
    EmoneyChanged = 21,    // in: nothing
};

enum class EmblemShopCommand : std::uint8_t {
    Goods = 2,  // in: EmblemGoodsList
    Buy = 3,    // out: EmblemPurchase
    Open = 4,   // in: nothing
};

enum class ExchangeShopCommand : std::uint16_t {
    Goods = 2,    // out: the shop's id; in: ExchangeGoodsList
    Buy = 3,      // out: ExchangePurchase
    Balance = 4,  // in: the new balance
};

constexpr MessageId messageOf(ShopCommand) {
    return _MSG_SHOP;
}
constexpr MessageId messageOf(EmblemShopCommand) {
    return _MSG_EMBLEM_SHOP;
}
constexpr MessageId messageOf(ExchangeShopCommand) {
    return _MSG_EXCHANGE_SHOP;
}

// The two goods lists of the NPC shop.
enum MoneyType : std::uint16_t { kGameMoney = 1, kPremiumMoney = 2 };

struct ShopOperation {
    std::uint16_t usMoneyType = 0;  // a MoneyType, or the random shop's kind
    std::uint32_t id = 0;           // the item type to buy, or the item to sell
    std::uint32_t amount = 0;       // in the random shop: the id of the goods

    static void fields(auto& r, const auto& field) { field(r.usMoneyType, r.id, r.amount); }
};

struct __IdGoods__ {
    std::uint32_t idItemType = 0;
    std::uint32_t dwPrice = 0;
    VLEngine::VLString szName{};
    std::uint16_t usParam1 = 1;
    std::uint16_t usParam2 = 0;
    std::uint32_t dwParam3 = 0;
    std::uint16_t usParam4 = 0;
    std::uint32_t idIcon = 0;
    VLEngine::VLString szDescription{};
    VLEngine::VLString szPriceLabel{};

    static void fields(auto& r, const auto& field) {
        field(r.idItemType, r.dwPrice, r.szName, r.usParam1, r.usParam2, r.dwParam3, r.usParam4, r.idIcon,
              r.szDescription, r.szPriceLabel);
    }
};

struct __Goods_Info__ {
    std::uint32_t idShop = 0;
    VLEngine::VLString szShopName{};
    std::vector<__IdGoods__> vecGoods{};
    std::uint16_t usMoneyType = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idShop, r.szShopName, counted<std::uint16_t>(r.vecGoods), r.usMoneyType);
    }
};

// An item that the hero has sold.
struct __stBuyBack__ {
    std::uint32_t idItem = 0;
    std::uint32_t idItemType = 0;
    VLEngine::VLString szName{};
    std::uint32_t idIcon = 0;
    std::uint16_t usAmount = 0;
    std::uint32_t dwParam = 0;
    std::uint32_t dwPrice = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idItem, r.idItemType, r.szName, r.idIcon, r.usAmount, r.dwParam, r.dwPrice);
    }
};

struct __MSG_BuyBackInfo__ {
    std::vector<__stBuyBack__> vecItems;

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.vecItems)); }
};

struct __stRandomGoods__ {
    enum State : std::uint8_t { kOnSale, kSold };

    std::uint32_t idItemType = 0;
    std::uint32_t dwGoodsParam = 0;  // the id of the goods
    std::uint8_t ucState = kOnSale;
    std::uint32_t dwPrice = 0;  // 0 when it costs premium money
    std::uint32_t unused1 = 0;
    std::uint16_t unused2 = 0;
    std::uint32_t dwEmoneyPrice = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idItemType, r.dwGoodsParam, r.ucState, r.dwPrice, r.unused1, r.unused2, r.dwEmoneyPrice);
    }
};

struct RandomGoodsList {
    std::uint32_t idShop = 0;
    std::uint16_t usMoneyType = 0;  // the shop's kind, which requests send back
    VLEngine::VLString unused{};
    std::vector<__stRandomGoods__> goods{};

    static void fields(auto& r, const auto& field) {
        field(r.idShop, r.usMoneyType, r.unused, counted<std::uint16_t>(r.goods));
    }
};

// The client reads past these.
struct __stBuyname__ {
    VLEngine::VLString buyer{};
    std::uint32_t value = 0;
    VLEngine::VLString goods{};

    static void fields(auto& r, const auto& field) { field(r.buyer, r.value, r.goods); }
};

struct RandomCountDown {
    std::int32_t seconds = 0;
    std::vector<__stBuyname__> purchases{};

    static void fields(auto& r, const auto& field) { field(r.seconds, counted<std::uint16_t>(r.purchases)); }
};

struct st_WenZGood {
    std::uint32_t idGoods = 0;
    std::uint32_t unused1 = 0;
    std::uint16_t unused2 = 0;
    VLEngine::VLString szName{};
    std::array<std::uint16_t, 2> unused3{};
    std::uint32_t unused4 = 0;
    std::uint32_t idIcon = 0;
    std::uint16_t usPrice = 0;
    std::uint32_t unused5 = 0;
    VLEngine::VLString szPriceLabel{};
    VLEngine::VLString szTip{};

    static void fields(auto& r, const auto& field) {
        field(r.idGoods, r.unused1, r.unused2, r.szName, r.unused3, r.unused4, r.idIcon, r.usPrice, r.unused5,
              r.szPriceLabel, r.szTip);
    }
};

struct EmblemGoodsList {
    std::uint32_t idShop = 0;
    VLEngine::VLString name{};
    std::vector<st_WenZGood> goods{};

    static void fields(auto& r, const auto& field) {
        field(r.idShop, r.name, counted<std::uint8_t>(r.goods));
    }
};

struct EmblemPurchase {
    std::uint32_t idShop = 0;
    std::uint32_t idGoods = 0;
    std::uint16_t amount = 1;

    static void fields(auto& r, const auto& field) { field(r.idShop, r.idGoods, r.amount); }
};

struct st_ExtraGood {
    std::uint32_t idGoods = 0;
    std::uint32_t dwPrice = 0;
    std::uint16_t unused1 = 0;
    VLEngine::VLString szDescription{};  // marked up
    std::array<std::uint16_t, 2> unused2{};
    std::uint32_t unused3 = 0;
    std::uint32_t idItemType = 0;
    VLEngine::VLString szTip{};

    static void fields(auto& r, const auto& field) {
        field(r.idGoods, r.dwPrice, r.unused1, r.szDescription, r.unused2, r.unused3, r.idItemType, r.szTip);
    }
};

struct ExchangeGoodsList {
    std::uint32_t balance = 0;
    std::int32_t idShop = 0;
    std::array<VLEngine::VLString, 2> unused{};
    std::vector<st_ExtraGood> goods{};

    static void fields(auto& r, const auto& field) {
        field(r.balance, r.idShop, r.unused, counted<std::uint8_t>(r.goods));
    }
};

struct ExchangePurchase {
    std::uint8_t unused = 0;
    std::int32_t idShop = 0;
    std::int32_t idGoods = 0;
    std::int32_t amount = 1;

    static void fields(auto& r, const auto& field) { field(r.unused, r.idShop, r.idGoods, r.amount); }
};
