#pragma once

#include "engine/Geometry.h"

// The game as a whole: how it starts, sleeps in the background, returns and ends.
class GameApplication
{
public:
    // Opens the window, as large as it fits when the size is 0, and returns when the game has ended. False when no
    // window could be opened.
    bool run(int width, int height);

    // The intro is over: on to the login.
    static void goGame();

    void applicationDidEnterBackground();
    void applicationWillEnterForeground();

    // How many points the stage has in a window of so many pixels.
    static Size designSize(Size window);

private:
    void applicationDidFinishLaunching();

    double m_leftAt = 0;
};

// The login in place of all scenes: ZR_SceneLoginBackground.
void showLogin();

// Reminders for a player who is away: ZR_NotificationManager.
void EnterBackGroud();
void EnterFront();
