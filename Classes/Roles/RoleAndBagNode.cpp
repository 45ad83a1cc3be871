/*
 * Builds the bag and, when first asked for, the pages of a view, and keeps the script's list and
 * both rows of pages on the same role. The list is the hub: a turned page goes through seletcRole
 * to the list, and onListBoxItemSelected scrolls both rows of pages to the chosen index. This
 * rests on roles_, whose order the list and the pages share. Partners' pages start empty and are
 * filled by onPageScrollBoxScrollToNotice.
 */
#include "Roles/RoleAndBagNode.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/BagNode.h"
#include "Items/Item.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/RoleInfoController.h"
#include "Roles/RoleInfoNode.h"
#include "Roles/WingsPage.h"
#include "Scenes/MapFunctions.h"
#include "UI/Build.h"
#include "UI/ParsedNode.h"

using namespace VLEngine;

namespace {

constexpr engine::Size kPanelSize{480, 320};
constexpr int kCultivateButtonTag = 5000;
constexpr int kFlowerButtonTag = 5001;
constexpr int kHighlightTag = 1;
// The role pages may be built again after the buttons, which lie on them.
constexpr int kBelowButtons = -1;
constexpr int kEquipmentFeature = 28;

// Only the player's own hero gets the second request, NewLifeData; for a partner, LifeDataEx is
// the whole inquiry.
void requestAttrMsg(int role) {
    request(makeMessage(PartnerCommand::LifeDataEx, role));
    if (isOwnHero(static_cast<unsigned>(role))) send(makeMessage(PartnerCommand::NewLifeData));
}

void setHighlighted(VLNode* row, bool highlighted) {
    if (VLNode* highlight = row ? row->getChildByTag(kHighlightTag) : nullptr)
        highlight->setIsVisible(highlighted);
}

}  // namespace

VLRuntimeClass RoleAndBagNode::classRoleAndBagNode("RoleAndBagNode", sizeof(RoleAndBagNode),
                                                   &VLNode::classVLNode);

bool RoleAndBagNode::init(View firstView) {
    if (!VLNode::init()) return false;
    view_ = firstView;
    roles_ = partyIds();
    setNodeContentSize(this, kPanelSize);
    setTag(kTag);
    return true;
}

void RoleAndBagNode::onEnter() {
    if (!bag_) showView(view_);
    VLNode::onEnter();
}

// The page index is read before view_ changes, since getSelectIndex looks at the pages of the
// current view; leaving role page 2 for the wings thus asks for wings page 2. The wings pages are
// made after the list, so that they follow the order into which its script may have sorted the
// party.
void RoleAndBagNode::showView(View view) {
    const int page = getSelectIndex();
    view_ = view;
    if (!bag_) crateBag();
    if (view == kRoleView) showRoleNode();
    createChooseListBox();
    if (view == kWingsView) createWingNode();
    setIsVisible(true);
    setRolePagesVisible(view == kRoleView);
    setWingsViewVisible(view == kWingsView);
    selectRoleWithIndex(page);
    refreshRoleBaseInfo();
}

void RoleAndBagNode::crateBag() {
    auto* bag = engine::make<BagNode>();
    bag->setItemDragDelete(this);
    bag->init(BagNode::kMainLayout);
    addWidget(this, bag, {.position = {kPanelSize.width - 6, 6}, .anchor = kLowerRight});
    bag_ = bag;
}

void RoleAndBagNode::showRoleNode() {
    if (rolePages_) return;
    createRoleInfo();
    // Checked apart from the pages, because refreshPageScroll discards those and leaves the
    // buttons.
    if (!detailButton_) createBtn();
}

// Fills page 0 with the hero at once and gives each partner an empty page with a notice: a party
// of three has notices on pages 1 and 2. front() needs a party of at least one. Without a hero
// view rolePages_ stays null, so the next showRoleNode tries again.
void RoleAndBagNode::createRoleInfo() {
    RoleInfoNode* heroView = RoleInfoNode::newRoleInfoNode(roles_.front(), this);
    if (!heroView) return;
    PageBox* pages = newPageRow(heroView->getContentSize());
    pages->setDelegate(this);
    for (unsigned i = 0; i < roles_.size(); ++i) {
        VLNode* page = VLNode::node();
        page->setContentSize(heroView->getContentSize());
        appendPage(pages, page);
        if (i > 0) pages->addNoticeIndex(i);
    }
    addWidget(this, pages, {.position = {60, 6}, .anchor = kLowerLeft, .zOrder = kBelowButtons});
    rolePages_ = pages;
    addRoleView(0, heroView);
    if (callScript("levelTenSpree_IsGuideIn") != 0) selectRoleWithIndex(0);
    offerToScript(heroView);
}

void RoleAndBagNode::addRoleView(int index, RoleInfoNode* view) {
    // The view's own script may have removed the pages.
    if (rolePages_)
        addWidget(rolePages_->getChildByTag(index), view, {.anchor = kLowerLeft, .tag = kViewInPageTag});
}

// The script gets no argument and can fetch the view through getCurCreateRoleInfoNode, so
// newestView_ has to be set before the call.
void RoleAndBagNode::offerToScript(RoleInfoNode* view) {
    newestView_ = view;
    callScript("MRCultivationDefine_addBeautyNode");
}

// Both rows of pages report here, and the box tells them apart. A role page is filled once:
// viewOnPage stops a second view, and a role of 0, for a bad index or a partner who has left,
// leaves the page empty.
void RoleAndBagNode::onPageScrollBoxScrollToNotice(PageBox* box, int page) {
    if (box == wingsPages_.get()) {
        if (WingsPage* wings = wingsPage(page)) wings->build(this);
    } else if (const int role = getCurRoleID(kRoleView, page); role != 0 && !viewOnPage(page)) {
        RoleInfoNode* view = RoleInfoNode::newRoleInfoNode(role, this);
        if (!view) return;
        addRoleView(page, view);
        offerToScript(view);
    }
}

// The script hands its list over through setRoleList; if it makes none, the next showView asks
// again. The delegate is set before row 0 is selected, so that the selection can reach
// onListBoxItemSelected.
void RoleAndBagNode::createChooseListBox() {
    if (roleList_) return;
    callScript("RoleEudList_CreateListAndSet");
    if (!roleList_) return;
    roles_ = partyIds();  // which the script may have sorted
    roleList_->setDelegate(this);
    if (!roleList_->getParent()) addChild(roleList_.get());
    roleList_->setSelectItem(0);
}

// The buttons are 60 wide and start at 70, 140 and 210, which leaves gaps of 10. The detail button
// is held by detailButton_, while the other two are found again by tag.
void RoleAndBagNode::createBtn() {
    const auto add = [this](float x, int tag, const char* image, const char* key,
                            void (RoleAndBagNode::*clicked)()) {
        VLButton* button = VLButton::button(EnumBtnType9Atlas);
        setNodeContentSize(button, {60, 26});
        uiImagePath(image) ? setTitleImage(button, image) : setTitleText(button, languageText(key), 15);
        button->setSelectorOnButtonClicked({this, clicked});
        addWidget(this, button, {.position = {x, 15}, .anchor = kLowerLeft, .tag = tag});
        return button;
    };
    add(70, kFlowerButtonTag, "img/new00575.png", "str0128", &RoleAndBagNode::onClickedSendFlower);
    detailButton_ = add(140, -1, "img/new00576.png", "str0129", &RoleAndBagNode::onClickedMedication);
    add(210, kCultivateButtonTag, "5.0/rwjm/RWJM-37.png", "str0127", &RoleAndBagNode::onClickedCultivate);
}

void RoleAndBagNode::setRolePagesVisible(bool visible) {
    setShown(rolePages_.get(), visible);
    setShown(detailButton_.get(), visible);
    setShown(getChildByTag(kCultivateButtonTag), visible);
    setShown(getChildByTag(kFlowerButtonTag), visible && isUnLock(kEquipmentFeature));
}

void RoleAndBagNode::refreshRoleBaseInfo() {
    refreshRoleViews();
    upDataWings();
}

// Carries the old visibility over to the new pages, as the wings or the life data may be in front.
// rolePages_ is cleared first and stays null if createRoleInfo gets no hero view.
void RoleAndBagNode::refreshPageScroll() {
    if (!rolePages_) return;
    const bool wasVisible = rolePages_->getIsVisible();
    rolePages_->removeSelfFromParentAndCleanup();
    rolePages_ = nullptr;
    roles_ = partyIds();
    createRoleInfo();
    setRolePagesVisible(wasVisible);
    seletcRole(0);
}

void RoleAndBagNode::changeBagBtn() {
    setShown(bag_.get(), true);
    setTitleText(detailButton_.get(), languageText("str0127"), 15);
}

void RoleAndBagNode::setText(const char* text) {
    ParsedNode* lines = getItemTextNode(text, ParsedNode::kFrames);
    if (!lines) return;
    lines->setColumns(2);
    lines->setPerWidthAndHeight(105, 25);
    lines->adjustUI();
    addWidget(this, lines, {.anchor = kLowerLeft});
}

// With roles_ {7, 12, 15}, role page 1 gives 12 and page 3 gives 0. Page 1 also gives 0 once
// partner 12 has left, as roles_ lists him until it is read again.
int RoleAndBagNode::getCurRoleID(View view, int page) const {
    if (view == kWingsView) {
        const WingsPage* wings = wingsPages_ ? wingsPage(wingsPages_->getPageIndex()) : nullptr;
        return wings ? wings->getRoleID() : 0;
    }
    if (page == kCurrentPage) return shownRole();
    if (!rolePages_ || page < 0 || page >= std::ssize(roles_)) return 0;
    const int role = roles_[static_cast<std::size_t>(page)];
    return partyMember(static_cast<unsigned>(role)) ? role : 0;
}

// Searches the views, not roles_, so a partner whose page has not been filled yet gives -1.
int RoleAndBagNode::getCurRoleIndex(int role) const {
    for (int page = 0; rolePages_ && page < rolePages_->getPageCount(); ++page)
        if (viewOnPage(page) && viewOnPage(page)->getRoleID() == role) return page;
    return -1;
}

int RoleAndBagNode::getSelectIndex() const {
    const PageBox* pages = view_ == kWingsView ? wingsPages_.get() : rolePages_.get();
    return pages ? pages->getPageIndex() : 0;
}

unsigned RoleAndBagNode::getCurCreateRoleId() const {
    return newestView_ ? static_cast<unsigned>(newestView_->getRoleID()) : 0;
}

RoleInfoNode* RoleAndBagNode::getCurCreateRoleInfoNode() const {
    return newestView_.get();
}

void RoleAndBagNode::selectRoleWithIndex(int page) {
    scrollToPage(rolePages_.get(), page);
    scrollToPage(wingsPages_.get(), page);
}

void RoleAndBagNode::seletcRole(int row) {
    if (!roleList_) return;
    // Done before the selection moves, since getSelectedItem is to give the old row here.
    setHighlighted(roleList_->getSelectedItem(), false);
    roleList_->setSelectItem(static_cast<unsigned>(row));
}

void RoleAndBagNode::onListBoxItemSelected(VLListBox* list, VLNode* row, unsigned index) {
    const auto page = static_cast<int>(index);
    // Scrolls the list by whole rows: with rows 40 high, index 3 gives an offset of 120.
    list->setOffset({list->getOffset().x, static_cast<float>(index) * row->getContentSize().height});
    setHighlighted(row, true);
    selectRoleWithIndex(page);
    const auto* window = openController<RoleInfoController>(kRoleWindow);
    const int role = getCurRoleID(kRoleView, page);
    if (window && window->isLifeDataShown() && role != 0) requestAttrMsg(role);
}

void RoleAndBagNode::onListBoxItemUnSelected(VLListBox*, VLNode* row, unsigned) {
    setHighlighted(row, false);
}

bool RoleAndBagNode::accepts(const Item& item) const {
    return kEquipmentPositions.contains(item.positionClass()) || item.positionClass() == kWingsPosition;
}

// The row is selected first, because onClickedMedication asks about whichever role is shown by
// then.
void RoleAndBagNode::findMate(int row) {
    if (!roleList_) return;
    seletcRole(row);
    onClickedMedication();
}

void RoleAndBagNode::onClickedMedication() {
    requestAttrMsg(shownRole());
}

void RoleAndBagNode::sendTrainViewInfo() const {
    request(makeMessage(PartnerCommand::TrainingInfo, shownRole()));
}

void RoleAndBagNode::sendLeaveTeamInfo() const {
    request(makeMessage(PartnerCommand::LeaveTeam, shownRole()));
}

void RoleAndBagNode::onClickedCultivate() {
    callScript("Fashions_showWindow");
}

void RoleAndBagNode::onClickedSendFlower() {
    LuaReCall::getSingleton()->setuID(static_cast<unsigned>(shownRole()));
    callScript("Equipmentstrengthen_showPlayEquipWndEX1");
    // Comes last, because the window holds this node, which may not outlive the call.
    removeWindowCtrlByTag(kRoleWindow);
}
