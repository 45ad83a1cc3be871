package com.vorlan.trqm;

import java.io.File;

/** Which build this is, and room for downloads. */
public final class vlUpdateApk {
    private vlUpdateApk() {}

    /** The login sends it as a decimal number. */
    public static String getFeoBao(int index) {
        return "1";
    }

    public static int getFeoBaoID() {
        return 1;
    }

    /** In KB. */
    public static int getAvailableSize() {
        long kilobytes = new File(Shell.writableFolder()).getUsableSpace() / 1024;
        return (int) Math.min(kilobytes, Integer.MAX_VALUE);
    }

    // A phone's installer package; a desktop has none.
    public static void delApk() {}
    public static void upDateApk() {}
}
