#pragma once

#include "ui/ZR_LayerWindow.h"

#include <optional>

// The window of a contest's last eight, whose layout has a <Bracket>: four lords on each side, whose ways meet
// below the throne. Their seven fights have numbers: 1 to 4 the first ones, from above and the left side first,
// 5 and 6 the semi-finals, 7 the final.
class BracketWindow : public ZR_LayerWindow
{
protected:
    // What the buttons at a fight do; without `bet` the layout has none for bets.
    explicit BracketWindow(std::function<void(int fight)> watch, std::function<void(int fight)> bet = {});

    struct Place {
        Ref<Node> head;
        int wins = 0; // each lights the next part of his way
    };
    void showEight(const std::vector<Place>& places);
    // Null: there is none yet. One who is crowned while the player looks on is hailed; `list`: where several are played.
    void showChampion(const Ref<Node>& head, std::string_view name, int list = 0);

    // By whom the player stands, and with how much silver. An empty name: nobody yet.
    void showFavourite(std::string_view name, uint64_t money);

    // Whose fights have a button: none when `last` is 0.
    void showReplays(int last) { showButtons(m_replays, 1, last); }
    void showBets(int first, int last) { showButtons(m_bets, first, last); }

private:
    using Buttons = std::array<Ref<Button>, 7>;
    static void showButtons(const Buttons& buttons, int first, int last);

    std::array<Ref<Node>, 8> m_pNode;
    std::array<Ref<Node>, 14> m_covers; // over the ways: eight, four and two
    std::array<bool, 14> m_lit{};       // where somebody has won, so that the cover is gone
    Buttons m_replays, m_bets;
    Ref<Node> m_pNodeEmperor;
    Ref<Label> m_pEmperorName, m_pBetRole, m_pBetCoin;
    Ref<Node> m_pNodeBet;
    std::optional<std::pair<int, std::string>> m_champion; // and his list, as last shown
};
