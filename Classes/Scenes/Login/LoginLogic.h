#pragma once

#include "Protocol/LoginRecords.h"
#include "Scenes/Login/SavedLogins.h"
#include "engine/Ref.h"
#include "engine/Singleton.h"

#include <string>
#include <vector>

namespace VLEngine {
class VLBaseScene;
class VLDataTransThread;
class VLNode;
class VLWindowController;
}  // namespace VLEngine

// What the player has asked for on the way in.
// tolua_begin
enum LoginOperation {
    OperationNone,
    OperationStartGame,
    OperationSwitchServer,
    OperationPlayerTryGame,
    OperationQuickRegister,
    OperationCreateRole
};
// tolua_end

struct RegisterInfo {
    VLEngine::VLString strAccount;
    VLEngine::VLString strPwd;
    VLEngine::VLString strSuperPwd;  // the confirmation
};

// What several sources tell the player.
inline constexpr const char* kConnectionLostKey = "str0185";
inline constexpr const char* kAccountRegisteredKey = "str6057";
inline constexpr const char* kPasswordChangedKey = "str6058";

// The last chat text that arrived while the shell waited for its login. The shell gets it in place of the
// player.
inline VLEngine::VLString uc_login_error_msg;

// The address that the update server has named, or else the configured one.
VLEngine::VLString getAccountServerIp();
int getAccountServerPort();

// Leads the player from the account server into the game. There is one main connection: it goes to the
// account server first, whose answer names the game server, and then there. A request whose server isn't
// connected yet waits as the pending operation.
class LoginLogic : public engine::Object, public engine::Singleton<LoginLogic> {
public:
    LoginLogic();
    ~LoginLogic() override;

    // Requests, by their LoginOperation. Only the first one connects when it has to.
    void sendMsgToAccountServer(int operation);
    void sendMsgToGameServer(int operation);

    // The account server (LoginLogic_account.cpp).
    // Logs in with the login record, or asks the shell for an account when the record isn't ready.
    void platformLoginMsg();
    // Logs in after the shell's real-name check.
    void enterAccountServer();
    // These go to whichever server is connected. Null texts send nothing.
    void sendAccountActivation(const char* account, const char* code);
    void processMACRegister(const char* account, const char* password);
    void chargePassword(const char* oldPassword, const char* newPassword);

    // The game server (LoginLogic_game.cpp).
    void sendRandName(unsigned char sex, unsigned char kind = 0);
    void sendCreatePack(const _CreateRolePackData& role);
    // Whether the game server has sent a hero or a map. The login scene runs until the map has loaded.
    static bool hasGameBegun();
    // The game scene calls this when it is entered.
    static void onLoginSuccess();

    // What the shell answers: the account that the player has chosen there, its verdict on a role's name, and
    // the check of a real name.
    void TemporarilySavedToLoginInfo(const char* account, const char* password, int cmpType);
    void onChatVerifyRet(int result) { sendCreatePack(createRole_); }
    void onRealNameResult(int result);
    // Marks an account switch and asks the shell for the account.
    void askPlatformForAccount();
    // While this is set, the chat stores its texts in uc_login_error_msg and shows none.
    bool isWaitingForPlatformLogin() const { return waitsForPlatformLogin_; }
    void setWaitingForPlatformLogin(bool waits) { waitsForPlatformLogin_ = waits; }

    // Connections (LoginLogic_connection.cpp).
    void setAccountServerConnect();
    void setToGameServerConnect(const char* host, int port);
    bool isAccountServerConnect() const;
    bool isGameServerConnect() const;
    // Takes over the connect callbacks of the main connection.
    void setNetRecall();
    // Whether the player looks at the waiting indicator for a reply that the login has asked for.
    bool isWaitingForServer() const;

    // A cross-server switch pauses the main connection and opens a second one, which takes its place when the
    // new server has confirmed.
    void createNewDataTransThreadToGameServer(const char* host, int port);
    static void replaceOtherDataThread();
    VLEngine::VLDataTransThread* getOtherDataThread() const;
    bool getConnectSever() const { return isOtherServerConnected_; }
    void setConnectSever(bool connected) { isOtherServerConnected_ = connected; }
    const std::string& getTmpSeverName() const { return otherServerName_; }
    void setTmpSeverName(const std::string& name) { otherServerName_ = name; }

    // Windows (LoginLogic_windows.cpp). They open in the parent, which is the login scene while there is one.
    void setParent(VLEngine::VLBaseScene* scene);
    // Leaves the game for a new login scene, unless there is one.
    void startLoginScene();
    // Sends the account server what was asked for between the end of a game and the login scene, which shows
    // the waiting indicator.
    void sendPostponedRequest();
    void showLoginHomeWin(bool visible = true);
    void showLoginWin();
    void showFastRegitsterWin();
    void showCreateRoleWin(const char* unused = nullptr);
    // An account has one role on a server, so there is nothing to select. Scripts still call it.
    void showSelectRoleWin() {}
    void setLoginVisible(bool visible);
    // Opens the account's web page with this number, 0 to 3.
    void showAccountManagement(int page);
    // Makes the next showLoginWin() open the role creation instead.
    void setIsMac(bool registersDevice) { registersDevice_ = registersDevice; }

    // The login record and what is saved of it.
    st_UserLoginInfo& getLoginInfo() { return m_loginInfo; }
    // Returns the login record, filled from the newest saved login when it has no account.
    st_UserLoginInfo& currentOrSavedLogin();
    // Reads a saved login, 0 for the newest. Returns false when there is none.
    bool getUserLoginInfo(int number, st_UserLoginInfo& login) const;
    void saveUserLoginInfo(const st_UserLoginInfo& login) const { saveLogin(login); }
    void luasaveUserLoginInfo(const char* account, const char* password);
    // Takes the account that the shell or the player has chosen. Returns false when a text is null.
    bool storeAccount(const char* account, const char* password, int loginType);
    // Forgets the account, so that the next login asks the shell for another.
    void forgetAccount();

    // The account server's last list of game servers.
    const __NEWSERVER_LIST_INFO__& serverList() const { return serverList_; }

    RegisterInfo& getRegisterInfo() { return registration_; }
    // Copies the registered account into the login record.
    void saveResterData();
    void luasaveResterData(const char* account, const char* password, const char* superPassword);
    _CreateRolePackData& getCreateRoleInfo() { return createRole_; }

    // The display name of the last server, which is saved together with the one-line flag.
    VLEngine::VLString getServerName();
    void saveServerName(const char* name);
    unsigned char getisOneLine() const { return lastServer_.isOneLine ? 1 : 0; }
    void setIsOneLine(bool isOneLine) { lastServer_.isOneLine = isOneLine; }

    // Returns true, and tells the player, when this build demands the user agreement and it isn't accepted.
    static bool isCheckAgreeTheAgreement();

    // The account server's last login reply; 0 and empty before it.
    const LoginGrant& grant() const { return grant_; }
    unsigned getAccountId() const { return usID; }
    unsigned getAuthorize() const { return grant_.key; }
    VLEngine::VLString getGameServeIp() const { return grant_.host; }
    int getGameServePort() const { return grant_.port; }

    // These flags last until the account server has accepted a login.
    void setIsSwitchAccount(bool account, bool server);
    bool isSwitchingAccount() const { return s_isSwitchAccount; }
    bool isSwitchingServer() const { return s_isSwitchServer; }
    bool isBackFromGame() const { return s_isBackLogin; }
    static int returnAccountStateFlag() { return 2; }

private:
    // Takes an account that was registered or changed here, and not chosen in the shell.
    void replaceAccount(const VLEngine::VLString& account, const VLEngine::VLString& password);
    void sendAccountLogin();
    void sendQueryServerList();
    void sendRegisterPack(const RegisterInfo& registration);
    void onLoginGranted(unsigned accountId);
    void processBackInfoMsg(VLEngine::VLDataTransStream& message);
    void processFastGame(VLEngine::VLDataTransStream& message);
    void processNewServerListMsg(VLEngine::VLDataTransStream& message);
    void processConnectEx(VLEngine::VLDataTransStream& message);
    void passwordErrorCallBack(VLEngine::VLNode* question);

    void enterGameServer(const VLEngine::VLString& host, int port, LoginOperation authorization);
    void sendAuthorizeMessage(unsigned accountId, unsigned key, int line);
    void requestRoleCreation();
    void processNewRole(VLEngine::VLDataTransStream& message);
    void proceTestPlayReturn();
    void ignoreMessage() {}

    void onNetConnectSuccess();
    void onNetConnectFailed(VLEngine::VLDataTransThread* connection);
    void checkOtherServerTimeout(float seconds);
    void connectOtherSeverSuccess();
    void connectOtherSeverFailed();
    void connectMain(const VLEngine::VLString& host, int port);
    void showWaiting();
    // Shows the waiting indicator, and gives the server up when it stays silent too long.
    void waitForServer();
    void stopWaitingForServer();
    void checkServerTimeout(float seconds);
    void giveUpServer();
    void leaveTownWithoutLink();
    bool isLeavingGame() const { return s_isBackLogin && !parent_; }

    void showNewServerList();
    void push(VLEngine::VLWindowController* controller);

    st_UserLoginInfo m_loginInfo;
    RegisterInfo registration_;
    LastServer lastServer_;
    __NEWSERVER_LIST_INFO__ serverList_;
    LoginGrant grant_;
    TrialGrant trial_;
    unsigned usID = 0;
    NewRoleName newRole_;
    _CreateRolePackData createRole_;

    // How long a connection has received nothing.
    struct Silence {
        float seconds = 0;
        unsigned messagesHeard = 0;
        void countOn(const VLEngine::VLDataTransThread& connection, float passed);
    };

    int pendingOperation_ = OperationNone;
    float secondsWaited_ = 0;  // since the indicator was shown
    Silence silence_;
    engine::Ref<VLEngine::VLDataTransThread> otherConnection_;
    Silence otherSilence_;
    std::string otherServerName_;
    bool isOtherServerConnected_ = false;

    engine::Weak<VLEngine::VLBaseScene> parent_;
    bool registersDevice_ = false;
    bool waitsForPlatformLogin_ = false;
    bool s_isSwitchAccount = false;
    bool s_isSwitchServer = false;
    bool s_isBackLogin = false;
};

inline LoginLogic& loginLogic() {
    return *LoginLogic::getSingleton();
}
