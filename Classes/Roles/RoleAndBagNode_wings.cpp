/*
 * Makes the wings view of the panel: a frame with one page for each role, two arrows, and the tip
 * for a wings fashion. The arrows do not turn the pages themselves but select a row of the list,
 * whose callback then moves the pages. The first page is built at once, the others when the page
 * box gives notice of them.
 */
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Items/RoleView.h"
#include "Items/WindowParts.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/WingsPage.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"

using namespace VLEngine;

namespace {

constexpr int kWingsFrameTag = 5002;
constexpr engine::Size kWingsFrameSize{218, 265};
// kNextTag equals kWingsFrameTag, 5002, without a clash: the arrows are children of the frame, and
// the frame is a child of the panel.
enum ArrowTag { kPreviousTag = 5001, kNextTag };
constexpr engine::Point kArrowInset{35, 223};

}  // namespace

void RoleAndBagNode::createWingNode() {
    if (getChildByTag(kWingsFrameTag)) return;
    VLDragNode* frame = makeFramedPanel(kWingsFrameSize, EnumFrameTypeTip3);
    addWidget(this, frame, {.position = {60, 6}, .anchor = kLowerLeft, .tag = kWingsFrameTag});

    PageBox* pages = newPageRow(sizeInPoints(WingsPage::kSize));
    pages->setDelegate(this);
    for (const int role : roles_) {
        // Taken before the page is appended, so the count is the new page's own index, starting at
        // 0.
        pages->addNoticeIndex(static_cast<unsigned>(pages->getPageCount()));
        appendPage(pages, engine::make<WingsPage>(role));
    }
    addWidget(frame, pages, {.position = {108, 0}, .anchor = kLowerMiddle, .tag = 1});
    wingsPages_ = pages;
    // Needs wingsPages_ to be set and roles_ to hold at least one role.
    wingsPage(0)->build(this);

    const engine::Callback<VLButton*> turn{this, &RoleAndBagNode::upAndDownSelector};
    addButton(frame, "img/new00048.png", turn,
              {.position = kArrowInset, .anchor = kLowerLeft, .tag = kPreviousTag});
    addButton(frame, "img/new00047.png", turn,
              {.position = {kWingsFrameSize.width - kArrowInset.x, kArrowInset.y},
               .anchor = kLowerRight,
               .tag = kNextTag});
}

WingsPage* RoleAndBagNode::wingsPage(int page) const {
    return childOf<WingsPage>(wingsPages_.get(), page);
}

void RoleAndBagNode::upDataWings() {
    // The loop ends at the first index without a page, which is 0 when the wings view was never
    // built.
    for (int index = 0; WingsPage* page = wingsPage(index); ++index) page->refresh();
}

void RoleAndBagNode::setWingsViewVisible(bool visible) {
    setShown(getChildByTag(kWingsFrameTag), visible);
    if (!bag_) return;
    // The bag's wings button takes the place of its shop button.
    setVisible(bag_.get(), "2008-2", !visible);
    bag_->setVisibleWingsBtn(visible);
}

// With three rows, the next arrow on page 2 gives row 3 and the previous arrow on page 0 gives -1;
// both are ignored.
void RoleAndBagNode::upAndDownSelector(VLNode* arrow) {
    if (!wingsPages_ || !roleList_) return;
    const int row = wingsPages_->getPageIndex() + (arrow->getTag() == kNextTag ? 1 : -1);
    if (row >= 0 && row < static_cast<int>(roleList_->itemCount())) seletcRole(row);
}

void RoleAndBagNode::onClickedWingsFashion(VLNode* button) {
    Item* fashion = ItemProcessor::getSingleton()->getItem(static_cast<unsigned>(button->getTag()));
    if (!fashion || fashion->usage() != kUsageWingsFashion) return;
    // Kept for onClickedTipBtn, which receives only the chosen button.
    tipItem_ = fashion->getID();
    showTipForWingsFashion(fashion, languageText(kTakeOffKey), {this, &RoleAndBagNode::onClickedTipBtn});
}

void RoleAndBagNode::onClickedTipBtn(VLNode* choice) {
    actOnWornItem(tipItem_, choice->getTag());
}
