package com.dravolt.common;

/** The two microblogs. Nobody is logged in to them here; what is shared appears in the terminal. */
public final class WeiboManager {
    private static final WeiboManager manager = new WeiboManager();

    private WeiboManager() {}

    public static WeiboManager instance() {
        return manager;
    }

    public boolean isSinaAuthorExpired() {
        return true;
    }

    public boolean isAuthorizeExpired() {
        return true;
    }

    public void loginSina() {
        loginFail();
    }

    public void login() {
        loginFail();
    }

    public void logSinaOut() {
        onLogOutSuccess();
    }

    public void logout() {}

    public void sendSinaMessage(String text) {
        Desktop.show("Shared: " + text);
    }

    public void sendMessage(String text) {
        Desktop.show("Shared: " + text);
    }

    public void postSMS(String text) {
        Desktop.show("Text message: " + text);
    }

    private static native void loginFail();

    private static native void onLogOutSuccess();
}
