package com.dravolt.common;

/** The platform where players have their accounts and pay. */
public final class UCSDKManager {
    private static final UCSDKManager manager = new UCSDKManager();

    private UCSDKManager() {}

    public static UCSDKManager instance() {
        return manager;
    }

    public void gologin() {
        login(Desktop.setting("GAME_SESSION", "developer"));
    }

    public void logout() {}

    public void pay(int price, int server, String player, String extra) {
        Desktop.show("Payment of " + price + " by player " + player + " on server " + server);
    }

    public void createRole(String player, String name, int level, int server, String serverName) {
        Desktop.show("Player " + player + " is " + name + ", level " + level + ", on " + serverName);
    }

    private static native void login(String session);
}
