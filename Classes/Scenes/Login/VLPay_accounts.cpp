// The account operations that the shell carries out in distributors' builds.
#include "Bridge/DeviceQueries.h"
#include "Bridge/DiagnosticLog.h"
#include "Bridge/ShellCall.h"
#include "Bridge/StartSteps.h"
#include "Chat/Api.h"
#include "Core/AppInfo.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Messages.h"
#include "engine/Clock.h"
#include "vlengine/VLMessageCenter.h"

#include <chrono>
#include <sstream>

using namespace VLEngine;

namespace {

constexpr const char* kSuccess = "0";

// Any other answer than the one for success is a message for the player, and is shown here.
bool hasSucceeded(const std::optional<VLString>& answer) {
    // No answer at all counts as a failure too, but shows nothing.
    if (answer && *answer != kSuccess) showMessage(answer->c_str());
    return answer && *answer == kSuccess;
}

}  // namespace

// Asks the shell to log the player in with the account on record. Once the player is back from the
// game this does nothing, unless an account switch is under way. The last argument is 1 for a
// switch, whether the login state or the caller asks for it.
void VLPay::login(bool switchesAccount) {
    const bool isSwitching = loginLogic().isSwitchingAccount();
    if (!isSwitching && loginLogic().isBackFromGame()) return;
    const st_UserLoginInfo& record = loginLogic().getLoginInfo();
    callShell({kPayClass, "vlPayLogin"},
              {record.strAccName.c_str(), record.strPwd.c_str(), isSwitching || switchesAccount ? 1 : 0});
    if (isSwitching) report(KitEvent::AccountSwitchRequested);
    report(KitEvent::PlatformLoginRequested);
    report(StartStep::PlatformLoginRequested);
}

// The answer is a list divided by blanks: flag, account, password, server index. A part that is
// missing leaves the caller's variable as it was, so "1 abc" sets only the account and returns
// true. Without an answer the result is false and nothing changes.
bool VLPay::IsLogin(VLString& account, VLString& password, int& serverIndex) {
    std::istringstream answer(textFromShell({kPayClass, "vlIsLogin"}).value_or("").str());
    int isLoggedIn = 0;
    answer >> isLoggedIn;
    if (std::string word; answer >> word) account = word;
    if (std::string word; answer >> word) password = word;
    if (int number = 0; answer >> number) serverIndex = number;
    return isLoggedIn != 0;
}

// Blocks the calling thread while it waits for the login, and so has to fetch and dispatch the
// messages itself. 300 rounds of 100 ms make about 30 seconds, besides the time that the handlers
// take.
void VLPay::CheckUCLoginGame(const char* account, const char* password) {
    constexpr int kLoginType = 9;
    constexpr int kMaxRounds = 300;
    constexpr std::chrono::milliseconds kRound(100);

    uc_login_error_msg = "";
    EnterGame(account, password, kLoginType);
    loginLogic().setWaitingForPlatformLogin(true);
    VLMessageCenter* center = VLMessageCenter::getSingleton();
    for (int round = 0; round < kMaxRounds; ++round) {
        if (const auto message = center->next()) {
            center->dispatch(message);
            if (!loginLogic().grant().channelSession.isEmpty()) {
                SetAndroidTalkMsg(uc_login_error_msg.c_str());
                break;
            }
            // A message came but brought no session, so the login on record is cleared before the
            // next try.
            loginLogic().getLoginInfo().strAccName = "";
            loginLogic().getLoginInfo().strPwd = "";
            EnterGame(account, password, kLoginType);
        }
        engine::sleepFor(kRound);
    }
    loginLogic().setWaitingForPlatformLogin(false);
}

// A binding that succeeds replaces the saved login with the bound account, marks an account switch
// and goes back to the login screen. A failed one leaves all of this untouched.
void VLPay::CheckBindAccount(const char* account, const char* password) {
    if (!account || !password) return;
    const VLString accountId = getAccountID();
    if (!hasSucceeded(
            textFromShell({kPayClass, "vlCheckBindAccount"}, {account, password, accountId.c_str()})))
        return;
    loginLogic().currentOrSavedLogin();
    loginLogic().luasaveUserLoginInfo(account, password);
    endWaiting();
    loginLogic().setIsSwitchAccount(true, false);
    returnLoginScreen();
}

void VLPay::ChangePassword(const char* oldPassword, const char* newPassword) {
    constexpr int kPasswordWindow = 9501;
    st_UserLoginInfo& record = loginLogic().getLoginInfo();
    if (!hasSucceeded(textFromShell({kPayClass, "vlChangePassword"},
                                    {record.strAccName.c_str(), oldPassword, newPassword})))
        return;
    // An empty password on record stays empty; only one that is there gets replaced and saved.
    if (!record.strPwd.isEmpty()) {
        record.strPwd = newPassword;
        loginLogic().saveUserLoginInfo(record);
    }
    showMessage(languageText(kPasswordChangedKey));
    endWaiting();
    removeWindowCtrlByTag(kPasswordWindow);
}

void VLPay::QuickRegister() {
    const RegisterInfo& typed = loginLogic().getRegisterInfo();
    const auto answer =
        textFromShell({kPayClass, "vlQuickRegister"}, {typed.strAccount.c_str(), typed.strPwd.c_str()});
    if (!answer) return;
    const auto parts = answer->split("|");
    // Success is exactly two parts, such as "0|abc", where abc becomes the registered account. Any
    // other answer is shown whole.
    if (parts.size() != 2 || parts.at(0) != kSuccess) return showMessage(answer->c_str());

    m_strGWRegisterAccount = parts.at(1);
    loginLogic().currentOrSavedLogin();
    if (!typed.strAccount.isEmpty() && !typed.strPwd.isEmpty())
        loginLogic().luasaveUserLoginInfo(typed.strAccount.c_str(), typed.strPwd.c_str());
    showMessage(languageText(kAccountRegisteredKey));
    endWaiting();
    removeWindowCtrlByTag(kRegisterWindow);
    StartStatisticsRegister();
}

void VLPay::OnRequestRealName(const char* name, const char* number) {
    constexpr const char* kHandledByShell = "1";
    if (!name || !number) return;
    const auto answer = textFromShell({kPayClass, "OnRequestRealName"}, {name, number});
    // "1" has to be sorted out before hasSucceeded(), which would show it to the player as a
    // message. "0" goes on to the account server, and other answers are shown.
    if (answer && *answer != kHandledByShell && hasSucceeded(answer)) loginLogic().enterAccountServer();
}

void VLPay::vlEnterGame() {
    constexpr int kEntryKind = 5;
    const __SRV_USER_INFO__* hero = heroInfo();
    const VLString& session = loginLogic().grant().channelSession;
    if (!hero || session.isEmpty()) return;
    const VLString& identity = hasBuildTag("_TLNF") ? loginLogic().getLoginInfo().strAccName : session;
    callShell({kPayClass, "vlEnterGame", "vlEnterGame"},
              {VLString(hero->nID).c_str(), hero->strName.c_str(), VLString(hero->ucLevel).c_str(),
               identity.c_str(), hero->serverID, kEntryKind, static_cast<int>(getAccountID())});
}

void VLPay::ChatVerify(int mode, const char* text) {
    verifyMode_ = mode;
    vlLog("ChatVerify function do! strMsg %s", text ? text : "");
    if (!text) return;
    // The indicator comes first, since the verdict that closes it may arrive during the call.
    VLActivityIndicator* indicator = VLActivityIndicator::getSingleton();
    // Read before show(), so that a call that fails ends only a wait begun here, not one that was
    // already running.
    const bool wasWaiting = indicator->isRunning();
    indicator->show();
    if (!callShell({kPayClass, "vlChatVerify", "ChatVerify", " function exists! "}, {text}) && !wasWaiting)
        endWaiting();
}

// The verdict carries no mode, so it goes to whatever the latest ChatVerify() call was for. The
// wait ends with any verdict, but only 0 is passed on.
void VLPay::ChatVerifyRet(int result) {
    vlLog("ChatVerifyRet function do! %d ", result);
    endWaiting();
    if (result != 0) return;
    if (verifyMode_ == kVerifyChat) onChatTextVerified(result);
    if (verifyMode_ == kVerifyRoleName) loginLogic().onChatVerifyRet(result);
}
