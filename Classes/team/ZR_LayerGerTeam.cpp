/*
 * Draws the formation, where cards can be tapped and dragged: the lineup's are left to
 * LineupWindow, those of aid are handled here. One run of slot numbers covers both, and firstAide
 * divides them. A drop in aid notes the exchange and sends it to the server; the next drawing of
 * the aides glides the cards by that note.
 */
#include "team/ZR_LayerGerTeam.h"

#include "generals/ZR_NodeGerList.h"
#include "generals/data/ZR_GerManager.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"
#include "team/widgets/ZR_NodeGerAid.h"

ZR_LayerGerTeam::ZR_LayerGerTeam()
{
    BIND(text_attackCount, m_pAddAttck, m_pAddHp);
    for (size_t i = 0; i < m_aides.size(); ++i) bind("m_pNodeAid" + std::to_string(i), m_aides[i]);
    click("onCloseClicked", [] { goTo(page::general); });
    open("ccbfiles/gui_main_embattle.ccbi");
    if (Node* map = open("ccbfiles/gui_main_general_0.ccbi")) map->setZ(-1);
    follow<ZR_TeamData, ZR_GerManager, ZR_RoleData>();
    play("open");
}

void ZR_LayerGerTeam::onResetWnd()
{
    showHeader(true);
    const auto* team = ZR_TeamData::getInstance();
    text_attackCount->setText(std::to_string(team->getFightPower()));
    const auto bonus = team->getAidBonus();
    m_pAddAttck->setText(percentText(bonus.attack));
    m_pAddHp->setText(percentText(bonus.hp));
    // During a rearrangement the cards of aid are left alone, since showAides would put new ones
    // in their place.
    if (!isRearranging()) showAides();
    showLineup();
}

void ZR_LayerGerTeam::showAides()
{
    for (int i = 0; i < int(m_aides.size()); ++i) {
        const auto& aide = ZR_TeamData::getInstance()->aides[size_t(i)];
        const auto choose = [this, i] { pushLayer(make<ZR_NodeGerList>(ZR_NodeGerList::Helps, i)); };
        if (!aide.ger) {
            m_aides[i]->setContent(freePlaceOfAid(i, choose));
            continue;
        }
        const auto portrait =
            make<ZR_NodeGerAid>(*aide.ger, ZR_NodeGerAid::Marks{.isActive = aide.isActive()});
        // The card bears the shared slot number: the helper at place 2 gets 8, and cardTapped
        // takes 6 off again.
        m_aides[i]->setContent(make<ZR_NodeLineupCard>(portrait, firstAide + i));
    }
    // Must follow the loop, as it is the new cards that are to glide.
    glide(m_aides, m_exchange);
}

void ZR_LayerGerTeam::cardTapped(int slot)
{
    if (slot < firstAide) return LineupWindow::cardTapped(slot);
    openGeneral(ZR_TeamData::getInstance()->aides[size_t(slot - firstAide)].ger);
}

Node* ZR_LayerGerTeam::cardDropped(int slot, Point world)
{
    if (slot < firstAide) return LineupWindow::cardDropped(slot, world);
    auto* team = ZR_TeamData::getInstance();
    for (int target = 0; target < int(m_aides.size()); ++target) {
        if (!m_aides[target]->hit(world)) continue;
        // A locked place takes no card; null tells the caller that the drop found no target.
        if (!team->aides[size_t(target)].isUnlocked) return nullptr;
        const int from = slot - firstAide;
        // Slots and places count from 0, the request from 1. Slot 7 dropped on place 3 gives from
        // 1 and target 3, and sends 2 and 4.
        m_exchange = {from, target};
        team->cs_ger_lieu_move_pos(from + 1, target + 1, bound(this, [this] { rearranged(); }));
        return m_aides[target];
    }
    return nullptr;
}
