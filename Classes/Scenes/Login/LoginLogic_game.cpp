// Entering the game server, and creating a role there.
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/State/NewBattleMessage.h"
#include "Bridge/DiagnosticLog.h"
#include "Bridge/StartSteps.h"
#include "Core/AppInfo.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/LoginLogic.h"
#include "Update/Api.h"

using namespace VLEngine;

// Sends no request itself. It points the connection at the host and leaves the authorization in
// pendingOperation_, replacing an operation that was still waiting there.
void LoginLogic::enterGameServer(const VLString& host, int port, LoginOperation authorization) {
    setToGameServerConnect(host.c_str(), port);
    waitForServer();
    pendingOperation_ = authorization;
}

// Without a connection the operation is only remembered. There is room for one, so a later call
// replaces an earlier one.
void LoginLogic::sendMsgToGameServer(int operation) {
    if (!isGameServerConnect()) {
        pendingOperation_ = operation;
        return;
    }
    report(StartStep::GameRequestBegins);
    // A normal start takes the line the player chose from the login record, while a trial brings
    // its own line along with its account and key.
    if (operation == OperationStartGame)
        sendAuthorizeMessage(grant_.accountId, grant_.key, m_loginInfo.nLine);
    if (operation == OperationPlayerTryGame) sendAuthorizeMessage(trial_.accountId, trial_.key, trial_.line);
    if (operation == OperationCreateRole) requestRoleCreation();
}

void LoginLogic::sendAuthorizeMessage(unsigned accountId, unsigned key, int line) {
    // The line travels as one byte, so kNoLine (-1) would arrive as 255.
    send(makeMessage(_MSG_CONNECT,
                     GameLogin{accountId, key, static_cast<std::uint8_t>(line), getAppType(), getAppName(),
                               kClientVersion, UpdateProcessor::getClientLuaVer()}));
    report(StartStep::AuthorizationSent);
}

void LoginLogic::requestRoleCreation() {
    vlLog("CreateRole getAppName:%s", getAppName().c_str());
    // In builds with this tag the name goes to ChatVerify first, and the register message isn't
    // sent from here.
    if (hasBuildTag("_R5WB")) {
        vlLog("CreateRole _R5WB ChatVerify ");
        return VLPay::getSingleton()->ChatVerify(VLPay::kVerifyRoleName, createRole_.name.c_str());
    }
    vlLog("CreateRole sendCreatePack ");
    sendCreatePack(createRole_);
}

void LoginLogic::sendRandName(unsigned char sex, unsigned char kind) {
    // The record holds kind before sex, the reverse of the parameters. Both are unsigned char, so
    // the compiler wouldn't notice a swap.
    send(makeMessage(_MSG_NEW_ROLE, NewRoleName{kind, sex, ""}));
}

void LoginLogic::sendCreatePack(const _CreateRolePackData& role) {
    Hero::getSingleton()->setIsCreateRole(true);
    send(makeMessage(_MSG_REGISTER, role));
    saveUserLoginInfo(m_loginInfo);
}

void LoginLogic::processNewRole(VLDataTransStream& message) {
    const auto proposal = readRecord<NewRoleName>(message);
    // An unreadable message changes nothing: the old proposal stays and the waiting goes on.
    if (!proposal) return;
    newRole_ = *proposal;
    endWaiting();
    showCreateRoleWin();
}

void LoginLogic::proceTestPlayReturn() {
    endWaiting();
    showCreateRoleWin();
}

bool LoginLogic::hasGameBegun() {
    return heroInfo() || GameCommonMsgRecive::getSingleton()->getMapID() != 0;
}

void LoginLogic::onLoginSuccess() {
    getSingleton()->stopWaitingForServer();
    getSingleton()->setConnectSever(false);
    TableParser::getSingleton()->sendCheckMD5Info();
    // The battle settings outlive a single game, so they are reset here before the next one can
    // inherit them.
    NewBattleMessage::getSingleton()->setAllAutoFight(false);
    NewBattleMessage::getSingleton()->setBossLeaveTime(0);
    CArenaUserAi::getSingleton()->setIsStartAutoAi(false);
}
