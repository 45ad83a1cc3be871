/*
 * Opens the chat window on a wanted tab, passes text and targets to it, and keeps the small chat
 * panel inside the team window. A team line goes through createTeamChatNode, which finds or builds
 * the panel, to addTeamContent, which appends its rows, trims the box and tells a script. That
 * script may change the windows, so panel and box are held while it can run.
 */
#include "Chat/Api.h"
#include "Chat/ChatController.h"
#include "Chat/Rows.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "DesignUnits.h"
#include "Protocol/Fields.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "Scenes/GameScene.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/TextParser.h"
#include "VLDragNode.h"
#include "VLNavigationController.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

constexpr int kTeamWindow = 7023;
constexpr int kTeamPanelTag = 2014;
constexpr int kTeamBoxTag = 1;
constexpr int kMaxTeamLines = 10;

// Scripts build the team window; the chat's place is on its second page.
VLNode* teamChatContainer() {
    const auto* pages = findWidget<VLMultiPage>(getCurentSceneWindow(kTeamWindow), "1");
    return pages ? findWidget(pages->getPageWithIndex(1), "3") : nullptr;
}

VLTextBox* teamBoxIn(VLNode* panel) {
    return childOf<VLTextBox>(panel, kTeamBoxTag);
}

// Without the files of its frame, the panel stays empty and is not added.
VLNode* addTeamPanel(VLNode& container) {
    VLDragNode* panel = VLDragNode::node();
    const char* framePicture = uiImagePath("kernal/Promptbox.png");
    const char* frameDescription = uiImagePath("kernal/Promptbox.ini");
    // A panel returned here has no text box, so addTeamContent does nothing with it. As it isn't
    // in the container, the next line tries to build it again.
    if (!framePicture || !frameDescription) return panel;

    const float containerWidth = container.getContentSize().width;
    const engine::Size size{containerWidth * 0.75F, 80 * uiScale().y};
    panel->setAnchorPoint(kLowerMiddle);
    panel->setPosition(containerWidth / 2, 43 * uiScale().y);
    panel->setContentSize(size);
    panel->setFrameWithFile(framePicture, frameDescription);
    panel->setFrameVisibled(true);
    panel->setDragEnabled(false);
    container.addChild(panel, 0, kTeamPanelTag);

    // The box takes two thirds of the panel's height: at scale 1 that is 80 * 2 / 3, cut to 53.
    VLTextBox* box = VLTextBox::boxWithWidthHeight(static_cast<unsigned>(size.width),
                                                   static_cast<unsigned>(size.height * 2 / 3));
    box->setAnchorPoint(kMiddleLeft);
    box->setPosition(0, size.height / 2);
    box->setParserDelegate(TextParser::getSingleton());
    panel->addChild(box, 0, kTeamBoxTag);
    return panel;
}

}  // namespace

void ChatProcessor::pushChatController() {
    ControllerFactory::pushControllerByTag(kChatWindow);
}

bool ChatProcessor::isChating() const {
    return isWindControllerExistence(kChatWindow);
}

void ChatProcessor::talkToFriend(const char* name) {
    const VLString player = name;
    if (player.isEmpty()) return;
    // The window must be open before the target can be looked up in it.
    openChatWindow(kPrivateTab);
    if (ChatController* window = ChatController::open()) window->lookUpTarget(player);
}

void ChatProcessor::talkToSwornFriend() {
    openChatWindow(kSwornTab);
}

void ChatProcessor::sendChatMessage(const char* text) {
    if (ChatController* window = ChatController::open()) window->sendChatMessage(text);
}

void ChatProcessor::sendMessageToFriendAndShow(const char* name) {
    pushChatController();
    ChatController* window = ChatController::open();
    if (!window) return;
    // Starts from the text already in the edit box, not from an empty one.
    window->setEditText(ChatController::insertOrReplaceSpeakTo(window->getEditText(), name));
    getCurentSceneNavigationController()->bringWindowControllerToTop(window);
}

void ChatProcessor::setChatTextVisible(bool visible) {
    // Stored before the scene is checked, so the choice is kept even when no ticker exists yet.
    tickerVisible_ = visible;
    auto* scene = dynamic_cast<GameScene*>(VLBaseScene::getRunningScene());
    if (scene && scene->getChatText()) scene->getChatText()->setIsVisible(visible);
}

VLNode* ChatProcessor::createTeamChatNode(const char* line) {
    // Without a line or an open team window there is nothing to build, and the caller gets null.
    VLNode* container = line ? teamChatContainer() : nullptr;
    if (!container) return nullptr;
    VLNode* panel = container->getChildByTag(kTeamPanelTag);
    if (!panel) panel = addTeamPanel(*container);
    engine::keepForThisFrame(panel);  // the script that hears of the line may remove it
    addTeamContent(teamBoxIn(panel), line);
    return panel;
}

void ChatProcessor::addTeamContent(VLTextBox* box, const char* line) {
    if (!box || !line) return;
    // A box with 8 rows that receives 5 more holds 13, so the top 3 are removed.
    for (const VLString row : lastRowsOf(line, kMaxTeamLines)) box->addLine(row.c_str());
    while (box->getLineCount() > kMaxTeamLines) box->removeTopLine();
    endScrollingAtText(*box);
    // Called last, so that the script finds the box trimmed and scrolled.
    callScript("BattleTeam3_refreshChatNode");
}

void ChatProcessor::initTeamChatNode() {
    // A copy, because the script called for each line may lead to changes in the cached list.
    const ChatDataCache::Lines lines = chatCache().lines(kTeamChannel);
    if (lines.empty()) return;
    // Creating the panel needs a line and also adds it. The box is therefore cleared before the
    // loop, or the first line would appear twice.
    const engine::Ref<VLTextBox> box = teamBoxIn(createTeamChatNode(lines.front().c_str()));
    if (!box) return;
    box->clear();
    for (const VLString& line : lines) addTeamContent(box, line.c_str());
}
