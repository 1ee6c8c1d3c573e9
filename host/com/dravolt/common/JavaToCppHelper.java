package com.dravolt.common;

import java.util.UUID;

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
        String user = "desktop-" + System.getProperty("user.name");
        return Desktop.setting("GAME_DEVICE", keptName(user, "desktop-" + UUID.randomUUID()));
    }

    /**
     * What the player's folder calls this machine: the new name from his first start on. Who has had an account before
     * there were such names keeps the old one.
     */
    private static native String keptName(String old, String fresh);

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
