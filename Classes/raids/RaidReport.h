#pragma once

#include "raids/RaidScreen.h"

class List;
class ScrollView;

// "3120417 (15.60%)", of the foe's whole life: to the last digit, since lords compare it.
std::string harmText(uint32_t harm, uint32_t maxHp);

// The raid is over: how it has ended, and what the lord has got for his part in it.
class RaidEnding : public ZR_LayerWindow
{
public:
    RaidEnding(RaidPlace place, const ZR_EventData::Ending& ending);
};

// Who has hurt the foe most so far.
class ZR_NodeHuLaoReport : public ZR_LayerWindow
{
public:
    explicit ZR_NodeHuLaoReport(RaidPlace place);
};

// The raid before: how it ended, who did most, and whom luck has rewarded. It lies in the place of the raid's screen, to
// which it leads back.
class ZR_NodeHuLaoPreReport : public ZR_LayerWindow
{
public:
    explicit ZR_NodeHuLaoPreReport(RaidPlace place);

private:
    void showVictory(RaidPlace place);

    Ref<Label> m_pBossLevel, m_pLevelTime;
    Ref<Node> m_pNodeWin, m_pNodeLose, m_pNodeFailScroll;
    Ref<ScrollView> m_pNodeWinSub;
    Ref<List> NodeLuckyPlayer;
};
