/*
 * Handles a break of the main connection: it stops the data thread, returns to the main menu with
 * a fitting text, and makes LoginLogic forget the account.
 */
#include "Scenes/Login/NetException.h"

#include "Chat/Api.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Scenes/Login/LoginLogic.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

bool NetException::init() {
    VLDataTransThread::getSingleton()->setSelectorOnInterrupt({this, &NetException::onNetDisconnect});
    return true;
}

void NetException::onNetDisconnect() {
    LoginLogic* login = LoginLogic::getSingleton();
    login->setConnectSever(false);
    VLDataTransThread::getSingleton()->stop();

    if (login->isSwitchingAccount() && !login->isWaitingForServer()) {
        returnMainMenu("");
    } else if (ChatProcessor::getSingleton()->getIsSeverRet()) {
        // The server has already told the player why it closes the connection.
        returnMainMenu("");
        // The flag counts for one disconnect. Left set, it would silence the message of the next
        // one.
        ChatProcessor::getSingleton()->setIsSeverRet(false);
    } else {
        returnMainMenu(languageText(kConnectionLostKey));
    }
    login->forgetAccount();
    // No server accepts this type, so the shell must be asked again before the next login.
    login->getLoginInfo().cmpType = st_UserLoginInfo::kLoggedOut;
}
