#pragma once

#include "core/text/Tables.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// One attribute and how much of it: a talent, what a destiny grants, a line of a general's attributes.
struct ZR_DestinyAttribute {
    int type = 0;
    float value = 0;
    std::string name;

    std::string amount() const { return amountOf(type, value); }
    static std::string amountOf(int type, float value); // "120", or "12%" where it is a share
};
// From a row with `Type` and `Value`, which keeps its fraction.
ZR_DestinyAttribute readAttribute(Row row);

// A kind of general, as the table of generals tells it: the same for all who own one.
struct GerTemplete {
    uint16_t gerTypeID = 0;
    std::string gerName;
    std::string brushName; // the same, in the characters that the brush knows
    std::string gerDescription;
    std::string gerFace, gerCard; // pictures: the small head, the large card
    uint8_t gerStar = 0;
    uint8_t gerKingdom = 0; // 1 Wei, 2 Shu, 3 Wu, 4 the free lords
    bool isMan = true;
    bool strikesArmy = false;             // his own skill comes over all of them as one
    uint32_t gerAttack = 0, gerHpMax = 0; // of a fresh card
    std::array<int, 7> skillIDs{};        // plain and special attack, then what his rank awakens; 0 = none
    std::array<int, 5> destinyIDs{};      // 0 = none
    std::array<uint16_t, 5> rankCosts{};  // the row of materials for the step into each named tier
    // What the stars of fate give him, and what where the first says nothing.
    std::array<uint16_t, 2> superGer{};
    std::vector<ZR_DestinyAttribute> talentList;

    explicit GerTemplete(Row row);
};

// Frames for one grade of colour.
struct ZR_GerChangeTempleteValue {
    std::string cardFrame, cardFrame1;     // of an icon, and its other form
    std::string starFrame;                 // of a card
    std::array<std::string, 5> rankFrames; // by named tier
};

// A named tier of ranks: 精英, 觉醒 and so on, from a quality on.
struct ZR_GerLvNameValue {
    int lv = 0;
    std::string name;
};
