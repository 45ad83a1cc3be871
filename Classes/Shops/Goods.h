#pragma once

// What all shops share: the hero's money, the block on buy buttons, and the icons of goods.

#include <cstdint>
#include <vector>

namespace VLEngine {
class VLButton;
class VLNode;
}  // namespace VLEngine

constexpr const char* kMoneyImage = "img/2001001.png";
constexpr const char* kEmoneyImage = "img/2001008.png";

// What a buy button or a tip buys. It carries this as its script content.
struct Purchase {
    std::uint32_t idShop = 0;
    std::uint32_t id = 0;      // an item type, emblem goods, or the item to buy back
    std::uint32_t amount = 1;  // in the random shop: the id of the goods
    std::uint16_t usMoneyType = 0;
};

// Both are 0 before the hero's record has arrived.
unsigned heroMoney();
unsigned heroEmoney();
// Scripts tell the player, and offer a way to get more.
void reportLackOfMoney();
void reportLackOfEmoney();

// Shops show no more goods than this, however many the server sends.
template <class Goods>
void dropSurplusGoods(std::vector<Goods>& goods) {
    constexpr std::size_t kMaxGoods = 255;
    if (goods.size() > kMaxGoods) goods.resize(kMaxGoods);
}

// Makes the icon the button's title, if its file exists.
void showGoodsIcon(VLEngine::VLButton& button, unsigned iconId);
// Draws the level of a gem or scroll, the last two digits of its type, on the icon. Other items get nothing.
void showGoodsLevel(VLEngine::VLNode& icon, unsigned itemType);
// Adds the glow of its quality to the icon of equipment. Other items get nothing.
void addQualityGlow(VLEngine::VLNode& icon, unsigned itemType);
