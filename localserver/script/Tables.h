#pragma once

#include "localserver/script/Value.h"

namespace localserver {

// A data table of the game, so that no price, foe or drop is written twice: each row has its attributes as fields, 0 where
// others have one, and `parts`, `element` and `text`. 0.8 is read as 80.
std::shared_ptr<List> table(const std::string& name);

}
