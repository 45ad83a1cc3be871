#pragma once

#include "engine/Geometry.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

#include <map>
#include <string>

// The road to the Java shell: the distributor's kit, the web view, the phone's own services, and the reports
// to two statistics services. A shell that lacks a method costs nothing but its effect.
class VLPay : public engine::Object, public engine::Singleton<VLPay> {
public:
    using Values = std::map<std::string, VLEngine::VLString>;

    // What the shell has handed in, or answered.
    static inline VLEngine::VLString m_strBind;
    static inline VLEngine::VLString m_strGWRegisterAccount;
    static inline VLEngine::VLString m_strUrlCallbackData;

    // The distributor's kit.
    void initSDK();
    void initSDKNew();
    // -1 for a setting that the shell doesn't know.
    int getSDKConfig(int key);
    void SetUCsid(const char* session);
    void SetSDKID(const char* id);
    void setUserLevel(int level);
    // The entries of its menu; an empty text for none.
    VLEngine::VLString getUserCenterMenuMSG(int index);
    void vlClickUserCenter(int index);
    void adExitGame();

    // The program.
    bool IsNeedUpdateVersion();
    void VlAppVersionUpdate();
    void playVideo();
    void reportException(int category, const char* type, const char* message, const char* traceback);

    // The device.
    int isMobile();
    VLEngine::VLString getDeviceModel();
    // May be "null".
    const VLEngine::VLString& getOpenUDID();
    void setScreenUnlock(bool on);
    void setOfflinePromptMSG(const char* text);
    void setStringToClipboard(const char* text);
    void sendPhoneMessage(const char* number, const char* text);
    engine::Color getLogBackColor();

    // The web view: opens a page, or gives data of one.
    void OpenUrl(const char* url);
    VLEngine::VLString OpenUrl(const char* first, const char* second, const char* third);
    const char* GetURLCallBackData() const { return m_strUrlCallbackData.c_str(); }

    // Methods that scripts know and this program need not.
    VLEngine::VLString callPlatformMethod(const char* name, const char* argument);
    void callPlatformMethodToLua(const char* method, const char* first, const char* second);

    // Accounts.
    void logout();
    void EnterGame(const char* account, const char* password, int serverIndex);
    void RequestSwitchServerList(const char* account, const char* password, int serverIndex);
    void SetBindInfo(const char* info) { m_strBind = info; }

    // Accounts that the shell manages. These work on the login's state, so they are defined in Scenes/Login.
    // The shell answers with EnterGame, in a later frame.
    void login(bool switchesAccount);
    // Returns whether the shell has a player logged in. What it doesn't tell stays as it was.
    bool IsLogin(VLEngine::VLString& account, VLEngine::VLString& password, int& serverIndex);
    // Logs in and holds up the frames until the account server has answered, for 30 s at most.
    void CheckUCLoginGame(const char* account, const char* password);
    void CheckBindAccount(const char* account, const char* password);
    void ChangePassword(const char* oldPassword, const char* newPassword);
    void QuickRegister();
    void OnRequestRealName(const char* name, const char* number);
    // Tells the distributor's kit which hero has entered the game.
    void vlEnterGame();

    // Lets the shell check a text before it is sent. The mode says who waits for the verdict.
    enum VerifyMode { kVerifyNothing, kVerifyChat, kVerifyRoleName };
    void ChatVerify(int mode, const char* text);
    // Takes the shell's verdict; 0 accepts the text.
    void ChatVerifyRet(int result);

    // Moments of which no distributor wants to hear.
    void onMaoPaoLogin(int result) {}
    void VlAppUserScoreOnLaunchApp(bool launched) {}
    void vlLoginSuccess() {}

    // Statistics. Start it first: that makes the key by which the service joins the steps of one start.
    void vlInitStatistics();
    void statisticalInterface(int code, const char* text);
    void vlStatistics(const char* event, const char* json);
    void vlStatistics(const char* event, const Values& values, bool flag = false);
    void vlSDKStatistics(const char* event, const char* json);
    void vlSDKStatistics(const char* event, const Values& values, bool flag = false);
    void vlWebMsgStatistics(const char* text);

    void StartStatisticsDeviceActive();
    void StartStatisticsRegister();
    // A step of the way from the start into the game, 1 to 45.
    void StartStatisticsStartProcess(int step, const char* reason);
    // These tell about the hero, and say nothing before there is one.
    void StartStatisticsLogin();
    void StartStatisticsCreateRole();
    void SDKStatisticsCreateRole() { reportHeroToSdk("CreateRole"); }
    void SDKStatisticsLevUp() { reportHeroToSdk("LevUp"); }
    void SDKStatisticsLogin() { reportHeroToSdk("Login"); }

private:
    void reportHeroToSdk(const char* event);

    VLEngine::VLString deviceKey_;
    int verifyMode_ = kVerifyNothing;
};
