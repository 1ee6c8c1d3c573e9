/*
 * Lets the player choose one of two lords and one of three stakes, and sends that choice as a bet.
 * Everything is drawn from a copy of the manager's offer taken at construction. The buttons only
 * store an index in m_side or m_stake and mark the window dirty; onResetWnd then shows the
 * selection. Sending the bet does not close the window: it closes when the betOnEmperor message
 * arrives.
 */
#include "contests/ZR_LayerEmperorBet.h"

#include "contests/data/Messages.h"
#include "core/Dice.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TitleManager.h"
#include "player/widgets/Price.h"

static auto* contest() { return ZR_EmperorDataManager::getInstance(); }

// The copy keeps what is shown and what is sent the same, even if the manager receives another
// offer meanwhile. The first side is drawn by lot; m_side indexes arrays of two, so dice(2) has to
// yield 1 or 2.
ZR_LayerEmperorBet::ZR_LayerEmperorBet() : m_offer(contest()->offer), m_side(size_t(dice(2) - 1))
{
    std::array<Ref<Label>, 2> name, coin;
    std::array<Ref<Sprite>, 2> face;
    constexpr const char* sides[] = {"One", "Two"};
    for (size_t i = 0; i < m_pRole.size(); ++i) {
        bind(fillIn("m_pRole%s", sides[i]), m_pRole[i]);
        bind(fillIn("m_pRole%sName", sides[i]), name[i]);
        bind(fillIn("m_pCoin%s", sides[i]), coin[i]);
        bind(fillIn("face%s", sides[i]), face[i]);
        click(fillIn("onRole%sClick", sides[i]), [this, i] {
            m_side = i;
            dirty();
        });
    }
    std::array<Ref<Label>, 3> money;
    constexpr const char* stakes[] = {"onFiCoin1Click", "onFiCoin2Click", "oFiCoin3Click"};
    for (size_t i = 0; i < m_pFiCoinBt.size(); ++i) {
        bind(fillIn("m_pFiCoin%dBt", i + 1), m_pFiCoinBt[i]);
        bind(fillIn("m_pFiCoin%d", i + 1), money[i]);
        click(stakes[i], [this, i] {
            m_stake = i;
            dirty();
        });
    }
    click("onBetClick", [this] {
        contest()->cs_emperor_role_bet(m_offer.place, m_offer.sides[m_side], m_offer.stakes[m_stake]);
    });
    click("onCloseClick", [this] { popLayer(); });
    on(message::betOnEmperor, [this] { popLayer(); });
    open("ccbfiles/gui_kingup.ccbi");

    for (size_t i = 0; i < face.size(); ++i) {
        // A side whose uid matches none of the known lords gives null here; its face is hidden and
        // its texts are left empty.
        const auto* lord = contest()->lord(m_offer.sides[i].uid);
        face[i]->setVisible(lord);
        name[i]->setText(lord ? lord->name : "");
        coin[i]->setText(lord ? formatBigNumber(m_offer.sides[i].money) : "");
        if (lord) face[i]->setPicture(lordFace(lord->title, lord->sex));
    }
    for (size_t i = 0; i < money.size(); ++i) {
        const int64_t stake = m_offer.stakes[i].money;
        money[i]->setText(std::to_string(stake));
        // Worked out once, when the window is built. onResetWnd does not repeat it, so coins
        // gained or spent while the window is open don't change the dimming.
        dimUnless(*money[i], ZR_RoleData::getInstance()->coin >= stake);
    }
}

void ZR_LayerEmperorBet::onResetWnd()
{
    for (size_t i = 0; i < m_pRole.size(); ++i) m_pRole[i]->setSelected(i == m_side);
    for (size_t i = 0; i < m_pFiCoinBt.size(); ++i) m_pFiCoinBt[i]->setSelected(i == m_stake);
}
