/*
 * Builds a window for one duel: both lords with their final scores above, and a row for each game
 * below. The score in a row is not stored but counted from the winners of the games up to it, and
 * the lords change sides from row to row. A click on a row's replay asks ZR_OnesData for that game
 * by its number.
 */
#include "contests/ZR_LayerOnesReplay.h"

#include "contests/data/ZR_OnesData.h"
#include "core/text/Text.h"

#include "engine/nodes/List.h"

namespace {

// Of a game.
struct Side {
    // Refers to the lord inside the duel, so a Side must not outlive it.
    const ZR_OnesRole& lord;
    int wins; // games won by then
};

class ZR_NodeOnesRplayUnit : public View
{
public:
    ZR_NodeOnesRplayUnit(const Side& attacker, const Side& defender, uint64_t replay)
    {
        std::array<Ref<Label>, 2> name, number, server;
        constexpr const char* sides[] = {"Atk", "Def"};
        for (size_t i = 0; i < name.size(); ++i) {
            bind(fillIn("m_pRole%sName", sides[i]), name[i]);
            bind(fillIn("m_p%sNum", sides[i]), number[i]);
            bind(fillIn("m_p%sServer", sides[i]), server[i]);
        }
        // The click comes after the sides are gone, so its handler holds a copy of the names and
        // the number.
        const ZR_KingFightUnit game{attacker.lord.name, defender.lord.name, false, replay};
        click("onRelayClick", [game] { ZR_OnesData::getInstance()->cs_cross_replay(game, false); });
        open("ccbfiles/obj_king_rp_unit8.ccbi");
        for (size_t i = 0; i < name.size(); ++i) {
            const auto& [lord, wins] = i == 0 ? attacker : defender;
            name[i]->setText(shortName(lord.name)); // above they stand whole
            number[i]->setText(std::to_string(wins));
            server[i]->setText(serverMark(lord.server));
        }
    }
};

}

ZR_LayerOnesReplay::ZR_LayerOnesReplay(const ZR_OnesRec& duel)
{
    Ref<Label> m_pRoleOneName, m_pRoleOneScore, m_pRoleTwoName, m_pRoleTwoScore;
    Ref<List> m_pNodeSize;
    BIND(m_pRoleOneName, m_pRoleOneScore, m_pRoleTwoName, m_pRoleTwoScore, m_pNodeSize);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_kingsever_rp2.ccbi");
    m_pRoleOneName->setText(duel.first.name);
    m_pRoleOneScore->setText(std::to_string(duel.first.winCount));
    m_pRoleTwoName->setText(duel.second.name);
    m_pRoleTwoScore->setText(std::to_string(duel.second.winCount));

    m_pNodeSize->show(duel.games, [duel](auto& game, int index) {
        // The end lies one past this game, so the game itself counts. If the first lord wins games
        // 0 and 2, the row of index 2 has won = 2 and leaves the second lord 3 - 2 = 1.
        const auto end = duel.games.begin() + index + 1;
        const int won =
            int(std::count_if(duel.games.begin(), end, [](auto& game) { return game.isFirstWinner; }));
        const Side first{duel.first, won}, second{duel.second, index + 1 - won};
        const bool isFirstAttacker = index % 2 == 0; // they take turns
        return isFirstAttacker ? make<ZR_NodeOnesRplayUnit>(first, second, game.replay)
                               : make<ZR_NodeOnesRplayUnit>(second, first, game.replay);
    });
}
