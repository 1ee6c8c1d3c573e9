#pragma once

#include "battle/data/FightRecord.h"
#include "player/data/Rise.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// A dungeon is swept: the server has fought its battles at a stroke, and the lord hears of them one after the other. A tap
// tells the rest at once. When he has heard all, the window tells why there were no more, and can be closed.
// showSweep() opens it.
class ZR_LayerSweep : public ZR_LayerWindow
{
public:
    explicit ZR_LayerSweep(std::vector<p_reward> rounds, std::function<void()> closed = {});

protected:
    // For other fights that are told in this way, in a window and in rows of their own.
    explicit ZR_LayerSweep(std::function<void()> closed);
    void tell(std::string_view layout, int rounds, List::MakeRow makeRow);

private:
    void tellNext();
    void tellRest();
    void tellUpTo(int rounds);
    void tellWhyItEnds();

    const Rise::Hold m_hold = Rise::getInstance()->hold(); // a new level is told after it
    int m_rounds = 0;
    List::MakeRow m_makeRow;
    Ref<List> m_pScoller;
    Ref<Node> m_pNodeEnd, m_haste;
    Ref<Label> m_pEnergyLow; // null where energy isn't what limits them
};

// One of them. Another kind of row binds what it has more, and then tells.
class ZR_NodeSweepUnit : public View
{
public:
    ZR_NodeSweepUnit(const p_reward& reward, int index);

protected:
    ZR_NodeSweepUnit();
    void tell(std::string_view layout, const p_reward& reward, int index, bool isWon);

private:
    Ref<Label> m_pFightNum, m_pExp, m_pCoin, m_pFailTip;
    std::array<Ref<Label>, 6> m_pItem;
    Ref<Node> m_pNodeWin, m_pNodeFail;
};
