package com.vorlan.trqm;

public final class vlpay {
    private vlpay() {}

    public static native void EnterGame(String account, String password, int serverIndex);
    public static native void RequestSwitchServerList(String account, String password, int serverIndex);
    public static native void CheckUCLoginGame(String account, String password);
    public static native void setBindInfo(String info);
    public static native void onRealNameResult(int result);
    public static native void ChatVerifyRet(int result);
    public static native void vlReturnMain();
    public static native void StartGame();
    public static native void closeIndicator();
    public static native void LogoutPlatform();
    public static native String vlGetResourcesPath();
    public static native String getOpenUDID();
    public static native int vlOfflinePrompt();

    public static void vlPayLogin(String account, String password, int flag) {
        Recorder.text("vlPayLogin", account, password, flag);
    }
    public static void vlEnterGame(String id, String name, String level, String session, int server, int kind, int account) {
        Recorder.text("vlEnterGame", id, name, level, session, server, kind, account);
    }
    public static String vlIsLogin() { return Recorder.text("vlIsLogin"); }
    public static String vlCheckBindAccount(String account, String password, String accountId) {
        return Recorder.text("vlCheckBindAccount", account, password, accountId);
    }
    public static String vlChangePassword(String account, String oldPassword, String newPassword) {
        return Recorder.text("vlChangePassword", account, oldPassword, newPassword);
    }
    public static String vlQuickRegister(String account, String password) {
        return Recorder.text("vlQuickRegister", account, password);
    }
    public static String OnRequestRealName(String name, String number) {
        return Recorder.text("OnRequestRealName", name, number);
    }
    public static void forgotpassword(String first, String second) { Recorder.text("forgotpassword", first, second); }
    public static void vlChatVerify(String text) { Recorder.text("vlChatVerify", text); }
    public static void adExitGame() { Recorder.text("adExitGame"); }
    public static void setStringToClipboard(String text) { Recorder.text("setStringToClipboard", text); }
    public static String getDeviceModel() { return Recorder.text("getDeviceModel"); }
    public static int isMobile() { return Recorder.number("isMobile"); }
    public static int IsNeedUpdateVersion() { return Recorder.number("IsNeedUpdateVersion"); }
    public static String vlLogBackColor() { return Recorder.text("vlLogBackColor"); }
    public static int getSDKConfig(int key) { return Recorder.number("getSDKConfig", key); }
    public static String getUserCenterMenuMSG(int index) { return Recorder.text("getUserCenterMenuMSG", index); }
    public static String callPlatformMethod(String name, String argument) {
        return Recorder.text("callPlatformMethod", name, argument);
    }
    public static void vlPayInit() { Recorder.text("vlPayInit"); }
    public static void vlInitSDKNew() { Recorder.text("vlInitSDKNew"); }
    public static void VlPlayVideo() { Recorder.text("VlPlayVideo"); }
    public static void VlAppVersionUpdate() { Recorder.text("VlAppVersionUpdate"); }
    public static void vlClickUserCenter(int index) { Recorder.text("vlClickUserCenter", index); }
    public static void setUserLevel(int level) { Recorder.text("setUserLevel", level); }
    public static void setScreenUnlock(int on) { Recorder.text("setScreenUnlock", on); }
    public static void setOfflinePromptMSG(String text) { Recorder.text("setOfflinePromptMSG", text); }
    public static void sendPhoneMessage(String number, String text) {
        Recorder.text("sendPhoneMessage", number, text);
    }
    public static void vlSetExpandData(String session) { Recorder.text("vlSetExpandData", session); }
    public static void vlSetSDKID(String id) { Recorder.text("vlSetSDKID", id); }
    public static void vlSetTalkMsg(String text) { Recorder.text("vlSetTalkMsg", text); }
    public static void initStatistics(String id, String key, String url, String sameUrl, String events) {
        Recorder.text("initStatistics", id, key, url, sameUrl, events);
    }
    public static void statisticalInterface(String text, int code) {
        Recorder.text("statisticalInterface", text, code);
    }
    public static void vlStatistics(String event, String json, int flag) {
        Recorder.text("vlStatistics", event, json, flag);
    }
    public static void vlSDKStatistics(String event, String json, int flag) {
        Recorder.text("vlSDKStatistics", event, json, flag);
    }
}
