/*
 * Builds an item's template from its table row, sorts it into an ItemKind by its type number and
 * works out its attributes. Attack and HP follow a formula from their base value, a treasure's
 * other attributes come from ItemManager's rank table, and the rest stay at their base.
 */
#include "items/data/ItemTemplete.h"

#include "items/data/ItemManager.h"

#include <algorithm>
#include <array>
#include <cmath>

ItemTemplete::ItemTemplete(Row row)
    : itemID(uint16_t(row.number("Id"))), type(uint8_t(row.number("Type"))), name(row["Name"]),
      desc(row["Desc"]), icon(row["Icon"]), card(row["Card"]), star(uint8_t(row.number("Star"))),
      cost(uint16_t(row.number("Cost"))), newItemID(uint16_t(row.number("newItemID"))),
      breakthroughID(uint16_t(row.number("breakthroughID"))),
      composeItemID(uint16_t(row.number("ComposeItemID"))),
      composeNum(uint16_t(row.number("ComposeNeedNum"))),
      composeCommonMaxNum(uint16_t(row.number("ComposeCommonMaxNum")))
{
    std::ranges::replace(desc, '\r', '\n');
    // If a type comes twice, the later value wins.
    for (Row attribute : row) attributes[int(attribute.number("Type"))] = int(attribute.number("Value"));
}

ItemKind ItemTemplete::kind() const
{
    // Universal pieces and the like: counted where they are used, never listed.
    constexpr std::array hidden{21141, 21142, 21143, 21144, 21145, 21146, 21152, 21157};
    // Has to come before the switch, which would count these among the Other items of type 19.
    if (type == 19 && std::ranges::count(hidden, itemID)) return ItemKind::Hidden;

    if ((type >= 1 && type <= 3) || type == 33) return ItemKind::Equipment;
    if ((type >= 4 && type <= 17) || (type >= 25 && type <= 32)) return ItemKind::Treasure;
    switch (type) {
    case 18: return ItemKind::Material;
    case 19:
    case 24:
    case 35: return ItemKind::Other;
    case 20: return ItemKind::GeneralPiece;
    case 21:
    case 22:
    case 23:
    case 34: return ItemKind::ItemPiece;
    default: return ItemKind::Hidden;
    }
}

float ItemTemplete::getAtrribute(int attribute, int level, int rank) const
{
    // The template decides whether an attribute exists at all; the rank table is asked just for
    // those it has.
    const auto found = attributes.find(attribute);
    if (found == attributes.end()) return 0;
    const double value = found->second;
    // Each level above 1 adds a tenth of the base, and ten ranks would multiply by 4. A base of
    // 100 at level 11 and rank 5 gives 100 * 2 * 2 = 400.
    if (attribute == Attack || attribute == HP)
        return float(value * (1 + 0.1 * (level - 1)) * std::pow(4, 0.1 * rank));
    if (kind() != ItemKind::Treasure) return float(value);
    return float(ItemManager::getInstance()->getTresureOtherAttributeValue(attribute, rank, star));
}
