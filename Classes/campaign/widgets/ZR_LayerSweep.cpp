/*
 * Tells the rounds of a finished sweep row by row, with a growing sum below them. tellNext() and
 * tellRest() both go through tellUpTo(), which brings rows, sum and buttons to a given count. The
 * list's own row count is the only record of how far the telling has come. The lord's data isn't
 * changed here; the rounds are only shown.
 */
#include "campaign/data/Sweep.h"

#include "battle/widgets/Spoils.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "ui/Hail.h"

#include "engine/nodes/Action.h"
#include "engine/nodes/List.h"

#include <algorithm>

namespace {

// One of the fights.
class ZR_NodeSweepUnit : public View
{
public:
    ZR_NodeSweepUnit(const Sweep::Round& round, int index)
    {
        Ref<Label> m_pFightNum, m_pExp, m_pCoin, m_pFailTip;
        Ref<Node> m_pNodeWin, m_pNodeFail, gains, loot;
        BIND(m_pFightNum, m_pExp, m_pCoin, m_pFailTip, m_pNodeWin, m_pNodeFail, gains, loot);
        open("ccbfiles/obj_sweep_crusadelist.ccbi");
        m_pFightNum->setText(fillIn("第%d次挑战", index + 1));
        m_pExp->setText(formatBigNumber(round.reward.roleExp));
        m_pCoin->setText(formatBigNumber(round.reward.coin));
        m_pNodeWin->setVisible(round.isWon);
        m_pNodeFail->setVisible(!round.isWon);
        gains->setVisible(round.isWon);
        // Also shown for a victory without loot, with words of its own. A lost round keeps the
        // text of the layout.
        m_pFailTip->setVisible(!round.isWon || round.reward.drops.empty());
        if (round.isWon) m_pFailTip->setText("未获宝物");
        // A lost round shows no drops, a victory at most six.
        const auto drops =
            std::span(round.reward.drops).first(round.isWon ? std::min(round.reward.drops.size(), most) : 0);
        // Rounds up: 4 drops make (4 + 2) / 3 = 2 lines, and the row grows by one cell of 38. The
        // layout already has room for the first line, so no drops count as one line too.
        const size_t lines = std::max<size_t>(1, (drops.size() + inLine - 1) / inLine);
        // Must come before showLoot(), which measures from the right and upper edges of the place.
        arrange(size().height + float(lines - 1) * cell);
        showLoot(*loot, drops);
    }

private:
    static constexpr size_t most = 6, inLine = 3;
    static constexpr float cell = 38;

    // From the right edge on, in as many lines as it takes.
    static void showLoot(Node& place, std::span<const RewardTempleteValue> drops)
    {
        for (size_t i = 0; i < drops.size(); ++i) {
            const auto icon = spoil(drops[i]);
            if (!icon) continue;
            const size_t line = i / inLine, inThis = std::min(inLine, drops.size() - line * inLine);
            icon->setAnchor({0.5f, 0.5f});
            icon->setScale((cell - 2) / icon->size().width);
            icon->setPosition(place.size().width - cell * (float(inThis - i % inLine) - 0.5f),
                              place.size().height - cell * (float(line) + 0.5f));
            place.add(icon);
        }
    }
};

// They are told one after the other, while their sum grows below. A tap tells the rest at once. When the lord has heard all,
// he reads why there were no more, and can go.
class ZR_LayerSweep : public ZR_LayerWindow
{
public:
    explicit ZR_LayerSweep(Sweep sweep) : m_sweep(std::move(sweep))
    {
        Ref<Label> title;
        BIND(title, m_pScoller, m_pSum, m_pSumExp, m_pSumCoin, m_pNodeEnd, m_pEnergyLow);
        bind("haste", m_haste);
        click("onHasteClicked", [this] { tellRest(); });
        click("onOverClick", [this] { removeFromParent(); });
        open("ccbfiles/gui_main_sweep.ccbi");
        title->setText(m_sweep.title);
        m_pEnergyLow->setText(m_sweep.end);
        // The first round is told at once, and the waiting starts only after it.
        tellNext();
    }

private:
    void tellNext()
    {
        tellUpTo(m_pScoller->count() + 1);
        // Once the last round is shown nothing more is scheduled, so the chain ends by itself.
        if (m_pScoller->count() < int(m_sweep.rounds.size())) run(wait(2) + call([this] { tellNext(); }));
    }

    void tellRest()
    {
        // Drops the waiting call of tellNext(), which has nothing left to tell.
        stopActions();
        tellUpTo(int(m_sweep.rounds.size()));
    }

    void tellUpTo(int count)
    {
        // Read before showRows() changes the count, so that only new rows fade in and those
        // already told stay as they are.
        const int known = m_pScoller->count();
        // A sweep without rounds is cut from 1 to 0 here, which makes it over at once and shows
        // the end.
        count = std::min(count, int(m_sweep.rounds.size()));
        m_pScoller->showRows(count, [this, known](int index) {
            const auto row = make<ZR_NodeSweepUnit>(m_sweep.rounds[size_t(index)], index);
            if (index >= known) {
                row->setOpacity(0);
                row->run(fadeTo(0.2f, 255));
            }
            return row;
        });
        showSum(count);
        const bool isOver = count == int(m_sweep.rounds.size());
        m_haste->setVisible(!isOver);
        m_pNodeEnd->setVisible(isOver);
    }

    // Adds up from the first round each time instead of keeping a running sum, so a jump to the
    // end can't count a round twice. Lost rounds and drops without a name are left out.
    void showSum(int count)
    {
        int64_t exp = 0, coin = 0;
        std::vector<RewardTempleteValue> loot;
        for (const auto& [reward, isWon] : std::span(m_sweep.rounds).first(size_t(count))) {
            if (!isWon) continue;
            exp += reward.roleExp;
            coin += reward.coin;
            for (const auto& drop : reward.drops)
                if (!RewardLook(drop).name.empty()) addReward(loot, drop);
        }
        m_pSumExp->setText(formatBigNumber(exp));
        m_pSumCoin->setText(formatBigNumber(coin));
        m_pSum->show(loot, [](const RewardTempleteValue& thing, int) { return rewardCell(thing); });
    }

    const Sweep m_sweep;
    Ref<List> m_pScoller, m_pSum;
    Ref<Node> m_pNodeEnd, m_haste;
    Ref<Label> m_pEnergyLow, m_pSumExp, m_pSumCoin;
};

}

void showSweep(Sweep sweep)
{
    // The lambda owns the sweep and gives the window a copy, so neither depends on the caller's
    // data.
    hail([sweep = std::move(sweep)] { return make<ZR_LayerSweep>(sweep); });
}
