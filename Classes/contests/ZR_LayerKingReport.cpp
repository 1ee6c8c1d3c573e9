/*
 * Shows the fights of one edition and round, either all of them or only those of the player. Round
 * buttons and paging send requests, and the answer replaces the report in ZR_KingDataManager,
 * which redraws this window. The switch to the player's own fights needs no request, as it filters
 * the lines already here. Each redraw also calls followRounds, so a running contest moves on while
 * the reports are read.
 */
#include "contests/ZR_LayerKingReport.h"

#include "contests/ZR_LayerKing.h"
#include "contests/widgets/FightRow.h"
#include "contests/widgets/TurnPages.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_KingDataManager::getInstance(); }

ZR_LayerKingReport::ZR_LayerKingReport()
{
    constexpr const char* tabs[][2] = {{"m_pStarItem0", "onStarOneListClick"},
                                       {"m_pStarItem1", "onStarTowListClick"},
                                       {"m_pStarItem2", "onStarThreeListClick"}};
    for (size_t i = 0; i < m_pStarItem.size(); ++i) {
        bind(tabs[i][0], m_pStarItem[i]);
        click(tabs[i][1], [this, i] { askFor(uint8_t(i + 1)); });
    }
    BIND(m_pSelf, m_pAll, m_pChapterTitle, m_pNodeSize);
    click("onRankSelfClick", [this] { showOwn(true); });
    click("onRankAllClick", [this] { showOwn(false); });
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_KingDataManager>();
    open("ccbfiles/gui_king_rp.ccbi");
}

// Refuses a round that isn't finished. Round 1 passes unchecked, and a past edition has all its
// rounds; in the present one round 2 can be seen only once the contest's round is 3 or more.
void ZR_LayerKingReport::askFor(uint8_t round)
{
    const int period = contest()->report.period;
    const bool isOver = round == 1 || period <= contest()->lastPeriodId || contest()->round > round;
    if (!isOver) return ZR_Message::toast("本轮还未结束不能查看");
    contest()->cs_king_history(period, round);
}

void ZR_LayerKingReport::showOwn(bool own)
{
    m_showsOwn = own;
    m_pNodeSize->scrollToStart();
    dirty();
}

void ZR_LayerKingReport::onResetWnd()
{
    const auto& report = contest()->report;
    const auto [period, round] = std::pair(report.period, report.round);
    // A report with a new number starts from the top with everybody's fights, so the filter does
    // not carry over to another round or page.
    if (std::exchange(m_page, report.number) != report.number) {
        m_showsOwn = false;
        m_pNodeSize->scrollToStart();
    }
    for (size_t i = 0; i < m_pStarItem.size(); ++i) m_pStarItem[i]->setSelected(i + 1 == report.round);
    m_pChapterTitle->setText(fillIn("第%d届 战报", report.period));
    m_pSelf->setVisible(!m_showsOwn);
    m_pAll->setVisible(m_showsOwn);
    followRounds(this);

    // A copy, because the filter below erases lines and the manager's report must stay whole for
    // the switch back to all fights.
    auto lines = report.lines;
    if (m_showsOwn)
        std::erase_if(lines, [&own = ZR_RoleData::getInstance()->name](auto& line) {
            // Lines of another kind than a fight give null here and are kept; only fights in which
            // neither side bears the player's name are removed.
            const auto* fight = std::get_if<ZR_KingFightUnit>(&line);
            return fight && fight->first != own && fight->second != own;
        });
    showFights(*m_pNodeSize, lines, [](auto& fight) { contest()->cs_king_replay(fight); });
    // The filtered list can't be paged by its length, so the handler that an earlier redraw may
    // have set is cleared. Without this, a pull would still fetch a page and thereby end the
    // filtered view.
    if (m_showsOwn) return void(m_pNodeSize->onPulled = {});
    turnPages(*m_pNodeSize, report.start, report.count,
              [period, round](uint16_t start) { contest()->cs_king_history(period, round, start); });
}
