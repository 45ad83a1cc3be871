/*
 * Runs the assistant window: it builds three pages, asks the server for the content of a page and
 * hands the replies to the page nodes. Selecting a page leads through onPageSelected to
 * requestPage, while the daily page is requested once the window has opened. Guild replies come in
 * through processTribeCmd, which is registered here, and the others through offerToAssistant.
 * Opening and closing the window also start, restart or end a beginner guide, with the scripts
 * deciding which one can start.
 */
#include "Activities/AssistantController.h"

#include "Activities/ActivityPages.h"
#include "Activities/Api.h"
#include "Activities/DailyTaskNode.h"
#include "Core/LuaData.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "vlengine/VLMessageCenter.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// Pairs the window's tag with the function that makes its controller, during static
// initialisation.
const ControllerFactory::Window kWindow(kAssistantWindow, &AssistantController::newAssistantController);

// The values are the page indexes and also index kTitleKeys, so the order here, the titles and the
// layout must agree.
enum Page { kDailyPage, kCampaignPage, kWorldPage, kPageCount };
constexpr const char* kPages = "1";
constexpr const char* kTitleKeys[] = {"str0028", "str0027", "str0026"};
constexpr int kActivityListTag = 1001;

// The guide that ends when the window opens.
constexpr int kOpeningGuide = 87;
// The guides that lead through the window, by priority.
struct Guide {
    int type;
    bool endsOnClose;
};
constexpr Guide kGuides[] = {{6, true}, {19, false}, {57, true}, {71, false}, {86, false}, {18, false}};

// Asks the scripts about one guide after another and stops at the first yes. If 19 and 86 could
// both start, 19 is returned. The result is null when none can.
const Guide* startableGuide() {
    const auto* const found = std::ranges::find_if(kGuides, isGuideCanStart, &Guide::type);
    return found == std::end(kGuides) ? nullptr : found;
}

// Passes the content through, null included, so that a node that could not be made just leaves its
// member empty.
template <class Content>
Content* addTo(VLNode* page, Content* content, int tag = VLNode::kNoTag) {
    if (content) page->addChild(content, 0, tag);
    return content;
}

}  // namespace

bool AssistantController::init() {
    if (!initWithLayout(kAssistantWindow)) return false;
    getWindow()->setBackgroundColor(Palette::windowRed());
    if (const char* title = uiImagePath("img/titile20.png")) getWindow()->setTitleWithImage(title);
    auto* pages = find<VLMultiPage>(kPages);
    // Pages count from 0, so testing for the last index, 2, covers the two before it.
    if (!pages || !pages->getPageWithIndex(kWorldPage)) return false;
    pages->setDelegate(this);
    for (unsigned page = 0; page < kPageCount; ++page)
        pages->setTitleAtPage(languageText(kTitleKeys[page]), getDefaultFontName(), getFontSize(15), page);

    worldActivities_ = addTo(pages->getPageWithIndex(kWorldPage), WorldActivityNode::newWorldActivityNode(),
                             kActivityListTag);
    campaigns_ = addTo(pages->getPageWithIndex(kCampaignPage), PartyActivityNode::newPartyActivityNode(),
                       kActivityListTag);
    dailyTasks_ = addTo(pages->getPageWithIndex(kDailyPage), DailyTaskNode::newDailyTaskNode());
    return true;
}

void AssistantController::setSelectPageWithIndex(unsigned index) {
    if (auto* pages = find<VLMultiPage>(kPages)) pages->selectPageWithIndex(index);
}

void AssistantController::onPageSelected(VLMultiPage* pages, int index) {
    // The guide window goes on every change of page, also when the page has its content already.
    removeGuideWnd();
    // A script can reset this, so that the page is asked for again.
    if (pages->isPageFirstTimeSelected(static_cast<unsigned>(index))) requestPage(index);
}

void AssistantController::requestPage(int index) {
    switch (index) {
        case kDailyPage:
            return request(makeMessage(USERINFO_OPEN_EVERYDAY));
        case kCampaignPage:
            // The handler is registered before the request is sent, so that it is in place when
            // the reply comes. Until this page is first requested, the window takes no guild
            // messages.
            VLMessageCenter::getSingleton()->registCommand(_MSG_TRIBE,
                                                           {this, &AssistantController::processTribeCmd});
            return request(makeMessage(TribeCommand::Campaigns));
        case kWorldPage:
            return request(makeMessage(USERINFO_OPEN_WORLD_EVENT));
        default:
            return;
    }
}

// The window takes the campaign list; scripts still get every guild message, as they do while it is closed.
void AssistantController::processTribeCmd(Stream& message) {
    // Reading the sub-command moves the copy on to the record that setPartyActivityInfo expects,
    // while the message itself stays at its start for the scripts.
    if (Stream copy = message; copy.readUShort() == static_cast<int>(TribeCommand::Campaigns)) {
        endWaiting();
        setPartyActivityInfo(copy);
    }
    LuaData::getSingleton()->offer(message);
}

void AssistantController::onPushEnded() {
    requestPage(kDailyPage);  // it is shown from the start, without being selected
    callScript("activityVisibleAnimation");
    // The opening guide comes before those in kGuides; when it can start, none of them is begun.
    if (isGuideCanStart(kOpeningGuide)) return showGuideStep(kOpeningGuide, -1, 0);
    if (const Guide* guide = startableGuide()) {
        // Leaves a mark for onPopBegan: if the scripts still report the flag when the window
        // closes, the guide is restarted.
        setGuideRestartFlag(guide->type, true);
        showGuideStep(guide->type, 2, 2);
    }
}

void AssistantController::onPopBegan() {
    VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
    // The guide is looked up afresh and may differ from the one begun at opening. With its flag
    // cleared, guide 6 is sent step -1 because it ends on close, while guide 19 is left alone.
    const Guide* guide = startableGuide();
    if (!guide) return;
    if (getGuideRestartFlag(guide->type))
        restartGuideStep(guide->type);
    else if (guide->endsOnClose)
        showGuideStep(guide->type, -1, 0);
}

// The page nodes are held weakly, so this and the methods below test them first and drop a reply
// whose page is gone.
void AssistantController::setDailyTaskInfo(Stream& message) {
    if (dailyTasks_) dailyTasks_->refreshTaskInfoNode(message);
}

void AssistantController::setPlayerInfo(Stream& message) {
    if (dailyTasks_) dailyTasks_->refreshPlayerInfoNode(message);
}

void AssistantController::setAwardInfo(Stream& message) {
    if (dailyTasks_) dailyTasks_->refreshAwardInfo(message);
}

void AssistantController::setPartyActivityInfo(Stream& message) {
    if (campaigns_) campaigns_->refreshPartyActivityInfo(message);
}

void AssistantController::setWorldActivityInfo(Stream& message) {
    if (worldActivities_) worldActivities_->refreshWorldActivityInfo(message);
}

void AssistantController::changeWorldActivityButton(Stream& message) {
    if (worldActivities_) worldActivities_->refreshSubstitueButton(message);
}
