package com.dravolt.common;

/** What the game asks about the application and its device. */
public final class JavaToCppHelper {
    private JavaToCppHelper() {}

    public static String getVersion() {
        return Desktop.setting("GAME_VERSION", "1.0.0");
    }

    public static String getProjectID() {
        return Desktop.setting("GAME_PROJECT", "1");
    }

    public static String getProductName() {
        return Desktop.setting("GAME_PRODUCT", "com.dravolt.common");
    }

    /** Guests are known by it. */
    public static String getDevID() {
        return Desktop.setting("GAME_DEVICE", "desktop-" + System.getProperty("user.name"));
    }

    public static String getMacAddress() {
        return Desktop.setting("GAME_MAC", "");
    }

    public static boolean isconnectWIFI() {
        return true;
    }

    public static boolean isconnect3G() {
        return false;
    }

    /** In megabytes. */
    public static int getRam() {
        return (int) (Runtime.getRuntime().maxMemory() >> 20);
    }

    /** Opens the store where a newer version lies. */
    public static void update(String link) {
        Desktop.show("Update: " + link);
    }

    public static void goUpUrl(String link) {
        Desktop.show("Page: " + link);
    }
}
