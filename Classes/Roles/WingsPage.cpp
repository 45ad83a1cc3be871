/*
 * Builds and updates one role's page of the wings view. init() stores the role and sizes the node;
 * build() then loads the layout, puts a slot into it, wires the clicks and ends with refresh().
 * refresh() can run again later, and fills the slot and the fantasy panel from the data of role_.
 * A click on worn wings opens a tip whose choice comes back through tipItem_, while the shop
 * buttons share one handler that calls a script.
 */
#include "Roles/WingsPage.h"

#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/ItemTips.h"
#include "Items/Party.h"
#include "Items/RoleView.h"
#include "Items/WindowParts.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/DragButton.h"
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "UI/TextParser.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

constexpr int kRootTag = 1;
// A path lists tags from the root down, joined by dashes: the slot that build() adds with tag 1 to
// the holder 2-4 is found again at 2-4-1.
constexpr const char* kRolePanel = "1";
constexpr const char* kRoleName = "1-3";
constexpr const char* kSlotPanel = "2";
constexpr const char* kSlotHolder = "2-4";
constexpr const char* kSlot = "2-4-1";
constexpr const char* kFantasyPanel = "6";
constexpr const char* kFantasyTitle = "6-61";
constexpr const char* kFantasyIcon = "6-100";
constexpr const char* kFantasyBonus = "6-101";
constexpr const char* kFantasyName = "6-102";
constexpr const char* kShopPanel = "7";
constexpr const char* kShopTitle = "7-71";
constexpr const char* kShopButton = "7-200";
constexpr const char* kHintPanel = "8";
constexpr const char* kHint = "8-81";
// The children of the fantasy's icon holder. The empty button lies over the layout's own image.
enum { kEmptyButtonTag = 909, kInvitationTag = 998, kIconButtonTag = 999 };

}  // namespace

bool WingsPage::init(int role) {
    if (!VLNode::init()) return false;
    role_ = role;
    setNodeContentSize(this, kSize);
    return true;
}

void WingsPage::build(const engine::Weak<VLDragNodeDelegate>& delegate) {
    // A root that is already there gives null here, just as a layout that fails to load does. So a
    // second call ends at the next line, before it could add another slot.
    VLNode* root = getChildByTag(kRootTag) ? nullptr : loadLayout(2007, 1006);
    if (!root) return;
    addWidget(this, root, {.position = kSize.middle(), .tag = kRootTag});
    setText(root, kRoleName, partyMemberName(static_cast<unsigned>(role_)));
    setImage(root, kSlotHolder, "wings/new00781.jpg");
    if (DragButton* slot = ItemProcessor::getBagDragBtn()) {
        VLNode* holder = findWidget(root, kSlotHolder);
        addWidget(holder, slot, {.position = middleOf(holder), .tag = 1});
        slot->setDragNodeDelegate(delegate);
        slot->setClickedSelector({this, &WingsPage::onClickedEquipItem});
        setSlotData(
            slot,
            {.position = kWingsPosition, .owner = static_cast<std::uint32_t>(role_), .kind = kWingsSlot});
    }
    styleSections(root);
    refresh();
}

void WingsPage::styleSections(VLNode* root) {
    showFrames(root, {kRolePanel}, EnumFrameTypeListGold);
    showFrames(root, {kSlotPanel, kFantasyPanel, kShopPanel, kHintPanel}, EnumFrameTypeRound);
    setLabelColor(root, kFantasyTitle, Palette::green());
    setLabelColor(root, kHint, Palette::orange());
    onClick(root, kShopButton, {this, &WingsPage::onClickedWingShop});
    setVisible(root, kShopButton, false);
    setLabel(root, kShopTitle, languageText("str21285"), Palette::orange());
    if (VLNode* title = findWidget(root, kShopTitle)) {
        // With the anchor in its own center, the title stays in the middle of its parent however
        // long the text is.
        title->setAnchorPoint(kCenterAnchor);
        title->setPosition(title->getParent()->getContentSize().middle());
    }
    VLNode* holder = findWidget(root, kFantasyIcon);
    // addShopButton() sets no size, so the button is stretched here to cover the whole holder. The
    // tag check keeps a second one from being laid on top.
    if (holder && !holder->getChildByTag(kEmptyButtonTag))
        addShopButton(holder, kEmptyButtonTag)->setContentSize(holder->getContentSize());
}

VLButton* WingsPage::addShopButton(VLNode* holder, int tag) {
    VLButton* button = VLButton::button();
    button->setSelectorOnButtonClicked({this, &WingsPage::onClickedWingShop});
    addWidget(holder, button, {.position = middleOf(holder), .tag = tag});
    return button;
}

void WingsPage::refresh() {
    VLNode* root = getChildByTag(kRootTag);
    showItemInSlot(findWidget<DragButton>(root, kSlot),
                   ItemProcessor::getSingleton()->getRoleWingsped(role_));
    showFantasy(root);
}

void WingsPage::showFantasy(VLNode* root) {
    VLNode* holder = findWidget(root, kFantasyIcon);
    if (!holder) return;
    const WingsFantasy fantasy = wingsFantasyOf(static_cast<unsigned>(role_));
    // An icon number above 0 is what counts as having a fantasy. It decides which labels show and
    // how the holder is filled below.
    const bool hasFantasy = fantasy.type.icon > 0;
    setVisible(root, kFantasyName, hasFantasy);
    setLabel(root, kFantasyName, fantasy.type.name, Palette::purple());
    // Wings without a bonus of their own leave the label as it was.
    if (!hasFantasy || fantasy.type.data1 != 0) {
        setVisible(root, kFantasyBonus, hasFantasy);
        // The bonus is stored in tenths of what the label shows: 150 appears as 15%.
        setLabel(root, kFantasyBonus, languageText("str3300") + VLString(fantasy.bonus / 10) + "%",
                 Palette::green());
    }

    if (hasFantasy) {
        // This takes out the empty button, an invitation and an older icon button alike, so the
        // new icon button is the holder's only child.
        holder->removeAllChildrenWithCleanup(true);
        setTitleImage(addShopButton(holder, kIconButtonTag),
                      getImgIconPagth(fantasy.type.icon, true).c_str());
        return;
    }
    // Without a fantasy this part runs at each refresh, so the last invitation must go first or
    // the text boxes would pile up.
    holder->removeChildByTag(kInvitationTag, true);
    setTitleImage(holder->getChildByTag(kIconButtonTag), "img/new00002.png");
    auto* invitation = makeTextBox({37, 24}, 9);
    invitation->setParserDelegate(TextParser::getSingleton());
    invitation->setText(languageText("strzbh0020"));
    // The text lies over the button that leads to the shop, so it leaves the touches to that
    // button.
    invitation->setIsTouchEnabled(false);
    addWidget(holder, invitation, {.position = {5, 10}, .anchor = kLowerLeft, .tag = kInvitationTag});
}

void WingsPage::onClickedEquipItem(VLNode* button) {
    Item* wings = itemInSlotOf(button);
    if (!wings) return;
    // Only the ID is kept while the tip is open, so the later choice doesn't depend on an item
    // pointer from this click.
    tipItem_ = wings->getID();
    showTipForWings(wings, languageText(kTakeOffKey), {this, &WingsPage::onClickedTipBtn});
}

void WingsPage::onClickedTipBtn(VLNode* choice) {
    actOnWornItem(tipItem_, choice->getTag());
}

void WingsPage::onClickedWingShop() {
    callScript("wingsShop_onClickShowWingsShop");
}
