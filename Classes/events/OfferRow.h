#pragma once

#include "core/RewardTempleteValue.h"
#include "engine/Object.h"

#include <string>

class Node;

// A line of an event: what it gives and on what condition, how often it can still be had, and the button that takes it.
struct Offer {
    const char* layout; // the kind of its line: "2" is obj_event_unit_2.ccbi
    std::string condition, left;
    std::vector<RewardTempleteValue> rewards;
    size_t room = 4; // for them
    bool canTake = false;
    std::function<void()> take;
    std::vector<RewardTempleteValue> price{}; // where the line has a place for it
};
Ref<Node> offerRow(const Offer& offer);
