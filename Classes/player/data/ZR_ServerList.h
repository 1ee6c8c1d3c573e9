#pragma once

#include "core/Singleton.h"

#include <string>
#include <vector>

// What the login service has told: on which servers the player can play. Stays while he is logged in.
class ZR_ServerList : public Singleton<ZR_ServerList>
{
public:
    struct Server {
        int id = 0;
        std::string name;
    };
    std::vector<Server> servers;
    uint16_t nowServerID = 0; // the one that he has chosen

    std::string getNowServerName() const
    {
        for (const Server& server : servers)
            if (server.id == nowServerID) return server.name;
        return " ";
    }
};
