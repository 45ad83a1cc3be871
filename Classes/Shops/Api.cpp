/*
 * Thin entry points that let code outside the shops reach the open NPC shop, build an exchange
 * panel or send a purchase without handling the controllers itself.
 */
#include "Shops/Api.h"

#include "Protocol/WindowTags.h"
#include "Shops/ShopController.h"
#include "Shops/TarotShopExNode.h"

void refreshShopMoney() {
    if (auto* shop = openController<ShopController>(kNpcShopWindow)) shop->refreshMoney();
}

void sellToOpenShop(unsigned itemId, unsigned short amount) {
    if (isWindControllerExistence(kNpcShopWindow)) ShopController::sendSellInfo(itemId, amount);
}

VLEngine::VLNode* newExchangeShop(int kind) {
    return TarotShopExNode::newTarotShopExNode(kind);
}

void LuaShopBuyItem(short moneyType, unsigned itemType, unsigned amount) {
    // The braces forbid an implicit narrowing from signed short, hence the cast.
    ShopProcessor::sendItemOperateInfo(ShopCommand::Buy,
                                       {static_cast<std::uint16_t>(moneyType), itemType, amount});
}
