/*
 * Turns clicks and drags in both shops into tips and requests. A click on an icon opens a tip
 * whose button ends in onClickBuyIn, just like the buy button of a row, and both supply a Purchase
 * record. From there the window's tag picks the way: the NPC shop checks the hero's money first,
 * the emblem shop sends the request directly. A drag from the bag either moves the item to another
 * slot or sells it, depending on where it ends.
 */
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ScriptContent.h"
#include "Shops/Goods.h"
#include "Shops/ShopController.h"
#include "Shops/ShopProcessor.h"
#include "UI/DragButton.h"
#include "UI/Icons.h"
#include "UI/Panels.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// A tip reports its one button under this tag.
constexpr int kTipButtonTag = 0;

// The tens of need_profession select the text: 45 gives profession 4, and 90 to 99 give 9, which
// stands for any profession. A profession without a key gives an empty text.
VLString professionText(const stuItemtype& type) {
    constexpr int kAnyProfession = 9;
    const int profession = type.need_profession / 10;
    const char* key = profession == kAnyProfession ? "str9167" : professionKey(profession);
    return key ? languageText(key) : "";
}

// A money type other than these two gives an empty text, without even the label.
VLString priceText(const stuItemtype& type, int moneyType) {
    const VLString label = languageText("str6211");
    if (moneyType == kGameMoney) return label + type.price;
    return moneyType == kPremiumMoney ? label + type.emoney + languageText("str0138") : VLString();
}

VLString goodsTipText(unsigned itemType, int moneyType) {
    const stuItemtype type = TableParser::getSingleton()->getItemInfoByKey(itemType);
    // A temporary item, needed only to work out the names and values of the type's effects.
    Item item;
    item.setItemtypeInfo(type);
    VLString text;
    for (int i = 0; i < item.getEffectAmount(); ++i)
        text += "_*5" + item.getEffectNameByPos(i) + " +" + item.getParamByPos(i);
    return text + "__*3" + languageText("profession") + professionText(type) + "_*0" + type.description +
           "__" + priceText(type, moneyType);
}

// The table's prices count, whichever list the goods are in. A premium price takes the place of the other
// one.
void buyFromNpc(const Purchase& purchase) {
    const stuItemtype type = TableParser::getSingleton()->getItemInfoByKey(purchase.id);
    // With a premium price of 30 and 20 owned, the purchase ends here. With 50 owned it goes
    // through, and the price in game money isn't looked at. A premium price of 0 can't fail this
    // test, so the next line decides.
    if (static_cast<unsigned>(type.emoney) > heroEmoney()) return reportLackOfEmoney();
    if (type.emoney == 0 && static_cast<unsigned>(type.price) > heroMoney()) return reportLackOfMoney();
    ShopProcessor::sendItemOperateInfo(ShopCommand::Buy,
                                       {purchase.usMoneyType, purchase.id, purchase.amount});
}

}  // namespace

void ShopController::onClickItemImgBtn(VLNode* icon) {
    const auto itemType = scriptRecord<std::uint32_t>(*icon);
    if (!itemType) return;
    // The icon only carries the type; name, icon id and price come from the registry. A type that
    // isn't there opens no tip.
    const auto goods = std::ranges::find(registry_.vecGoods, *itemType, &__IdGoods__::idItemType);
    if (goods == registry_.vecGoods.end()) return;
    const char* const buttons[] = {languageText("str0235")};
    TipWindow* tip = showTip(goodsTipText(*itemType, registry_.usMoneyType).c_str(), goods->szName.c_str(),
                             static_cast<int>(goods->idIcon), *itemType, static_cast<int>(*itemType), buttons,
                             {this, &ShopController::onClickBuyIn});
    if (!tip) return;
    if (registry_.usMoneyType == kGameMoney && heroMoney() < goods->dwPrice)
        darkenButton(tip->getChildByTag(kTipButtonTag));
    // onClickBuyIn does nothing without a Purchase, so the tip needs one as the rows' buttons do.
    setScriptRecord(*tip, Purchase{registry_.idShop, *itemType, 1, registry_.usMoneyType});
}

void ShopController::onClickWenZItemImgBtn(VLNode* icon) {
    const ShopProcessor* shop = ShopProcessor::getSingleton();
    const auto goodsId = scriptRecord<std::uint32_t>(*icon);
    const st_WenZGood* goods = goodsId ? shop->getWenZgood(*goodsId) : nullptr;
    // The goods may have been cleared from the processor since the row was made.
    if (!goods) return;
    const Purchase purchase{shop->emblemGoods().idShop, *goodsId};
    const char* const buttons[] = {languageText("str2066")};
    if (TipWindow* tip = showTip(goods->szTip.c_str(), goods->szName.c_str(), static_cast<int>(goods->idIcon),
                                 *goodsId, 0, buttons, {this, &ShopController::onClickBuyIn}))
        setScriptRecord(*tip, purchase);
}

void ShopController::onClickBuyIn(VLNode* button) {
    const auto purchase = scriptRecord<Purchase>(*button);
    // Accepts the tip's button (0) and the buy button of a row (100); any other tag is ignored.
    if (!purchase || (button->getTag() != kTipButtonTag && button->getTag() != kBuyButtonTag)) return;
    if (getTag() == kNpcShopWindow) return buyFromNpc(*purchase);
    ShopProcessor::sendByWenZ({purchase->idShop, purchase->id, static_cast<std::uint16_t>(purchase->amount)});
}

void ShopController::onClickBuyBack(VLNode* button) {
    // Only the id is sent. It names one item, so the amount and money type in the record aren't
    // needed.
    if (const auto purchase = scriptRecord<Purchase>(*button))
        request(makeMessage(ShopCommand::BuyBack, purchase->id));
}

void ShopController::onNodeEndDrag(VLDragNode* node, const engine::Point& place) {
    const Item* item =
        ItemProcessor::getSingleton()->getItemByNode(dynamic_cast<DragButton*>(node->getParent()));
    if (!bag_ || !item) return;
    int targetPlace = kNoPlace;
    const Item* target = bag_->getPointItem(place, targetPlace);
    // A slot of the bag takes precedence over a sale. Worn items aren't moved this way; they go on
    // to the test below and can still be sold.
    if (targetPlace != kNoPlace && !item->isWorn()) return exChangePackItem(*item, target, targetPlace);

    const VLNode* pages = find(kGoodsPages);
    // The drop point is converted to the pages' own coordinates, so the rectangle starts at zero.
    // A drop outside it does nothing.
    if (!pages || !engine::Rect({}, pages->getContentSize()).contains(pages->toNode(place))) return;
    ShopProcessor::sendItemOperateInfo(ShopCommand::Sell, {registry_.usMoneyType, item->getID(),
                                                           static_cast<std::uint32_t>(item->getAmount())});
}

void ShopController::exChangePackItem(const Item& item, const Item* target, int place) {
    // An empty slot has no target item and is sent as id 0.
    ItemProcessor::getSingleton()->sendMoveItem(
        {item.getID(), target ? target->getID() : 0, static_cast<std::uint8_t>(item.getPostion()),
         static_cast<std::uint16_t>(item.getPlace()), static_cast<std::uint16_t>(place)});
}

void ShopController::sendSellInfo(unsigned itemId, unsigned short amount) {
    // Widened to 32 bits without loss, so that the amount has a fixed width in the message.
    request(makeMessage(ShopCommand::Sell, itemId, std::int32_t{amount}));
}
