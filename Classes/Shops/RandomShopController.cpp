/*
 * Runs the window of a shop whose goods are replaced when a count-down ends. After init has
 * prepared the layout and started a one-second timer, a goods message fills the cells and a
 * count-down message sets the moment of the next refresh; once that has passed, the timer asks the
 * server for new goods. A buy click sends the offer stored on its button and remembers the button,
 * which setIsBuy marks as sold when the purchase went through. The shop id and money type of the
 * latest goods list go into later requests.
 */
#include "Shops/RandomShopController.h"

#include "Core/FormatText.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptContent.h"
#include "Shops/Goods.h"
#include "Shops/ShopProcessor.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLImage.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"

#include <algorithm>
#include <utility>

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kRandomShopWindow, &RandomShopController::newRandomShopController);

constexpr const char* kGoodsPanel = "7-8";
constexpr const char* kRefreshPanel = "7-8-11";
constexpr const char* kCountDown = "7-8-11-16";
constexpr const char* kRefreshButton = "7-8-11-17";
constexpr const char* kRefreshCaption = "7-8-18";
constexpr const char* kRefreshCoin = "10";
constexpr const char* kBackground = "7-13";
constexpr const char* kNewsBox = "7-9";
constexpr const char* kHeroMoney = "1-3";
constexpr const char* kHeroEmoney = "4-6";
// In a cell, and below its plate.
constexpr const char* kPlate = "6";
constexpr const char* kGoodsName = "1";
constexpr const char* kPrice = "3";
constexpr const char* kBuyButton = "4";
constexpr const char* kNoteHolder = "5";
constexpr const char* kNote = "5-11";
constexpr const char* kGoodsImage = "12-2";
constexpr const char* kSoldImage = "img/new00279.png";
constexpr int kMoneyLabelTag = 150;
constexpr int kEmoneyLabelTag = 160;
constexpr int kRefreshPriceTag = 350;
constexpr int kCellLayout = 101;
// Cell 0 gets tag 11001, cell 4 gets 11005. A later goods list finds its cells by these tags and
// refills them instead of making new ones.
constexpr int kFirstCellTag = 11001;
constexpr int kPaidRefreshFeature = 5;

// The script content of a buy button.
struct Offer {
    Purchase purchase;
    std::uint32_t dwPrice = 0;
    std::uint32_t dwEmoneyPrice = 0;
};

// From 100,000 up, only whole units of 10,000 are shown and the rest is dropped: 123,456 becomes
// 12 and the unit's text. From 100,000,000 up the rest is kept after the unit: 250,000,000 becomes
// 2, the unit's text, 50000000.
VLString compactAmount(unsigned amount) {
    constexpr unsigned kHundredMillion = 100'000'000;
    if (amount < 100'000) return amount;
    if (amount < kHundredMillion) return VLString(amount / 10'000) + languageText("str0285");
    return VLString(amount / kHundredMillion) + languageText("str0284") + amount % kHundredMillion;
}

// Goods fill columns of three from the bottom up; the third column takes all the rest.
engine::Point cellPosition(int number, engine::Size cell) {
    // Number 4 is in column 1, row 1. From 6 on the column stays 2 and the row keeps growing:
    // number 10 gets row 4.
    const int column = std::min(number / 3, 2);
    const int row = number - 3 * column;
    return {3 + static_cast<float>(column) * (cell.width + 3),
            22 + static_cast<float>(row) * (cell.height - 6)};
}

// Finds the cell with this number, or makes it. Returns null when its layout is missing.
VLNode* cellAt(VLNode& panel, int number) {
    VLNode* cell = panel.getChildByTag(kFirstCellTag + number);
    if (!cell) {
        cell = loadLayout(kRandomShopWindow, kCellLayout);
        if (!cell) return nullptr;
        setPanelFrame(cell, EnumFrameTypeLine);
        panel.addChild(cell, 0, kFirstCellTag + number);
    }
    setNodePostion(cell, cellPosition(number, getNodeContentSize(cell)));
    return cell;
}

void showIcon(VLImage* icon, const stuItemtype& type, unsigned itemType) {
    if (!icon) return;
    // A reused cell still has the level digits of its former goods as children of the icon; they
    // must go before new ones are added.
    icon->removeAllChildrenWithCleanup(true);
    engine::Rect part;
    const VLString file = ItemProcessor::getSingleton()->getItemImagePath(type.icon, part);
    icon->setImage(file.c_str(), setRealRect(part));
    showGoodsLevel(*icon, itemType);
}

}  // namespace

bool RandomShopController::init() {
    if (!initWithLayout(kRandomShopWindow)) return false;
    VLNode* goodsPanel = find(kGoodsPanel);
    // All that can fail is checked before the timer is started, so a failed init leaves no tick
    // behind.
    if (!goodsPanel || !find(kBackground) || !find(kRefreshPanel) || !setUpPaidRefresh()) return false;
    getWindow()->setBackgroundColor(Palette::windowRed());
    if (const char* title = uiImagePath("img/new00280.png")) getWindow()->setTitleWithImage(title);
    getWindow()->setSelectorOnClose({this, &RandomShopController::refreshTreasureWnd});
    setPanelFrame(find(kBackground), EnumFrameTypeLine, false);
    setPanelFrame(find(kRefreshPanel), EnumFrameTypeListNormal, false);
    setPanelFrame(goodsPanel, EnumFrameTypeListNormal);
    setNodeContentSize(goodsPanel, {465, getNodeContentSize(goodsPanel).height});
    setText(kNewsBox, "");
    addMoneyDisplay();
    // Has to follow addMoneyDisplay, because it finds the new labels by their tags.
    refreshMoney();
    engine::director()->scheduler().schedule({this, &RandomShopController::onCountDown}, 1);
    return true;
}

void RandomShopController::addMoneyDisplay() {
    const auto add = [&](const char* image, float x, int labelTag) {
        if (VLImage* icon = addImage(getWindow(), image, {.position = {x, 263}, .anchor = kLowerLeft}))
            icon->setScale(0.5F);
        // The text starts 28 to the right of its icon's x, so at 73 for money and 198 for emoney.
        // It stays empty until refreshMoney fills it.
        addLabel(getWindow(), "", 12, {.position = {x + 28, 268}, .anchor = kLowerLeft, .tag = labelTag},
                 Palette::yellow());
    };
    add(kMoneyImage, 45, kMoneyLabelTag);
    add(kEmoneyImage, 170, kEmoneyLabelTag);
}

// Returns false when the layout lacks the button.
bool RandomShopController::setUpPaidRefresh() {
    constexpr float kCoinScale = 0.4F;
    VLNode* coin = find(kRefreshCoin);
    if (coin) coin->setScale(kCoinScale);
    setNodePostion(coin, {262, 12});
    setText(kRefreshCaption, languageText("str30321"));
    setNodePostion(find(kRefreshCaption), {220, 6});
    // Without a map layer the button is neither looked up nor given a handler, and the window
    // still opens.
    if (!getMapLayer()) return true;

    auto* button = find<VLButton>(kRefreshButton);
    if (!button) return false;
    button->setPosition(380 * uiScale().x, button->getPosition().y);
    // A locked feature hides the coin, caption and button but doesn't stop the window from
    // opening.
    if (!isUnLock(kPaidRefreshFeature)) {
        for (const char* path : {kRefreshCoin, kRefreshCaption, kRefreshButton}) setVisible(path, false);
        return true;
    }
    setTitleImage(button, "img/new00278.png");
    if (heroMoney() < ShopProcessor::kPaidRefreshPrice) darkenButton(button);
    button->setSelectorOnButtonClicked({this, &RandomShopController::onClickRefreshBtn});
    if (coin) {
        // The content size doesn't include the scale, so it is applied by hand. For a coin 50 wide
        // at 262, the price starts at 262 + 0.4 * 50 + 2 = 284.
        const float x = getNodePostion(coin).x + kCoinScale * getNodeContentSize(coin).width + 2;
        addLabel(find(kGoodsPanel), languageText("str30353"), 12,
                 {.position = {x, 6}, .anchor = kLowerLeft, .tag = kRefreshPriceTag});
    }
    return true;
}

// Updates both places that show the balances, the layout's own texts and the labels added beside
// the icons. Until the hero's record is there, the texts are left as they are.
void RandomShopController::refreshMoney() {
    if (!heroInfo()) return;
    setText(kHeroMoney, heroMoney());
    setText(kHeroEmoney, heroEmoney());
    setText(VLString(kMoneyLabelTag).c_str(), compactAmount(heroMoney()));
    setText(VLString(kEmoneyLabelTag).c_str(), heroEmoney());
}

void RandomShopController::fillGoodsInfo(VLDataTransStream& message) {
    VLNode* panel = find(kGoodsPanel);
    auto list = readRecord<RandomGoodsList>(message);
    if (!panel || !list) return;
    setPanelFrame(panel, EnumFrameTypeRound, false);
    // Both are stored before the cells are filled, since fillCell copies them into each offer.
    idShop_ = list->idShop;
    usMoneyType_ = list->usMoneyType;
    // Gives the notes that setIsBuy turned green their former colours back, as their cells now get
    // new goods. The exchange empties the list in the same step, so no note is restored twice.
    for (const auto& [note, color] : std::exchange(soldNotes_, {})) setLabelColor(note.get(), color);
    dropSurplusGoods(list->goods);
    // The number goes up even when a cell can't be made, so the goods after it keep their places.
    for (int number = 0; const __stRandomGoods__& goods : list->goods)
        if (VLNode* cell = cellAt(*panel, number++)) fillCell(*cell, goods);
}

// Serves new and reused cells alike. The plate carries the item type for the tip, and the buy
// button inside it carries the whole offer, so the click handlers need no link back to the goods
// list.
void RandomShopController::fillCell(VLNode& cell, const __stRandomGoods__& goods) {
    auto* plate = findWidget<VLButton>(&cell, kPlate);
    if (!plate) return;
    setScriptRecord(*plate, goods.idItemType);
    plate->setSelectorOnButtonClicked({this, &RandomShopController::onClickItemImg});
    setNodeContentSize(plate, {144, 72});
    const stuItemtype type = TableParser::getSingleton()->getItemInfoByKey(goods.idItemType);
    ::setText(plate, kGoodsName, type.name);
    showIcon(findWidget<VLImage>(plate, kGoodsImage), type, goods.idItemType);
    // A price in money goes before one in emoney, here and in the check of what the hero can
    // afford.
    if (goods.dwPrice != 0)
        ::setText(plate, kPrice, VLString(languageText("str0139")) + goods.dwPrice);
    else if (goods.dwEmoneyPrice != 0)
        ::setText(plate, kPrice, VLString(languageText("str0138")) + goods.dwEmoneyPrice);

    auto* buy = findWidget<VLButton>(plate, kBuyButton);
    if (!buy) return;
    const bool isSold = goods.ucState == __stRandomGoods__::kSold;
    // With a dwPrice of 500 and 300 money this is false, however much emoney the hero has.
    const bool isAffordable =
        goods.dwPrice != 0 ? heroMoney() >= goods.dwPrice : heroEmoney() >= goods.dwEmoneyPrice;
    if (goods.ucState <= __stRandomGoods__::kSold)
        setTitleImage(buy, isSold ? kSoldImage : "img/new00277.png");
    // Set on each fill, so that a button greyed for former goods becomes normal again when the new
    // ones can be bought.
    buy->setButtonType(isSold || !isAffordable ? EnumBtnTypeAsh : EnumBtnType9Atlas);
    // The goods' dwGoodsParam takes the place of the amount, and onClickBuyInBtn sends it back
    // from there.
    setScriptRecord(*buy, Offer{{idShop_, goods.idItemType, goods.dwGoodsParam, usMoneyType_},
                                goods.dwPrice,
                                goods.dwEmoneyPrice});
    buy->setSelectorOnButtonClicked({this, &RandomShopController::onClickBuyInBtn});
}

void RandomShopController::fillBuyName(VLDataTransStream& message) {
    const auto countDown = readRecord<RandomCountDown>(message);
    if (!countDown || !find(kNewsBox)) return;
    // Keeps the end as a point in time, from which each tick works out what is left. A count-down
    // of 0 or less shows as 0, so the next tick asks for goods again.
    refreshTime_ = engine::currentSeconds() + countDown->seconds;
    setTime(std::max(countDown->seconds, 0));
}

void RandomShopController::setTime(int seconds) {
    secondsLeft_ = seconds;
    // Only a positive time clears the flag. While the clock stands at 0 it stays set, so repeated
    // requests go out quietly.
    if (seconds > 0) hasAskedForGoods_ = false;
    // 3725 seconds give 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60 = 5, shown as 1:02:05.
    setText(kCountDown, languageText("str0231") +
                            formatText("%d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60));
    setLabelColor(find(kCountDown), Palette::orange());
}

// Follows the wall clock, so that it stays right when the game is put away.
void RandomShopController::onCountDown() {
    // Tested before the time is updated, so the clock shows 0:00:00 for one tick before the
    // request goes out.
    if (secondsLeft_ == 0) return sendrefreshRandomShop();
    // The lower limit matters: a tick long after the end would otherwise give a negative number
    // and miss the test for exactly 0.
    setTime(static_cast<int>(std::max<std::int64_t>(refreshTime_ - engine::currentSeconds(), 0)));
}

// This is repeated every second until a new count-down comes; an indicator each time would lock the window.
void RandomShopController::sendrefreshRandomShop() {
    const VLDataTransStream message = makeMessage(ShopCommand::RandomRefresh, idShop_, usMoneyType_);
    // Reads the old flag and sets it in one step: the first call after a count-down uses request,
    // the following ones send.
    if (std::exchange(hasAskedForGoods_, true))
        send(message);
    else
        request(message);
}

void RandomShopController::onClickItemImg(VLNode* button) {
    if (const auto itemType = scriptRecord<std::uint32_t>(*button)) showTip(*itemType);
}

// A hero without any money is left to the server to refuse.
void RandomShopController::onClickBuyInBtn(VLNode* button) {
    const auto offer = scriptRecord<Offer>(*button);
    if (!offer) return;
    lastBuyButton_ = button;  // also when a script goes on to buy what is too dear
    // A price of 0 passes its check, so an offer is only held back by the currency it costs. The
    // first lack found is reported and nothing is sent.
    if (heroMoney() != 0 && heroMoney() < offer->dwPrice) return reportLackOfMoney();
    if (heroEmoney() != 0 && heroEmoney() < offer->dwEmoneyPrice) return reportLackOfEmoney();
    const Purchase& purchase = offer->purchase;
    // The prices stay behind; they only served the two checks above.
    ShopProcessor::sendItemOperateInfo(ShopCommand::Buy,
                                       {purchase.usMoneyType, purchase.id, purchase.amount});
}

// Handles the answer to the last buy click. It changes only the remembered button and its plate,
// and does nothing when the purchase failed or no button is remembered.
void RandomShopController::setIsBuy(bool bought) {
    VLNode* button = lastBuyButton_.get();
    if (!bought || !button) return;
    refreshMoney();
    setTitleImage(button, kSoldImage);
    darkenButton(button);
    // The note belongs to the plate that holds the button, so it is reached through the button's
    // parent.
    auto* plate = dynamic_cast<VLNode*>(button->getParent());
    ::setVisible(plate, kNoteHolder, true);
    VLNode* note = findWidget(plate, kNote);
    // A green note was already recorded by an earlier purchase. Recording it again would save
    // green as its former colour, and fillGoodsInfo would then leave it green.
    if (!note || note->getColor() == Palette::green()) return;
    soldNotes_.emplace_back(note, note->getColor());
    setLabelColor(note, Palette::green());
}

void RandomShopController::onClickRefreshBtn() {
    ShopProcessor::sendRefreshShop(idShop_);
}

// Called when the window closes, through the selector set in init, so that the scripts can update
// their own window.
void RandomShopController::refreshTreasureWnd() {
    callScript("treasure_refreshWndAfterBuy");
}
