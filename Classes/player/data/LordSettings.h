#pragma once

#include "core/Store.h"

// What the server keeps of his settings, and what he types there: the code of a gift, or words for the makers.
class LordSettings : public Store<LordSettings>
{
public:
    LordSettings();

    std::vector<uint8_t> rows;               // of the settings' window, as the server wants them
    bool isPushNightMute = false;            // no reminders at night
    void readPushSettings(SerBuffer& reply); // a part of all about the lord

    void cs_role_setting();
    enum PushSetting { PvpPush = 1, NightMute = 2 };
    void cs_role_push_setting(PushSetting kind, bool on);
    void cs_gift_request(const std::string& code);
    void cs_secret(const std::string& words);

private:
    void send(const Question& what, const std::string& text, Heard answered);
};
