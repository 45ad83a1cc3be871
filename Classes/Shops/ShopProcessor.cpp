/*
 * Sorts incoming shop messages by command, reads their records and passes them to the windows, and
 * sends the shops' requests. It also keeps the items that can be bought back and the emblem goods,
 * which the windows query later, so these lists are updated even while no window is open. Some
 * messages open their window through opened or pushControllerByTag; openController gives only a
 * window that is already there. A record that can't be read changes neither the lists nor a
 * window.
 */
#include "Shops/ShopProcessor.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/Api.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "Shops/Goods.h"
#include "Shops/RandomShopController.h"
#include "Shops/ShopController.h"
#include "vlengine/VLMessageCenter.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// Opens the window unless it is open. Returns null when that fails.
template <class Controller>
Controller* opened(int tag) {
    ControllerFactory::pushControllerByTag(tag);
    return openController<Controller>(tag);
}

void processGoods(VLDataTransStream& message) {
    auto goods = readRecord<__Goods_Info__>(message);
    if (!goods) return;
    dropSurplusGoods(goods->vecGoods);
    // These goods are added to the game money list, whatever money type the message names.
    if (auto* shop = opened<ShopController>(kNpcShopWindow)) shop->fillGoods(*goods, kGameMoney, false);
}

void processRandomShop(ShopCommand command, VLDataTransStream& message) {
    auto* shop = opened<RandomShopController>(kRandomShopWindow);
    if (!shop) return;
    // The two commands handled first have their own content; new goods and a refresh share the
    // path below. The money is refreshed only if the message could be read to its end.
    if (command == ShopCommand::RandomCountDown) return shop->fillBuyName(message);
    if (command == ShopCommand::RandomBought) return shop->setIsBuy(true);
    shop->fillGoodsInfo(message);
    if (!message.hasFailed()) shop->refreshMoney();
}

}  // namespace

ShopProcessor::ShopProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_SHOP, {this, &ShopProcessor::processShopCmd});
    VLMessageCenter::getSingleton()->registCommand(_MSG_EMBLEM_SHOP,
                                                   {this, &ShopProcessor::processWenZShopCmd});
}

ShopProcessor::~ShopProcessor() {
    // Without this the message center would go on calling a destroyed object. At shutdown the
    // center may be gone first, hence the check.
    if (VLMessageCenter::hasSingleton()) VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
}

void ShopProcessor::processShopCmd(Stream& message) {
    // Comes before the command is read, so that an unknown command or a broken record can't leave
    // the waiting indicator on the screen.
    endWaiting();
    switch (const auto command = static_cast<ShopCommand>(message.readUShort())) {
        case ShopCommand::Goods:
            return processGoods(message);
        case ShopCommand::BuyBackAdded:
            return processBuyBackList(message, true);
        case ShopCommand::BuyBackList:
            return processBuyBackList(message, false);
        case ShopCommand::BuyBackRemoved:
            return processBuyBackRemoval(message);
        case ShopCommand::RandomGoods:
        case ShopCommand::RandomCountDown:
        case ShopCommand::RandomBought:
        case ShopCommand::RandomRefresh:
            return processRandomShop(command, message);
        case ShopCommand::TarotSold:
            return showTarotSale(message);
        case ShopCommand::MountsChanged:
            callScript("Mounts3_RefreshByC");
            return;
        case ShopCommand::EmoneyChanged:
            callScript("TreasureHunt1_setEmoneyByC");
            return;
        default:
            return;
    }
}

void ShopProcessor::processBuyBackList(Stream& message, bool appends) {
    const auto list = readRecord<__MSG_BuyBackInfo__>(message);
    if (!list) return;
    if (!appends) {
        buyBack_.clear();
        sendRequestGoodsInfo();
    }
    buyBack_.insert(buyBack_.end(), list->vecItems.begin(), list->vecItems.end());
    // A full list has just opened the shop above, while an added item only reaches a shop that is
    // already open. The window gets the new items alone, since fillBuyBackItem adds or replaces
    // rows by itself.
    if (auto* shop = openController<ShopController>(kNpcShopWindow)) shop->fillBuyBackItem(*list, appends);
}

void ShopProcessor::processBuyBackRemoval(Stream& message) {
    const unsigned itemId = message.readUInt();
    if (message.hasFailed()) return;
    const auto found = std::ranges::find(buyBack_, itemId, &__stBuyBack__::idItem);
    // Erasing the end iterator is undefined, so an unknown id is skipped here.
    if (found != buyBack_.end()) buyBack_.erase(found);
    if (auto* shop = openController<ShopController>(kNpcShopWindow)) shop->fillDelBuyBackItem(itemId);
}

void ShopProcessor::processWenZShopCmd(Stream& message) {
    endWaiting();
    const auto command = static_cast<EmblemShopCommand>(message.readByte());
    if (command == EmblemShopCommand::Open) ControllerFactory::pushControllerByTag(kEmblemShopWindow);
    if (command != EmblemShopCommand::Goods) return;
    auto list = readRecord<EmblemGoodsList>(message);
    if (!list) return;
    // Goods may come in several messages. Earlier ones go in front to keep the order: with 5
    // stored and 3 arriving, the list holds 8, under the shop id of the latest message.
    // ShopController::cleanup empties it for the next shop.
    list->goods.insert(list->goods.begin(), emblemGoods_.goods.begin(), emblemGoods_.goods.end());
    emblemGoods_ = std::move(*list);
}

void ShopProcessor::sendRequestGoodsInfo() {
    ControllerFactory::pushControllerByTag(kNpcShopWindow);
}

void ShopProcessor::sendItemOperateInfo(ShopCommand operation, const ShopOperation& fields) {
    request(makeMessage(operation, fields));
}

void ShopProcessor::sendRefreshShop(unsigned shopId) {
    // Owning exactly 88,888 is enough; with 88,887 no request is sent.
    if (heroMoney() < kPaidRefreshPrice) return reportLackOfMoney();
    request(makeMessage(ShopCommand::PaidRefresh, std::uint8_t{0}, shopId));
}

void ShopProcessor::sendByWenZ(const EmblemPurchase& purchase) {
    request(makeMessage(EmblemShopCommand::Buy, purchase));
}

bool ShopProcessor::canBuyBack(unsigned itemId) const {
    return std::ranges::find(buyBack_, itemId, &__stBuyBack__::idItem) != buyBack_.end();
}

// The pointer leads into the stored list, so it holds only until the next goods message or
// clearWenZData. Use it at once and don't keep it.
const st_WenZGood* ShopProcessor::getWenZgood(unsigned goodsId) const {
    const auto found = std::ranges::find(emblemGoods_.goods, goodsId, &st_WenZGood::idGoods);
    return found == emblemGoods_.goods.end() ? nullptr : &*found;
}
