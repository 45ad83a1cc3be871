/*
 * Opens the tarot window and passes outside requests on to its panel, which exists only after
 * onPushEnded. Closing the window decides which of two guides goes on.
 */
#include "Items/RoleStrengthenLifeCaseController.h"

#include "Activities/Api.h"
#include "Items/Guides.h"
#include "Items/TarotBagNode.h"
#include "Items/WindowParts.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"

namespace {

// Constructing this object at program start ties the window's tag to the function that makes the
// controller.
const ControllerFactory::Window kWindow(
    kTarotWindow, &RoleStrengthenLifeCaseController::newRoleStrengthenLifeCaseController);

}  // namespace

bool RoleStrengthenLifeCaseController::init() {
    if (!initWithLayout(kTarotWindow)) return false;
    setWindowTitleImage(getWindow(), "img/titile60.png");
    return true;
}

void RoleStrengthenLifeCaseController::onPushEnded() {
    panel_ = TarotBagNode::newTarotBagNode();
    getWindow()->addChild(panel_.get());
    showGuide(kTarotGuide, 4, true);
}

void RoleStrengthenLifeCaseController::onPopBegan() {
    // The strengthen guide comes first: the tarot guide restarts only when the other can't start.
    if (!isGuideCanStart(kStrengthenGuide)) {
        if (isGuideCanStart(kTarotGuide)) restartGuideStep(kTarotGuide);
    } else if (getGuideRestartFlag(kStrengthenGuide)) {
        restartGuideStep(kStrengthenGuide);
    } else {
        setGuideRestartFlag(kStrengthenGuide, false);
        endGuide(kStrengthenGuide);
    }
}

void RoleStrengthenLifeCaseController::refreshRoleBaseInfo() {
    // The panel is held weakly, so a refresh before it is made or after it is gone does nothing.
    if (panel_) panel_->refreshRoleViews();
}

void RoleStrengthenLifeCaseController::refreshRoleLeave() {
    if (panel_) panel_->refreshPageScroll();
}

void RoleStrengthenLifeCaseController::showTarotShop() {
    if (panel_) panel_->showTarotShop();
}

void RoleStrengthenLifeCaseController::showTarotRole() {
    if (panel_) panel_->showRoleInfo();
}
