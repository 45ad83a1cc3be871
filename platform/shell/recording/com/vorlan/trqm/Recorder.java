package com.vorlan.trqm;

import java.util.Arrays;
import java.util.HashMap;
import java.util.Map;
import java.util.stream.Collectors;

/** For tests: the other classes of this folder write down each call here and give the answers set before. */
public final class Recorder {
    private static final Map<String, String> answers = new HashMap<>();
    private static final StringBuilder calls = new StringBuilder();
    private static String failing = "";

    private Recorder() {}

    /** Gives the natives of these classes their library, as the shell does. */
    public static void load(String library) {
        System.load(library);
    }

    // The next three have one signature, which spares the caller in C++ some code.

    /** Without an answer set, a method gives "" or 0. */
    public static String answer(String method, String value) {
        answers.put(method, value);
        return "";
    }

    /** Lets one method throw. */
    public static String fail(String method, String unused) {
        failing = method;
        return "";
    }

    /** The calls since the last time, a line each: {@code setUserLevel(12)}. */
    public static String takeCalls(String unused, String unusedToo) {
        String taken = calls.toString();
        calls.setLength(0);
        return taken;
    }

    static String text(String method, Object... arguments) {
        calls.append(method)
                .append(Arrays.stream(arguments).map(String::valueOf).collect(Collectors.joining(", ", "(", ")\n")));
        if (method.equals(failing)) {
            throw new IllegalStateException(method + " fails on purpose");
        }
        return answers.getOrDefault(method, "");
    }

    static int number(String method, Object... arguments) {
        String answer = text(method, arguments);
        return answer.isEmpty() ? 0 : Integer.parseInt(answer);
    }
}
