/*
 * Supplies the rune version of a role view: its layout with six slots, counted from the first rune
 * position, and the filling of those slots for a role.
 */
#include "Roles/FuWenRoleNode.h"

#include "Items/ItemProcessor.h"
#include "Items/Party.h"
#include "UI/Build.h"
#include "UI/DragButton.h"
#include "VLAnimationNode.h"

RoleView::Design FuWenRoleNode::design() const {
    return {.layout = 2031, .firstPosition = kRunePositions.first, .slotCount = 6};
}

void FuWenRoleNode::show(const _Parter_Data& role) {
    // The figure is made once and kept; later calls only refill the slots.
    if (!look_) {
        look_ = newStandingFigure(role.dwLookFace);
        addWidget(getRootNode(), look_.get(), {.position = {70, 85}, .anchor = kLowerLeft});
    }
    for (DragButton* slot : slots_) ItemProcessor::getSingleton()->setItemDargBtnData(slot);
}
