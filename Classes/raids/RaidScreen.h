#pragma once

#include "raids/data/ZR_EventManager.h"
#include "ui/Visit.h"
#include "ui/ZR_LayerWindow.h"

class ProgressBar;

// Which of the two raids a window is about.
using RaidPlace = ZR_EventData ZR_EventManager::*;
inline ZR_EventData& raidOf(RaidPlace place) { return ZR_EventManager::getInstance()->*place; }
template <RaidPlace place>
void leaveRaid()
{
    if (ZR_EventManager::isAlive()) raidOf(place).cs_close();
}

// "gui_main_%s" is "ccbfiles/gui_main_hulao.ccbi".
std::string layoutOf(RaidPlace place, std::string_view file);

// All lords against one foe. Until it begins a clock counts down; then the lord strikes, rests, and strikes again, while
// the others' blows rain down on the foe beside his own. He counts as being there until this window goes.
class RaidScreen : public ZR_LayerWindow
{
public:
    void onResetWnd() override;

protected:
    explicit RaidScreen(RaidPlace place);
    void start(); // when all is bound
    ZR_EventData& raid() const { return raidOf(m_place); }

private:
    void showBattle(const ZR_EventData& raid);
    void goOn();
    void toggleAutoFight();
    void toggleRank();
    void lookBack(); // at the raid before
    void showHits(const std::vector<ZR_EventHarm>& hits);

    const RaidPlace m_place;
    bool m_isKnown = false; // how it stands now
    bool m_isReady = false; // the army can strike, and has heard whether it should
    Ref<View> m_foe;

    Ref<Label> m_pChapterTile, m_pTimeStart, m_pAutoRellifeTime, m_pRelifeCost, m_pBossLevel, m_pBossBlood,
        m_pNowTotalDamage, m_pNowRank;
    Ref<Node> m_pNodeKnown, m_pNodeBoss, m_pNodeAddBuff, damagezone, m_pNotAcive, m_pNodeActive, m_pNodeLife,
        m_pNodeDie, m_pAutoVip, m_pWillDoYuanJun, m_pDoneYuanJun;
    Ref<ProgressBar> m_pBloodBar;
    Ref<Button> m_pAutoFight;
};

// Against Lü Bu.
class ZR_NodeHuLao : public RaidScreen
{
public:
    ZR_NodeHuLao();

private:
    Visit<&leaveRaid<&ZR_EventManager::hulao>> m_visit;
};

// Against Zhu Rong.
class ZR_NodeNanMan : public RaidScreen
{
public:
    ZR_NodeNanMan();

private:
    Visit<&leaveRaid<&ZR_EventManager::nanman>> m_visit;
};
