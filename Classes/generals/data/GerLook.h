#pragma once

#include "generals/data/ZR_GerManager.h"

#include "engine/Geometry.h"

// How a general looks, wherever he is shown: one of the player's own, or any of a kind. Every ten ranks raise the
// colour of his name and his frames by one grade.
class GerLook
{
public:
    GerLook(const GerData& general);
    GerLook(uint16_t typeID, int quality = 0, int level = 0);

    const GerTemplete* kind; // null when the table lacks it: then there is nothing to show
    int quality;
    int level; // 0 = not shown
    bool isOwned = false;

    explicit operator bool() const { return kind; }
    int grade() const { return kind ? kind->gerStar + quality / 10 : 0; }

    std::string name() const;    // "神关羽(12阶)"
    Color color() const;         // of the name
    std::string country() const; // the picture of his kingdom's sign
    std::string rank() const;    // "+2" beside him; empty when there is nothing to add
    const ZR_GerChangeTempleteValue& frames() const;
    std::string tierFrame() const; // empty below the first named tier

    int stars() const;    // with those
    int redStars() const; // that ranks 10 and 20 have added
};
