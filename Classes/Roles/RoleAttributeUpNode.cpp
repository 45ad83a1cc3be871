/*
 * Runs rounds of training in a layout: fillDataLift shows the current values and the modes, the
 * train button asks for a roll, fillDataRight shows it, and the player saves or cancels. A roll or
 * a saved result is taken only after an offer, since offer_ holds the values to compare with.
 * Saving sends a request, and refreshDataLift brings in the new values when the reply comes, while
 * cancelling stays local. The widgets are found by their tags under root_.
 */
#include "Roles/RoleAttributeUpNode.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/Party.h"
#include "Items/WindowParts.h"
#include "Protocol/PartnerCommands.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Palette.h"
#include "VLDragNode.h"
#include "VLRadioGroup.h"

using namespace VLEngine;

namespace {

constexpr const char* kModes = "10";
constexpr const char* kTrainButton = "25";
constexpr const char* kSaveButton = "5";
constexpr const char* kCancelButton = "6";
constexpr std::array kBonusLabels{"30", "34", "32", "36"};
// Runs parallel to kBonusLabels: index i in both, and in the records' values, is one attribute, so
// 30 pairs with 31 and 34 with 35.
constexpr std::array kRolledLabels{"31", "35", "33", "37"};

// Each mode has a button, a decoration and a label with its cost, whose tags count up from these.
constexpr int kFirstModeButton = 50;
constexpr int kFirstModeDecoration = 55;
constexpr int kFirstModeCost = 60;
constexpr std::array kModeColors{Palette::white(), Palette::yellow(), Palette::blue(), Palette::purple(),
                                 Palette::orange()};
constexpr int kModeCount = kModeColors.size();

// For mode 2 this switches radio item 2, button 52 and decoration 57.
void setModeVisible(VLNode* root, int mode, bool visible) {
    if (auto* modes = findWidget<VLRadioGroup>(root, kModes)) modes->setItemVisible(mode, visible);
    for (const int firstTag : {kFirstModeButton, kFirstModeDecoration})
        setVisible(root, VLString(firstTag + mode).c_str(), visible);
}

}  // namespace

bool RoleAttributeUpNode::init() {
    if (!VLNode::init()) return false;
    setTag(kTag);
    VLNode* root = loadLayout(kTag, kTag);
    // Without its layout the node still counts as made, but stays empty.
    if (!root) return true;
    root_ = root;
    setContentSize(root->getContentSize());
    addWidget(this, root, {.anchor = kLowerLeft});
    setPanelFrame(root, EnumFrameTypeRound);
    showFrames(root, {"101", "102", "103", "104", "105", "106", "107", "108"}, EnumFrameTypeListNormal);
    if (VLNode* rule = findWidget(root, "8")) rule->setScale(2, 1);

    if (auto* modes = findWidget<VLRadioGroup>(root, kModes)) {
        for (int mode = 0; mode < kModeCount; ++mode)
            modes->setDescribe(mode, "", getDefaultFontName(), getFontSize(12));
        // The group is a grid with one item more than there are modes.
        modes->setItemVisible(kModeCount, false);
        modes->setSelectIndex(0);
    }
    for (int mode = 0; mode < kModeCount; ++mode) {
        // Hidden until showMode finds the mode in an offer.
        setModeVisible(root, mode, false);
        onClick(root, VLString(kFirstModeButton + mode).c_str(),
                {this, &RoleAttributeUpNode::onClickRadioGroup});
    }
    onClick(root, kSaveButton, {this, &RoleAttributeUpNode::onClickSaveBtn});
    onClick(root, kCancelButton, {this, &RoleAttributeUpNode::onClickCancleBtn});
    return true;
}

// Prepares the node for a role before its offer arrives. The train button gets its handler again,
// because setFinished takes it away when the training is finished.
void RoleAttributeUpNode::showAttrInfo(int role) {
    role_ = static_cast<std::uint32_t>(role);
    VLNode* root = root_.get();
    setText(root, "1", languageText("str0137") + partyMemberName(role_));
    for (const char* caption : {"4", "13", "17", "21", "24"}) setLabelColor(root, caption, Palette::yellow());
    onClick(root, kTrainButton, {this, &RoleAttributeUpNode::onClickTrainBtn});
    offerChoice(false);
    setRolledTexts("");
}

void RoleAttributeUpNode::fillDataLift(Stream& message) {
    const auto offer = readRecord<TrainingOffer>(message);
    if (!offer) return;
    offer_ = offer;
    // When showAttrInfo has not named a role, later training requests use the offer's own.
    if (role_ == 0) role_ = offer->role;
    keepsRolledTexts_ = offer->state != 0;
    showBonuses(offer->bonuses);
    for (const TrainingMode& mode : offer->modes) showMode(mode);
    setFinished(offer->state == kTrainingFinished);
}

// A rolled value is red when it is below the current one: against 20, 18 is red, while 20 and 25
// are green. If the roll belongs to another role than the offer, all four are red, as the two
// cannot be compared.
void RoleAttributeUpNode::fillDataRight(Stream& message) {
    const auto roll = readRecord<TrainingResult>(message);
    if (!roll || !offer_) return;
    for (std::size_t i = 0; i < kRolledLabels.size(); ++i) {
        const bool isWorse = roll->values[i] < offer_->bonuses[i] || roll->role != offer_->role;
        setLabel(root_.get(), kRolledLabels[i], " +" + VLString(roll->values[i]),
                 isWorse ? Palette::red() : Palette::green());
    }
    // Saving uses the role of the roll, since showAttrInfo may change role_ before the player
    // decides.
    rolledRole_ = roll->role;
    keepsRolledTexts_ = roll->state != 0;
    offerChoice(true);
    // Comes after the loop, because setFinished writes over the four rolled labels.
    if (roll->state == kTrainingFinished) setFinished(true);
}

void RoleAttributeUpNode::refreshDataLift(Stream& message) {
    const auto saved = readRecord<TrainingResult>(message);
    if (!saved || !offer_) return;
    // The next roll is measured against the saved values: after 25 is saved over 20, a 22 comes
    // out red.
    offer_->bonuses = saved->values;
    showBonuses(saved->values);
}

void RoleAttributeUpNode::showBonuses(const TrainedValues& bonuses) {
    for (std::size_t i = 0; i < kBonusLabels.size(); ++i)
        setLabel(root_.get(), kBonusLabels[i], " +" + VLString(bonuses[i]), Palette::green());
}

void RoleAttributeUpNode::showMode(const TrainingMode& mode) {
    // The index picks from kModeColors, so 5 and above would read past its end.
    if (mode.index >= kModeCount) return;
    setModeVisible(root_.get(), mode.index, true);
    const char* currency = languageText(mode.costKind == 0 || mode.costKind == 2 ? "str0138" : "str0139");
    setLabel(root_.get(), VLString(kFirstModeCost + mode.index).c_str(), VLString(mode.cost) + currency,
             kModeColors[mode.index]);
}

void RoleAttributeUpNode::setRolledTexts(const char* text) {
    for (const char* label : kRolledLabels) setLabel(root_.get(), label, text, Palette::green());
}

// The other branch gives title and handler back, as the same button serves the next offer.
void RoleAttributeUpNode::setFinished(bool finished) {
    auto* train = findWidget<VLButton>(root_.get(), kTrainButton);
    if (finished) {
        setRolledTexts(languageText("str6060"));
        setTitleText(train, languageText("str0137"), 15, Palette::gray());
        onClick(root_.get(), kTrainButton, {});
    } else {
        setTitleText(train, languageText("str5115"), 15);
        onClick(root_.get(), kTrainButton, {this, &RoleAttributeUpNode::onClickTrainBtn});
    }
}

void RoleAttributeUpNode::offerChoice(bool offers) {
    setVisible(root_.get(), kSaveButton, offers);
    setVisible(root_.get(), kCancelButton, offers);
    setVisible(root_.get(), kTrainButton, !offers);
}

// The button's tag less 50 is the mode, so button 53 selects mode 3.
void RoleAttributeUpNode::onClickRadioGroup(VLNode* button) {
    if (auto* modes = findWidget<VLRadioGroup>(root_.get(), kModes))
        modes->setSelectIndex(button->getTag() - kFirstModeButton);
}

void RoleAttributeUpNode::onClickTrainBtn() {
    constexpr int kMaxSentMode = 6;
    const auto* modes = findWidget<VLRadioGroup>(root_.get(), kModes);
    if (modes && modes->getSelectIndex() <= kMaxSentMode)
        request(
            makeMessage(PartnerCommand::Train, role_, static_cast<std::uint8_t>(modes->getSelectIndex())));
}

void RoleAttributeUpNode::onClickSaveBtn() {
    request(makeMessage(PartnerCommand::SaveTraining, rolledRole_));
    // After a reply with a state other than 0 the labels stay, such as the text that setFinished
    // wrote.
    if (!keepsRolledTexts_) setRolledTexts("");
    offerChoice(false);
}

void RoleAttributeUpNode::onClickCancleBtn() {
    setRolledTexts("");
    offerChoice(false);
}
