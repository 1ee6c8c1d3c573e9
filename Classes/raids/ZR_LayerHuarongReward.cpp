/*
 * Lets the player pick one of three hidden cards and shows the prizes. A tap runs choose, which
 * asks the server; RoadCardTurned then runs reveal, which deals the prizes, turns the chosen card
 * and lets turnOthers follow. The button to leave stays hidden until that is done or the request
 * has failed.
 */
#include "raids/ZR_LayerHuarongReward.h"

#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "raids/data/ZR_EventData2.h"
#include "ui/Over.h"

void ZR_LayerHuarongReward::offer()
{
    static Weak<ZR_LayerHuarongReward> shown;
    // The weak pointer doesn't keep the window alive. While it is on screen further offers do
    // nothing, which matters because ZR_NodeHuaRong offers on redraw.
    if (shown && shown->parent()) return;
    const auto cards = make<ZR_LayerHuarongReward>();
    shown = cards.get();
    showOver(cards);
}

ZR_LayerHuarongReward::ZR_LayerHuarongReward()
{
    for (size_t i = 0; i < m_places.size(); ++i) bind("m_pRewardItem" + std::to_string(i), m_places[i]);
    BIND(m_pNodeCommit, m_pNextRewardLevel, m_pWords);
    click("onCommitClicked", [this] { removeFromParent(); });
    on<RoadCardTurned>([this](const RoadCardTurned&) { reveal(); });
    open("ccbfiles/gui_huarong_passreward.ccbi");

    const int next = ZR_EventData2::getInstance()->nextPassReward();
    m_pNextRewardLevel->setText(next ? fillIn("第%d关", next) : getText(10000833));
    m_pNodeCommit->setVisible(false);
    for (size_t i = 0; i < m_cards.size(); ++i) {
        m_cards[i] = make<FlipCard>();
        m_cards[i]->show({}, "点击翻开");
        m_cards[i]->setFront(false);
        m_cards[i]->onPressed = [this, i] { choose(i); };
        m_places[i]->setContent(m_cards[i]);
    }
}

void ZR_LayerHuarongReward::choose(size_t place)
{
    // Reads and clears the flag in one step, so a second tap during the request is ignored.
    if (!std::exchange(m_canChoose, false)) return;
    m_chosen = int(place);
    ZR_EventData2::getInstance()->cs_hron_succ_reward(bound(this, [this] { letChooseAgain(); }));
}

// Refused or without an answer. He may also leave.
void ZR_LayerHuarongReward::letChooseAgain()
{
    m_canChoose = true;
    end();
}

// The chosen card gets what he has won, the others the rest in its order.
void ZR_LayerHuarongReward::reveal()
{
    const auto& prizes = ZR_EventData2::getInstance()->cards;
    // With -1 nothing was picked here, and the index below would leave the array.
    if (m_chosen < 0) return;
    if (prizes.empty()) return letChooseAgain();
    m_canChoose = false; // also when the answer comes late
    m_pWords->setText("此关所得，请主公笑纳");
    std::vector<size_t> others{0, 1, 2};
    // If card 1 was chosen, 0 and 2 remain: the won prize goes to 1, the others to 0 and then 2.
    // Further ones find no place and are skipped.
    std::erase(others, size_t(m_chosen));
    for (const auto& [prize, isChosen] : prizes) {
        if (!isChosen && others.empty()) continue;
        const size_t place = isChosen ? size_t(m_chosen) : others.front();
        if (!isChosen) others.erase(others.begin());
        m_cards[place]->show(prize, "", isChosen);
        m_cards[place]->onPressed = [prize] { showRewardKind(prize); };
    }
    // Touches stay paused until the turn calls back and drops the handle.
    auto pause = touches::pause();
    m_cards[size_t(m_chosen)]->turn(true, [this, pause](bool finished) mutable {
        pause = nullptr;
        if (finished) turnOthers();
    });
}

void ZR_LayerHuarongReward::turnOthers()
{
    const size_t told = ZR_EventData2::getInstance()->cards.size();
    // Counting starts at 1 for the chosen card: three prizes turn two more, a single prize none.
    // Going from the lowest place up matches how reveal dealt them.
    for (size_t i = 0, turned = 1; i < m_cards.size() && turned < told; ++i) {
        if (int(i) == m_chosen) continue;
        m_cards[i]->turn(true);
        ++turned;
    }
    end();
}

void ZR_LayerHuarongReward::end() { m_pNodeCommit->setVisible(true); }
