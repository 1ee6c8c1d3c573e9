package com.dravolt.common;

import java.io.IOException;
import java.net.HttpURLConnection;
import java.net.URI;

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
        Thread payment = new Thread(() -> settle(price, server, player), "payment");
        payment.setDaemon(true);
        payment.start();
    }

    /** Nobody takes money here: the login service hears at once that it was paid, and the game server hands out the gold. */
    private static void settle(int price, int server, String player) {
        String service = Desktop.setting("GAME_LOGIN_SERVICE", "127.0.0.1:12380");
        String address = service.startsWith("https://") ? service : "http://" + service;
        URI uri = URI.create(address + "/pay?price=" + price + "&server=" + server + "&player=" + player);
        try {
            HttpURLConnection connection = (HttpURLConnection) uri.toURL().openConnection();
            connection.setConnectTimeout(5000);
            connection.setReadTimeout(5000);
            if (connection.getResponseCode() != HttpURLConnection.HTTP_OK) {
                payFail();
            }
        } catch (IOException e) {
            payFail();
        }
    }

    public void createRole(String player, String name, int level, int server, String serverName) {
        Desktop.show("Player " + player + " is " + name + ", level " + level + ", on " + serverName);
    }

    private static native void login(String session);

    private static native void payFail();
}
