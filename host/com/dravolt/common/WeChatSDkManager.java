package com.dravolt.common;

/** The messenger for sharing with friends, which isn't installed here. */
public final class WeChatSDkManager {
    private static final WeChatSDkManager manager = new WeChatSDkManager();

    private WeChatSDkManager() {}

    public static WeChatSDkManager getInstance() {
        return manager;
    }

    public boolean isInstall() {
        return false;
    }

    public boolean isSuppotApi() {
        return false;
    }

    public void sendText(int scene, String text) {
        Desktop.show("Shared: " + text);
    }

    public void sendImage(int scene, String file) {
        Desktop.show("Shared: " + file);
    }
}
