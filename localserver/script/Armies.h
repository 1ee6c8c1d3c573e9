#pragma once

#include "localserver/script/Turn.h"

namespace localserver {

// fight(dungeon), fight(lord), fight(foes): the lord's lineup against these, and what came of it as a row.
Value fight(Turn& turn, const Names& given);

// strength(general): one of the lord's generals with all that strengthens him, as a row with attack, hp, power, and
// gift3 to gift16 for his other attributes.
Value strength(const Player& player, const Row& general);

// active(aide): whether this place of aid was drilled for the general who helps from it.
bool isActive(const Player& player, const Row& aide);

// army(lord): another lord's generals before their helpers strengthen them, as a list of such rows with uid, place,
// type, rank and level.
Value army(Turn& turn, const std::shared_ptr<Row>& lord);

}
