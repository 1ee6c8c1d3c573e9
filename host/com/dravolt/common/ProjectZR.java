package com.dravolt.common;

/** The application around the game: starts it, and sees to it that nothing is lost when it ends. */
public final class ProjectZR {
    private static final ProjectZR application = new ProjectZR();

    static {
        System.loadLibrary("game");
    }

    private ProjectZR() {}

    public static ProjectZR getInstance() {
        return application;
    }

    public static void main(String[] arguments) {
        Thread game = Thread.currentThread();
        Runtime.getRuntime().addShutdownHook(new Thread(() -> endGame(game)));

        playVideo("video/startvideo.mp4");
        boolean opened = rendererNativeInit(Desktop.number("GAME_WIDTH"), Desktop.number("GAME_HEIGHT"));
        if (!opened) {
            Runtime.getRuntime().halt(1);
        }
    }

    /** Java ends on a signal without a word to the game's window, which still has to save. */
    private static void endGame(Thread game) {
        quit();
        try {
            game.join(5000);
        } catch (InterruptedException e) {
            Desktop.show("The game was ended before it had saved.");
        }
    }

    /** There is no intro video on a desktop, so it has always just ended. */
    public static void playVideo(String file) {
        playover();
    }

    /** A desktop looks after its screen itself. */
    public void lockSceen(int keepOn) {}

    /**
     * Opens the game's window, as large as it fits when the size is 0, and returns when the game ends; false when there
     * can't be one.
     */
    private static native boolean rendererNativeInit(int width, int height);

    private static native void quit();

    private static native void playover();
}
