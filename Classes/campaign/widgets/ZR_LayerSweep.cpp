#include "campaign/widgets/ZR_LayerSweep.h"

#include "campaign/data/ZR_ChapterManager.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "ui/Hail.h"

#include "engine/Director.h"
#include "engine/nodes/Action.h"

#include <algorithm>

void showSweep(std::vector<p_reward> rounds, const LordBefore& before)
{
    const auto hailLord = [before] {
        if (before.hasRisen()) hail([before] { return make<ZR_LayerRoleLevelUp>(before); });
    };
    director::runningScene()->add(make<ZR_LayerSweep>(std::move(rounds), hailLord), 5);
}

ZR_LayerSweep::ZR_LayerSweep(std::function<void()> closed)
{
    bind("m_pScoller", m_pScoller);
    bind("m_pNodeEnd", m_pNodeEnd);
    bind("haste", m_haste);
    click("onHasteClicked", [this] { tellRest(); });
    click("onOverClick", [this, closed = std::move(closed)] {
        removeFromParent();
        if (closed) closed();
    });
}

ZR_LayerSweep::ZR_LayerSweep(std::vector<p_reward> rounds, std::function<void()> closed)
    : ZR_LayerSweep(std::move(closed))
{
    bind("m_pEnergyLow", m_pEnergyLow);
    const int count = int(rounds.size());
    tell("ccbfiles/gui_main_sweep.ccbi", count, [rounds = std::move(rounds)](int index) -> Ref<Node> {
        return make<ZR_NodeSweepUnit>(rounds[size_t(index)], index);
    });
}

void ZR_LayerSweep::tell(std::string_view layout, int rounds, List::MakeRow makeRow)
{
    m_rounds = rounds;
    m_makeRow = std::move(makeRow);
    open(layout);
    tellNext();
}

void ZR_LayerSweep::tellNext()
{
    tellUpTo(m_pScoller->count() + 1);
    if (m_pScoller->count() < m_rounds)
        run(wait(2) + call([this] { tellNext(); }));
    else
        tellWhyItEnds();
}

// He can't wait: a tap tells all the others at once.
void ZR_LayerSweep::tellRest()
{
    stopActions();
    tellUpTo(m_rounds);
    tellWhyItEnds();
}

void ZR_LayerSweep::tellUpTo(int rounds)
{
    const int known = m_pScoller->count();
    m_pScoller->showRows(std::min(rounds, m_rounds), [this, known](int index) {
        const auto row = m_makeRow(index);
        if (row && index >= known) {
            row->setOpacity(0);
            row->run(fadeTo(0.2f, 255));
        }
        return row;
    });
}

void ZR_LayerSweep::tellWhyItEnds()
{
    constexpr int most = 10;
    m_haste->setVisible(false);
    m_pNodeEnd->setVisible(true);
    // Else the layout says that there is no energy left.
    if (m_pEnergyLow && ZR_RoleData::getInstance()->energy.left > 0) {
        m_pEnergyLow->setText("主公，您的挑战次数不足了！");
        m_pEnergyLow->setVisible(m_rounds < most);
    }
    arrange();
}

ZR_NodeSweepUnit::ZR_NodeSweepUnit()
{
    bind("m_pFightNum", m_pFightNum);
    bind("m_pExp", m_pExp);
    bind("m_pCoin", m_pCoin);
    for (size_t i = 0; i < m_pItem.size(); ++i) bind("m_pItem" + std::to_string(i), m_pItem[i]);
    bind("m_pNodeWin", m_pNodeWin);
    bind("m_pNodeFail", m_pNodeFail);
    bind("m_pFailTip", m_pFailTip);
}

ZR_NodeSweepUnit::ZR_NodeSweepUnit(const p_reward& reward, int index) : ZR_NodeSweepUnit()
{
    tell("ccbfiles/obj_sweep_crusadelist.ccbi", reward, index, reward.roleExp > 0);
}

void ZR_NodeSweepUnit::tell(std::string_view layout, const p_reward& reward, int index, bool isWon)
{
    open(layout);
    m_pFightNum->setText(fillIn("第%d次挑战", index + 1));
    m_pExp->setText(formatBigNumber(reward.roleExp));
    m_pCoin->setText(formatBigNumber(reward.coin));
    m_pNodeWin->setVisible(isWon);
    m_pNodeFail->setVisible(!isWon);
    m_pFailTip->setVisible(reward.drops.empty());
    if (isWon) m_pFailTip->setText("此战得胜，未获宝物");
    for (size_t i = 0; i < m_pItem.size(); ++i) {
        m_pItem[i]->setVisible(i < reward.drops.size());
        if (i >= reward.drops.size()) continue;
        const RewardLook look(reward.drops[i]);
        m_pItem[i]->setText(look.text(), look.color());
    }
    arrange();
}
