/*
 * Helpers shared by the shops: they read the hero's balances, pass a lack of money on to the
 * scripts, and decorate icons by item type. The level and glow functions first sort the type into
 * its used kind and leave the icon alone when it isn't theirs.
 */
#include "Shops/Goods.h"

#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Protocol/GameKinds.h"
#include "Protocol/HeroRecords.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "VLAnimationNode.h"
#include "VLButton.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

bool isUsedAs(unsigned itemType, ItemKind kind) {
    return static_cast<int>(ItemProcessor::changeItemTypeToItemUsedType(itemType)) == kind;
}

}  // namespace

unsigned heroMoney() {
    return heroInfo() ? heroInfo()->dwMoney : 0;
}

unsigned heroEmoney() {
    return heroInfo() ? heroInfo()->dwEMoney : 0;
}

void reportLackOfMoney() {
    callScript("GuidePoint_shopBuyTip");
}

void reportLackOfEmoney() {
    callScript("GuidePoint_shoprechange");
}

void showGoodsIcon(VLButton& button, unsigned iconId) {
    engine::Rect part;
    // This call also fills part, so it has to come before setRealRect reads it.
    const VLString file = ItemProcessor::getSingleton()->getItemImagePath(static_cast<int>(iconId), part);
    if (!file.isEmpty()) button.setTitle(file.c_str(), setRealRect(part));
}

void showGoodsLevel(VLNode& icon, unsigned itemType) {
    if (isUsedAs(itemType, Item_type_Reel_Gem)) addLevelDigits(&icon, itemType % 100);
}

void addQualityGlow(VLNode& icon, unsigned itemType) {
    if (!isUsedAs(itemType, Item_type_Equipt)) return;
    constexpr int kLowGlow = 5;  // the glow of this quality is drawn higher in its pictures
    // A type ending in 08 gives quality 3; one ending in 10 gives 5, the kLowGlow case that is
    // moved below.
    const int quality = static_cast<int>(itemType % 100) - 5;
    engine::Point position = middleOf(&icon);
    if (quality == kLowGlow) position.y = position.y / 2 - 2;
    addWidget(&icon, getQualityNode(quality), {.position = position});
}
