/*
 * Lists the candidates in ZR_OnesData with their popularity, a button to bet on each and a mark
 * for the champion. The button shows only while the player supports nobody and canSupport() holds;
 * it sends the lord's uid through cs_cross_support(). The price above depends on lastType and is
 * compared with the player's coins, so the window follows both sources.
 */
#include "contests/ZR_LayerOnesSupport.h"

#include "contests/data/ZR_OnesData.h"
#include "core/text/Text.h"
#include "player/data/Lord.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/LordRow.h"
#include "player/widgets/Price.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_OnesData::getInstance(); }

namespace {

// Above 100000000 two decimals are written, so 250000000 gives "2.50亿"; exactly 100000000 still
// goes to formatBigNumber().
std::string popularity(uint64_t price)
{
    constexpr uint64_t hundredMillion = 100000000;
    return price > hundredMillion ? fillIn("%.2f亿", double(price) / hundredMillion)
                                  : formatBigNumber((long long)price);
}

// Only the winner of round 1 counts, and only once the contest is over. A duel without a winner
// gives null and is passed by.
bool isChampion(uint32_t uid)
{
    const auto& ones = *contest();
    return ones.isOver() && std::ranges::any_of(ones.fights, [uid](auto& duel) {
               const auto* winner = duel.round == 1 ? duel.getWinner() : nullptr;
               return winner && winner->uid == uid;
           });
}

class ZR_NodeOnesSupport : public LordRow
{
public:
    explicit ZR_NodeOnesSupport(const ZR_OnesSupport& lord)
    {
        Ref<Node> m_pNodeBet, m_pNodeChampion;
        BIND(m_pNodeBet, m_pNodeChampion);
        click("onBetClicked", [uid = lord.uid] { contest()->cs_cross_support(uid); });
        open("ccbfiles/obj_role_unit6.ccbi");
        Lord shown = lord; // beside his server there is little room
        shown.name = shortName(lord.name);
        show(shown, fillIn("人气 %s", popularity(lord.price)), serverMark(lord.server));
        m_pNodeBet->setVisible(contest()->supported == 0 && contest()->canSupport());
        m_pNodeChampion->setVisible(isChampion(lord.uid));
    }
};

}

ZR_LayerOnesSupport::ZR_LayerOnesSupport()
{
    BIND(m_pSupportMoney, m_pContainer);
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_OnesData, ZR_RoleData>();
    open("ccbfiles/gui_king_sever_guess.ccbi");
}

void ZR_LayerOnesSupport::onResetWnd()
{
    const auto price = int64_t(ZR_OnesData::priceOf(contest()->lastType));
    showPrice(*m_pSupportMoney, price, ZR_RoleData::getInstance()->coin >= price);
    m_pContainer->show(contest()->candidates, [](auto& lord, int) { return make<ZR_NodeOnesSupport>(lord); });
}
