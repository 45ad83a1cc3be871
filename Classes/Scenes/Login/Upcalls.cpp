#include "Core/Upcalls.h"

#include "Scenes/Login/LoginHomePage.h"
#include "Scenes/Login/LoginLogic.h"

unsigned int getAccountID() {
    return LoginLogic::getSingleton()->getAccountId();
}

VLEngine::VLString loginServerName() {
    return LoginLogic::getSingleton()->getServerName();
}

void returnMainMenu(const VLEngine::VLString& text) {
    NOT_BUILT("the way back to the login");
}

void showLoginScene() {
    LoginLogic::getSingleton()->startLoginScene();
}

void logInWithAccount(const char* account, const char* password, int serverIndex) {
    LoginHomePage::OnLoginGame(account, password, serverIndex);
}

void requestServerListForAccount(const char* account, const char* password, int serverIndex) {
    LoginHomePage::RequestSwitchServerList(account, password, serverIndex);
}
