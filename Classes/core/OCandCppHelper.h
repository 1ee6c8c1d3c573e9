#pragma once

#include <string>
#include <string_view>

// What the game asks of the device, and of the application around it.
class OCandCppHelper
{
public:
    static std::string getVervion();
    static std::string getProjectID();
    static std::string getProjectName();
    static std::string getUniString(); // the device
    static std::string getMacAddress();
    static bool isconnectWIFI(); // else a download may cost the player something
    static bool isconnect3G();
    static int getMem(); // megabytes

    // Opens the store where a newer version lies.
    static void goUpdate(const std::string& link);
    static void goUpUrl(const std::string& link); // any other page
    static void setLockSceen(bool keepOn);
    static void playVideo();

    // Reminders of the device, by name. ZR_NotificationManager knows when there is something to say.
    static void setLocalTips(const std::string& text, int seconds, const std::string& name);
    static void cancelLocalTips(const std::string& name);
    static void removeAllMessage();

    // Whether the game can show all characters that a player has typed into a chat.
    static bool safeContentChect(const std::string& text);

    // Leaves a battle or a replay.
    static void wnb_popscene();
};
