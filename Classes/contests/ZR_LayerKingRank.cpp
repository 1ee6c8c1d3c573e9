/*
 * Shows one page of an edition's ranking, with each lord's scores by round and in total. The page
 * lives in ZR_KingDataManager; pulling the list asks for another part of the same edition, and the
 * changed data then redraws this window. The number of the ranking tells a new page from a mere
 * redraw.
 */
#include "contests/ZR_LayerKingRank.h"

#include "contests/data/ZR_KingDataManager.h"
#include "contests/widgets/TurnPages.h"
#include "core/text/Text.h"
#include "player/data/Lord.h"

#include "engine/nodes/List.h"

namespace {

class ZR_LayerKingRankUnit : public View
{
public:
    ZR_LayerKingRankUnit(const ZR_KingRankUnit& lord, int place)
    {
        Ref<Label> m_pLevel, m_pName, m_pItem3;
        std::array<Ref<Label>, 3> m_pItem;
        BIND(m_pLevel, m_pName);
        bind("m_pItem0", m_pItem[0]);
        bind("m_pItem1", m_pItem[1]);
        bind("m_pItem2", m_pItem[2]);
        BIND(m_pItem3);
        open("ccbfiles/obj_king_rank_unit.ccbi");
        m_pLevel->setText(std::to_string(place));
        m_pName->setText(shortName(lord.name, 7));
        m_pItem3->setText(std::to_string(lord.totalScore));
        // A score of zero writes nothing, so the label keeps the text it has from the layout.
        for (size_t i = 0; i < m_pItem.size(); ++i)
            if (lord.scores[i] > 0) m_pItem[i]->setText(std::to_string(lord.scores[i]));
    }
};

}

ZR_LayerKingRank::ZR_LayerKingRank()
{
    BIND(m_pChapterTitle, m_pNodeSize);
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_KingDataManager>();
    open("ccbfiles/gui_king_rank.ccbi");
}

void ZR_LayerKingRank::onResetWnd()
{
    auto* contest = ZR_KingDataManager::getInstance();
    const auto& ranking = contest->ranking;
    m_pChapterTitle->setText(fillIn("第%d届 排名", ranking.period));
    // The list jumps to its start only when another page has come. A redraw for any other change
    // in the followed data leaves the number as it was, and so keeps the reader's position.
    if (std::exchange(m_page, ranking.number) != ranking.number) m_pNodeSize->scrollToStart();
    // Places count from one across pages: on a page that starts at 64, the row with index 0 gets
    // place 65.
    m_pNodeSize->show(ranking.lords, [start = ranking.start](auto& lord, int index) {
        return make<ZR_LayerKingRankUnit>(lord, start + index + 1);
    });
    constexpr int lastPlaces = 448; // of 512
    turnPages(
        *m_pNodeSize, ranking.start, int(ranking.lords.size()),
        [contest, period = ranking.period](uint16_t start) { contest->cs_king_rank(period, start); },
        lastPlaces);
}
