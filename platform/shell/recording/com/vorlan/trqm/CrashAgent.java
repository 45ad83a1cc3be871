package com.vorlan.trqm;

public final class CrashAgent {
    private CrashAgent() {}

    public static void postException(int category, String type, String message, String traceback) {
        Recorder.text("postException", category, type, message, traceback);
    }
}
