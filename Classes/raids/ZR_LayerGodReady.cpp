/*
 * Builds the window once and then only refreshes it. The constructor finds the god by id, stops
 * early if there is none, and writes his name, picture and drops, which stay as they are. Prices,
 * the lineup and the button for ten duels change, so onResetWnd draws them from the stores the
 * window follows. A tap on a head or a challenge button just calls ZR_GodDataManager.
 */
#include "raids/ZR_LayerGodReady.h"

#include "generals/data/GerLook.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "raids/data/ZR_GodDataManager.h"
#include "team/data/ZR_TeamData.h"

#include "engine/nodes/Sprite.h"

namespace {

class ZR_NodeGeneralHeadUint : public View
{
public:
    ZR_NodeGeneralHeadUint(const GerLook& look, int place, bool isChosen)
    {
        // An empty look has no kind to take the face from, so this must return before anything
        // below reads it.
        if (!look) {
            fail();
            return;
        }
        Ref<Sprite> m_pGerFaceIcon;
        Ref<Node> m_pQualityColor, m_pSelectFrame;
        Ref<Label> m_pLevelNumber, m_pQualityNumber, m_pGerName;
        BIND(m_pGerFaceIcon, m_pQualityColor, m_pSelectFrame, m_pLevelNumber, m_pQualityNumber, m_pGerName);
        click("onItemClick", [place] { ZR_GodDataManager::getInstance()->cs_select_ger(place); });
        open("ccbfiles/obj_general_god.ccbi");
        m_pGerFaceIcon->setPicture(look.kind->gerFace);
        m_pQualityColor->setColor(look.color());
        m_pSelectFrame->setVisible(isChosen);
        m_pLevelNumber->setText(std::to_string(look.level));
        m_pQualityNumber->setText(look.rank());
        m_pGerName->setText(look.name(), look.color());
    }
};

}

ZR_LayerGodReady::ZR_LayerGodReady(uint16_t id)
{
    auto* gods = ZR_GodDataManager::getInstance();
    const auto* god = gods->getGodDataByDungeonID(id);
    // For an unknown id god is null and the look is made from icon 0. The check below then has to
    // end the constructor, since god is used without a test further down.
    const GerLook look(god ? god->icon : 0);
    if (!look) {
        fail();
        return;
    }

    Ref<Sprite> m_pGodFaceIcon;
    Ref<Label> m_pGodName;
    std::array<Ref<Label>, 2> drops;
    bind("m_pNodeGer", m_heads);
    BIND(m_pGodFaceIcon, m_pGodName);
    bind("m_pDropItem", drops);
    bind("m_pCoinOnce", m_once.coin);
    bind("m_pFreeOrPayTip", m_once.amount);
    bind("m_pCoinTen", m_ten.coin);
    bind("m_pPayPriceForTenTimesTip", m_ten.amount);
    BIND(m_pChallengeTenMenu);
    click("onChallengeOnceClicked", [gods, id] { gods->cs_challenge(id); });
    click("onChallengeTenthClicked", [gods, id] { gods->cs_challenge_ten(id); });
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_RoleData, ZR_GodDataManager, ZR_TeamData>();
    open("ccbfiles/gui_god_ready.ccbi");

    m_pGodName->setText(god->name);
    m_pGodFaceIcon->setPicture(god->figure);
    for (size_t i = 0; i < drops.size(); ++i) {
        const RewardLook drop({RewardTempleteValue::Item, god->drops[i], 1});
        drops[i]->setText(drop.name, drop.color());
    }
}

void ZR_LayerGodReady::Price::show(int gold) const
{
    // A price of 0 means free: the coin hides, and the word has to come after showGoldPrice
    // because it replaces what that has written.
    coin->setVisible(gold > 0);
    showGoldPrice(*amount, gold);
    if (gold == 0) amount->setText("免费");
}

void ZR_LayerGodReady::onResetWnd()
{
    const auto* gods = ZR_GodDataManager::getInstance();
    const auto& left = gods->duels;
    const auto& slots = ZR_TeamData::getInstance()->slots;
    m_once.show(left.freeTimes > 0 ? 0 : left.eachPayPrice);
    // Free duels are taken off the ten first. With 3 free and a price of 20 it costs 7 * 20 = 140;
    // with 10 or more free, max stops at 0 and the label says free.
    m_ten.show(left.eachPayPrice * std::max(0, 10 - left.freeTimes));
    m_pChallengeTenMenu->setEnabled(left.times() >= 10);

    const int fighter = gods->fighter();
    // Places count from 1, as the fighter is compared and chosen, while slots and heads count from
    // 0. An empty slot clears its head.
    for (int place = 1; place <= 6; ++place) {
        const auto& general = slots[size_t(place - 1)].ger;
        m_heads[size_t(place - 1)]->setContent(
            general ? make<ZR_NodeGeneralHeadUint>(*general, place, place == fighter).get() : nullptr);
    }
}
