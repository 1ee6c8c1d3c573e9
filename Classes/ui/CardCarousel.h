#pragma once

#include "ui/ZR_LayerCycleScrollView.h"

#include <vector>

// Large cards of what the player owns in a ring, one in view; a swipe turns to the next. Each is known by its uid.
class CardCarousel : public ZR_LayerCycleScrollView
{
public:
    // What has gone since gives null, and is left out by the next redraw.
    using MakeCard = std::function<Ref<Node>(uint64_t uid)>;
    CardCarousel(Size view, MakeCard makeCard);

    void show(std::vector<uint64_t> uids, uint64_t uid);
    uint64_t uid() const; // of the one in view; 0 when there is none

private:
    MakeCard m_makeCard;
    std::vector<uint64_t> m_uids;
};
