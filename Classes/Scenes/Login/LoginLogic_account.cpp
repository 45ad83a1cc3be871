// The requests to the account server and its replies.
#include "Bridge/DiagnosticLog.h"
#include "Bridge/StartSteps.h"
#include "Core/AppInfo.h"
#include "Core/DeviceId.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Sound.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Messages.h"
#include "vlengine/VLDevice.h"

#include <algorithm>

using namespace VLEngine;

namespace {

// Sends the account server its requests and turns its replies into the next step of the login. A
// request goes out at once when the account server is connected; otherwise it waits as the pending
// operation until the connect callback hands it back to sendMsgToAccountServer(). The account
// comes from the login record or, when that has none ready, from the shell, which answers through
// TemporarilySavedToLoginInfo(). A granted login or trial updates the login record and goes on to
// enterGameServer(), while other replies complete the server list or report on an account change.
constexpr const char* kAccountPasswordChangedKey = "strcf7";
constexpr const char* kRegisteredInGameKey = "str0038";
constexpr const char* kDeviceRegisteredKey = "str6166";

constexpr int kRealNameLoginType = 700;

// One matching tag is enough. Registration and password changes then go to the shell, and no
// message is sent to the server for them.
bool shellManagesAccounts() {
    constexpr const char* kBuilds[] = {"_VLGW", "_GWWERMAT", "_QDRS", "_JOX", "_TLNF"};
    return std::ranges::any_of(kBuilds, hasBuildTag);
}

// One distributor's account server picks no game server by itself.
bool mustChooseServer(const st_UserLoginInfo& login) {
    // Both conditions must hold, so a record that already names a server logs in directly even in
    // this build.
    return hasBuildTag("IOS4_KV") && login.strServerName.isEmpty();
}

struct ChangedAccount {
    VLString name;
    VLString password;
};

// Returns nothing when the server has left out one of the two texts.
std::optional<ChangedAccount> readChangedAccount(VLDataTransStream& message) {
    ChangedAccount account;
    // Each text is checked for before it is read, because the message may end early. A name
    // without a password counts as nothing, so callers never store half an account.
    if (!message.hasMore() || !readFields(message, account.name)) return std::nullopt;
    if (!message.hasMore() || !readFields(message, account.password)) return std::nullopt;
    return account;
}

void reportNewAccount() {
    VLPay* shell = VLPay::getSingleton();
    if (hasBuildTag("_UBZ")) shell->StartStatisticsDeviceActive();
    shell->StartStatisticsRegister();
    vlLog("--> send StartStatisticsRegister");
}

}  // namespace

void LoginLogic::sendMsgToAccountServer(int operation) {
    // Between the end of a game and the login scene nothing is sent and no connection is opened.
    // The operation is only kept, for sendPostponedRequest(), and a later one replaces it.
    if (isLeavingGame()) {
        pendingOperation_ = operation;
        return;
    }
    if (!isAccountServerConnect()) {
        waitForServer();
        // Stored before connecting, because onNetConnectSuccess() takes the operation from here
        // and calls this method again, this time with a connection.
        pendingOperation_ = operation;
        return setAccountServerConnect();
    }
    // A trial begins in the shell, where the player may take any time.
    if (operation == OperationPlayerTryGame)
        stopWaitingForServer();
    else
        waitForServer();
    // The server list is requested in place of the operation, which is not kept for later.
    if (mustChooseServer(m_loginInfo)) return sendQueryServerList();

    report(StartStep::AccountRequestBegins);
    if (operation == OperationStartGame) platformLoginMsg();
    if (operation == OperationSwitchServer) sendQueryServerList();
    if (operation == OperationPlayerTryGame) VLPay::getSingleton()->login(true);
    if (operation == OperationQuickRegister) sendRegisterPack(registration_);
    report(StartStep::AccountRequestDone);
    if (operation == OperationStartGame || operation == OperationPlayerTryGame)
        playEffectMusic("win_rate.mp3");
}

void LoginLogic::TemporarilySavedToLoginInfo(const char* account, const char* password, int cmpType) {
    // A logout arrives through the same call as a login. It is told apart by its type alone, and
    // the two texts are ignored.
    if (cmpType == st_UserLoginInfo::kLoggedOut) return forgetAccount();
    report(KitEvent::PlatformLoginReceived);
    report(StartStep::PlatformLoginReceived);
    storeAccount(account, password, cmpType);
    if (mustChooseServer(m_loginInfo)) return sendMsgToAccountServer(OperationSwitchServer);
    // A name of a single space stands for no account. Once it is empty, platformLoginMsg() asks
    // the shell again instead of sending a login.
    if (m_loginInfo.strAccName == " ") m_loginInfo.strAccName = "";
    // The flag was set when sendQueryServerList() had to ask for an account first, so the
    // interrupted list request resumes here.
    sendMsgToAccountServer(s_isSwitchServer ? OperationSwitchServer : OperationStartGame);
}

void LoginLogic::onRealNameResult(int result) {
    constexpr const char* kNameBeingCheckedKey = "strywl00208";
    constexpr const char* kNameRefusedKey = "strywl00209";
    // The third result, 1, is not shown to the player.
    if (result == 2) showMessage(languageText(kNameBeingCheckedKey));
    if (result == 0) showMessage(languageText(kNameRefusedKey));
}

void LoginLogic::askPlatformForAccount() {
    // The player may take any time in the shell, so the silence of the server must not count as a
    // timeout meanwhile.
    stopWaitingForServer();
    setIsSwitchAccount(true, false);
    VLPay::getSingleton()->login(true);
}

void LoginLogic::platformLoginMsg() {
    const int type = m_loginInfo.cmpType;
    if (type == st_UserLoginInfo::kLoggedOut || type == st_UserLoginInfo::kNoLoginType ||
        m_loginInfo.strAccName.isEmpty())
        return askPlatformForAccount();
    VLActivityIndicator::getSingleton()->show();
    sendAccountLogin();
}

void LoginLogic::enterAccountServer() {
    // Set before sending, because sendAccountLogin() takes the type from the login record.
    m_loginInfo.cmpType = kRealNameLoginType;
    sendAccountLogin();
}

void LoginLogic::sendAccountLogin() {
    grant_.channelSession = "";  // The shell's login wait takes a session for the answer to this request.
    // The values fill AccountLogin by position, so their order must follow its fields. The login
    // type is narrowed to 16 bits, which 700 fits.
    send(makeMessage(_MSG_ACCOUNT_LOGIN,
                     AccountLogin{static_cast<std::int16_t>(m_loginInfo.cmpType), m_loginInfo.strAccName,
                                  m_loginInfo.strPwd, m_loginInfo.strServerName, kClientVersion, getAppName(),
                                  !VLDevice::isCMWAP(), getFenBaoID(), getMac()}));
}

void LoginLogic::sendQueryServerList() {
    if (m_loginInfo.strAccName.isEmpty()) {
        endWaiting();
        // Both flags are set so that the shell's answer leads back to the server list and not
        // straight into a login.
        setIsSwitchAccount(true, true);
        return VLPay::getSingleton()->login(false);
    }
    waitForServer();
    // Starts from the saved list, whose version goes into the request. The pages of the reply are
    // then added to it.
    serverList_ = readServerList();
    send(makeMessage(_MSG_SERVER_LIST, ServerListRequest{serverList_.version, kClientVersion, getAppName(),
                                                         getFenBaoID().toInt()}));
}

void LoginLogic::sendRegisterPack(const RegisterInfo& registration) {
    if (shellManagesAccounts()) {
        VLPay::getSingleton()->QuickRegister();
        // The shell takes over, so no reply from the server would close the indicator.
        return endWaiting();
    }
    if (isInGame()) {
        // Called for its effect on the login record, which it fills from the newest saved login
        // when there is no account. The result is not needed.
        currentOrSavedLogin();
        return send(makeMessage(_MSG_REGISTER_IN_GAME, AccountCommand::RegisterInGame,
                                registration.strAccount, registration.strPwd, getAppName(),
                                getFenBaoID().toInt(), getMac()));
    }
    send(makeMessage(AccountCommand::Register,
                     Registration{registration.strAccount, registration.strPwd, registration.strSuperPwd,
                                  getAppName(), getFenBaoID().toInt(), !VLDevice::isCMWAP(), getMac()}));
}

void LoginLogic::sendAccountActivation(const char* account, const char* code) {
    constexpr int kTimeoutSeconds = 30;
    if (account && code)
        request(makeMessage(AccountCommand::Activate, VLString(account), VLString(code)), kTimeoutSeconds);
}

void LoginLogic::processMACRegister(const char* account, const char* password) {
    if (account && password)
        request(makeMessage(AccountCommand::RegisterDevice, VLString(account), VLString(password)));
}

void LoginLogic::chargePassword(const char* oldPassword, const char* newPassword) {
    if (!oldPassword || !newPassword) return;
    // Comes before the swap below, so the shell gets the old password first even during play.
    if (shellManagesAccounts()) return VLPay::getSingleton()->ChangePassword(oldPassword, newPassword);
    // The game server expects the new password before the old one.
    if (isInGame()) std::swap(oldPassword, newPassword);
    // The account name is taken from the login record, which must therefore hold the account whose
    // password changes.
    request(makeMessage(AccountCommand::ChangePassword, m_loginInfo.strAccName, VLString(oldPassword),
                        VLString(newPassword)));
}

// Shared by normal logins and trials. Clearing s_isBackLogin also ends the state in which
// sendMsgToAccountServer() only stores requests.
void LoginLogic::onLoginGranted(unsigned accountId) {
    s_isBackLogin = false;
    setIsSwitchAccount(false, false);
    usID = accountId;
    // An earlier login may have ended while its role was being created.
    Hero::getSingleton()->setIsCreateRole(false);
}

void LoginLogic::processBackInfoMsg(VLDataTransStream& message) {
    const auto grant = readRecord<LoginGrant>(message);
    if (!grant) return;
    onLoginGranted(grant->accountId);
    report(StartStep::AccountLoggedIn);
    grant_ = *grant;
    if (!grant_.displayServerName.isEmpty()) saveServerName(grant_.displayServerName.c_str());
    // Must precede the saving below, so that the saved login names this server. An empty name
    // keeps the previous one.
    if (!grant_.loginServerName.isEmpty()) m_loginInfo.strServerName = grant_.loginServerName;
    Hero::getSingleton()->removeAllPartners();
    // A visit to another server must not become the saved login.
    if (callScript("numberOne_connectTmpSever") != 1) saveUserLoginInfo(m_loginInfo);
    enterGameServer(grant_.host, grant_.port, OperationStartGame);

    vlLog("--> LoginLogic::processBackInfoMsg remark1=%d", grant_.remark1);
    // Only the value 1 reports a registration. The same byte is also sent to the other game server
    // in connectOtherSeverSuccess().
    if (grant_.remark1 == 1) reportNewAccount();
    VLPay::getSingleton()->SetUCsid(grant_.channelSession.c_str());
    VLPay::getSingleton()->SetSDKID(grant_.sdkId.c_str());
}

void LoginLogic::processFastGame(VLDataTransStream& message) {
    const auto trial = readRecord<TrialGrant>(message);
    if (!trial) return;
    onLoginGranted(trial->accountId);
    trial_ = *trial;
    // Replaces the whole record with the trial's account but carries the current login type over.
    // The record is not saved here.
    m_loginInfo = {trial_.account, trial_.password, trial_.serverName, trial_.line, m_loginInfo.cmpType};
    enterGameServer(trial_.host, trial_.port, OperationPlayerTryGame);
}

void LoginLogic::processNewServerListMsg(VLDataTransStream& message) {
    const auto page = readRecord<ServerListPage>(message);
    if (!page || !serverList_.addPage(*page)) return;
    // The list may come in several pages. With a total of 45 and pages of 20, 20 and 5 servers,
    // the first two return here at 20 and 40, and the third goes on to save and show the list.
    if (std::ssize(serverList_.servers) < page->total) return;
    saveServerList(serverList_);
    endWaiting();
    showNewServerList();
}

// The command comes first in the message and decides what is read after it. The indicator closes
// for every readable command, even one that is not handled below.
void LoginLogic::processConnectEx(VLDataTransStream& message) {
    const auto command = readRecord<AccountCommand>(message);
    if (!command) return;
    endWaiting();
    switch (*command) {
        case AccountCommand::ChangePassword:
            showMessage(languageText(kAccountPasswordChangedKey));
            if (const auto changed = readChangedAccount(message)) {
                // Loads the newest saved login into the record before the changed name and
                // password are stored.
                getUserLoginInfo(0, m_loginInfo);
                luasaveUserLoginInfo(changed->name.c_str(), changed->password.c_str());
                callScript("updateChargeUser");
            }
            return;
        case AccountCommand::RegisterInGame:
            return showMessage(languageText(kRegisteredInGameKey));
        case AccountCommand::RegisterDevice:
            callScript("closeU9502");
            showMessage(languageText(kDeviceRegisteredKey));
            if (const auto changed = readChangedAccount(message)) {
                luasaveUserLoginInfo(changed->name.c_str(), changed->password.c_str());
                callScript("OnClossAccountWnd");
            }
            return;
        case AccountCommand::Refusal:
            // The refusal carries its reason as text. Without a readable one no window opens, and
            // passwordErrorCallBack() is not set up.
            if (const auto reason = readRecord<VLString>(message))
                showConfirmationWindow(reason->c_str(), WIN_YES, {this, &LoginLogic::passwordErrorCallBack});
            return;
        default:
            return;
    }
}
