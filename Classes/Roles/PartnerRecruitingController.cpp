/*
 * Lists the partners who can be recruited, three to a page, and sends the player's choice to the
 * server. saveData() collects recruits and updateData() removes one, but neither touches the
 * screen; refreshPartnerList() has to follow and rebuilds all pages from the stored recruits. Each
 * cell's button carries the recruit's id and page number, which the click handlers read back to
 * build their request.
 */
#include "Roles/PartnerRecruitingController.h"

#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Items/Guides.h"
#include "Items/WindowParts.h"
#include "MapObjects/Hero.h"
#include "Protocol/PartnerCommands.h"
#include "ScriptSupport/ControllerFactory.h"
#include "ScriptSupport/ScriptContent.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "UI/Palette.h"
#include "VLDragNode.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(PartnerRecruitingController::kTag,
                                        &PartnerRecruitingController::newPartnerRecruitingController);

constexpr const char* kList = "1";
constexpr int kPageLayout = 101;
constexpr int kCellLayout = 102;
// Also sent with an invitation, beside the page number, so layout and message agree on the page
// size.
constexpr std::uint8_t kCellsPerPage = 3;
constexpr engine::Size kPageSize{468, 266};
constexpr float kCellGap = 9;

// What the button of a cell carries.
struct Choice {
    std::uint32_t id;
    // Counts from 1, while the tags of the pages count from 0.
    std::uint32_t pageNumber;
};

// Pages stand side by side, and the list is widened to end at the newest one. Index 1 starts at
// 468 and makes the list 936 wide. Pages must therefore be added in rising order, or the list
// would end too early.
VLNode* addPage(VLNode* list, int index) {
    VLNode* page = loadLayout(PartnerRecruitingController::kTag, kPageLayout);
    const float left = kPageSize.width * static_cast<float>(index);
    setPanelFrame(page, EnumFrameTypeRound);
    setNodeContentSize(list, {left + kPageSize.width, kPageSize.height});
    addWidget(list, page, {.position = {left + 10, 23}, .anchor = kLowerLeft, .tag = index});
    return page;
}

// Returns null when the page or the cell layout is missing, and the caller then leaves out that
// recruit.
VLNode* addCell(VLNode* page, int column) {
    VLNode* cell = page ? loadLayout(PartnerRecruitingController::kTag, kCellLayout) : nullptr;
    if (!cell) return nullptr;
    setPanelFrame(cell, EnumFrameTypeListNormal);
    cell->setBackgroundColor(Palette::black());
    const float left = (getNodeContentSize(cell).width + kCellGap) * static_cast<float>(column);
    addWidget(page, cell, {.position = {left + 5, 3}, .anchor = kLowerLeft});
    return cell;
}

}  // namespace

bool PartnerRecruitingController::init() {
    // The list is required, because the pages have no other parent; the checks run before anything
    // is decorated.
    if (!initWithLayout(kTag) || !find(kList)) return false;
    setWindowTitleImage(getWindow(), "img/titile31.png");
    showFrames(getWindow(), {"4", "5"}, EnumFrameTypeListNormal);
    find(kList)->setBackgroundColor(Palette::windowRed());
    return true;
}

void PartnerRecruitingController::onPushEnded() {
    showGuide(kRecruitGuide, 4, true);
}

void PartnerRecruitingController::onPopBegan() {
    leaveGuide(kRecruitGuide);
}

// Appends instead of replacing, so a list may arrive in several messages. A record that cannot be
// read adds nothing.
void PartnerRecruitingController::saveData(VLDataTransStream& message) {
    if (const auto list = readRecord<RecruitList>(message))
        recruits_.insert(recruits_.end(), list->recruits.begin(), list->recruits.end());
}

// An unknown id is ignored, and at most one recruit is removed.
void PartnerRecruitingController::updateData(unsigned id) {
    const auto recruit = std::ranges::find(recruits_, id, &__PartnerInfo__::id);
    if (recruit != recruits_.end()) recruits_.erase(recruit);
}

void PartnerRecruitingController::refreshPartnerList() {
    VLNode* list = find(kList);
    if (!list) return;
    // The old cells go first, since every page is built anew below.
    list->removeAllChildrenWithCleanup(true);
    showSummary();
    VLNode* page = nullptr;
    for (int i = 0; const __PartnerInfo__& recruit : recruits_) {
        // The fifth recruit has i = 4, which gives page index 1 and column 1, so it is the middle
        // cell of the second page and its page number is 2. A page is made only at column 0, so no
        // empty page follows when the count is a multiple of three.
        const auto [pageIndex, column] = std::div(i++, kCellsPerPage);
        if (column == 0) page = addPage(list, pageIndex);
        if (VLNode* cell = addCell(page, column))
            fillPartnerInfo(recruit, static_cast<std::uint16_t>(pageIndex + 1), cell);
    }
}

// Shows the hero's reputation, and the number of partners against the limit, such as "3/5".
// Without hero data the old texts stay.
void PartnerRecruitingController::showSummary() {
    const __SRV_USER_INFO__* hero = heroInfo();
    if (!hero) return;
    setText("4-14", VLString(languageText("str0193")) + ": " + hero->nReputation);
    setText("5-15", VLString(languageText("str0194")) + ": " + Hero::getSingleton()->partnerSize() + "/" +
                        hero->ucEudPackSize);
}

void PartnerRecruitingController::fillPartnerInfo(const __PartnerInfo__& recruit, std::uint16_t pageNumber,
                                                  VLNode* cell) {
    constexpr int kFaceTag = 1;
    VLNode* portrait = findWidget(cell, "1");
    removeChildOf(portrait, kFaceTag);  // the layout may have a face of its own
    // The new face takes the tag that was just cleared, so the portrait holds one face under it.
    addWidget(portrait, getFaceImg(static_cast<unsigned>(recruit.face)),
              {.position = middleOf(portrait), .tag = kFaceTag});
    setLabel(cell, "3", recruit.name, Palette::lightYellow());
    setLabel(cell, "4", languageText("str0003") + VLString(recruit.number), Palette::lightYellow());
    setLabel(cell, "5", languageText("profession") + recruit.profession, Palette::lightYellow());
    ::setVisible(cell, "10", recruit.mark == 1);
    setRichText(findWidget(cell, "7"), recruit.text1, {.anchor = kLowerLeft});
    setRichText(findWidget(cell, "9"), recruit.text2, {.anchor = kLowerLeft});

    auto* button = findWidget<VLButton>(cell, "2");
    if (!button) return;
    // The handlers receive only the button, so whatever they need must travel with it.
    setScriptRecord(*button, Choice{recruit.id, pageNumber});
    // The state decides what a click does. A recruit who may join keeps the button's title from
    // the layout, one who may return gets another title and handler, and an unavailable one gets
    // no handler at all.
    switch (recruit.state) {
        case RecruitState::MayJoin:
            return button->setSelectorOnButtonClicked(
                {this, &PartnerRecruitingController::onClickInviteJoinTeamBtn});
        case RecruitState::MayReturn:
            setTitleText(button, languageText("str0195"), 15);
            return button->setSelectorOnButtonClicked(
                {this, &PartnerRecruitingController::onClickReturnTeamBtn});
        case RecruitState::Unavailable:
            // Touch is switched off and the picture exchanged, so the button also looks different.
            button->setIsTouchEnabled(false);
            ::setImage(cell, "2", "img/btn1690.png");
    }
}

// Sends the invitation and leaves the list as it is; the recruit's cell goes only when
// updateData() and a refresh follow. The page number was made from a 16-bit value, so narrowing it
// again loses nothing.
void PartnerRecruitingController::onClickInviteJoinTeamBtn(VLNode* button) {
    if (const auto choice = scriptRecord<Choice>(*button))
        request(makeMessage(PartnerCommand::Invite, choice->id,
                            static_cast<std::uint16_t>(choice->pageNumber), kCellsPerPage, std::uint8_t{0},
                            std::uint8_t{0}));
}

// A return needs only the id, without the page data of an invitation.
void PartnerRecruitingController::onClickReturnTeamBtn(VLNode* button) {
    if (const auto choice = scriptRecord<Choice>(*button))
        request(makeMessage(PartnerCommand::ReturnToTeam, choice->id));
}
