/*
 * Passes calls from other features on to the role, rune, skill and recruiting windows, so that
 * callers need not know the window classes. The show, refresh and remove functions look up a
 * window by its tag and do nothing when the result is null. openRoleWindow pushes its window
 * instead, and requestSkillWindow only sends a request. The functions at the end work out which
 * role a panel shows, all of them through roleOfPanel.
 */
#include "Roles/Api.h"

#include "Items/Party.h"
#include "MapObjects/Hero.h"
#include "Protocol/ItemTypes.h"
#include "Protocol/WindowTags.h"
#include "Roles/FuWenWindowControlloer.h"
#include "Roles/PartnerRecruitingController.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleInfoController.h"
#include "Roles/SkillStudyUpgradeController.h"
#include "Roles/SkillStudyUpgradeProcessor.h"
#include "ScriptSupport/ControllerFactory.h"

using VLEngine::VLDataTransStream;
using VLEngine::VLNode;

namespace {

RoleInfoController* roleWindow() {
    return openController<RoleInfoController>(kRoleWindow);
}

RoleAndBagNode* rolePanel() {
    return roleWindow() ? roleWindow()->panel() : nullptr;
}

}  // namespace

void openRoleWindow(int page) {
    constexpr int kLastSurfaceType = 5;
    auto* window = dynamic_cast<RoleInfoController*>(ControllerFactory::pushControllerByTag(kRoleWindow));
    if (!window) return;
    // Page 3 becomes surface type 3, while 80 is above the limit and leaves the surface type
    // alone. The wish for the wings goes to the hero instead.
    if (page <= kLastSurfaceType) window->setSurfaceType(static_cast<unsigned char>(page));
    if (page == RoleInfoController::kWingsPage)
        Hero::getSingleton()->setOpenBagType(RoleInfoController::kOpensOnWings);
}

void requestSkillWindow() {
    SkillStudyUpgradeProcessor::getSingleton()->sendSkillRequest();
}

void showLifeData(VLDataTransStream& message) {
    if (auto* window = roleWindow()) window->setLifeData(message);
}

void showLifeDataEx(VLDataTransStream& message) {
    if (auto* window = roleWindow()) window->setLifeDataEx(message);
}

void showNewLifeData(VLDataTransStream& message) {
    if (auto* window = roleWindow()) window->setNewLifeData(message);
}

void showAttributeTraining(VLDataTransStream& message, int command) {
    if (auto* window = roleWindow()) window->setRoleAttrUpData(message, command);
}

void refreshRoleWindows() {
    // The reference is held in a local so that the panel outlives its own refresh.
    if (const engine::Ref<RoleAndBagNode> panel = rolePanel()) panel->refreshRoleBaseInfo();
    if (auto* runes = openController<FuWenWindowControlloer>(kRuneWindow)) runes->refreshRoleViews();
}

void showSkillExperience(unsigned experience) {
    if (auto* window = openController<SkillStudyUpgradeController>(kSkillWindow))
        window->setExperience(experience);
}

void removeRecruit(unsigned partnerType) {
    auto* window = openController<PartnerRecruitingController>(PartnerRecruitingController::kTag);
    if (!window) return;
    // The recruit must leave the stored data first, because the redraw builds its cells from that
    // data.
    window->updateData(partnerType);
    window->refreshPartnerList();
}

// A null panel fails the cast like a node of another class, so both give nothing.
std::optional<int> roleOfPanel(VLNode* panel) {
    const auto* roles = dynamic_cast<RoleAndBagNode*>(panel);
    return roles ? std::optional(roles->getCurRoleID(roles->shownView())) : std::nullopt;
}

int turnToWearer(VLNode* panel, int position) {
    // Read before the page turns, so the answer is the role that was shown when the call began.
    const int wearer = roleOfPanel(panel).value_or(0);
    RoleInfoController* window = roleWindow();
    const auto page =
        isWingsPosition(position) ? RoleInfoController::kWingsPage : RoleInfoController::kBasePage;
    if (window && window->selectedPage() != page) window->selectPage(page);
    return wearer;
}

bool isHeroShownInRoleWindow() {
    const auto role = roleOfPanel(rolePanel());
    return role && isOwnHero(static_cast<unsigned>(*role));
}
