#pragma once

#include "core/Store.h"

#include <optional>
#include <set>
#include <string>

// One of the ways to build up the guild: what it costs, and what it brings the giver and the guild.
struct ZR_GuildContributionTemplete {
    int TypeID = 0;
    bool needsSilver = true; // otherwise gold
    uint32_t NeedValue = 0, ReputationGet = 0, ContributionGet = 0;
};
struct ZR_GuildContributionLogTemplete {
    std::string ContributionRoleName;
    int TypeID = 0; // 0: the guild has risen, and the name is its new level
};

// What members of a guild give once a day: silver or gold that builds it up, and energy to each other.
class GuildGifts : public Store<GuildGifts>
{
public:
    GuildGifts();

    std::vector<ZR_GuildContributionTemplete> ContributionArray;
    std::vector<ZR_GuildContributionLogTemplete> ContributionLogArray;
    const ZR_GuildContributionTemplete* getContribution(int type) const;
    bool getGuildCanContribution() const; // he hasn't built anything today

    std::vector<std::string> GetActivityArray() const; // members whose energy waits for the lord
    bool isMemberSendedEnergy(uint32_t lord) const { return m_fed.contains(lord); }

    void cs_family_do_contribute(int type);
    void cs_family_send_role_energy(uint32_t lord);
    void cs_family_get_role_energy(std::vector<std::string> givers); // one after the other

private:
    void sc_family_get_contribute_info(SerBuffer& reply);

    std::optional<uint32_t> m_lastContribution; // the moment, or one of the same day
    uint32_t m_guild = 0;                       // that he has built up then
    std::vector<std::string> m_givers;
    std::set<uint32_t> m_fed; // members to whom he has given energy today
};
