#pragma once

#include "guild/war/WarWindow.h"

// The union war outside its battle: when it is, how the guild enters it, and how the last one ended.
class ZR_LayerUnionWar : public WarWindow
{
public:
    ZR_LayerUnionWar();

private:
    void showGuild() override;
    void showTimes();
    void showSignUp();
    void showResult();
    void sign();

    int m_phase = 0;
    Ref<Node> m_pNodePre, m_pNodePreSign, m_pNodeResult, m_pReport;
    Ref<Node> m_pSpritePre, m_pSpriteResult;
    Ref<Node> m_pNodeWin, m_pNodeFail, m_pNodeEqual;
    Ref<Label> m_pNodePreSigned, m_pPreStart, m_pPreEnd, m_pWarTime, m_pResultTime;
    Ref<Label> m_pUnionName1, m_pGetStar1, m_pUnionName2, m_pGetStar2;
    Ref<Label> m_pLabelScore, m_pLabelNowScore, m_pLabelRank;
};
