#pragma once

#include "generals/data/GerData.h"

#include "ui/CardCarousel.h"

// The large cards of the player's generals in a ring, one in view; a swipe turns to the next.
class GerCarousel : public CardCarousel
{
public:
    using CardCarousel::CardCarousel;

    // Who is in the ring. A general outside the lineup is shown among everybody.
    enum Who { Lineup, Everybody };
    void show(Who who, uint64_t uid, std::function<bool(const GerData&)> leavesOut = {});
    void show(std::vector<uint64_t> uids, uint64_t uid);
};
