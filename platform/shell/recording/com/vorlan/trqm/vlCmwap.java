package com.vorlan.trqm;

public final class vlCmwap {
    private vlCmwap() {}

    public static String getOpenUDID() { return Recorder.text("getOpenUDID"); }
    public static String getMac() { return Recorder.text("getMac"); }
    public static String getAppName() { return Recorder.text("getAppName"); }
    public static int isEmulator() { return Recorder.number("isEmulator"); }
    public static int checkWifi() { return Recorder.number("checkWifi"); }
}
