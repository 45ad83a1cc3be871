/*
 * Sets up the scene that the game runs in. init() clears old chat, and onEnter() starts the chat
 * display, reports the entry to the platform shell and tells the scripts. The main screen and the
 * chat ticker hang under the UI node, and each is built only if it isn't there yet. Chat lines
 * that arrive before the ticker wait in pendingChatLines_ until createChatUI() passes them on.
 */
#include "Scenes/GameScene.h"

#include "Bridge/StartSteps.h"
#include "Chat/Api.h"
#include "Core/ScriptCalls.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MainInterface.h"
#include "UI/Build.h"

using namespace VLEngine;

namespace {

constexpr int kMainInterfaceZOrder = -500;

constexpr int kChatZOrder = -1;
constexpr unsigned kChatWidth = 350;
constexpr engine::Point kChatPosition{50, 30};
constexpr float kChatFontSize = 12;
constexpr int kChatLines = 2;
constexpr float kChatLineSeconds = 15;

void reportEntering() {
    VLPay& shell = *VLPay::getSingleton();
    shell.vlEnterGame();
    // The creation is reported in addition to the login, so a new hero goes through both sets of
    // calls.
    if (Hero::getSingleton()->getIsCreateRole()) {
        shell.StartStatisticsCreateRole();
        shell.SDKStatisticsCreateRole();
        report(StartStep::NewHeroEntered);
        callScript("StatisticsController_stsGameProcess");
    }
    shell.StartStatisticsLogin();
    shell.SDKStatisticsLogin();
}

}  // namespace

bool GameScene::init() {
    if (!VLBaseScene::init()) return false;
    setTag(kTag);
    chatCache().clearUpData();
    ChatProcessor::getSingleton()->clearChatMsg();
    return true;
}

void GameScene::onEnter() {
    callScript("loadMapBegin");
    VLBaseScene::onEnter();
    ChatProcessor::getSingleton()->setLoadingMapIng(false);
    ChatProcessor::getSingleton()->starShowMessage();
    callScript("creatAnnouncementWnd");
    reportEntering();
    createChatUI();
    LoginLogic::onLoginSuccess();
    callScript("requestBindPhoneInfo");
}

void GameScene::showGameSceneUI() {
    if (getMainInterface()) return;
    MainInterface* screen = MainInterface::newMainInterface();
    screen->setParentScene(this);
    getUINode()->addChild(screen, kMainInterfaceZOrder, MainInterface::kTag);
}

MainInterface* GameScene::getMainInterface() const {
    return childOf<MainInterface>(getUINode(), MainInterface::kTag);
}

void GameScene::createChatUI() {
    if (chatText_) return;
    VLNode* background = VLNode::node();
    ChatText* ticker =
        ChatText::chatText(kChatWidth, getDefaultFontName(), getFontSize(kChatFontSize), background);
    // The background joins the scene only after this check, so a failed ticker leaves no empty box
    // behind.
    if (!ticker) return;
    background->setBackgroundColor({0, 0, 0, 160});
    background->setContentSize({});  // The ticker fits it to its lines.
    // Both share one z-order, so the background is added first to lie behind the text.
    getUINode()->addChild(background, kChatZOrder);
    setNodePostion(ticker, kChatPosition);
    getUINode()->addChild(ticker, kChatZOrder);
    ticker->setMaxShowLine(kChatLines);
    ticker->setRemoveBottomLineInterval(kChatLineSeconds);
    chatText_ = ticker;
    showChatMsg();
}

ChatText* GameScene::getChatText() const {
    return static_cast<ChatText*>(chatText_.get());
}

void GameScene::showChatMsg(const char* text, bool isOfPlayer) {
    if (!text) return;
    // Even with a ticker, a line goes through the queue, so older waiting lines are shown before
    // it.
    pendingChatLines_.push_back({text, isOfPlayer});
    showChatMsg();
}

void GameScene::showChatMsg() {
    ChatText* ticker = getChatText();
    if (!ticker) return;
    // The queue is emptied before the loop, so no line is shown twice and lines added meanwhile
    // start a new queue.
    for (const auto& [text, isOfPlayer] : std::exchange(pendingChatLines_, {}))
        ticker->addShowChatMsg(text, isOfPlayer);
}
