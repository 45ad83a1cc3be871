package com.vorlan.trqm;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardOpenOption;
import java.util.LinkedHashMap;
import java.util.Map;

/**
 * Accounts, statistics and the device's services. On a phone, each distributor's kit stands behind these methods; the
 * desktop has none, so it asks the player for an account and answers the rest plainly.
 */
public final class vlpay {
    private static final String SUCCESS = "0";
    private static final String NOT_AVAILABLE = "桌面版暂不支持此功能";
    private static final int NEEDS_ACCOUNT = 1;
    private static final int HOME_PAGE_SHOWN = 32;
    private static final String ACCOUNT_REQUEST_BEGINS = "\"type_id\":\"30\"";

    private static Runnable queuedLogin;
    private static boolean isRequesting;
    // The library forgets its account when a connection breaks; a distributor's kit would not.
    private static String lastAccount = "";
    private static String lastPassword = "";

    private vlpay() {}

    // Calls into the library, on the engine's thread only.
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

    // Accounts.
    public static void vlPayLogin(String account, String password, int flag) {
        if (!account.isEmpty()) {
            lastAccount = account;
            lastPassword = password;
        }
        if (flag != NEEDS_ACCOUNT || queuedLogin != null) {
            return;
        }
        // The start button sends no account, or is on its way to the account server. Everything else asks for another
        // account: the button for that, and the login window after a refusal.
        queuedLogin = account.isEmpty() || isRequesting ? vlpay::logInAgain : vlpay::askForAccount;
        Shell.later(vlpay::answerLogin);
    }

    private static void answerLogin() {
        Runnable login = queuedLogin;
        queuedLogin = null;
        if (login != null) {
            login.run();
        }
    }

    private static void logInAgain() {
        if (lastAccount.isEmpty()) {
            EnterGame(Shell.defaultAccount(), Shell.defaultAccount(), 1);
        } else {
            EnterGame(lastAccount, lastPassword, 1);
        }
    }

    private static void askForAccount() {
        // Otherwise the game would take no touch for some seconds after the player has cancelled.
        closeIndicator();
        Map<String, String> passwords = new LinkedHashMap<>();
        passwords.put(lastAccount, lastPassword);
        passwords.putIfAbsent(Shell.defaultAccount(), Shell.defaultAccount());
        AccountDialog.open(passwords, (account, password) -> Shell.later(() -> EnterGame(account, password, 1)));
    }

    public static void vlEnterGame(String id, String name, String level, String session, int server, int kind,
            int account) {}

    public static String vlIsLogin() {
        return "0";
    }

    public static String vlCheckBindAccount(String account, String password, String accountId) {
        return NOT_AVAILABLE;
    }

    public static String vlChangePassword(String account, String oldPassword, String newPassword) {
        return NOT_AVAILABLE;
    }

    public static String vlQuickRegister(String account, String password) {
        return NOT_AVAILABLE;
    }

    public static String OnRequestRealName(String name, String number) {
        return SUCCESS;
    }

    public static void forgotpassword(String first, String second) {
        System.err.println(NOT_AVAILABLE);
    }

    public static void vlChatVerify(String text) {
        Shell.later(() -> ChatVerifyRet(0));
    }

    // The program and its window.
    public static void adExitGame() {
        Shell.quit();
    }

    public static void setStringToClipboard(String text) {
        Desktop.copyToClipboard(text);
    }

    public static String getDeviceModel() {
        return "desktop";
    }

    public static int isMobile() {
        return 0;
    }

    /** Not 0 sends the player to a newer program before any login. */
    public static int IsNeedUpdateVersion() {
        return 0;
    }

    public static String vlLogBackColor() {
        return "0 0 0 255";
    }

    /** -1 stands for a setting that the shell doesn't know. */
    public static int getSDKConfig(int key) {
        return -1;
    }

    /** One blank stands for no entry. */
    public static String getUserCenterMenuMSG(int index) {
        return " ";
    }

    public static String callPlatformMethod(String name, String argument) {
        return "";
    }

    // What only a phone or a distributor's kit has a use for.
    public static void vlPayInit() {}
    public static void vlInitSDKNew() {}
    public static void VlPlayVideo() {}
    public static void VlAppVersionUpdate() {}
    public static void vlClickUserCenter(int index) {}
    public static void setUserLevel(int level) {}
    public static void setScreenUnlock(int on) {}
    public static void setOfflinePromptMSG(String text) {}
    public static void sendPhoneMessage(String number, String text) {}
    public static void vlSetExpandData(String session) {}
    public static void vlSetSDKID(String id) {}
    public static void vlSetTalkMsg(String text) {}
    public static void initStatistics(String id, String key, String url, String sameUrl, String events) {}

    /**
     * After a lost connection the home page asks for an account by itself. That request is dropped: the player first
     * reads what happened, and then presses the start button or the one for another account.
     */
    public static void statisticalInterface(String text, int code) {
        if (code == HOME_PAGE_SHOWN) {
            queuedLogin = null;
        }
    }

    public static void vlStatistics(String event, String json, int flag) {
        if (event.equals("StartProcess")) {
            isRequesting = json.contains(ACCOUNT_REQUEST_BEGINS);
            if (isRequesting) {
                AccountDialog.close();
            }
        }
        record("game " + event + " " + json);
    }

    public static void vlSDKStatistics(String event, String json, int flag) {
        record("channel " + event + " " + json);
    }

    /** There is no statistics service here. Events go to the file that the property game.statistics names, if any. */
    private static void record(String event) {
        String file = System.getProperty("game.statistics");
        if (file == null) {
            return;
        }
        try {
            Files.writeString(Path.of(file), event + "\n", StandardOpenOption.CREATE, StandardOpenOption.APPEND);
        } catch (IOException error) {
            System.err.println(error);
        }
    }
}
