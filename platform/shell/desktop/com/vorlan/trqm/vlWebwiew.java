package com.vorlan.trqm;

/** Web pages. */
public final class vlWebwiew {
    private vlWebwiew() {}

    /** Hands data of a page to the script function of that name. On the engine's thread only. */
    public static native void OpenUrlCall(String function, String data);

    public static void vlOpenWebwiew(String url) {
        Desktop.browse(url);
    }

    public static String vlGetWebData(String first, String second, String third) {
        return "";
    }
}
