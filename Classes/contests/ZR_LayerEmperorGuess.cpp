/*
 * Lists the player's bets, one row for each entry the manager holds when the window opens. A row
 * names the two opponents and the chosen lord, and then shows either that the game is still open
 * or what the bet paid. The list is filled once in the constructor and does not follow later
 * changes.
 */
#include "contests/ZR_LayerEmperorGuess.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "player/data/Lord.h"

#include "engine/nodes/List.h"

namespace {

class ZR_NodeEmperorGuess : public View
{
public:
    explicit ZR_NodeEmperorGuess(const ZR_EmperorBetInfoData& bet)
    {
        Ref<Label> m_pBetInfo, m_pBetRole, m_pResult, m_pLabelResult, m_pCoin;
        BIND(m_pBetInfo, m_pBetRole, m_pResult, m_pLabelResult, m_pCoin);
        open("ccbfiles/obj_guess_unit.ccbi");
        m_pBetInfo->setText(fillIn("%s  对阵  %s", shortName(bet.first), shortName(bet.second)));
        m_pBetRole->setText(shortName(bet.chosen));

        const bool isRight = bet.isRight == ZR_EmperorBetInfoData::Right;
        const bool isDecided = isRight || bet.isRight == ZR_EmperorBetInfoData::Wrong;
        // A right guess pays double and a wrong one gives half back, rounded down: a bet of 1001
        // brings 2002 or 500. The amount is widened to 64 bits before doubling, so that large bets
        // don't overflow. For an undecided bet the value is worked out but not shown.
        const uint64_t back = isRight ? uint64_t{bet.betMoney} * 2 : bet.betMoney / 2;
        m_pResult->setText(!isDecided ? "还没结束" : isRight ? "正确" : "错误");
        if (isDecided) m_pResult->setColor(isRight ? grownColor : lackingColor);
        m_pLabelResult->setText(!isDecided ? "" : isRight ? "获得" : "返还");
        m_pCoin->setText(isDecided ? fillIn("%d 银两", back) : "");
    }
};

}

ZR_LayerEmperorGuess::ZR_LayerEmperorGuess()
{
    Ref<List> m_pNode;
    BIND(m_pNode);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_guess_answer.ccbi");
    m_pNode->show(ZR_EmperorDataManager::getInstance()->bets,
                  [](auto& bet, int) { return make<ZR_NodeEmperorGuess>(bet); });
}
