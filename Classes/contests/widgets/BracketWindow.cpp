#include "contests/widgets/BracketWindow.h"

#include "core/text/Text.h"

BracketWindow::BracketWindow(std::function<void(int)> watch, std::function<void(int)> bet)
{
    constexpr const char* fights[] = {"1_1", "1_2", "1_3", "1_4", "2_1", "2_2", "3_1"};
    for (size_t i = 0; i < m_replays.size(); ++i) {
        const int fight = int(i) + 1;
        bind(fillIn("m_pReplay%sBt", fights[i]), m_replays[i]);
        click(fillIn("onReplay%sClick", fights[i]), [watch, fight] { watch(fight); });
        if (!bet) continue;
        bind(fillIn("m_pBet%sBt", fights[i]), m_bets[i]);
        click(fillIn("onBet%sClick", fights[i]), [bet, fight] { bet(fight); });
    }
    for (int i = 0; i < 14; ++i)
        bind(i < 8    ? fillIn("m_pLine%d", i + 1)
             : i < 12 ? fillIn("m_pLine2_%d", i - 7)
                      : fillIn("m_pLine3_%d", i - 11),
             m_covers[size_t(i)]);
    BIND(m_pNode, m_pNodeEmperor, m_pEmperorName, m_pBetRole, m_pNodeBet, m_pBetCoin);
}

void BracketWindow::showEight(const std::vector<Place>& places)
{
    std::array<bool, 14> lit{};
    for (size_t i = 0; i < m_pNode.size(); ++i) {
        const Place place = i < places.size() ? places[i] : Place();
        m_pNode[i]->setContent(place.head);
        const size_t way[] = {i, 8 + i / 2, 12 + i / 4};
        for (int win = 0; win < std::min(place.wins, 3); ++win) lit[way[win]] = true;
    }
    for (size_t i = 0; i < lit.size(); ++i) {
        if (std::exchange(m_lit[i], lit[i]) == lit[i]) continue;
        const float after = i < 8 ? 0 : i < 12 ? 0.3f : 0.6f; // from the first duels towards the throne
        m_covers[i]->stopActions();
        m_covers[i]->run(wait(after) + fadeTo(0.4f, lit[i] ? 0 : 255));
    }
}

void BracketWindow::showChampion(const Ref<Node>& head, std::string_view name, int list)
{
    const std::pair champion(list, std::string(name));
    const auto before = std::exchange(m_champion, champion);
    if (head && before && before->first == list && before != champion) play("crowned");
    m_pNodeEmperor->setContent(head);
    m_pEmperorName->setText(name);
}

void BracketWindow::showFavourite(std::string_view name, uint64_t money)
{
    m_pBetRole->setText(name.empty() ? "--" : name);
    m_pBetCoin->setText(name.empty() ? "--" : formatBigNumber((long long)money));
    m_pNodeBet->setVisible(!name.empty());
}

void BracketWindow::showButtons(const Buttons& buttons, int first, int last)
{
    for (int i = 0; i < int(buttons.size()); ++i)
        if (buttons[size_t(i)]) buttons[size_t(i)]->setVisible(i + 1 >= first && i + 1 <= last);
}
