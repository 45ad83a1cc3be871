package com.vorlan.trqm;

/** The device and its network. */
public final class vlCmwap {
    private vlCmwap() {}

    /** "null" lets the library make an id of its own and keep it. */
    public static String getOpenUDID() {
        return "null";
    }

    public static String getMac() {
        return "";
    }

    /** Distributors' builds carry a tag such as "_UBZ" in this name, which changes how the library logs in. */
    public static String getAppName() {
        return System.getProperty("game.name", "game");
    }

    public static int isEmulator() {
        return 0;
    }

    public static int checkWifi() {
        return 1;
    }
}
