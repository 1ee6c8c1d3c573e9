#pragma once

#include "core/Store.h"
#include "engine/Geometry.h"

#include <optional>

// News that the server sends to everybody: a line of text in several colours.
struct BroadcastPart {
    std::string text;
    std::optional<Color> color = {}; // none: as the others where it is shown
};
using Broadcast = std::vector<BroadcastPart>;

// Says each Broadcast, unless it names things that the tables lack.
class Broadcasts : public Store<Broadcasts>
{
public:
    Broadcasts();
};
