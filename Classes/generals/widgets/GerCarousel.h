#pragma once

#include "generals/data/GerData.h"

#include "ui/ZR_LayerCycleScrollView.h"

// The large cards of the player's generals in a ring, one in view; a swipe turns to the next.
class GerCarousel : public ZR_LayerCycleScrollView
{
public:
    using ZR_LayerCycleScrollView::ZR_LayerCycleScrollView;

    // Who is in the ring. A general outside the lineup is shown among everybody.
    enum Who { Lineup, Everybody };
    void show(Who who, uint64_t uid, std::function<bool(const GerData&)> leavesOut = {});

    uint64_t uid() const; // of the one in view; 0 when there is nobody

private:
    std::vector<uint64_t> m_uids;
};
