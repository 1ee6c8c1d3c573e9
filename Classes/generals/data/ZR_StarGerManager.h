#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>
#include <map>
#include <vector>

// One of a general's stars of fate, and all that they give him together.
struct ZR_GerStarDel {
    uint32_t openID = 0;
    RewardTempleteValue openNeedItem, openCostRepu; // what a roll takes: star souls and reputation
    std::array<uint16_t, 14> values{};              // in the server's order
    uint32_t addAttack = 0, addHp = 0;

    static ZR_GerStarDel read(SerBuffer& reply);
};

// What a star gives: 1 attack, 2 HP, and what else the texts from 50000063 on name.
struct ZR_GerstarAttri {
    int type = 0, value = 0;
};

struct StarRolled {
    uint64_t uid; // whose
};

// Stars of fate: each adds to a general's attributes, and can be rolled anew. The server tells those of one general at
// a time.
class ZR_StarGerManager : public Store<ZR_StarGerManager>
{
public:
    ZR_StarGerManager();

    uint64_t owner = 0; // of the stars: the general who was asked for last
    std::vector<ZR_GerStarDel> stars;
    int openNum = 0; // how many of his are open
    int gerRank = 0; // the rank from which generals have them

    // By the table that a kind of general names; null when it says nothing.
    const ZR_GerstarAttri* getAttriByPos(const std::array<uint16_t, 2>& tables, uint32_t star) const;

    void cs_gerstar_info(uint64_t uid);
    void cs_gerstar_openone(int star, uint64_t uid);
    void cs_gerstar_refresh_once(uint64_t uid, uint32_t openID);
    void cs_gerstar_active(int star, uint64_t uid);

private:
    void readStars(uint64_t uid, SerBuffer& reply);

    std::map<uint16_t, std::map<uint32_t, ZR_GerstarAttri>> m_tables;
};
