/*
 * Draws a role's figure and tarot slots, and locks the slots that the role's level hasn't reached.
 * Each refresh of the base class ends in show, which stores the level first because drawing, drops
 * and taps all compare with it.
 */
#include "Items/RoleTarotNode.h"

#include "Core/FormatText.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/Party.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/DragButton.h"
#include "UI/Messages.h"
#include "VLAnimationNode.h"

using namespace VLEngine;

namespace {

constexpr int kLockTag = 866;
constexpr int kLevelsPerSlot = 10;
constexpr std::size_t kMaxNoticeBytes = 62;

// The first position needs level 10, and the third needs (2 + 1) * 10 = 30.
int levelNeededFor(const DragButton& slot) {
    const auto position = slotData(&slot).value_or(Item_Script_Data{}).position;
    return static_cast<int>(position - kTarotPositions.first + 1) * kLevelsPerSlot;
}

}  // namespace

RoleView::Design RoleTarotNode::design() const {
    return {.layout = 2015, .firstPosition = kTarotPositions.first, .slotCount = 8};
}

void RoleTarotNode::decorate() {
    for (DragButton* slot : slots_) slot->setAnchorPoint(kLowerLeft);
}

void RoleTarotNode::show(const _Parter_Data& role) {
    level_ = role.usLevel;
    // The figure is made once, so a later change of the look doesn't replace it. If there was no
    // animation, the next refresh tries again.
    if (!look_) showLookFace(role.dwLookFace);
    showEquip();
    setText(getRootNode(), "20", role.strName);
}

void RoleTarotNode::showLookFace(unsigned look) {
    VLAnimationNode* figure = newStandingFigure(look);
    if (!figure) return;
    VLImage* stand = addImage(getRootNode(), "img/img2548.png", {.position = {55, 85}, .anchor = kLowerLeft});
    addWidget(stand, figure, {.position = {getNodeContentSize(stand).width / 2, 15}, .anchor = kLowerMiddle});
    look_ = figure;
}

void RoleTarotNode::showEquip() {
    for (DragButton* slot : slots_) {
        if (level_ >= levelNeededFor(*slot)) {
            // The slot may still carry the lock from an earlier refresh at a lower level.
            slot->removeChildByTag(kLockTag, true);
            ItemProcessor::getSingleton()->setItemDargBtnData(slot);
            continue;
        }
        showItemInSlot(slot, nullptr);
        // Refreshes repeat, and without this check each would put another lock on the slot.
        if (!slot->getChildByTag(kLockTag))
            addImage(slot, "img/img5030.png",
                     {.position = middleOf(slot) - engine::Point{1, 4}, .tag = kLockTag});
    }
}

engine::Rect RoleTarotNode::dropArea(const DragButton& slot) const {
    // The base class also finds the item under a point by this area, so an empty one closes the
    // slot to both uses.
    return level_ >= levelNeededFor(slot) ? RoleView::dropArea(slot) : engine::Rect{};
}

void RoleTarotNode::onClickedSlot(DragButton* slot) {
    if (level_ >= levelNeededFor(*slot)) return RoleView::onClickedSlot(slot);
    const VLString notice = formatText(languageText("str2067"), levelNeededFor(*slot));
    showConfirmationWindow(VLString(cutText(notice, kMaxNoticeBytes)).c_str(), WIN_AUTO_CLOSE, {});
}
