/*
 * Runs the role window, whose tabs lead either to one shared RoleAndBagNode, as its role or wings
 * view, or to pages that scripts show. onPageSelected is the switch: it leaves the old page and
 * opens the new one, and the panel and the life data are created when first needed. pages_
 * translates a tab's index into a page. Server replies come in through the set methods, and those
 * for the life data or the training node are dropped when there is nowhere to show them.
 */
#include "Roles/RoleInfoController.h"

#include "Activities/Api.h"
#include "Core/ScriptCalls.h"
#include "Items/Guides.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/RoleRecords.h"
#include "Protocol/WindowTags.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleAttributeUpNode.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kRoleWindow, &RoleInfoController::newRoleInfoController);

constexpr const char* kTabs = "10";
constexpr int kEmptyPageLayout = 1;
constexpr int kAbovePanels = 100;

// isInLayout marks a page that the window's layout already holds; the others are added, and only
// when isUnLock allows them.
struct Tab {
    RoleInfoController::Page page;
    const char* title;
    bool isInLayout = false;
};
// The pages from the layout come first, as tab indexes are counted in this order.
constexpr Tab kAllTabs[] = {{RoleInfoController::kBasePage, "img/new00010.png", true},
                            {RoleInfoController::kSkillPage, "img/new00324.png", true},
                            {RoleInfoController::kWingsPage, "img/new00325.png"},
                            {RoleInfoController::kMilitaryAidPage, "5.0/rwjm/RWJM-26.png"},
                            {RoleInfoController::kTreasurePage, "5.0/bw/bwz.png"}};

enum SurfaceType { kLifeDataSurface = 1, kFashionSurface, kFirstPartnerSurface };

}  // namespace

bool RoleInfoController::init() {
    if (!initWithLayout(kRoleWindow)) return false;
    setWindowTitleImage(getWindow(), "img/new00009.png");
    if (auto* tabs = find<VLMultiPage>(kTabs)) addTabs(tabs);
    if (VLNode* ornament = find("11")) getWindow()->reorderChild(ornament, kAbovePanels);
    return true;
}

// pages_.size() is the index of the tab in hand, because a locked tab is skipped before push_back.
// If the wings are locked and the military aid is not, the aid gets index 2 and pages_[2] names
// it.
void RoleInfoController::addTabs(VLMultiPage* tabs) {
    tabs->setDelegate(this);
    tabs->setPageTitleScale(0.8F);
    for (const Tab& tab : kAllTabs) {
        if (!tab.isInLayout) {
            VLNode* page = isUnLock(tab.page) ? loadLayout(kRoleWindow, kEmptyPageLayout) : nullptr;
            if (!page) continue;
            page->setPosition(0, 0);
            tabs->addPage(page);
        }
        if (const char* title = uiImagePath(tab.title))
            tabs->setTitleAtPage(title, static_cast<unsigned>(pages_.size()));
        pages_.push_back(tab.page);
    }
}

void RoleInfoController::onPushEnded() {
    const int openBagType = Hero::getSingleton()->getOpenBagType();
    // Reset at once, so that a wish to open on the wings holds for one opening.
    Hero::getSingleton()->setOpenBagType(kOpensOnBase);
    if (openBagType == kOpensOnBase) selectPage(kBasePage);
    if (openBagType == kOpensOnWings) selectPage(kWingsPage);
}

void RoleInfoController::onPopBegan() {
    callScript("GuidePoint_FreeData");
    callScript("SkillNode1_releaseControl");
}

// A page without a tab, such as locked wings, falls back to index 0.
void RoleInfoController::selectPage(Page page) {
    const auto tab = std::ranges::find(pages_, page);
    if (auto* tabs = find<VLMultiPage>(kTabs))
        tabs->selectPageWithIndex(tab == pages_.end() ? 0 : static_cast<unsigned>(tab - pages_.begin()));
}

void RoleInfoController::onPageSelected(VLMultiPage*, int index) {
    // A tab can still be tapped while the window slides out, when the scripts no longer find the window.
    if (getRemoveIng() || index >= std::ssize(pages_)) return;
    // The exchange yields the page being left, because the two script pages have to be hidden by
    // their own scripts.
    const Page left = std::exchange(selectedPage_, pages_[static_cast<std::size_t>(index)]);
    if (left == kTreasurePage) callScript("RoleInfoTreasure_hide");
    if (left == kSkillPage) callScript("SkillNode1_hideSkillNode");
    switch (selectedPage_) {
        case kBasePage:
            return onClickedBase();
        case kSkillPage:
            return showScriptPage("SkillNode1_showSkillNode");
        case kWingsPage:
            return showPanel(kWingsPage);
        case kTreasurePage:
            return showScriptPage("RoleInfoTreasure_showWindow");
        case kMilitaryAidPage:
            // The script opens a window of its own, so the previous page stays.
            callScript("MilitaryAid_showWindow");
    }
}

void RoleInfoController::onClickedBase() {
    // Read before showPanel, which creates the panel. If the wings tab came first, the panel
    // exists already and surfaceType_ is not applied.
    const bool isFirstTime = !panel_;
    showPanel(kBasePage);
    if (!lifeData_ || !lifeData_->isInWindow()) {
        lifeData_ = engine::make<LifeDataPanel>(
            getWindow(), engine::Callback<VLButton*>{this, &RoleInfoController::onReturnBtnClick});
        setLifeDataVisible(false);
    }
    if (panel_ && isFirstTime) applySurfaceType();
}

// Row 0 is the hero, so surface 3 selects row 3 - 3 + 1 = 1, the first partner, unless the value
// equals kWingsPage.
void RoleInfoController::applySurfaceType() {
    if (surfaceType_ == kLifeDataSurface)
        panel_->onClickedMedication();
    else if (surfaceType_ == kFashionSurface)
        panel_->onClickedCultivate();
    else if (surfaceType_ >= kFirstPartnerSurface && surfaceType_ != kWingsPage)
        panel_->findMate(surfaceType_ - kFirstPartnerSurface + 1);
}

// showView is called for a new panel too; it builds only what is missing, so a repeat makes no
// second bag or row of pages.
void RoleInfoController::showPanel(Page page) {
    const auto view = page == kWingsPage ? RoleAndBagNode::kWingsView : RoleAndBagNode::kRoleView;
    if (!panel_) {
        panel_ = RoleAndBagNode::newRoleAndBagNode(view);
        getWindow()->addChild(panel_.get());
    }
    if (lifeData_) lifeData_->setIsVisible(false);
    if (panel_) panel_->showView(view);
}

void RoleInfoController::showScriptPage(const char* function) {
    setShown(panel_.get(), false);
    if (lifeData_) lifeData_->setIsVisible(false);
    callScript(function);
}

bool RoleInfoController::isLifeDataShown() const {
    return lifeData_ && lifeData_->getIsVisible();
}

// The life data and the role pages share one place, so showing either hides the other.
void RoleInfoController::setLifeDataVisible(bool visible) {
    if (lifeData_) lifeData_->setIsVisible(visible);
    if (panel_) panel_->setRolePagesVisible(!visible);
}

// The record type decides how the message is read; the rest is the same for all three callers. An
// answer that cannot be read changes nothing on screen.
template <class Record>
void RoleInfoController::showLifeData(Stream& message) {
    const auto life = readRecord<Record>(message);
    // The player may have turned to another tab while the answer was on its way.
    const bool showsRoles =
        panel_ && panel_->getIsVisible() && panel_->shownView() == RoleAndBagNode::kRoleView;
    if (!life || !lifeData_ || !lifeData_->isInWindow() || !showsRoles) return;
    setLifeDataVisible(true);
    lifeData_->show(*life);
}

void RoleInfoController::setLifeData(Stream& message) {
    showLifeData<LifeText>(message);
}

void RoleInfoController::setLifeDataEx(Stream& message) {
    showLifeData<LifeValues>(message);
}

void RoleInfoController::setNewLifeData(Stream& message) {
    showLifeData<HeroWealth>(message);
}

void RoleInfoController::setDetailedData(Stream&) {
    if (lifeData_) lifeData_->setIsVisible(false);
}

// The guide moves on only after a reply that was read without failure: step 4 with the offer, step
// 5 with the roll, and its end with the saved values. Without a training node in the panel the
// reply is left unread.
void RoleInfoController::setRoleAttrUpData(Stream& message, int command) {
    auto* training = childOf<RoleAttributeUpNode>(panel_.get(), RoleAttributeUpNode::kTag);
    if (!training) return;
    switch (static_cast<PartnerCommand>(command)) {
        case PartnerCommand::TrainingInfo:
            training->fillDataLift(message);
            if (message.hasFailed()) return;
            return showGuide(kTrainingGuide, 4, false);
        case PartnerCommand::Train:
            training->fillDataRight(message);
            if (message.hasFailed()) return;
            removeGuideWnd();
            return showGuide(kTrainingGuide, 5);
        case PartnerCommand::SaveTraining:
            training->refreshDataLift(message);
            if (message.hasFailed()) return;
            return endGuide(kTrainingGuide);
        default:
            return;
    }
}
