/*
 * Keeps the hunter bag on screen beside either the role pages or a shop, and turns item moves into
 * equip requests. The shop_ handle decides which of the two shows: while it is set, the pages stay
 * hidden, even after a rebuild.
 */
#include "Items/TarotBagNode.h"

#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Items/RoleTarotNode.h"
#include "Items/WindowParts.h"
#include "Shops/Api.h"
#include "UI/Build.h"
#include "VLPageScrollBox.h"

using namespace VLEngine;

namespace {

constexpr int kHunterBagLayout = 2014;
constexpr int kTarotShopKind = 0;

}  // namespace

VLRuntimeClass TarotBagNode::classTarotBagNode("TarotBagNode", sizeof(TarotBagNode), &VLNode::classVLNode);

bool TarotBagNode::init() {
    if (!VLNode::init()) return false;
    refreshPageScroll();
    createBagNode();
    return true;
}

void TarotBagNode::refreshPageScroll() {
    createRolePages(this, {11, 12}, [this](int role) { return RoleTarotNode::newRoleTarotNode(role, this); });
    setPageScrollBoxVisible(!shop_);
}

void TarotBagNode::createBagNode() {
    BagNode* bag = BagNode::bagNode(kTypeTarot);
    bag->setItemDragDelete(this);
    bag->init(kHunterBagLayout);
    addWidget(this, bag, {.position = {220, 12}, .anchor = kLowerLeft});
    bag_ = bag;
}

void TarotBagNode::setCurPage(int page) {
    scrollToPage(rolePages_.get(), page);
}

void TarotBagNode::setPageScrollBoxVisible(bool visible) {
    setShown(rolePages_.get(), visible);
}

void TarotBagNode::showTarotShop() {
    setPageScrollBoxVisible(false);
    // The handle doubles as the open state, so a repeated call hides the pages again but adds no
    // second shop.
    if (shop_) return;
    shop_ = newExchangeShop(kTarotShopKind);
    if (shop_) addChild(shop_.get());
}

void TarotBagNode::showRoleInfo() {
    setPageScrollBoxVisible(true);
    // The node has to leave its parent before the handle is cleared, since the handle is what
    // leads to it here.
    if (shop_) shop_->removeSelfFromParentAndCleanup();
    shop_ = nullptr;
}

bool TarotBagNode::accepts(const Item& item) const {
    return item.usage() == kUsageTarotCard && !kUnwearableCardTypes.contains(item.getIdType());
}

// Sends the target slot as both places, whereas EquipToPack names the place the item holds now and
// the one it goes to. A card that accepts turns down sends nothing.
void TarotBagNode::exChangeEquipItem(const Item& item, int position) {
    if (accepts(item)) sendEquip(item, position, position);
}

void TarotBagNode::EquipToPack(const Item& item, int place) {
    sendEquip(item, item.getPostion(), place);
}
