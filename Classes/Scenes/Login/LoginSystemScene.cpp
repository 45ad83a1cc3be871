/*
 * Prepares the login scene and starts its first window. init stops the data thread before
 * LoginLogic sets its callbacks. onEnter clears the last game's data, then opens the home window.
 */
#include "Scenes/Login/LoginSystemScene.h"

#include "Chat/Api.h"
#include "Core/ScriptCalls.h"
#include "Core/Sound.h"
#include "Dialogue/Api.h"
#include "Items/Api.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/LoginLogic.h"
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
    ChatProcessor::getSingleton()->clearScrollTipData();
    LoginLogic* login = LoginLogic::getSingleton();
    // Has to come before showLoginHomeWin, since LoginLogic::push drops a window while there is no
    // parent.
    login->setParent(this);
    callScript("freeMainInterfaceData");
    CActQuestMgr::purgeSingleton();
    CActQuestMgr::getSingleton();
    Hero::purgeSingleton();
    ChatDataCache::purgeSingleton();

    login->currentOrSavedLogin();
    login->showLoginHomeWin();
    // Comes last, when the login record is loaded and the home window has been opened.
    login->sendPostponedRequest();
    stopBackgroundMusic(true);
    playBackgroundMusic("login.mp3", true);
}
