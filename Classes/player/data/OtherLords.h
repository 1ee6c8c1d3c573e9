#pragma once

#include "core/Store.h"
#include "player/data/Lord.h"

#include <map>

// What everybody may know of another lord.
struct p_role_public : Lord {
    uint64_t standing = 0;    // by which lists of lords are ordered
    uint32_t lastOffline = 0; // server time
    bool online = false;

    static p_role_public read(SerBuffer& reply);
};

// The lords whom this one has met, as friends, guests or names in a letter: known once asked for.
class OtherLords : public Store<OtherLords>
{
public:
    OtherLords();

    void cs_role_public(uint32_t roleId, bool force = false);
    const p_role_public* get_other_public_info(uint32_t roleId) const;
    void update_other_info(const p_role_public& other);     // what is known already stays
    void update_other_online(uint32_t roleId, bool online); // who isn't known stays so

private:
    std::map<uint32_t, p_role_public> m_others;
};
