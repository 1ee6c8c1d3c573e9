#pragma once

#include "core/Store.h"

#include <map>
#include <string>

// The lord's guild, and what waits for him there.
class ZR_GuildDataManager : public Store<ZR_GuildDataManager>
{
public:
    ZR_GuildDataManager();

    int GuildOfficalPosition = 0;              // his office: 0 none, 2 deputy, 3 leader
    bool GuildCanContribution = false;         // he hasn't given anything today
    std::vector<uint32_t> GuildRequestArray;   // lords who ask to join
    std::vector<std::string> GetActivityArray; // members who have sent him energy

    const std::string* getOfficalPositionNameByID(int office) const; // null for a plain member

private:
    void readGuild(SerBuffer& reply);
    void sc_family_get_contribute_info(SerBuffer& reply);
    void sc_family_request_list(SerBuffer& reply);
    void sc_family_get_send_role_energy_list(SerBuffer& reply);

    std::map<int, std::string> m_offices;
};
