#pragma once

#include "items/data/ItemData.h"

#include <string>
#include <vector>

// One thing that an item gives to whoever wears it, as every list and window shows it.
struct ItemAttribute {
    int type;
    float value;

    const std::string& name() const; // "攻击"
    const std::string& icon() const;
    std::string attrConvertToDesValue() const; // "4823", "4.40%"
    std::string attrConvertToDes() const;      // "攻击：4823"
};

// Attack and HP first, without those that the tables can't name.
std::vector<ItemAttribute> attributesOf(const ItemTemplete& kind, int level = 1, int rank = 0);
std::vector<ItemAttribute> attributesOf(const ItemData& item);

// What changes when it reaches another level or rank, or becomes something else, line by line: "攻击：4823→5305".
std::vector<std::string> attributesRising(const ItemData& item, const ItemTemplete& becomes, int level,
                                          int rank);
