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
#include "engine/JniUtility.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;
using engine::JniUtility;

extern "C" {

// Accounts.

JNIEXPORT void Java_com_vorlan_trqm_vlpay_EnterGame(JNIEnv* env, jclass type, jstring account,
                                                    jstring password, jint serverIndex) {
    LoginLogic::getSingleton()->TemporarilySavedToLoginInfo(
        JniUtility::toText(account).c_str(), JniUtility::toText(password).c_str(), serverIndex);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_RequestSwitchServerList(JNIEnv* env, jclass type, jstring account,
                                                                  jstring password, jint serverIndex) {
    LoginHomePage::RequestSwitchServerList(JniUtility::toText(account).c_str(),
                                           JniUtility::toText(password).c_str(), serverIndex);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_CheckUCLoginGame(JNIEnv* env, jclass type, jstring account,
                                                           jstring password) {
    VLPay::getSingleton()->CheckUCLoginGame(JniUtility::toText(account).c_str(),
                                            JniUtility::toText(password).c_str());
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_LogoutPlatform(JNIEnv* env, jclass type) {
    VLPay::getSingleton()->logout();
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_setBindInfo(JNIEnv* env, jclass type, jstring info) {
    VLPay::getSingleton()->SetBindInfo(JniUtility::toText(info).c_str());
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_onRealNameResult(JNIEnv* env, jclass type, jint result) {
    LoginLogic::getSingleton()->onRealNameResult(result);
}

// The way into the game and back.

JNIEXPORT void Java_com_vorlan_trqm_vlpay_StartGame(JNIEnv* env, jclass type) {
    UpdateProcessor::getSingleton()->startUpdate(false);
}

JNIEXPORT void Java_com_vorlan_trqm_vlpay_vlReturnMain(JNIEnv* env, jclass type) {
    returnMainMenu("");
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
