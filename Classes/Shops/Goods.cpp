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

void addDigit(VLNode& icon, unsigned digit, float offset) {
    const engine::Rect part = setRealRect({10 * static_cast<float>(digit), 0, 10, 12});
    addWidget(&icon, VLImage::imageWithFile(uiImagePath("img/new00074.png"), part),
              {.position = getNodeContentSize(&icon).middle() + engine::Point{offset, 0}});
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
    const VLString file = ItemProcessor::getSingleton()->getItemImagePath(static_cast<int>(iconId), part);
    if (!file.isEmpty()) button.setTitle(file.c_str(), setRealRect(part));
}

void addLevelDigits(VLNode& icon, unsigned itemType) {
    if (!isUsedAs(itemType, Item_type_Reel_Gem)) return;
    const unsigned level = itemType % 100;
    if (level < 10) return addDigit(icon, level, 0);
    addDigit(icon, level / 10, -4);
    addDigit(icon, level % 10, 4);
}

void addQualityGlow(VLNode& icon, unsigned itemType) {
    if (!isUsedAs(itemType, Item_type_Equipt)) return;
    constexpr int kLowGlow = 5;  // the glow of this quality is drawn higher in its pictures
    const int quality = static_cast<int>(itemType % 100) - 5;
    engine::Point position = getNodeContentSize(&icon).middle();
    if (quality == kLowGlow) position.y = position.y / 2 - 2;
    addWidget(&icon, getQualityNode(quality), {.position = position});
}
