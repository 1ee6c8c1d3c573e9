#pragma once

#include "team/widgets/ZR_NodeLineupCard.h"
#include "ui/ZR_LayerWindow.h"

// One rider through a whole army: the lord's six stand ready. He drags them into their order and taps those who rest.
class ZR_LayerChangban : public ZR_LayerWindow, public LineupTable
{
public:
    ZR_LayerChangban();
    void onResetWnd() override;

private:
    static int restingNeeded();
    bool rests(const GerData& general) const;
    void showLineup();
    void help();
    void fight();
    void layDown();

    void cardTapped(int slot) override;
    void cardLifted() override;
    void cardReturned() override { layDown(); }
    Node* cardDropped(int slot, Point world) override;

    struct Rider {
        Ref<Node> place, rest, notice;
    };
    std::array<Rider, 6> m_riders;
    std::vector<uint64_t> m_resting; // generals, as he has tapped them
    bool m_isHeld = false;           // one of the lineup
    int m_times = -1;                // that were left when he looked last
    Ref<Sprite> m_pFoe;
    Ref<Label> m_pFoeName, m_pTitle, m_pTimes, m_pMoney, m_pUpNum, m_pBossLevel;
    std::array<Ref<Label>, 2> m_drops;
    Ref<Node> m_pPrice, m_pToAid, m_pHasAid, m_pEffect;
    Ref<Button> m_pAutoFight;
};
