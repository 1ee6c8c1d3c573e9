#pragma once

#include "ui/CardCarousel.h"

// The large cards of the player's generals in a ring, one in view; a swipe turns to the next.
class GerCarousel : public CardCarousel
{
public:
    enum Who { Lineup, Everybody };
    explicit GerCarousel(Size view);
};
