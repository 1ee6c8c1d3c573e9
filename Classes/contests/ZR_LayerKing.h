#pragma once

#include "contests/data/ZR_KingDataManager.h"
#include "ui/Visit.h"
#include "ui/ZR_LayerWindow.h"

class List;

// Each redraw of the contest's page, and of its reports, calls this: the rounds go on before his eyes in both.
void followRounds(ZR_LayerWindow* window);

// The contest for the king's crown: when it goes on, how the lord stands in it, and its fights as they are fought.
class ZR_LayerKing : public ZR_LayerWindow
{
public:
    ZR_LayerKing();
    void onResetWnd() override;

private:
    void bindAll();
    void showRanking(int period);
    void showReport();

    Visit<&ZR_KingDataManager::cs_king_quit> m_visit;
    Ref<Label> m_pChapterTile, m_pRand, m_pFightDiscribe, m_pTimeStr, m_pGoing;
    Ref<List> m_pNodeGoing;
    Ref<Node> m_pNodeJoin, m_pNodeNeedVip, m_pNodeFull, m_pNodeJoined;
    Ref<Label> m_pScore, m_pRank, m_pAddBuff;
    Ref<Node> m_pNodeLast;
    Ref<Label> m_pLastRank, m_pLastRankName, m_pNowRank;
    Ref<Button> m_pButton;
};
