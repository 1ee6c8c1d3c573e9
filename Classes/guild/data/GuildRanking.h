#pragma once

#include "guild/data/ZR_GuildDataManager.h"

// The server's guilds by rank, and the lord's way into one of them: he looks for it, asks to join, or founds his own.
class GuildRanking : public Store<GuildRanking>
{
public:
    std::vector<ZR_GuildTemplete> GuildListArray;      // a page of them
    bool isFound = false;                              // or what a search has found
    uint32_t GuildCreateCoin = 0, GuildCreateGold = 0; // what founding one costs, in silver or in gold
    bool admits() const; // or tells him that it is too soon after his last guild

    void cs_family_get_list(uint32_t start); // ten guilds
    void cs_family_search_by_family_name(const std::string& name);
    void cs_family_request_join(uint32_t guild);
    void cs_family_cancel_join(uint32_t guild);
    void cs_family_create_consume();
    void cs_family_create(const std::string& name, bool byGold);

private:
    void protect(uint32_t until);
    void setRequested(uint32_t guild, bool isRequested);

    void sc_family_create(SerBuffer& reply);

    uint32_t m_protectedUntil = 0;
};
