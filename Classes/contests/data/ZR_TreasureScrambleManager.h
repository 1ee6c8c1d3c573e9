#pragma once

#include "core/Store.h"
#include "player/data/Lord.h"

#include <map>

// A treasure that is made from pieces of one kind.
struct sComposeInformation {
    uint8_t id = 0;
    uint16_t material = 0; // the piece, an item
    int needs = 0, owns = 0;
    uint16_t treasure = 0; // the item that it becomes
    int star = 0;          // 2 to 5

    bool isReady() const { return owns >= needs; }
    bool canBeRobbed() const { return star <= 3; } // the rarest ones can't
};

// A lord who may be robbed, and of what.
struct sRoleInformation121 {
    Lord lord;
    uint8_t composeID = 0; // of the treasure
    uint16_t piece = 0;    // the item
};

// The treasures that lords rob each other of, piece by piece, and make when they have all.
class ZR_TreasureScrambleManager : public Store<ZR_TreasureScrambleManager>
{
public:
    ZR_TreasureScrambleManager();

    // In the table's order, the lower stars first.
    const std::vector<sComposeInformation>& treasures() const { return m_treasures; }
    const sComposeInformation* queryComposeInformationbyId(uint8_t id) const; // null when there is none

    // Whom he may rob, as he asked last.
    std::vector<sRoleInformation121> fightRoleList121;
    uint8_t currentRobMaterial = 0; // the treasure that he asked for

    void cs_plunder_info();
    void cs_plunder_tarlist(uint8_t id);
    void cs_plunder_fight(const sRoleInformation121& target);
    // Makes a treasure, which is shown. The bag hears of it, and of the pieces that have gone.
    void cs_plunder_collect(uint8_t id);

private:
    sComposeInformation* find(uint8_t id);
    void countPieces();

    std::vector<sComposeInformation> m_treasures;
    std::map<uint16_t, int> m_inBag; // pieces, as they were counted last
};
