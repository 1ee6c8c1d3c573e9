#pragma once

#include "localserver/script/Turn.h"

namespace localserver {

// fight(dungeon), fight(lord), fight(foes): the lord's lineup against these, and what came of it as a row.
Value fight(Turn& turn, const Names& given);

// What one of the lord's generals is worth, with all that he wears.
int64_t power(const Player& player, const Row& general);

}
