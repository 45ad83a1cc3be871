/*
 * Shows the hero's skills as cards in the cells of a paged table and sends the upgrade requests.
 * The processor passes the whole list to loadSkill, which keeps a copy and fills one cell per
 * skill. Each card stores the index of its skill in that copy, and a click on one of its buttons
 * finds the skill through it. After an upgrade the processor calls loadSkill again, and the cards
 * already there are filled anew.
 */
#include "Roles/SkillStudyUpgradeController.h"

#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/Guides.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/WindowTags.h"
#include "Roles/SkillStudyUpgradeProcessor.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLPageHint.h"
#include "VLTable.h"
#include "VLTableBox.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kSkillWindow,
                                        &SkillStudyUpgradeController::newSkillStudyUpgradeController);

// Both the layout of a skill's card and its tag.
constexpr int kCard = 911;
constexpr const char* kIconButton = "1";
constexpr const char* kStudyButton = "4";
constexpr int kIconFrameTag = 390;

void showIcon(VLNode* button, int icon) {
    if (!button) return;
    // The old frame goes first, or each reload would lay another one over it. If the picture can't
    // be loaded, the button is left without either.
    button->removeChildByTag(kIconFrameTag, true);
    VLImage* picture = VLImage::imageWithFile(uiImagePath(("Skill/" + VLString(icon) + ".png").c_str()));
    if (!picture) return;
    addCentered(
        addImage(button, "img/btn0390.png", {.position = {3, 3}, .anchor = kLowerLeft, .tag = kIconFrameTag}),
        picture);
}

}  // namespace

bool SkillStudyUpgradeController::init() {
    if (!initWithLayout(kSkillWindow) || !find("3")) return false;
    getWindow()->setBackgroundColor(Palette::windowRed());
    setWindowTitleImage(getWindow(), "img/titile45.png");
    setPanelFrame(find("3"), EnumFrameTypeListNormal);
    setExperience(Hero::getSingleton()->getExperience());
    return true;
}

void SkillStudyUpgradeController::onPushEnded() {
    showGuide(kSkillGuide, 4, false);
}

void SkillStudyUpgradeController::onPopBegan() {
    // The processor appends the skills it receives, so its list is emptied when the window goes.
    // The cards still work meanwhile, since they use the copy in shownSkills_.
    SkillStudyUpgradeProcessor::getSingleton()->clearData();
    leaveGuide(kSkillGuide);
}

// Amounts below 100,000 are shown in full. Above that the rest under ten thousand is dropped:
// 250,000 gives 25 and the second unit, and 345,678,901 gives 3 and the first unit, then 4567 and
// the second.
void SkillStudyUpgradeController::setExperience(unsigned experience) {
    constexpr unsigned kFirstShortened = 100'000;
    constexpr unsigned kTenThousand = 10'000;
    constexpr unsigned kHundredMillion = 100'000'000;
    if (experience < kFirstShortened) return setText("3-6", experience);
    const VLString high =
        experience >= kHundredMillion ? VLString(experience / kHundredMillion) + languageText("str0284") : "";
    setText("3-6", high + experience % kHundredMillion / kTenThousand + languageText("str0285"));
}

void SkillStudyUpgradeController::loadSkill(const std::vector<_stSkill_>& skills) {
    // fillCell reads from this copy, so it is replaced before any cell is filled.
    shownSkills_ = skills;
    auto* pages = find<VLTableBox>("1");
    const VLTable* first = pages ? pages->getTableByIndex(0) : nullptr;
    const std::size_t cellsPerPage = first ? first->getNumberOfRows() * first->getNumberOfColumns() : 0;
    // A table without cells would lead to a division by zero below.
    if (cellsPerPage == 0) return;
    for (std::size_t i = 0; i < skills.size(); ++i) {
        const auto index = static_cast<int>(i / cellsPerPage);
        // The index grows by at most one from skill to skill, so adding a single page is enough.
        // With 8 cells on a page, skill 10 goes to page 1, cell 2.
        if (index == pages->getPageCount()) appendTableLike(pages, *first);
        if (VLNode* page = pages->getChildByTag(index))
            fillCell(page->getChildByTag(static_cast<int>(i % cellsPerPage)), i);
    }
    if (auto* hint = find<VLPageHint>("2")) hint->setBoundPageScrollBox(pages);
}

void SkillStudyUpgradeController::fillCell(VLNode* cell, std::size_t index) {
    if (!cell) return;
    // The card is made once for each cell, and later loads only change its contents.
    if (!cell->getChildByTag(kCard))
        addWidget(cell, loadLayout(kSkillWindow, kCard),
                  {.position = middleOf(cell) + engine::Point{0, 5}, .tag = kCard});
    VLNode* card = cell->getChildByTag(kCard);
    if (!card) return;
    const _stSkill_& skill = shownSkills_[index];
    // skillOf reads this back as std::size_t, so the stored type and the one asked for must stay
    // the same.
    setScriptRecord(*card, index);
    ::setText(card, "2", skill.name);
    ::setText(card, "3", languageText("str0236") + VLString(skill.level));
    showIcon(findWidget(card, kIconButton), skill.icon);
    ::onClick(card, kIconButton, {this, &SkillStudyUpgradeController::showSkillTips});
    ::setImage(card, kStudyButton, skill.isUpgradable ? "img/btn1590.png" : "img/btn1490.png");
    ::onClick(card, kStudyButton, {this, &SkillStudyUpgradeController::StudyUpgrade});
}

const _stSkill_* SkillStudyUpgradeController::skillOf(const VLNode* button) const {
    const auto index = scriptRecord<std::size_t>(*static_cast<const VLNode*>(button->getParent()));
    // The check against the size covers a card left over from a longer list: index 8 gives null
    // once only 8 skills are shown.
    return index && *index < shownSkills_.size() ? &shownSkills_[*index] : nullptr;
}

void SkillStudyUpgradeController::showSkillTips(VLNode* button) {
    if (const _stSkill_* skill = skillOf(button)) showTipLua(skill->tip.c_str());
}

void SkillStudyUpgradeController::StudyUpgrade(VLNode* button) {
    const _stSkill_* skill = skillOf(button);
    // The button stays clickable on a skill that can't be upgraded, but then nothing is sent.
    if (skill && skill->isUpgradable) request(makeMessage(MSG_MAGICS_UPDATA, skill->id, skill->level));
}
