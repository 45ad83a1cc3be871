/*
 * Builds the rows of the goods, buy-back and emblem lists and takes buy-back rows away again. Each
 * kind of row starts from the same layout number; makeRow sets the texts, and setUpIcon and
 * setUpButton attach a record and a click handler. The handlers later work from these records
 * alone, so a row holds no pointer to its goods. What the NPC shop has shown is also gathered in
 * registry_, where the item tips look up names, icons and prices.
 */
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ScriptContent.h"
#include "Shops/Goods.h"
#include "Shops/ShopController.h"
#include "Shops/ShopProcessor.h"
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "UI/Panels.h"

using namespace VLEngine;

namespace {

using Click = engine::Callback<VLButton*>;

constexpr int kRowLayout = 102;
constexpr const char* kName = "2";
constexpr const char* kPrice = "3";
constexpr const char* kDivider = "4";
constexpr const char* kEmblemList = "23";
// The layout's buttons get these tags in place of their own.
constexpr int kGoodsIconTag = 101;
// Differs from kBuyButtonTag, so that onClickBuyIn and darkenUnaffordable pass over buy-back
// buttons.
constexpr int kBuyBackButtonTag = 200;
constexpr int kBuyBackIconTag = 201;

// Returns null when the layout is missing.
VLNode* makeRow(int shop, const VLString& name, const VLString& priceLabel, unsigned price) {
    VLNode* row = loadLayout(shop, kRowLayout);
    setText(row, kName, name);
    setText(row, kPrice, priceLabel + ":" + price);
    return row;
}

// The icon carries the type of its item, or the id of emblem goods. Returns null for a row without an icon.
VLButton* setUpIcon(VLNode* row, unsigned iconId, int tag, std::uint32_t typeOrId, const Click& clicked) {
    auto* icon = findWidget<VLButton>(row, "1");
    if (!icon) return nullptr;
    showGoodsIcon(*icon, iconId);
    icon->setTag(tag);
    setScriptRecord(*icon, typeOrId);
    icon->setSelectorOnButtonClicked(clicked);
    return icon;
}

// The id in the purchase depends on the row: an item type for NPC goods, a single item for
// buy-back, a goods id for emblem goods. The handler given here has to read it the same way.
VLButton* setUpButton(VLNode* row, int tag, const Purchase& purchase, const Click& clicked) {
    auto* button = findWidget<VLButton>(row, "8");
    if (!button) return nullptr;
    button->setTag(tag);
    setScriptRecord(*button, purchase);
    button->setSelectorOnButtonClicked(clicked);
    return button;
}

// What the rows of the NPC shop have beyond those of the emblem shop.
void decorate(VLNode* row, VLButton* icon, VLButton* button, unsigned itemType) {
    setLabelColor(findWidget(row, kName), gGetItemColor(itemType));
    if (button) button->setPosition(button->getPosition() - setPoint({0, 6}));
    if (!icon) return;
    showGoodsLevel(*icon, itemType);
    addQualityGlow(*icon, itemType);
}

// The name of an item to buy back carries its id, since several items may have the same type.
std::optional<std::uint32_t> soldItemIn(VLNode* row) {
    const VLNode* name = findWidget(row, kName);
    return name ? scriptRecord<std::uint32_t>(*name) : std::nullopt;
}

// Game money is compared with the price in the goods, premium money with the table's price. For
// any other money type nothing counts as too dear, and neither does a price equal to what the hero
// owns.
bool isTooDear(const __IdGoods__& goods, int moneyType) {
    if (moneyType == kGameMoney) return heroMoney() < goods.dwPrice;
    const int price = TableParser::getSingleton()->getItemInfoByKey(goods.idItemType).emoney;
    return moneyType == kPremiumMoney && heroEmoney() < static_cast<unsigned>(price);
}

}  // namespace

void ShopController::fillGoods(const __Goods_Info__& info, int list, bool clear) {
    if (!hasGoodsLists()) return;
    VLListBox* box = goodsList(list).box.get();
    if (clear) box->removeAllItems();
    for (const __IdGoods__& goods : info.vecGoods) {
        VLNode* row = makeGoodsRow(goods, info);
        // Without the row layout the fill ends here, before the list is shown.
        if (!row) return;
        box->addItem(row);
        registry_.vecGoods.push_back(goods);
        registry_.usMoneyType = info.usMoneyType;
    }
    // The first fill replaces the whole registry, which brings in the shop's id and drops the
    // copies pushed above, so nothing is listed twice. Two batches of 7 give 7 goods after the
    // first and 14 after the second. Clearing a list doesn't shrink the registry.
    if (!isRegistryFilled_) registry_ = info;
    isRegistryFilled_ = true;
    showList(list);
}

VLNode* ShopController::makeGoodsRow(const __IdGoods__& goods, const __Goods_Info__& info) {
    VLNode* row = makeRow(kNpcShopWindow, goods.szName, goods.szPriceLabel, goods.dwPrice);
    VLButton* icon = setUpIcon(row, goods.idIcon, kGoodsIconTag, goods.idItemType,
                               {this, &ShopController::onClickItemImgBtn});
    VLButton* buy = setUpButton(row, kBuyButtonTag, {info.idShop, goods.idItemType, 1, info.usMoneyType},
                                {this, &ShopController::onClickBuyIn});
    // Only the buy-back page shows what the layout has on the icon.
    if (icon) icon->removeAllChildrenWithCleanup(true);
    // Has to come after the icon is emptied, or anything it adds there would be removed too.
    decorate(row, icon, buy, goods.idItemType);
    stretchHorizontally(findWidget(row, kDivider), 2);
    // Rows that come with a later batch need their own check, since refreshMoney only reaches rows
    // already in the list.
    if (isTooDear(goods, info.usMoneyType)) darkenButton(buy);
    return row;
}

void ShopController::fillBuyBackItem(const __MSG_BuyBackInfo__& sold, bool append) {
    if (!buyBackList_) return;
    // The items may come from a sale, which also changes the hero's money.
    refreshMoney();
    if (!append) buyBackList_->removeAllItems();
    for (const __stBuyBack__& item : sold.vecItems) buyBackList_->addItem(makeBuyBackRow(item));
}

VLNode* ShopController::makeBuyBackRow(const __stBuyBack__& item) {
    VLNode* row = makeRow(kNpcShopWindow, item.szName, languageText("str0233"), item.dwPrice);
    VLButton* icon = setUpIcon(row, item.idIcon, kBuyBackIconTag, item.idItemType,
                               {this, &ShopController::onClickBuyBackImgBtn});
    VLButton* buyBack = setUpButton(row, kBuyBackButtonTag, {0, item.idItem, item.usAmount, kPremiumMoney},
                                    {this, &ShopController::onClickBuyBack});
    decorate(row, icon, buyBack, item.idItemType);
    setTitleText(buyBack, languageText("str0234"), 15, Palette::yellow());
    // Only stacks show a number: an amount of 5 gets a label in the icon's lower right corner, an
    // amount of 1 gets none.
    if (item.usAmount > 1)
        addLabel(icon, VLString(item.usAmount).c_str(), 12,
                 {.position = {getNodeContentSize(icon).width, 0}, .anchor = kLowerRight});
    // The icon's record already holds the item type, so the id goes on the name, where soldItemIn
    // looks for it.
    if (VLNode* name = findWidget(row, kName)) setScriptRecord(*name, item.idItem);
    return row;
}

void ShopController::fillDelBuyBackItem(unsigned itemId) {
    for (int i = 0; buyBackList_ && i < buyBackList_->getItems()->count(); ++i) {
        auto* row = buyBackList_->getItems()->at<VLNode>(i);
        // A row without a record gives an empty optional, which equals no id. Returning right
        // after the removal keeps the loop from going on over a changed list.
        if (soldItemIn(row) == itemId) return buyBackList_->removeItem(row);
    }
}

void ShopController::onClickBuyBackImgBtn(VLNode* icon) {
    const auto itemId = soldItemIn(dynamic_cast<VLNode*>(icon->getParent()));
    // The row may outlast the offer, so the processor's list decides whether the item's details
    // are still requested.
    if (itemId && ShopProcessor::getSingleton()->canBuyBack(*itemId))
        ItemProcessor::getSingleton()->sendLookOtherItem(*itemId);
}

// Runs once, from onPushEnded, and shows what ShopProcessor has gathered by then. Goods have to
// arrive before that to get a row.
void ShopController::wenZshowItem() {
    auto* list = find<VLListBox>(kEmblemList);
    if (!list) return;
    const EmblemGoodsList& shop = ShopProcessor::getSingleton()->emblemGoods();
    for (const st_WenZGood& goods : shop.goods) {
        VLNode* row = makeRow(kEmblemShopWindow, goods.szName, goods.szPriceLabel, goods.usPrice);
        setUpIcon(row, goods.idIcon, kGoodsIconTag, goods.idGoods,
                  {this, &ShopController::onClickWenZItemImgBtn});
        setLabelColor(findWidget(row, kPrice), gGetItemColor(goods.idGoods));
        stretchHorizontally(findWidget(row, kDivider), 2);
        VLButton* buy = setUpButton(row, kBuyButtonTag, {shop.idShop, goods.idGoods},
                                    {this, &ShopController::onClickBuyIn});
        setTitleText(buy, languageText("str2066"), 12);
        list->addItem(row);
    }
}
