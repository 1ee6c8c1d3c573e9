#pragma once

#include <functional>
#include <string>

class SerBuffer;

// Shows a past fight, whose record is the rest of a reply; `again` asks the server for it once more, `map` is one of
// maps.xml. The player's side is the second one if the other name is his, or if `isDefence` says so. A record without
// fighters says that the server has forgotten the fight.
void playReplay(SerBuffer& reply, std::string ownName, std::string otherName, std::function<void()> again,
                int map = 0, bool isDefence = false);
