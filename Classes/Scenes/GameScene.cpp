#include "Scenes/GameScene.h"

#include "Bridge/StartSteps.h"
#include "Core/ScriptCalls.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MainInterface.h"
#include "engine/NotBuilt.h"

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
    NOT_BUILT("a call from the map into another area");
    NOT_BUILT("a call from the map into another area");
    return true;
}

void GameScene::onEnter() {
    callScript("loadMapBegin");
    VLBaseScene::onEnter();
    NOT_BUILT("a call from the map into another area");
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
    return dynamic_cast<MainInterface*>(getUINode()->getChildByTag(MainInterface::kTag));
}

void GameScene::createChatUI() {
    NOT_BUILT("the chat ticker");
}

ChatText* GameScene::getChatText() const {
    return NOT_BUILT("the chat ticker");
}

void GameScene::showChatMsg(const char* text) {
    if (!text) return;
    pendingChatLines_.emplace_back(text);
    showChatMsg();
}

void GameScene::showChatMsg() {
    NOT_BUILT("the chat ticker");
}
