/*
 * Lays out the window of the NPC shop or the emblem shop, loads the NPC shop's goods and matches
 * its buy buttons to the hero's money. init builds panels and lists; onPushEnded fills them. A
 * currency tab or a scroll to the end leads to addBatch, which turns item types from the tables
 * into goods for fillGoods to show as rows. shownList_ says which currency is on view, so it has
 * to be set before refreshMoney runs. In the emblem shop both goods lists stay null, and
 * hasGoodsLists keeps the code for them from running.
 */
#include "Shops/ShopController.h"

#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Protocol/GameKinds.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptContent.h"
#include "Shops/Goods.h"
#include "Shops/ShopProcessor.h"
#include "UI/Build.h"
#include "UI/Panels.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kNpcShop(kNpcShopWindow, &ShopController::newShopController);
const ControllerFactory::Window kEmblemShop(kEmblemShopWindow, &ShopController::newWenZShopController);

constexpr const char* kBagPanel = "1-3";
constexpr const char* kMoneyLabel = "4-10";
constexpr const char* kCurrencyPanel = "5";
// Panel 5, tag 7: this path leads to the icon that setUpNpcShop adds under kCurrencyIconTag, so
// the two have to change together.
constexpr const char* kCurrencyIcon = "5-7";
constexpr const char* kCurrencyLabel = "5-11";
constexpr int kCurrencyIconTag = 7;
constexpr float kCurrencyIconScale = 0.4F;
constexpr int kCurrencyTabsTag = 21;
constexpr int kListLayout = 104;
constexpr int kMoneyListTag = 10071001;
constexpr int kPremiumListTag = 10071002;
constexpr std::size_t kBatchSize = 7;

enum GoodsPage { kGoodsPage, kBuyBackPage };

// A missing page or layout gives a null list. It is stored as it is, and hasGoodsLists checks for
// it later.
VLListBox* addList(VLNode* page, int tag = -1) {
    auto* list = page ? loadLayoutAs<VLListBox>(kNpcShopWindow, kListLayout) : nullptr;
    addWidget(page, list, {.anchor = kLowerLeft, .tag = tag});
    return list;
}

unsigned priceOf(const stuItemtype& type, int list) {
    return static_cast<unsigned>(list == kGameMoney ? type.price : type.emoney);
}

__IdGoods__ goodsOf(const stuItemtype& type, int list) {
    return {.idItemType = type.id,
            .dwPrice = priceOf(type, list),
            .szName = type.name,
            .idIcon = static_cast<std::uint32_t>(type.icon),
            .szDescription = type.description,
            .szPriceLabel = languageText(list == kGameMoney ? "str0139" : "str0138")};
}

}  // namespace

ShopController* ShopController::newShopController() {
    return engine::make<ShopController>(kNpcShopWindow);
}

ShopController* ShopController::newWenZShopController() {
    return engine::make<ShopController>(kEmblemShopWindow);
}

// The window leaves the stage later, when the goods of the next emblem shop may have come.
void ShopController::cleanup() {
    LayoutController::cleanup();
    if (getTag() == kEmblemShopWindow && ShopProcessor::hasSingleton())
        ShopProcessor::getSingleton()->clearWenZData();
}

bool ShopController::init(int tag) {
    if (!initWithLayout(tag)) return false;
    setPanelFrame(find("1-15"), EnumFrameTypeRound);
    setPanelFrame(find(kBagPanel), EnumFrameTypeRound, tag == kEmblemShopWindow);
    setPanelFrame(find("4"), EnumFrameTypeListNormal);
    setPanelFrame(find(kCurrencyPanel), EnumFrameTypeListNormal);
    if (tag == kNpcShopWindow) setUpNpcShop();
    return true;
}

void ShopController::setUpNpcShop() {
    if (const char* title = uiImagePath("img/new00007.png")) getWindow()->setTitleWithImage(title);
    if (VLImage* icon = addImage(find(kCurrencyPanel), kMoneyImage,
                                 {.position = {1, 1}, .anchor = kLowerLeft, .tag = kCurrencyIconTag}))
        icon->setScale(kCurrencyIconScale);
    if (auto* tabs = childOf<VLMultiPage>(getWindow(), kCurrencyTabsTag)) {
        // The page index plus 5 ends the file name: page 0 gets img/new00545.png and page 1
        // img/new00546.png. The loop stops at the first index without a page.
        for (unsigned page = 0; tabs->getPageWithIndex(page); ++page)
            tabs->setTitleAtPage(uiImagePath((VLString("img/new0054") + (page + 5) + ".png").c_str()), page);
        tabs->setDelegate(this);
    }
    auto* pages = find<VLMultiPage>(kGoodsPages);
    if (!pages) return;
    pages->setDelegate(this);
    buyBackList_ = addList(pages->getPageWithIndex(kBuyBackPage));
    moneyList_.box = addList(pages->getPageWithIndex(kGoodsPage), kMoneyListTag);
    premiumList_.box = addList(pages->getPageWithIndex(kGoodsPage), kPremiumListTag);
    // The delegates and showList need both lists. The buy-back list doesn't depend on them and is
    // kept even if one is missing.
    if (!hasGoodsLists()) return;
    moneyList_.box->setDelegate(this);
    premiumList_.box->setDelegate(this);
    showList(kGameMoney);
}

void ShopController::onPushEnded() {
    refreshMoney();
    addBag();
    if (getTag() == kEmblemShopWindow) wenZshowItem();
    // Loads the first batch of the NPC shop. The emblem shop has no goods lists, so there the call
    // returns at once.
    setShowInfo(kGameMoney);
}

void ShopController::addBag() {
    VLNode* panel = find(kBagPanel);
    if (!panel) return;
    auto* bag = engine::make<BagNode>();
    bag->setItemDragDelete(this);
    // A failed init leaves bag_ null, and onNodeEndDrag then ignores the drag.
    if (!bag->init(BagNode::kMainLayout)) return;
    // Set this late, since scripts expect the slots of a shop's bag to have no kind.
    bag->setUsedPlace(getTag() == kNpcShopWindow ? kTypeShop : kTypeWenZShop);
    addWidget(panel, bag, {.anchor = kLowerLeft});
    ::setVisible(bag, "2008-2", false);  // the button that opens the shop
    setNodePostion(findWidget(bag, "2008-3"), {55, 7});
    bag_ = bag;
}

// The currency tabs and the goods pages both report here, so the tag tells them apart.
// refreshMoney has to follow setShowInfo, because it reads the shownList_ set there.
void ShopController::onPageSelected(VLMultiPage* pages, int index) {
    if (pages->getTag() == kCurrencyTabsTag) {
        setShowInfo(index + 1);
        refreshMoney();
    } else if (index == kBuyBackPage) {
        request(makeMessage(ShopCommand::BuyBackList));
    }
}

void ShopController::showList(int list) {
    shownList_ = list == kGameMoney ? kGameMoney : kPremiumMoney;
    moneyList_.box->setIsVisible(list == kGameMoney);
    premiumList_.box->setIsVisible(list != kGameMoney);
}

void ShopController::setShowInfo(int list) {
    if (!hasGoodsLists()) return;
    const MoneyType type = list == kPremiumMoney ? kPremiumMoney : kGameMoney;
    registry_.usMoneyType = type;
    showList(type);
    // listsFilled_ starts at 0 and takes the type filled last, so a list that is shown again gets
    // no second first batch. This relies on game money having the lower value and being filled
    // first, as onPushEnded does; otherwise its list would be taken for filled.
    if (listsFilled_ >= type) return;
    listsFilled_ = type;
    addBatch(type, true);
}

void ShopController::onListBoxScrollToEnd(VLListBox* list) {
    addBatch(shownList_, false);
}

void ShopController::addBatch(int list, bool clear) {
    const TableParser* tables = TableParser::getSingleton();
    const std::vector<unsigned>& types =
        list == kGameMoney ? tables->getMoneyGoods() : tables->getEmoneyGoods();
    // A reference, so the loop moves the stored count forward. With 16 types, three calls take 7,
    // 7 and 2, and a fourth returns here. A type whose record has id 0 is counted but gets no row,
    // so a batch may show fewer than 7.
    std::size_t& taken = goodsList(list).takenCount;
    if (taken >= types.size()) return;
    __Goods_Info__ batch{.usMoneyType = static_cast<std::uint16_t>(list)};
    for (const std::size_t end = std::min(taken + kBatchSize, types.size()); taken < end; ++taken)
        if (const stuItemtype type = tables->getItemInfoByKey(types[taken]); type.id != 0)
            batch.vecGoods.push_back(goodsOf(type, list));
    fillGoods(batch, list, clear);
}

void ShopController::refreshMoney() {
    if (!heroInfo()) return;
    // This label holds game money whichever list is shown; the currency panel below follows
    // shownList_.
    setText(kMoneyLabel, heroMoney());
    if (hasGoodsLists()) darkenUnaffordable(shownList_);
    VLNode* icon = find(kCurrencyIcon);
    if (!icon || !find(kCurrencyLabel)) return;
    setImage(kCurrencyIcon, shownList_ == kGameMoney ? kMoneyImage : kEmoneyImage);
    icon->setScale(kCurrencyIconScale);
    setText(kCurrencyLabel, shownList_ == kGameMoney ? heroMoney() : heroEmoney());
}

// Needs the list's box. The price comes from the table, by the item type in the button's record.
// Owning exactly the price is enough: with 500, a price of 500 stays light and 501 turns dark.
void ShopController::darkenUnaffordable(int list) {
    const engine::Array* rows = goodsList(list).box->getItems();
    const unsigned owned = list == kGameMoney ? heroMoney() : heroEmoney();
    for (int i = 0; i < rows->count(); ++i) {
        VLNode* button = rows->at<VLNode>(i)->getChildByTag(kBuyButtonTag);
        const auto purchase = button ? scriptRecord<Purchase>(*button) : std::nullopt;
        if (purchase && owned < priceOf(TableParser::getSingleton()->getItemInfoByKey(purchase->id), list))
            darkenButton(button);
    }
}
