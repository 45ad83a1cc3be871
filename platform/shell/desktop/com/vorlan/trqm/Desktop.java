package com.vorlan.trqm;

import java.io.IOException;
import java.io.OutputStream;
import java.nio.charset.StandardCharsets;

/** The desktop's own programs that the shell uses. */
final class Desktop {
    private Desktop() {}

    /** Opens a web page in the user's browser. Addresses come from servers and scripts, so nothing else is opened. */
    static void browse(String url) {
        if (url.startsWith("http://") || url.startsWith("https://")) {
            run("", "xdg-open", url);
        } else {
            System.err.println("Not a web address: " + url);
        }
    }

    static void copyToClipboard(String text) {
        run(text, "xclip", "-selection", "clipboard");
    }

    private static void run(String input, String... command) {
        try {
            Process process = new ProcessBuilder(command)
                    .redirectOutput(ProcessBuilder.Redirect.DISCARD)
                    .redirectError(ProcessBuilder.Redirect.DISCARD)
                    .start();
            try (OutputStream stream = process.getOutputStream()) {
                stream.write(input.getBytes(StandardCharsets.UTF_8));
            }
        } catch (IOException error) {
            System.err.println(command[0] + ": " + error.getMessage());
        }
    }
}
