/*
 * Pages through a lineup, one sheet for each of its places, under a strip of portraits. The window
 * owns the lineup, and the sheets are filled from it alone, not from the player's own team. The
 * pages' index is the one record of who is shown: a swipe reports through onTurned, a touch in the
 * strip through moveToIndex, and both end in redrawing the strip.
 */
#include "team/ZR_LayerEqCompare.h"

#include "generals/widgets/ZR_NodeGerCard.h"
#include "team/GerSheet.h"
#include "team/widgets/ZR_NodeGerAid.h"
#include "ui/ZR_LayerCycleScrollView.h"

#include "engine/nodes/List.h"

namespace {

class ZR_LayerEqOther : public GerSheet
{
public:
    // Each place handed in must have its general, since place.ger is dereferenced unchecked. The
    // nodes bound here are locals because the sheet is filled once and not updated later.
    ZR_LayerEqOther(const LineupDetail& lineup, const LineupDetail::Place& place)
    {
        Ref<Node> gerCard;
        Ref<Label> m_pAidAddAtk, m_pAidAddHp;
        BIND(gerCard, m_pAidAddAtk, m_pAidAddHp);
        open("ccbfiles/gui_equip_gerneral3.ccbi");

        const GerLook look(*place.ger);
        gerCard->setContent(make<ZR_NodeGerCard>(look, besideItsName));
        showGeneral(*place.ger);
        showDestinies(*place.ger, [&](auto& destiny) { return lineup.stateOf(destiny, place); });
        // The array counts from 0 but worn places count from 1, so items[0] goes to place 1.
        for (size_t i = 0; i < place.items.size(); ++i) showWorn(int(i) + 1, place.items[i]);
        showLimits(lineup.level);
        m_pAidAddAtk->setText("(" + percentText(lineup.aidAttack) + ")");
        m_pAidAddHp->setText("(" + percentText(lineup.aidHp) + ")");
    }
};

}

ZR_LayerEqCompare::ZR_LayerEqCompare(LineupDetail lineup, int index) : m_lineup(std::move(lineup))
{
    BIND(text_tile, m_pScoller, m_pNodeScroller);
    Ref<Node> m_pSpLeft, m_pSpRight;
    BIND(m_pSpLeft, m_pSpRight);
    click("onStripBackClicked", [this] { turnStrip(*m_pNodeScroller, -1); });
    click("onStripOnClicked", [this] { turnStrip(*m_pNodeScroller, 1); });
    click("onBackClicked", [this] { popLayer(); });
    open("ccbfiles/gui_result_compareteam2.ccbi");
    showArrows(*m_pNodeScroller, m_pSpLeft, m_pSpRight);

    m_pages = make<ZR_LayerCycleScrollView>(m_pScoller->size());
    m_pages->isRing = false;
    m_pages->onTurned = [this] { showPortraits(); };
    // The pages are made from m_lineup, which the constructor has already moved into the window,
    // and index picks the one to begin with.
    m_pages->show(
        int(m_lineup.places.size()),
        [this](int place) {
            const auto page = make<Node>();
            page->setSize(m_pages->size());
            page->setContent(make<ZR_LayerEqOther>(m_lineup, m_lineup.places[size_t(place)]));
            return page;
        },
        index);
    m_pScoller->add(m_pages);
}

void ZR_LayerEqCompare::onResetWnd()
{
    text_tile->setText(m_lineup.name);
    showPortraits();
}

void ZR_LayerEqCompare::moveToIndex(int index)
{
    m_pages->turnTo(index);
    showPortraits();
}

void ZR_LayerEqCompare::showPortraits()
{
    // Taken once and captured by value, so the marked portrait matches the page at the time of
    // drawing; after a turn the strip must be drawn again.
    const int shown = m_pages->index();
    showStrip(*m_pNodeScroller, int(m_lineup.places.size()), shown, [this, shown](int index) {
        return make<ZR_NodeGerAid>(*m_lineup.places[size_t(index)].ger,
                                   ZR_NodeGerAid::Marks{.isChosen = index == shown},
                                   [this, index] { moveToIndex(index); });
    });
}
