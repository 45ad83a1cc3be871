/*
 * Shows a role's medicines one page at a time and sends a request when one is used. A list arrives
 * through loadToItem, which keeps it in list_, turns to its page and fills the rows. Changing the
 * tab only asks for that page's list, so until the reply comes list_ still describes the page
 * before. Clicks therefore go through medicineOf, which checks that the tab and the list agree.
 */
#include "Roles/RoleMedicationNode.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "Items/WindowParts.h"
#include "Protocol/SkillCommands.h"
#include "Roles/SkillStudyUpgradeProcessor.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Messages.h"
#include "VLListBox.h"
#include "VLProgressBar.h"

using namespace VLEngine;

namespace {

constexpr const char* kTabs = "1";
constexpr int kFirstPageTag = 101;
constexpr const char* kUseButton = "2";
constexpr std::array kCategoryKeys{"str0147", "str0148", "str0149", "str5129"};

constexpr int kBarTag = 956;
constexpr int kBarBackTag = 957;
constexpr unsigned kBarLength = 150;

// Adds the bar when the holder has none with this tag yet.
void setBar(VLNode* holder, int tag, int type, unsigned length) {
    if (!holder) return;
    if (!holder->getChildByTag(tag))
        addWidget(holder, VLProgressBar::barWithType(type), {.anchor = kLowerLeft, .zOrder = -1, .tag = tag});
    setBarLength(childOf<VLProgressBar>(holder, tag), static_cast<float>(length));
}

}  // namespace

bool RoleMedicationNode::init() {
    VLNode* root = loadLayout(kTag, kTag);
    auto* tabs = findWidget<VLMultiPage>(root, kTabs);
    if (!tabs || !VLNode::init()) return false;
    // showMedicines in the skill processor finds the node by this tag, below the role panel.
    setTag(kTag);
    tabs->setDelegate(this);
    root_ = root;
    addWidget(this, root, {.anchor = kLowerRight});
    return true;
}

void RoleMedicationNode::loadToItem(VLDataTransStream& message) {
    const auto list = readRecord<MedicineList>(message);
    if (!list) return;
    // The list has to be stored before its page is selected. Should the selection call
    // onPageSelected, the index then equals list_.page and no second query goes out.
    list_ = *list;
    if (auto* tabs = findWidget<VLMultiPage>(root_.get(), kTabs)) tabs->selectPageWithIndex(list_.page);
    // Page 2 has its rows at "1-103-1".
    auto* rows =
        findWidget<VLListBox>(root_.get(), ("1-" + VLString(kFirstPageTag + list_.page) + "-1").c_str());
    if (!rows) return;
    while (rows->itemCount() > list_.medicines.size()) rows->removeItemAtIndex(rows->itemCount() - 1);
    // The loop above leaves no more rows than medicines, so the index stays in range. Row i shows
    // medicine i, and medicineOf relies on this tag.
    for (unsigned i = 0; i < rows->itemCount(); ++i)
        fillRow(rows->getChildByTag(static_cast<int>(i)), list_.medicines[i]);
}

void RoleMedicationNode::fillRow(VLNode* row, const _stMedicineInfo_& medicine) {
    setPanelFrame(row, EnumFrameTypeListNormal);
    const char* category = list_.page < kCategoryKeys.size() ? languageText(kCategoryKeys[list_.page]) : "";
    ::setText(row, "4-3", VLString(medicine.id) + category + medicine.used + "/" + medicine.maximum);
    VLNode* bars = findWidget(row, "4");
    setBar(bars, kBarBackTag, EnumProgressBarTypeBlack, kBarLength);
    // With 30 of 40 used the length is 30 * 150 / 40 = 112, rounded down. More than the maximum
    // still gives 150, and a maximum of 0 gives 0 without a division.
    setBar(
        bars, kBarTag, EnumProgressBarTypeRed,
        medicine.maximum > 0 ? std::min(medicine.used, medicine.maximum) * kBarLength / medicine.maximum : 0);

    setItemBtnTitle(medicine.icon, findWidget(row, "1"));
    onClick(row, "1", {this, &RoleMedicationNode::showMedicineTip});
    onClick(row, kUseButton, {this, &RoleMedicationNode::onClickUse});
    setVisible(row, kUseButton, medicine.usable != 0 && medicine.used != medicine.maximum);
}

const _stMedicineInfo_* RoleMedicationNode::medicineOf(const VLNode* button) const {
    const auto* tabs = findWidget<VLMultiPage>(root_.get(), kTabs);
    // The rows of a page whose list hasn't come yet belong to an older list.
    if (!tabs || tabs->selectedPageIndex() != list_.page) return nullptr;
    // A negative tag turns into a huge index, which the check below rejects.
    const auto index = static_cast<std::size_t>(button->getParent()->getTag());
    return index < list_.medicines.size() ? &list_.medicines[index] : nullptr;
}

void RoleMedicationNode::showMedicineTip(VLNode* button) {
    if (const _stMedicineInfo_* medicine = medicineOf(button)) showTipLua(medicine->tip.c_str());
}

void RoleMedicationNode::onClickUse(VLNode* button) {
    if (const _stMedicineInfo_* medicine = medicineOf(button))
        request(makeMessage(MSG_IMMORTALITY_USE, list_.role, list_.page, medicine->id));
}

void RoleMedicationNode::onPageSelected(VLMultiPage*, int index) {
    if (index != list_.page)
        SkillStudyUpgradeProcessor::getSingleton()->sendDefaultQuery(list_.role,
                                                                     static_cast<unsigned>(index));
}
