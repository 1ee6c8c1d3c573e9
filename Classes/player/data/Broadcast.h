#pragma once

#include "engine/Geometry.h"

#include <optional>
#include <string>
#include <vector>

class SerBuffer;

// News that the server sends to everybody: a line of text in several colours.
struct BroadcastPart {
    std::string text;
    std::optional<Color> color = {}; // none: as the others where it is shown
};
using Broadcast = std::vector<BroadcastPart>;

// The messages that bring news, and what one of them says; nothing when it names things that the tables lack.
inline constexpr int broadcastMessages[] = {10301, 10307, 10308, 10212, 30001, 30002, 30003, 30004};
Broadcast readBroadcast(SerBuffer& push);
