/*
 * Draws the cards of the roles and, beside them, the selected piece as it is now and at its next
 * level. init makes this panel the receiver of the processor's replies, and each role's reply then
 * adds a card. Selecting a piece stores its number in shownPiece_ and reads its record back from
 * the processor, so the panel keeps no copy of the records. slots_ leads from an item to the slots
 * that show it, for later updates. A shownPiece_ of 0 means that nothing is selected, and the next
 * piece added then selects itself.
 */
#include "Items/EquipStrengthNode.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/EquipMadeProcessor.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "VLPageScrollBox.h"

using namespace VLEngine;

namespace {

constexpr int kLayout = 1004;
constexpr int kCardLayout = 1005;
constexpr const char* kCards = "1";
constexpr const char* kDetails = "2";
constexpr const char* kStrengthenButton = "2-4";
constexpr const char* kCost = "2-16";
constexpr const char* kNowGround = "2-31";
constexpr const char* kNextGround = "2-32";
constexpr const char* kNowCaption = "2-33";
constexpr const char* kNextCaption = "2-34";
constexpr const char* kNotice = "2-40";
constexpr const char* kLowerPanel = "6";
// In a card.
constexpr const char* kRoleName = "36";
constexpr const char* kMoney = "37";
// Card number 3 has the tag 300, which lets refreshMoney find the cards by counting.
constexpr int kCardTagStep = 100;

// Where the details show the chosen piece: as it is now, and at its next level.
struct PieceView {
    const char* header;
    int nameTag;
    const char* icon;
    const char* level;
    const char* attributes;
};
constexpr PieceView kNow{"2-10", 12, "2-10-11", "2-10-13", "2-14"};
constexpr PieceView kNext{"2-17", 20, "2-17-19", "2-17-21", "2-15"};

constexpr int kSlotCount = 6;
// The widgets of a filled slot.
enum SlotTag { kIconTag = 1, kNameTag, kLevelTag };
constexpr int kTextTag = 1;

VLString levelText(int level) {
    return languageText("str0297") + VLString(level) + languageText("str5016");
}

// The highlight is a child of the card and not of the slot: slot 3 has the highlight 34.
VLNode* highlightOf(VLNode* card, int slotTag) {
    return card->getChildByTag(slotTag * 10 + 4);
}

void showName(VLNode* holder, const VLString& name, int tag) {
    setRichText(holder, name,
                {.position = {getNodeContentSize(holder).width / 2, 16}, .anchor = kLowerMiddle, .tag = tag});
}

void showAttributes(VLNode* holder, const VLString& text) {
    setShown(holder, true);
    setRichText(holder, text,
                {.position = {0, getNodeContentSize(holder).height}, .anchor = kUpperLeft, .tag = kTextTag});
}

// The level is passed on its own because both views are filled from the same record, the second
// with a level that the piece doesn't have yet.
void showPiece(VLNode* root, const PieceView& view, const __ItemStrengthen__& piece, int level,
               const VLString& attributes) {
    showName(findWidget(root, view.header), piece.name, view.nameTag);
    setText(root, view.level, levelText(level));
    setItemBtnTitle(piece.icon, findWidget(root, view.icon));
    showAttributes(findWidget(root, view.attributes), attributes);
}

void showInSlot(VLNode* slot, const __ItemStrengthen__& piece) {
    showName(slot, piece.name, kNameTag);
    // The unary plus makes a plain int of the enumerator, which gives the path "3".
    setText(slot, VLString(+kLevelTag).c_str(), levelText(piece.level));
    setItemBtnTitle(piece.icon, slot->getChildByTag(kIconTag));
}

}  // namespace

bool EquipStrengthNode::init() {
    if (!VLNode::init()) return false;
    VLNode* root = loadLayout(kLayout, kLayout);
    root_ = root;
    addWidget(this, root, {.position = {6, 6}, .anchor = kLowerLeft});
    // These parts have nothing to show before a piece is selected. equipStrengthenView turns them
    // on, the button only where strengthening is possible.
    for (const char* path :
         {kNow.header, kNowGround, kNextGround, kStrengthenButton, kNow.attributes, kNext.attributes})
        setVisible(root, path, false);
    showFrames(root, {kDetails, kLowerPanel}, EnumFrameTypeRound);
    onClick(root, kStrengthenButton, {this, &EquipStrengthNode::onEquipStrengthenBtnClick});
    // Also clears the processor's records, so the first card of this panel gets the number 1.
    EquipMadeProcessor::getSingleton()->setStrengthenPanel(this);
    return true;
}

void EquipStrengthNode::RequestAllEquipStrengthenInfo() {
    request(makeMessage(EquipMade::AllEquipment));
}

void EquipStrengthNode::fillEquipStrengthenWindow(const __EquipStrengthen_Info__& role, int number) {
    auto* cards = findWidget<VLPageScrollBox>(root_.get(), kCards);
    VLNode* card = loadLayout(kLayout, kCardLayout);
    if (!cards || !card) return;
    const auto before = static_cast<float>(number - 1);
    // The box grows with each card. For the third card two stand before it, so the content is one
    // page plus 460 design units wide, and the card starts at 452.
    cards->setContentSize(
        {cards->getPageSize().width + setPoint({230 * before, 0}).x, cards->getPageSize().height});
    addWidget(cards, card,
              {.position = {226 * before, 0}, .anchor = kLowerLeft, .tag = number * kCardTagStep});
    // Role 0 gets a fixed caption; other numbers are looked up in the party.
    setText(card, kRoleName, role.role == 0 ? languageText("str0090") : partyMemberName(role.role));
    refreshMoney();

    for (int tag = 1; tag <= kSlotCount; ++tag) {
        // The loop covers all six slots, since the highlight must be off in empty ones too. Slot 1
        // takes the piece at index 0, and pieces after the sixth are not shown.
        setShown(highlightOf(card, tag), false);
        setVisible(card, VLString(tag).c_str(), true);
        if (tag <= std::ssize(role.pieces))
            addPiece(card, tag, role.pieces[static_cast<std::size_t>(tag - 1)]);
    }
}

void EquipStrengthNode::addPiece(VLNode* card, int slotTag, const __ItemStrengthen__& piece) {
    VLNode* slot = card->getChildByTag(slotTag);
    if (!slot) return;
    // The layout numbers the children by slot: in slot 3 the button is 30 and the level text 32.
    // Both get tags here that are the same in every slot, so showInSlot can work without the
    // slot's number.
    if (VLNode* level = slot->getChildByTag(slotTag * 10 + 2)) {
        level->setTag(kLevelTag);
        level->setAnchorPoint(kLowerMiddle);
        setNodePostion(level, {getNodeContentSize(slot).width / 2, 3});
    }
    if (auto* button = childOf<VLButton>(slot, slotTag * 10)) {
        button->setTag(kIconTag);
        setScriptRecord(*button, piece.item);
        button->setSelectorOnButtonClicked({this, &EquipStrengthNode::onEquipImgBtnClick});
    }
    showInSlot(slot, piece);
    // The same item can be in several slots, for instance when a role was sent twice, so this is a
    // multimap.
    slots_.emplace(piece.item, slot);
    // Only the first piece after the panel was made or emptied gets here with 0, so later cards
    // don't take the selection away from the player.
    if (shownPiece_ == 0) select(slot, piece.item);
}

void EquipStrengthNode::onEquipImgBtnClick(VLNode* button) {
    // The button sits directly in its slot, so its parent is the slot to highlight.
    select(static_cast<VLNode*>(button->getParent()), scriptRecord<std::uint32_t>(*button).value_or(0));
}

void EquipStrengthNode::select(VLNode* slot, unsigned item) {
    // One highlight is remembered for the whole panel, so selecting in one card ends the selection
    // in another. The old one must be turned off before highlight_ is overwritten.
    setShown(highlight_.get(), false);
    highlight_ = highlightOf(static_cast<VLNode*>(slot->getParent()), slot->getTag());
    setShown(highlight_.get(), true);
    equipStrengthenView(item);
}

void EquipStrengthNode::equipStrengthenView(unsigned item) {
    shownPiece_ = item;
    const __ItemStrengthen__* piece = EquipMadeProcessor::getSingleton()->findPiece(item);
    if (!piece) return;
    VLNode* root = root_.get();
    for (const char* path : {kNow.header, kNowGround, kNextGround}) setVisible(root, path, true);
    setLabel(root, kNowCaption, languageText("str0091"), Palette::yellow());
    setLabel(root, kNextCaption, languageText("str0092"), Palette::yellow());
    showPiece(root, kNow, *piece, piece->level, piece->current);
    // A piece at level 4 shows level 5 here, whatever its state.
    showPiece(root, kNext, *piece, piece->level + 1, piece->next);

    // The size of the cost text is known only once it has been built, so its holder is placed
    // afterwards. A text 120 wide in details 300 wide starts at x 90, which centers it.
    if (VLNode* cost =
            setRichText(findWidget(root, kCost), piece->cost, {.anchor = kLowerLeft, .tag = kTextTag})) {
        const engine::Size size = getNodeContentSize(cost);
        const float width = getNodeContentSize(findWidget(root, kDetails)).width;
        setFrame(root, kCost, {{(width - size.width) / 2, 61}, size});
    }
    refreshStrengthenBtn(piece->state);
}

void EquipStrengthNode::refreshStrengthenBtn(StrengthenState state) {
    VLNode* root = root_.get();
    // The button is hidden, not grayed, unless strengthening is possible. The notice then gives
    // the reason: green at the highest level, red for any other state.
    setVisible(root, kStrengthenButton, state == StrengthenState::Possible);
    if (state == StrengthenState::Possible)
        setText(root, kNotice, "");
    else if (state == StrengthenState::AtMaxLevel)
        setLabel(root, kNotice, languageText("str6050"), Palette::green());
    else
        setLabel(root, kNotice, languageText("str0093"), Palette::red());
}

void EquipStrengthNode::onEquipStrengthenBtnClick() {
    EquipMadeProcessor::getSingleton()->sendSureEquipStrengthen(shownPiece_);
}

// The slots are redrawn from the record passed in, but the details come from the processor's
// records. Those keep the known state of the piece, which decides on the button.
void EquipStrengthNode::refreshEquipInfo(const __EquipStrengthen_Info__& role) {
    refreshMoney();
    for (const __ItemStrengthen__& piece : role.pieces) {
        // The references are weak, so a slot whose card is gone is skipped.
        for (const auto& [item, slot] : slots_)
            if (item == piece.item && slot) showInSlot(slot.get(), piece);
        if (piece.item == shownPiece_) equipStrengthenView(piece.item);
    }
}

void EquipStrengthNode::refreshMoney() {
    auto* cards = findWidget<VLPageScrollBox>(root_.get(), kCards);
    // Money is shown on each card, so all are updated. The count starts at 1 to match the tags of
    // the cards.
    for (int number = 1; cards && number <= cards->getPageCount(); ++number)
        setLabel(cards->getChildByTag(number * kCardTagStep), kMoney, Hero::getSingleton()->getMoney(),
                 Palette::yellow());
}

void EquipStrengthNode::refresh() {
    if (VLNode* cards = findWidget(root_.get(), kCards)) cards->removeAllChildrenWithCleanup(true);
    // The box is empty now, so the records must go too: the next role would otherwise get a card
    // number that leaves a gap before it.
    EquipMadeProcessor::getSingleton()->clearData();
    // Nothing is selected any more, and a click would send item 0.
    setVisible(root_.get(), kStrengthenButton, false);
    slots_.clear();
    shownPiece_ = 0;
}
