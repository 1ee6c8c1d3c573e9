#pragma once

#include "generals/data/GerData.h"

#include "ui/CardCarousel.h"

// The large cards of the player's generals in a ring, one in view; a swipe turns to the next.
class GerCarousel : public CardCarousel
{
public:
    enum Who { Lineup, Everybody };
    explicit GerCarousel(Size view, Who who = Lineup) : CardCarousel(view), m_who(who) {}

    // A general outside the lineup is shown among everybody, and so is whoever the player turns to from him.
    void show(uint64_t uid, std::function<bool(const GerData&)> leavesOut = {});
    void show(std::vector<uint64_t> uids, uint64_t uid);

private:
    Who m_who;
};
