#pragma once

#include "core/Store.h"

#include <map>
#include <string>

// What somebody has said to the world or to his guild.
struct ZR_ChatData {
    enum Channel : uint8_t { World = 1, Guild = 3 };

    uint8_t channel = 0;
    std::string name, text;
    int title = 0;
    uint64_t time = 0; // by the server's clock
    uint32_t roleID = 0;
    int guildJob = 0;

    bool operator==(const ZR_ChatData&) const = default;
};

// The public chat: the last lines of its two channels, and those of whom the player doesn't want to hear.
class ZR_ChatDataManager : public Store<ZR_ChatDataManager>
{
public:
    using Channel = ZR_ChatData::Channel;

    ZR_ChatDataManager();

    // The oldest first.
    const std::vector<ZR_ChatData>& lines(Channel channel) const { return m_lines.at(channel).all; }
    const std::vector<std::string>& getGagArray() const { return m_gagged; }
    bool isCheckIsInGAG(const std::string& name) const;

    std::string getTempleteByID(uint16_t id) const; // how a line looks: for fillIn()
    int secondsToTalk() const;                      // until he may speak again

    void forget(Channel channel) { m_lines[channel] = {}; } // he no longer belongs there

    void cs_talk(Channel channel, const std::string& text, std::function<void()> said = {});
    void cs_talk_recent_list(Channel channel); // unless it is known, or not for him
    void cs_get_gag_list();
    void cs_gag_one(const std::string& name);
    void cs_ungag_one(const std::string& name);

private:
    struct Lines {
        std::vector<ZR_ChatData> all;
        bool isKnown = false;
    };
    void keep(ZR_ChatData line, bool isHistory = false);

    std::map<Channel, Lines> m_lines{{Channel::World, {}}, {Channel::Guild, {}}};
    std::vector<std::string> m_gagged;
    std::map<uint16_t, std::string> m_templetes;
    uint32_t m_interval = 0, m_nextTalk = 0; // seconds between two lines of his; when he may speak again
};
