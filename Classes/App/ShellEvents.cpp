// What the Java shell tells and asks the library: vlpay.java and vlWebwiew.java declare these functions. It
// calls them between two frames.
#include "Bridge/DiagnosticLog.h"
#include "Bridge/VLPay.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Protocol/UserInfoCommands.h"
#include "Scenes/Login/LoginHomePage.h"
#include "Scenes/Login/LoginLogic.h"
#include "Update/UpdateProcessor.h"
#include "Update/UpdateScene.h"
#include "engine/Director.h"
#include "engine/JniUtility.h"
#include "vlengine/VLPath.h"

#include <functional>

using namespace VLEngine;
using engine::JniUtility;

namespace {

// Whether the update before the first login runs. It needs the connection for itself, and there is no login
// to go back to.
bool isUpdating() {
    return dynamic_cast<UpdateScene*>(engine::director()->runningScene()) != nullptr;
}

void endGame() {
    if (LoginLogic::hasGameBegun()) returnLoginScreen();
}

// Continues with an account that the shell has logged in, which ends a running game. During the update it is
// only stored, and the player finds it on the home page.
void continueWith(jstring account, jstring password, int loginType,
                  const std::function<void(const char*, const char*, int)>& next) {
    const std::string name = JniUtility::toText(account);
    const std::string secret = JniUtility::toText(password);
    if (isUpdating()) {
        loginLogic().storeAccount(name.c_str(), secret.c_str(), loginType);
        return;
    }
    endGame();
    next(name.c_str(), secret.c_str(), loginType);
}

}  // namespace

extern "C" {

// Accounts.

JNIEXPORT void Java_com_vorlan_trqm_vlpay_EnterGame(JNIEnv* env, jclass type, jstring account,
                                                    jstring password, jint serverIndex) {
    if (serverIndex == st_UserLoginInfo::kLoggedOut) return loginLogic().forgetAccount();
    continueWith(account, password, serverIndex,
                 std::bind_front(&LoginLogic::TemporarilySavedToLoginInfo, &loginLogic()));
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_RequestSwitchServerList(JNIEnv* env, jclass type, jstring account,
                                                                  jstring password, jint serverIndex) {
    continueWith(account, password, serverIndex, &LoginHomePage::RequestSwitchServerList);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_CheckUCLoginGame(JNIEnv* env, jclass type, jstring account,
                                                           jstring password) {
    if (isUpdating()) return;
    VLPay::getSingleton()->CheckUCLoginGame(JniUtility::toText(account).c_str(),
                                            JniUtility::toText(password).c_str());
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_LogoutPlatform(JNIEnv* env, jclass type) {
    if (!isUpdating()) VLPay::getSingleton()->logout();
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_setBindInfo(JNIEnv* env, jclass type, jstring info) {
    VLPay::getSingleton()->SetBindInfo(JniUtility::toText(info).c_str());
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_onRealNameResult(JNIEnv* env, jclass type, jint result) {
    LoginLogic::getSingleton()->onRealNameResult(result);
}

// The way into the game and back.

JNIEXPORT void Java_com_vorlan_trqm_vlpay_StartGame(JNIEnv* env, jclass type) {
    endGame();
    UpdateProcessor::getSingleton()->startUpdate(false);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_vlReturnMain(JNIEnv* env, jclass type) {
    if (!isUpdating()) returnMainMenu("");
}

// Tells the game server that the device goes offline. Returns 1 when the player is in the game, else 0.
JNIEXPORT jint Java_com_vorlan_trqm_vlpay_vlOfflinePrompt(JNIEnv* env, jclass type) {
    if (!isInGame()) return 0;
    send(makeMessage(USERINFO_OFFLINE));
    return 1;
}

// Answers to what the library asked.

JNIEXPORT void Java_com_vorlan_trqm_vlpay_ChatVerifyRet(JNIEnv* env, jclass type, jint result) {
    vlLog("vorlan_trqm_vlpay_ChatVerifyRet function do! ");
    VLPay::getSingleton()->ChatVerifyRet(result);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_closeIndicator(JNIEnv* env, jclass type) {
    endWaiting();
}

// The script function finds the data with VLPay's GetURLCallBackData().
JNIEXPORT void Java_com_vorlan_trqm_vlWebwiew_OpenUrlCall(JNIEnv* env, jclass type, jstring function,
                                                          jstring data) {
    VLPay::m_strUrlCallbackData = JniUtility::toText(data);
    callScript(JniUtility::toText(function).c_str());
}

// Questions.

JNIEXPORT jstring Java_com_vorlan_trqm_vlpay_vlGetResourcesPath(JNIEnv* env, jclass type) {
    return JniUtility::toJava(VLPath::getWritableDirectory());
}

JNIEXPORT jstring Java_com_vorlan_trqm_vlpay_getOpenUDID(JNIEnv* env, jclass type) {
    return JniUtility::toJava(VLPay::getSingleton()->getOpenUDID());
}

}  // extern "C"
