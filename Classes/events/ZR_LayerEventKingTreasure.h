#pragma once

#include "events/data/ZR_KingTreasuresEventManager.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"
#include "engine/nodes/Sprite.h"

class CPropBox;

// The emperor's treasure house: a light runs along a ring of sixteen places, and where it stops is what the lord has found.
// Searching on and on fills a bar with five chests, and the busiest are rewarded in the end.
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

    // A search as it is seen.
    bool isSearching() const { return !m_found.empty(); }
    void searchNext();
    void runTo(const p_treaHouse_card& card);
    void runOn(int step, int steps);
    void stopAt(const p_treaHouse_card& card);
    void endSearch();
    void skip();
    void light(int place);
    void flyAway(const p_treaHouse_card& card);
    void tellFound(const std::vector<p_treaHouse_card>& found);

    std::vector<p_treaHouse_card> m_found; // by the search that is being shown
    size_t m_next = 0;                     // of them, where the light is running
    int m_lit = -1;  // where it is; before the first search it stands before the first place
    int m_times = 1; // 2: what is found next counts double

    std::array<Ref<CPropBox>, 16> m_cards;
    std::array<Ref<Node>, 16> m_boxes;
    Ref<Node> m_light;
    Ref<Node> FreeNode, HonoreeNode, ExpendNode, pass_node;
    Ref<Label> currentRank, SearchValue, stopTime, refresh_needCoin, oneTime_needGold, tenTimes_needGold,
        free_times;
    Ref<Particles> m_pParticle;
    Ref<Button> rank_bar, reward_get;
    Ref<ProgressBar> prograss_bar;
    std::array<Ref<Node>, 6> opennode, closenode;
    std::array<Ref<Node>, 5> openbox, closebox, openedbox;
    std::array<Ref<Label>, 5> boxvalue;
};

// How long the light stays at a place on its way of so many steps: it sets out slowly, rushes, and slows down for the last
// five. On the way from one find to the next it only rushes.
float secondsAt(int step, int steps, bool rushes);
