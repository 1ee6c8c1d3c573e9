package com.dravolt.common;

/** Reminders that a phone shows while the game sleeps. */
public final class PushMessageManager {
    private static final PushMessageManager manager = new PushMessageManager();

    private PushMessageManager() {}

    public static PushMessageManager instance() {
        return manager;
    }

    public void pushMessage(String text, int seconds, String name) {
        Desktop.show("Reminder " + name + " in " + seconds + " s: " + text);
    }

    public void cancelMessage(String name) {
        Desktop.show("No reminder " + name);
    }

    public void removeAllMessage() {
        Desktop.show("No reminders");
    }
}
