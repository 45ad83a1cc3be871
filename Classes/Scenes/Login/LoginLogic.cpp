// The login's state, and what is saved of it.
#include "Scenes/Login/LoginLogic.h"

#include "Core/AppInfo.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "UI/Messages.h"
#include "VLBaseScene.h"
#include "vlengine/VLDataTransThread.h"
#include "vlengine/VLMessageCenter.h"

#include <algorithm>

using namespace VLEngine;

// Server answers arrive through these registrations, not as return values of the calls that send
// requests. A message type that is to be handled here needs its own line.
LoginLogic::LoginLogic() {
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(_MSG_FASTGAME, {this, &LoginLogic::processFastGame});
    center.registCommand(_MSG_TEST_PLAY_RES, {this, &LoginLogic::proceTestPlayReturn});
    center.registCommand(_MSG_NEW_ROLE, {this, &LoginLogic::processNewRole});
    center.registCommand(_MSG_LOGINBACK, {this, &LoginLogic::processBackInfoMsg});
    center.registCommand(_MSG_CONNECT_EX, {this, &LoginLogic::processConnectEx});
    center.registCommand(_MSG_SERVER_LIST, {this, &LoginLogic::processNewServerListMsg});
    // These messages mean nothing, but without a handler they would reach the scripts.
    center.registCommand(_MSG_ROLEINFO, {this, &LoginLogic::ignoreMessage});
    center.registCommand(_MSG_NOTIFY, {this, &LoginLogic::ignoreMessage});
}

LoginLogic::~LoginLogic() = default;

st_UserLoginInfo& LoginLogic::currentOrSavedLogin() {
    // Saved data is read while the account is empty, so an account already in memory is not
    // overwritten. Callers get a reference and can change the state through it.
    if (m_loginInfo.strAccName.isEmpty()) getUserLoginInfo(0, m_loginInfo);
    return m_loginInfo;
}

bool LoginLogic::getUserLoginInfo(int number, st_UserLoginInfo& login) const {
    const auto logins = readSavedLogins();
    if (!logins) return false;
    // With two saved logins, numbers 0 and 1 exist; number 2 yields false and a blank record with
    // kNoLine. If nothing could be read at all, the caller's record was left untouched above.
    const bool exists = number >= 0 && number < std::ssize(*logins);
    const int loginType = login.cmpType;
    login = exists ? (*logins)[static_cast<std::size_t>(number)]
                   : st_UserLoginInfo{"", "", "", st_UserLoginInfo::kNoLine};
    // The login type belongs to the caller's record, so it survives both the copy and the blank.
    login.cmpType = loginType;
    return exists;
}

void LoginLogic::luasaveUserLoginInfo(const char* account, const char* password) {
    if (!account || !password) return;
    replaceAccount(account, password);
    saveUserLoginInfo(m_loginInfo);
}

bool LoginLogic::storeAccount(const char* account, const char* password, int loginType) {
    // Null is refused, but empty strings are stored. Server name and line keep their old values.
    if (!account || !password) return false;
    m_loginInfo.strAccName = account;
    m_loginInfo.strPwd = password;
    m_loginInfo.cmpType = loginType;
    return true;
}

void LoginLogic::replaceAccount(const VLString& account, const VLString& password) {
    m_loginInfo.strAccName = account;
    m_loginInfo.strPwd = password;
    // After a lost connection, the home page would forget the new account.
    if (m_loginInfo.cmpType == st_UserLoginInfo::kLoggedOut)
        m_loginInfo.cmpType = st_UserLoginInfo::kNoLoginType;
}

// The login type is not reset here; storeAccount() or replaceAccount() sets it with the next
// account.
void LoginLogic::forgetAccount() {
    m_loginInfo.strAccName = "";
    m_loginInfo.strPwd = "";
    setIsSwitchAccount(true, false);
}

void LoginLogic::saveResterData() {
    replaceAccount(registration_.strAccount, registration_.strPwd);
}

void LoginLogic::luasaveResterData(const char* account, const char* password, const char* superPassword) {
    // One null argument leaves the earlier registration complete, so saveResterData() never sees a
    // mixture.
    if (account && password && superPassword) registration_ = {account, password, superPassword};
}

VLString LoginLogic::getServerName() {
    // The saved server is read while no name is known. If there is none, value_or() keeps the
    // present record and the result is empty, which callers test for.
    if (lastServer_.displayName.isEmpty()) lastServer_ = readLastServer().value_or(lastServer_);
    return lastServer_.displayName;
}

void LoginLogic::saveServerName(const char* name) {
    if (!name) return;
    lastServer_.displayName = name;
    saveLastServer(lastServer_);
}

// True means stop: this build needs the agreement and the stored answer is still 0. Callers return
// at once, since the waiting state has been ended and the message shown.
bool LoginLogic::isCheckAgreeTheAgreement() {
    constexpr const char* kAcceptTermsFirstKey = "stryf000119";
    constexpr const char* kAgreementBuilds[] = {"_WERMAT", "_GWWERMAT", "_KEMPU", "_9416"};
    if (std::ranges::none_of(kAgreementBuilds, hasBuildTag) || readAgreement() != 0) return false;
    endWaiting();
    showMessage(languageText(kAcceptTermsFirstKey));
    return true;
}

// Both flags are written together, so setting one with false for the other clears that other.
void LoginLogic::setIsSwitchAccount(bool account, bool server) {
    s_isSwitchAccount = account;
    s_isSwitchServer = server;
}
