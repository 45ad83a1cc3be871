// The NPC shop with its buy-back list, the emblem shop, the random shop, and the details of any item.
#include "Protocol/ShopRecords.h"
#include "server/Inventory.h"
#include "server/Npcs.h"

#include <algorithm>

namespace sample {

namespace {

// The prices are those of "itemtype.table". A ware with a premium price costs only that. Runes aren't sold,
// since players can't open the window that shows them.
struct Ware {
    std::uint32_t type;
    const char* name;
    std::uint32_t icon;
    std::uint32_t price;
    // Above zero, it decides the currency, and the price in money is ignored.
    std::uint32_t emoney = 0;
};

// The order matters to the random shop, which goes through this list in a circle.
constexpr Ware kWares[] = {{kBronzeSword, "青铜剑", 1501, 400}, {kDragonSword, "龙泉剑", 1502, 2400},
                           {kArmour, "锁子甲", 1503, 800},      {kPurse, "钱袋", 1504, 200},
                           {kRuby, "赤玉", 1505, 300},          {5'010'001, "寻宝卷轴", 5001, 0, 10},
                           {kIron, "玄铁", 1506, 40},           {kFineGold, "精金", 1507, 120},
                           {kFood, "行军粮", 2002, 20},         {kHorse, "白马", 6001, 0, 100}};

constexpr std::uint32_t kEmblemShop = 21;
constexpr std::uint32_t kRandomShop = 31;
// buy() knows an order for the random shop by this money type.
constexpr std::uint16_t kRandomShopKind = 3;
constexpr std::size_t kRandomGoodsCount = 9;
// Only told to the client. No task here renews the goods when the time is up.
constexpr int kSecondsToNewGoods = 30;
constexpr std::uint32_t kRefreshPrice = 88'888;

// Kept with the hero, whereas the random shop's offers are kept with the session and end with the
// link.
struct SoldItems {
    std::vector<ItemInfo> items;
};

struct RandomShop {
    RandomGoodsList list{.idShop = kRandomShop, .usMoneyType = kRandomShopKind};
    // Counts on across lists, so that each new list goes on where the last one stopped.
    std::size_t nextWare = 0;
};

const Ware* wareOf(std::uint32_t type) {
    const Ware* ware = std::ranges::find(kWares, type, &Ware::type);
    return ware == std::end(kWares) ? nullptr : ware;
}

// Checks for room before it takes payment, so nobody pays for an item that he can't hold. Returns
// false when nothing was sold, which buyRandomGoods() needs to know.
bool sellTo(Session& session, const Ware& ware) {
    if (!hasRoomFor(session, ware.type)) return false;
    const bool isPaid = ware.emoney > 0 ? pay(session, Currency::Emoney, ware.emoney)
                                        : pay(session, Currency::Money, ware.price);
    if (isPaid) giveItem(session, ware.type);
    return isPaid;
}

// The NPC shop

std::vector<ItemInfo>& soldBy(Character& hero) {
    return hero.state<SoldItems>().items;
}

__stBuyBack__ buyBackEntry(const ItemInfo& item) {
    // The type must be among the wares. sell() makes sure of that before it adds an item to the
    // list.
    const Ware& ware = *wareOf(item.idType);
    // A quarter of the price for each piece, divided before it is multiplied: 3 of kFood at 20
    // give 20 / 4 * 3 = 15. A ware with only a premium price gives 0. Selling and buying back both
    // use this sum, so the way there and back costs nothing.
    return {item.id, item.idType, ware.name, ware.icon, item.usAmount, 0, ware.price / 4 * item.usAmount};
}

// Only its length tells a sale by drag, which starts with the money type, from one by the item's tip.
void sell(Session& session, Message& message) {
    constexpr int kBytesOfSaleByTip = 8;
    // Skips the money type of the longer form, so that the item's id comes next in both.
    if (message.bytesLeft() > kBytesOfSaleByTip) message.readUShort();
    const ItemInfo* item = findItem(session.hero(), message.readUInt());
    if (!item || !wareOf(item->idType)) return refuse(session, "店家不收此物");
    // Copies the item into the buy-back list before takeItem() changes the inventory that the
    // pointer leads into. From here on only the entry is used.
    const __stBuyBack__ entry = buyBackEntry(soldBy(session.hero()).emplace_back(*item));
    takeItem(session, entry.idItem, entry.usAmount);
    earn(session, Currency::Money, entry.dwPrice);
    session.send(makeMessage(ShopCommand::BuyBackAdded, __MSG_BuyBackInfo__{{entry}}));
}

void sendBuyBackList(Session& session, Message&) {
    __MSG_BuyBackInfo__ list;
    for (const ItemInfo& item : soldBy(session.hero())) list.vecItems.push_back(buyBackEntry(item));
    session.send(makeMessage(ShopCommand::BuyBackList, list));
}

void buyBack(Session& session, Message& message) {
    std::vector<ItemInfo>& sold = soldBy(session.hero());
    const auto found = std::ranges::find(sold, message.readUInt(), &ItemInfo::id);
    // Payment comes last, because the earlier checks cost nothing and the player must not pay when
    // one of them fails.
    if (found == sold.end() || !hasRoomFor(session, found->idType) ||
        !pay(session, Currency::Money, buyBackEntry(*found).dwPrice))
        return;
    // Copied first, since erase() ends the life of the element that was found.
    const ItemInfo item = *found;
    sold.erase(found);
    session.send(makeMessage(ShopCommand::BuyBackRemoved, item.id));
    // Gives back the stored record itself, with its id and amount, where giveItem() would get only
    // a type.
    returnItem(session, item);
}

// Describes an item of any hero, as links in the chat and the buy-back list need it.
void describeItem(Session& session, Message& message) {
    const std::uint32_t id = message.readUInt();
    // Goes through all accounts and not just the players, so an item is still found when its owner
    // is offline. Sold items count too, as long as they are in a buy-back list.
    for (Account& account : session.server().accounts().all()) {
        if (!account.hero) continue;
        for (const auto* items : {&itemsOf(*account.hero), &soldBy(*account.hero)})
            if (const auto item = std::ranges::find(*items, id, &ItemInfo::id); item != items->end())
                return session.send(makeMessage(ItemList::OtherPlayer, std::uint8_t{1}, *item));
    }
    refuse(session, "此物已不在世上");
}

// The emblem shop, which takes battle honour

const std::vector<st_WenZGood> kEmblemGoods{{.idGoods = kFineGold,
                                             .szName = "精金",
                                             .idIcon = 1507,
                                             .usPrice = 30,
                                             .szPriceLabel = "战功",
                                             .szTip = "锻造神兵的材料。"},
                                            {.idGoods = kArmour,
                                             .szName = "锁子甲",
                                             .idIcon = 1503,
                                             .usPrice = 200,
                                             .szPriceLabel = "战功",
                                             .szTip = "环环相扣，刀箭难入。"}};

void openEmblemShop(Session& session) {
    // The goods go out before the command that opens the window.
    session.send(makeMessage(EmblemShopCommand::Goods, EmblemGoodsList{kEmblemShop, "纹章铺", kEmblemGoods}));
    session.send(makeMessage(EmblemShopCommand::Open));
}

void buyForEmblems(Session& session, Message& message) {
    const EmblemPurchase purchase = readRecord<EmblemPurchase>(message).value_or(EmblemPurchase{});
    const auto goods = std::ranges::find(kEmblemGoods, purchase.idGoods, &st_WenZGood::idGoods);
    // The id of the goods is also the item's type, so it serves for the check for room and for the
    // gift. As in sellTo(), honour is taken only once there is room.
    if (goods != kEmblemGoods.end() && hasRoomFor(session, goods->idGoods) &&
        pay(session, Currency::Honour, goods->usPrice))
        giveItem(session, goods->idGoods);
}

// The random shop, which goes round the wares

void sendNewGoods(Session& session, ShopCommand command) {
    RandomShop& shop = session.state<RandomShop>();
    // New entries replace the old ones, and with them go the marks of what was sold.
    shop.list.goods.clear();
    // The id is the place in the list, from 1 to 9, and the client names it when it buys.
    for (std::uint32_t id = 1; id <= kRandomGoodsCount; ++id) {
        // With ten wares and nine places, the first list shows wares 0 to 8 and the second shows
        // ware 9 and then 0 to 7.
        const Ware& ware = kWares[shop.nextWare++ % std::size(kWares)];
        shop.list.goods.push_back({.idItemType = ware.type,
                                   .dwGoodsParam = id,
                                   .dwPrice = ware.price,
                                   .dwEmoneyPrice = ware.emoney});
    }
    // The command tells an opening of the shop, RandomGoods, from a refresh. The list is the same
    // for both.
    session.send(makeMessage(command, shop.list));
    session.send(makeMessage(ShopCommand::RandomCountDown, RandomCountDown{kSecondsToNewGoods}));
}

void buyRandomGoods(Session& session, std::uint32_t goodsId) {
    auto& offers = session.state<RandomShop>().list.goods;
    const auto goods = std::ranges::find(offers, goodsId, &__stRandomGoods__::dwGoodsParam);
    // Also refuses everything before the shop has first been opened, since the list is still empty
    // then.
    if (goods == offers.end() || goods->ucState == __stRandomGoods__::kSold)
        return refuse(session, "已经卖完了");
    // The ware can't be null, since sendNewGoods() takes its offers from kWares. After a failed
    // sale the offer stays open.
    if (!sellTo(session, *wareOf(goods->idItemType))) return;
    // Marked in the session's own list, so a second order for the same place is refused until new
    // goods come.
    goods->ucState = __stRandomGoods__::kSold;
    session.send(makeMessage(ShopCommand::RandomBought));
}

void buy(Session& session, Message& message) {
    const ShopOperation order = readRecord<ShopOperation>(message).value_or(ShopOperation{});
    session.server().log("{} wants to buy {}", session.hero().name(), order.id);
    // For the random shop the amount field carries the place in the list. For the other wares the
    // id is the item's type.
    if (order.usMoneyType == kRandomShopKind) return buyRandomGoods(session, order.amount);
    const Ware* ware = wareOf(order.id);
    if (!ware) return refuse(session, "店里没有此物");
    sellTo(session, *ware);
}

const Area kShops([](Server& server) {
    server.on(ShopCommand::Buy, buy);
    server.on(ShopCommand::Sell, sell);
    server.on(ShopCommand::BuyBackList, sendBuyBackList);
    server.on(ShopCommand::BuyBack, buyBack);
    server.on(ShopCommand::RandomRefresh,
              [](Session& session, Message&) { sendNewGoods(session, ShopCommand::RandomRefresh); });
    server.on(ShopCommand::PaidRefresh, [](Session& session, Message&) {
        // Answers with the same command as the free refresh. Without the money no new goods are
        // sent, and the old offers stay.
        if (pay(session, Currency::Money, kRefreshPrice)) sendNewGoods(session, ShopCommand::RandomRefresh);
    });
    // The one-byte command has been read when the handler runs, so the purchase record starts
    // right behind it.
    server.onByte(_MSG_EMBLEM_SHOP, static_cast<std::uint8_t>(EmblemShopCommand::Buy), buyForEmblems);
    server.on(MSG_ITEMINFO_QUERY, describeItem);

    addOption(server, kSteward, {"商店", "杂货铺"}, [](Session& session) {
        // Names only the money type and lists no goods. What the client then orders is looked up
        // in kWares.
        session.send(makeMessage(ShopCommand::Goods, __Goods_Info__{.usMoneyType = kGameMoney}));
    });
    addOption(server, kSteward, {"商店", "纹章铺"}, openEmblemShop);
    addOption(server, kSteward, {"商店", "奇货铺"},
              [](Session& session) { sendNewGoods(session, ShopCommand::RandomGoods); });
    addOption(server, kSteward, {"商店", "借十万铜钱"},
              [](Session& session) { earn(session, Currency::Money, 100'000); });
});

}  // namespace

}  // namespace sample
