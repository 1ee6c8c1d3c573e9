#pragma once

#include "core/text/Tables.h"

#include <cstdint>
#include <map>
#include <string>

// Where the bag shows an item, and what can be done with it.
enum class ItemKind { Equipment, Treasure, Material, Other, ItemPiece, GeneralPiece, Hidden };

// One row of the table of items: what all copies of an item share.
struct ItemTemplete {
    uint16_t itemID = 0;
    uint8_t type = 0; // 1 weapon, 2 armour, 3 horse, 33 helmet …: an entry of itemtype.xml
    std::string name, desc;
    std::string icon, card; // pictures: small, large
    uint8_t star = 0;
    uint16_t cost = 0; // what its price starts from

    // At its highest rank it can be forged into something new: that, and the recipe.
    uint16_t newItemID = 0, breakthroughID = 0; // 0 = nothing

    // A piece: what so many of it make, and how many universal pieces may stand in.
    uint16_t composeItemID = 0, composeNum = 0, composeCommonMaxNum = 0;

    enum Attribute { Attack = 1, HP = 2 };
    std::map<int, int> attributes;

    explicit ItemTemplete(Row row);

    ItemKind kind() const;
    bool isBox() const { return type == 24; }
    bool isPill() const { return type == 35; } // brings energy
    bool isStack() const { return kind() != ItemKind::Equipment && kind() != ItemKind::Treasure; }
    bool isPiece() const { return kind() == ItemKind::ItemPiece || kind() == ItemKind::GeneralPiece; }
    int highestRank() const { return star <= 2 ? 3 : star == 3 ? 5 : 9; }
    // Attack and HP grow with level and rank; what else a treasure gives, with its rank alone.
    float getAtrribute(int attribute, int level, int rank) const;
};
