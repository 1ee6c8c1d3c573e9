#pragma once

#include "core/Store.h"

#include <string>
#include <vector>

// Reminders for a player who is away: what is full, open or ready by then. They are handed to the device when the game
// goes to the background, and taken back on return.
class ZR_NotificationManager : public Store<ZR_NotificationManager>
{
public:
    // Keeps a reminder until it is due; false when there is one of that name already.
    bool setLocalTips(const std::string& text, int seconds, const std::string& name);
    void removeTipsByName(std::string_view name);

    // Hands over what is still to come, and what is known of energy, raids and gifts.
    void remindOfAll();

private:
    struct ZR_NotificationData {
        std::string message, messageName;
        long long due;
    };
    void remindOfDiscovery();
    void loadTips();
    std::vector<ZR_NotificationData> m_tips;
};
