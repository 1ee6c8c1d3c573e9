#pragma once

#include "core/RewardTempleteValue.h"

#include <optional>

// A way to get something: a battle of the campaign, or a page of the game.
struct ItemPatchPath {
    static constexpr int campaign = 1;

    int kind = 0; // of dropinfo.xml
    uint16_t dungeon = 0;
};

// The ways to an item or a general, as the table has them: none where he must look for it elsewhere, null for what it
// doesn't know, such as silver.
std::optional<std::vector<ItemPatchPath>> get_patch_msg(const RewardTempleteValue& thing);
