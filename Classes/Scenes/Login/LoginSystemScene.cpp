#include "Scenes/Login/LoginSystemScene.h"

#include "Core/ScriptCalls.h"
#include "Core/Sound.h"
#include "Items/Api.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/LoginLogic.h"
#include "engine/NotBuilt.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

bool LoginSystemScene::init() {
    if (!VLBaseScene::init()) return false;
    setTag(kTag);
    VLDataTransThread::getSingleton()->stop();
    LoginLogic::getSingleton()->setNetRecall();
    return true;
}

void LoginSystemScene::onEnter() {
    VLBaseScene::onEnter();
    GameCommonMsgRecive::getSingleton()->setReleaseMap();
    GameCommonMsgRecive::getSingleton()->createGameScene();
    ItemProcessor::getSingleton()->clear();
    NOT_BUILT("ChatProcessor::clearScrollTipData");
    LoginLogic* login = LoginLogic::getSingleton();
    login->setParent(this);
    callScript("freeMainInterfaceData");
    NOT_BUILT("a fresh CActQuestMgr");
    Hero::purgeSingleton();
    NOT_BUILT("ChatDataCache::purgeSingleton");

    login->currentOrSavedLogin();
    login->showLoginHomeWin();
    stopBackgroundMusic(true);
    playBackgroundMusic("login.mp3", true);
}
