package com.vorlan.trqm;

import java.util.Queue;
import java.util.concurrent.ConcurrentLinkedQueue;

/**
 * Starts the game library and calls it once a frame.
 *
 * <p>System properties: {@code game.library} is the library's path; {@code game.packaged}, {@code game.resources} and
 * {@code game.writable} are the folders that the library asks for; {@code game.size} is the window's size, 960x640
 * when missing; {@code game.account} is the default account. The argument {@code --seconds N} ends the game by itself.
 */
public final class Shell {
    private static final Queue<Runnable> tasks = new ConcurrentLinkedQueue<>();
    private static boolean quitAsked;

    private static native void nativeInit(int width, int height);

    /** Runs one frame; false when the game has ended. */
    private static native boolean nativeFrame();

    private static native int nativeFramesDrawn();

    /** Closes the game's connections, scripts and window. */
    private static native void nativeEnd();

    private Shell() {}

    public static void main(String[] arguments) {
        long nanoseconds = timeLimit(arguments);
        String[] size = System.getProperty("game.size", "960x640").split("x");

        loadLibrary();
        nativeInit(Integer.parseInt(size[0]), Integer.parseInt(size[1]));
        long start = System.nanoTime();
        while (nativeFrame() && !quitAsked && System.nanoTime() - start < nanoseconds) {
            runTasks();
        }
        boolean hasDrawn = nativeFramesDrawn() > 0;
        nativeEnd();
        System.exit(hasDrawn ? 0 : 1);
    }

    private static void loadLibrary() {
        System.load(System.getProperty("game.library"));
    }

    /** The account that logs in when the player has none yet. */
    static String defaultAccount() {
        return System.getProperty("game.account", "sample");
    }

    /** The resources that came with the program. */
    public static String packagedFolder() {
        return System.getProperty("game.packaged");
    }

    /** Resources fetched by updates. They go before the packaged ones. */
    public static String resourceFolder() {
        return System.getProperty("game.resources");
    }

    /** What the game itself keeps. */
    public static String writableFolder() {
        return System.getProperty("game.writable");
    }

    /**
     * Runs a task after the current frame. The library must never be called back from inside a call of its own, and
     * only on this thread.
     */
    static void later(Runnable task) {
        tasks.add(task);
    }

    static void quit() {
        quitAsked = true;
    }

    /** Runs what was queued so far; tasks that these add wait for the next frame. */
    private static void runTasks() {
        for (int left = tasks.size(); left > 0; left--) {
            tasks.remove().run();
        }
    }

    private static long timeLimit(String[] arguments) {
        if (arguments.length == 0) {
            return Long.MAX_VALUE;
        }
        try {
            if (arguments.length == 2 && arguments[0].equals("--seconds")) {
                return (long) (Double.parseDouble(arguments[1]) * 1e9);
            }
        } catch (NumberFormatException notANumber) {
            // answered like any other mistake
        }
        System.err.println("Usage: ./play [--seconds N]");
        System.exit(2);
        return 0;
    }
}
