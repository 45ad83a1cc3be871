/*
 * Builds a role's view from a layout, swaps the placeholders for slots and handles taps on worn
 * items. Derived classes supply the design and draw the role, while this class keeps the slots and
 * finds the item under a point. A tap stores the item's id and shows a tip, whose button later
 * acts on that id.
 */
#include "Items/RoleView.h"

#include "Data/LanguageTextParser.h"
#include "Items/EquipMadeProcessor.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "MapObjects/LookfaceParser.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/DragButton.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

// The header only declares DragButton and VLAnimationNode, so these are defined here, where both
// types are complete.
RoleView::RoleView() = default;
RoleView::~RoleView() = default;

bool RoleView::init(int role, const DragDelegate& delegate) {
    // The virtual design is asked for here and not in the constructor, where the derived class's
    // version couldn't be called yet.
    VLNode* root = loadLayout(design().layout, design().layout);
    if (!root || !VLDragNode::init()) return false;
    // Both addSlots and refresh read the role, so it has to be set before them.
    role_ = role;
    root_ = root;
    setContentSize(root->getContentSize());
    addWidget(this, root, {.anchor = kLowerLeft});
    setPanelFrame(this, EnumFrameTypeRound);
    setDragEnabled(false);
    addSlots(delegate);
    decorate();
    refresh();
    return true;
}

void RoleView::addSlots(const DragDelegate& delegate) {
    for (int i = 0; i < design().slotCount; ++i) {
        VLNode* placeholder = root_->getChildByTag(i + 1);
        DragButton* slot = ItemProcessor::getBagDragBtn();
        // A skipped slot leaves no gap in the list, so an index there needn't match a position;
        // the slot's own data holds that.
        if (!placeholder || !slot) continue;
        // The position has to be copied before the placeholder is removed.
        slot->setPosition(placeholder->getPosition());
        placeholder->removeSelfFromParentAndCleanup();
        root_->addChild(slot);
        slot->setDragNodeDelegate(delegate);
        slot->setClickedSelector({this, &RoleView::onClickedEquipItem});
        setSlotData(slot, {.position = static_cast<std::uint32_t>(design().firstPosition + i),
                           .owner = static_cast<std::uint32_t>(role_),
                           .kind = kWornSlot});
        slots_.emplace_back(slot);
    }
}

void RoleView::refresh() {
    if (const auto role = partyMember(static_cast<unsigned>(role_)); role && root_) show(*role);
}

engine::Rect RoleView::dropArea(const DragButton& slot) const {
    return {{}, slot.getContentSize()};
}

Item* RoleView::getPointItem(engine::Point point, int& position) const {
    const auto hit = std::ranges::find_if(
        slots_, [&](const DragButton* slot) { return dropArea(*slot).contains(slot->toNode(point)); });
    DragButton* slot = hit == slots_.end() ? nullptr : hit->get();
    position = ItemProcessor::getSingleton()->getItemPos(slot);
    return ItemProcessor::getSingleton()->getItemByNode(slot);
}

VLNode* RoleView::createAttInfoNode(const char* text) {
    VLImage* plate = text ? VLImage::imageWithFile(uiImagePath("img/img0002.png")) : nullptr;
    if (plate) addLabel(plate, text, 15, {.anchor = kLowerLeft});
    return plate;
}

void RoleView::onClickedEquipItem(VLNode* button) {
    const Item* item = itemInSlotOf(button);
    // An id is kept and not the pointer, since the item may be gone when the tip is answered;
    // actOnWornItem then finds nothing and returns.
    tipItem_ = item ? item->getID() : 0;
    onClickedSlot(slotOf(button));
}

void RoleView::onClickedSlot(DragButton* slot) {
    showTip(ItemProcessor::getSingleton()->getItemByNode(slot), std::array{languageText(kTakeOffKey)},
            {this, &RoleView::onClickedTipBtn});
}

void RoleView::onClickedTipBtn(VLNode* choice) {
    actOnWornItem(tipItem_, choice->getTag());
}

VLAnimationNode* RoleView::newStandingFigure(unsigned look) {
    VLAnimation* standing = LookfaceParser::getSingleton()->getAnimationByLookFaceAndIndex(look, 0, true);
    return standing ? VLAnimationNode::nodeWithAnimation(standing) : nullptr;
}

void actOnWornItem(unsigned id, int button) {
    constexpr int kTakeOff = 0;
    constexpr int kLevelUp = 1;
    const Item* item = ItemProcessor::getSingleton()->getItem(id);
    if (!item) return;
    if (button == kLevelUp) EquipMadeProcessor::getSingleton()->RequestEquipLevelUpView(static_cast<int>(id));
    // A level-up request ends here too, as only the first button goes on to take the item off.
    if (button != kTakeOff || !item->isWorn() || item->positionClass() == kNotWearable) return;
    // Tarot cards share one class but lie in several slots, so the request has to name the actual
    // position. For other items the class is enough.
    const int position = item->usage() == kUsageTarotCard ? item->getPostion() : item->positionClass();
    ItemProcessor::getSingleton()->sendEquip({.action = ITEMACT_UNEQUIP,
                                              .item = id,
                                              .position = static_cast<std::uint8_t>(position),
                                              .role = item->getOwnerID()});
}
