#pragma once

// What the world, other features and the scripts want of the shops.

#include "Shops/ShopProcessor.h"

namespace VLEngine {
class VLNode;
}

// These two do nothing unless the NPC shop is open.
void refreshShopMoney();
void sellToOpenShop(unsigned itemId, unsigned short amount);
// Makes the panel of an exchange shop (TarotShopExNode); null when its layout is missing.
VLEngine::VLNode* newExchangeShop(int kind);
void LuaShopBuyItem(short moneyType, unsigned itemType, unsigned amount);
