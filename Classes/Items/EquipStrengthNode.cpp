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
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "VLPageScrollBox.h"

using namespace VLEngine;

namespace {

constexpr int kLayout = 1004;
constexpr int kCardLayout = 1005;
constexpr const char* kCards = "1";
constexpr const char* kStrengthenButton = "2-4";
constexpr const char* kNotice = "2-40";
constexpr int kCardTagStep = 100;
constexpr int kSlotCount = 6;
// The widgets of a filled slot.
enum SlotTag { kIconTag = 1, kNameTag, kLevelTag };
constexpr int kTextTag = 1;

VLString levelText(int level) {
    return languageText("str0297") + VLString(level) + languageText("str5016");
}

VLNode* highlightOf(VLNode* card, int slotTag) {
    return card->getChildByTag(slotTag * 10 + 4);
}

void showName(VLNode* holder, const VLString& name, int tag) {
    setRichText(holder, name,
                {.position = {getNodeContentSize(holder).width / 2, 16}, .anchor = {0.5F, 0}, .tag = tag});
}

void showAttributes(VLNode* holder, const VLString& text) {
    if (holder) holder->setIsVisible(true);
    setRichText(holder, text,
                {.position = {0, getNodeContentSize(holder).height}, .anchor = {0, 1}, .tag = kTextTag});
}

void showInSlot(VLNode* slot, const __ItemStrengthen__& piece) {
    showName(slot, piece.name, kNameTag);
    setText(slot, VLString(+kLevelTag).c_str(), levelText(piece.level));
    setItemBtnTitle(piece.icon, slot->getChildByTag(kIconTag));
}

}  // namespace

bool EquipStrengthNode::init() {
    if (!VLNode::init()) return false;
    VLNode* root = loadLayout(kLayout, kLayout);
    root_ = root;
    addWidget(this, root, {.position = {6, 6}, .anchor = {}});
    for (const char* path : {"2-10", "2-31", "2-32", kStrengthenButton, "2-14", "2-15"})
        setVisible(root, path, false);
    showFrames(root, {"2", "6"}, EnumFrameTypeRound);
    onClick(root, kStrengthenButton, {this, &EquipStrengthNode::onEquipStrengthenBtnClick});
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
    cards->setContentSize(
        {cards->getPageSize().width + setPoint({230 * before, 0}).x, cards->getPageSize().height});
    addWidget(cards, card, {.position = {226 * before, 0}, .anchor = {}, .tag = number * kCardTagStep});
    setText(card, "36", role.role == 0 ? languageText("str0090") : partyMemberName(role.role));
    refreshMoney();

    for (int tag = 1; tag <= kSlotCount; ++tag) {
        if (VLNode* highlight = highlightOf(card, tag)) highlight->setIsVisible(false);
        setVisible(card, VLString(tag).c_str(), true);
        if (tag <= std::ssize(role.pieces))
            addPiece(card, tag, role.pieces[static_cast<std::size_t>(tag - 1)]);
    }
}

void EquipStrengthNode::addPiece(VLNode* card, int slotTag, const __ItemStrengthen__& piece) {
    VLNode* slot = card->getChildByTag(slotTag);
    if (!slot) return;
    if (VLNode* level = slot->getChildByTag(slotTag * 10 + 2)) {
        level->setTag(kLevelTag);
        level->setAnchorPoint({0.5F, 0});
        setNodePostion(level, {getNodeContentSize(slot).width / 2, 3});
    }
    if (auto* button = dynamic_cast<VLButton*>(slot->getChildByTag(slotTag * 10))) {
        button->setTag(kIconTag);
        setScriptRecord(*button, piece.item);
        button->setSelectorOnButtonClicked({this, &EquipStrengthNode::onEquipImgBtnClick});
    }
    showInSlot(slot, piece);
    slots_.emplace(piece.item, slot);
    if (shownPiece_ == 0) select(slot, piece.item);
}

void EquipStrengthNode::onEquipImgBtnClick(VLNode* button) {
    select(static_cast<VLNode*>(button->getParent()), scriptRecord<std::uint32_t>(*button).value_or(0));
}

void EquipStrengthNode::select(VLNode* slot, unsigned item) {
    if (highlight_) highlight_->setIsVisible(false);
    highlight_ = highlightOf(static_cast<VLNode*>(slot->getParent()), slot->getTag());
    if (highlight_) highlight_->setIsVisible(true);
    equipStrengthenView(item);
}

void EquipStrengthNode::equipStrengthenView(unsigned item) {
    shownPiece_ = item;
    const __ItemStrengthen__* piece = EquipMadeProcessor::getSingleton()->findPiece(item);
    if (!piece) return;
    VLNode* root = root_.get();
    for (const char* path : {"2-10", "2-31", "2-32"}) setVisible(root, path, true);
    setLabel(root, "2-33", languageText("str0091"), Palette::yellow());
    setLabel(root, "2-34", languageText("str0092"), Palette::yellow());

    showName(findWidget(root, "2-10"), piece->name, 12);
    setText(root, "2-10-13", levelText(piece->level));
    setItemBtnTitle(piece->icon, findWidget(root, "2-10-11"));
    showAttributes(findWidget(root, "2-14"), piece->current);

    showName(findWidget(root, "2-17"), piece->name, 20);
    setText(root, "2-17-21", levelText(piece->level + 1));
    setItemBtnTitle(piece->icon, findWidget(root, "2-17-19"));
    showAttributes(findWidget(root, "2-15"), piece->next);

    if (VLNode* cost = setRichText(findWidget(root, "2-16"), piece->cost, {.anchor = {}, .tag = kTextTag})) {
        const engine::Size size = getNodeContentSize(cost);
        setFrame(root, "2-16",
                 {{(getNodeContentSize(findWidget(root, "2")).width - size.width) / 2, 61}, size});
    }
    refreshStrengthenBtn(piece->state);
}

void EquipStrengthNode::refreshStrengthenBtn(StrengthenState state) {
    VLNode* root = root_.get();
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

void EquipStrengthNode::refreshEquipInfo(const __EquipStrengthen_Info__& role) {
    refreshMoney();
    for (const __ItemStrengthen__& piece : role.pieces) {
        for (const auto& [item, slot] : slots_)
            if (item == piece.item && slot) showInSlot(slot.get(), piece);
        if (piece.item == shownPiece_) equipStrengthenView(piece.item);
    }
}

void EquipStrengthNode::refreshMoney() {
    auto* cards = findWidget<VLPageScrollBox>(root_.get(), kCards);
    for (int number = 1; cards && number <= cards->getPageCount(); ++number)
        setLabel(cards->getChildByTag(number * kCardTagStep), "37", Hero::getSingleton()->getMoney(),
                 Palette::yellow());
}

void EquipStrengthNode::refresh() {
    if (VLNode* cards = findWidget(root_.get(), kCards)) cards->removeAllChildrenWithCleanup(true);
    EquipMadeProcessor::getSingleton()->clearData();
    setVisible(root_.get(), kStrengthenButton, false);
    slots_.clear();
    shownPiece_ = 0;
}
