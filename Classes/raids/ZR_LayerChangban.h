#pragma once

#include "team/widgets/ZR_NodeLineupCard.h"
#include "ui/ZR_LayerWindow.h"

#include <set>

// One rider through a whole army: the lord's six stand ready. He drags them into their order and taps those who rest.
class ZR_LayerChangban : public ZR_LayerWindow, public LineupTable
{
public:
    ZR_LayerChangban();
    void onResetWnd() override;

private:
    int restingNeeded() const;
    void showLineup();
    void help();
    void fight();
    void hearExchange(SerBuffer& reply);
    void layDown();

    void cardTapped(int slot) override;
    void cardLifted() override;
    void cardReturned() override { layDown(); }
    Node* cardDropped(int slot, Point world) override;

    struct Rider {
        Ref<Node> place, rest, notice;
        Ref<Label> name;
    };
    std::array<Rider, 6> m_riders;
    std::vector<int> m_resting; // places from 0, as he has tapped them
    bool m_isHeld = false;      // one of them
    int m_level;                // of the lord
    int m_times = -1;           // that were left when he looked last
    Ref<Label> m_pTitle, m_pTimes, m_pMoney, m_pUpNum, m_pBossLevel;
    std::array<Ref<Label>, 2> m_drops;
    Ref<Node> m_pPrice, m_pToAid, m_pHasAid, m_pEffect;
    Ref<Button> m_pAutoFight;
};
