#include "Core/Upcalls.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/LoginHomePage.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Messages.h"
#include "VLNavigationController.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

namespace {

void closeWindowsAboveHomePage() {
    VLNavigationController* windows = getCurentSceneNavigationController();
    while (windows) {
        const VLWindowController* top = windows->topWindowController();
        // A window that is closing already stays on top while its own callback runs.
        if (!top || top->getTag() == kLoginHomeWindow || top->getRemoveIng()) return;
        windows->removeTopWindowController();
    }
}

// A map that loads behind the login scene would start the game without a link. The new login scene also
// clears the hero and what came with him, which the next hero would have otherwise.
void abandonEntry() {
    GameCommonMsgRecive::getSingleton()->setReleaseMap();
    loginLogic().setParent(nullptr);
    loginLogic().startLoginScene();
}

}  // namespace

unsigned int getAccountID() {
    return loginLogic().getAccountId();
}

VLString loginServerName() {
    return loginLogic().getServerName();
}

void returnMainMenu(const VLString& text) {
    returnMainMSG = "";
    callScript("Announcement_clearAnnouncementTabel");
    // Until the next login is granted, there is nothing to return from, unless the player waits for its
    // answer.
    if (loginLogic().isBackFromGame() && !loginLogic().isWaitingForServer()) return;

    VLDataTransThread::getSingleton()->stop();
    endWaiting();
    closeWindowsAboveHomePage();
    if (isInGame()) {
        NewBattleMessage::getSingleton()->setReturnMainSecne(true);
        loginLogic().startLoginScene();
        returnMainMSG = text;
    } else if (LoginLogic::hasGameBegun()) {
        abandonEntry();
        returnMainMSG = text;
    } else if (!text.isEmpty()) {
        showMessage(text.c_str());
    }
    VLAnimationFactory::getSingleton()->forceRemoveUnusedAnimation();
}

void returnLoginScreen() {
    returnMainMenu("");
}

void showLoginScene() {
    loginLogic().startLoginScene();
}

void logInWithAccount(const char* account, const char* password, int serverIndex) {
    LoginHomePage::OnLoginGame(account, password, serverIndex);
}

void requestServerListForAccount(const char* account, const char* password, int serverIndex) {
    LoginHomePage::RequestSwitchServerList(account, password, serverIndex);
}
