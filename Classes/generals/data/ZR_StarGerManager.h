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

// Stars of fate: each adds to a general's attributes, and can be rolled anew. The server tells those of one general at
// a time.
class ZR_StarGerManager : public Store<ZR_StarGerManager>
{
public:
    ZR_StarGerManager();

    std::vector<ZR_GerStarDel> stars; // of the general who was asked for last
    int openNum = 0;                  // how many of his are open
    int gerRank = 0;                  // the rank from which generals have them

    // By the table that a kind of general names; null when it says nothing.
    const ZR_GerstarAttri* getAttriByPos(const std::array<uint16_t, 2>& tables, uint32_t star) const;

    // Asks for a general's stars; the first one opens by itself when he has none yet. `known` comes when they are there,
    // but not too late.
    void ask(uint64_t uid, std::function<void()> known);
    void cs_gerstar_info(uint64_t uid);
    void cs_gerstar_openone(int star, uint64_t uid);
    void cs_gerstar_refresh_once(uint64_t uid, uint32_t openID);
    void cs_gerstar_active(int star, uint64_t uid);

private:
    void awaitStars();
    void readStars(SerBuffer& reply);
    void sc_gerstar_info(SerBuffer& reply);
    void sc_gerstar_openone(SerBuffer& reply);
    void sc_gerstar_refresh_once(SerBuffer& reply);
    void sc_gerstar_active(SerBuffer& reply);

    std::map<uint16_t, std::map<uint32_t, ZR_GerstarAttri>> m_tables;
    uint64_t m_asked = 0;  // whose stars somebody waits for
    uint64_t m_rolled = 0; // and whose star was rolled last
    std::function<void()> m_known;
};
