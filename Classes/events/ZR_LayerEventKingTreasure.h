#pragma once

#include "events/TreasureRing.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Sprite.h"

// The emperor's treasure house: a light runs along a ring of sixteen places, and where it stops is what the lord has
// found. Searching on and on fills a bar with five chests, and the busiest are rewarded in the end.
class ZR_LayerEventKingTreasure : public ZR_LayerWindow
{
public:
    ZR_LayerEventKingTreasure();

    void onResetWnd() override;

private:
    void showButtons();
    void showChests();
    void showClock();
    void openChest(size_t chest);
    void showRanks();

    Ref<TreasureRing> m_ring;
    Ref<Node> FreeNode, HonoreeNode, ExpendNode, pass_node;
    Ref<Label> currentRank, SearchValue, stopTime, refresh_needCoin, oneTime_needGold, tenTimes_needGold,
        free_times;
    Ref<Button> rank_bar, reward_get;
    Ref<ProgressBar> prograss_bar;
    std::array<Ref<Node>, 6> opennode, closenode;
    std::array<Ref<Node>, 5> openbox, closebox, openedbox;
    std::array<Ref<Label>, 5> boxvalue;
};
