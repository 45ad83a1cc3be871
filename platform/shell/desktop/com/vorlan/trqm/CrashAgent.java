package com.vorlan.trqm;

/** Reports of script errors. */
public final class CrashAgent {
    private CrashAgent() {}

    public static void postException(int category, String type, String message, String traceback) {
        System.err.println(type + " (" + category + "): " + message + "\n" + traceback);
    }
}
