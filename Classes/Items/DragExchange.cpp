/*
 * Turns the end of a drag into a request to the server. onNodeEndDrag asks the bag first and then
 * the role views which slot lies under the point. A hit in the bag moves the item or hands a worn
 * one to EquipToPack; a hit on a role goes through exChangeEquipItem to sendEquip. createRolePages
 * builds the row of role views that these steps search, and until it has made one, sendEquip does
 * nothing.
 */
#include "Items/DragExchange.h"

#include "Items/BagNode.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/Party.h"
#include "Items/RoleView.h"
#include "Items/WindowParts.h"
#include "UI/Build.h"
#include "VLPageScrollBox.h"

using namespace VLEngine;

namespace {

void exChangePackItem(const Item& item, const Item* target, int place) {
    const Item_Move move{.item = item.getID(),
                         .targetItem = target ? target->getID() : 0,
                         .place = item.getData().usPlace,
                         .targetPlace = static_cast<std::uint16_t>(place)};
    ItemProcessor::getSingleton()->refresh();
    ItemProcessor::getSingleton()->sendMoveItem(move);
}

}  // namespace

void DragExchange::onNodeEndDrag(VLDragNode* node, const engine::Point& point) {
    const Item* item = itemInSlotOf(node);
    // A drag also ends when its window closes, which is no drop.
    if (!item || !bag_ || !bag_->isRunning()) return;

    int place = kNoPlace;
    const Item* target = bag_->getPointItem(point, place);
    // The place decides, not the target: an empty slot is a hit with a null target, sent as item
    // 0.
    if (place != kNoPlace)
        return item->isWorn() ? EquipToPack(*item, place) : exChangePackItem(*item, target, place);

    for (const RoleView* view : roleViews()) {
        target = view->getPointItem(point, place);
        if (place == kNoPlace) continue;
        // Dropping a worn item back on its own slot changes nothing.
        if (target != item) exChangeEquipItem(*item, place);
        return;
    }
}

void DragExchange::exChangeEquipItem(const Item& item, int position) {
    if (accepts(item)) sendEquip(item, item.positionClass(), position);
}

void DragExchange::sendEquip(const Item& item, int position, int target) const {
    if (!rolePages_) return;
    const bool isWorn = item.isWorn();
    // A worn item keeps its owner's role whichever page is shown, and its target says where it
    // goes; an item from the bag sends target 0 and goes to the shown role.
    ItemProcessor::getSingleton()->sendEquip(
        {.action = isWorn ? ITEMACT_UNEQUIP : ITEMACT_EQUIP,
         .item = item.getID(),
         .position = static_cast<std::uint8_t>(position),
         .target = static_cast<std::uint16_t>(isWorn ? target : 0),
         .role = isWorn ? item.getOwnerID() : static_cast<unsigned>(shownRole())});
}

void DragExchange::createRolePages(VLNode* parent, engine::Point position,
                                   const std::function<RoleView*(int)>& newView) {
    if (rolePages_) rolePages_->removeSelfFromParentAndCleanup();
    rolePages_ = nullptr;
    for (const int role : partyIds()) {
        RoleView* view = newView(role);
        if (!view) continue;
        // The row takes its size from the first view, so it can't be made earlier. If newView
        // returns null for every role, rolePages_ stays null.
        if (!rolePages_) {
            rolePages_ = newPageRow(view->getContentSize());
            addWidget(parent, rolePages_.get(), {.position = position, .anchor = kLowerLeft});
        }
        appendPage(rolePages_.get(), view);
    }
}

RoleView* DragExchange::viewOnPage(int index) const {
    VLNode* page = rolePages_ ? rolePages_->getChildByTag(index) : nullptr;
    if (auto* view = dynamic_cast<RoleView*>(page)) return view;
    return childOf<RoleView>(page, kViewInPageTag);
}

std::vector<engine::Ref<RoleView>> DragExchange::roleViews() const {
    std::vector<engine::Ref<RoleView>> views;
    for (int page = 0; rolePages_ && page < rolePages_->getPageCount(); ++page)
        if (RoleView* view = viewOnPage(page)) views.emplace_back(view);
    return views;
}

int DragExchange::shownRole() const {
    const RoleView* view = rolePages_ ? viewOnPage(rolePages_->getPageIndex()) : nullptr;
    return view ? view->getRoleID() : 0;
}

void DragExchange::refreshRoleViews() const {
    for (RoleView* view : roleViews()) view->refresh();
}
