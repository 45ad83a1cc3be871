package com.vorlan.trqm;

public final class vlUpdateApk {
    private vlUpdateApk() {}

    public static String getFeoBao(int index) { return Recorder.text("getFeoBao", index); }
    public static int getFeoBaoID() { return Recorder.number("getFeoBaoID"); }
    public static int getAvailableSize() { return Recorder.number("getAvailableSize"); }
    public static void delApk() { Recorder.text("delApk"); }
    public static void upDateApk() { Recorder.text("upDateApk"); }
}
