#pragma once

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/widgets/BracketWindow.h"
#include "ui/Visit.h"

class List;

// The contest for the emperor's throne: eight lords and their ways, bets on them, and their games as they are fought.
class ZR_LayerEmperor : public BracketWindow
{
public:
    ZR_LayerEmperor();
    void onResetWnd() override;

private:
    void watch(int place);
    void bet(int place);
    void showBetPlaces();
    void showTime();
    void showLive();

    bool m_isLiveOver = false; // and he has been told
    Visit<&ZR_EmperorDataManager::cs_emperor_quit> m_visit;
    Ref<Label> m_pTimeCount, m_pRound;
    Ref<Node> m_pNodeLive, m_pNodeClose;
    Ref<List> m_pNodeGoing;
};
