package com.vorlan.trqm;

public final class vlWebwiew {
    private vlWebwiew() {}

    public static native void OpenUrlCall(String function, String data);

    public static void vlOpenWebwiew(String url) { Recorder.text("vlOpenWebwiew", url); }
    public static String vlGetWebData(String first, String second, String third) {
        return Recorder.text("vlGetWebData", first, second, third);
    }
}
