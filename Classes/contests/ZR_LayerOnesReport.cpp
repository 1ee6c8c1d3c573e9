/*
 * Shows past duels in one of two layouts. First fights come as lines with a replay each, and
 * turning a page asks for the lines from another start. Other duels come as rows with both scores,
 * and a touch on one opens ZR_LayerOnesReplay with its games. The rows are filled in onResetWnd()
 * from the history in ZR_OnesData.
 */
#include "contests/ZR_LayerOnesReport.h"

#include "contests/ZR_LayerOnesReplay.h"
#include "contests/data/ZR_OnesData.h"
#include "contests/widgets/FightRow.h"
#include "contests/widgets/TurnPages.h"
#include "core/text/Text.h"
#include "player/data/Lord.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_OnesData::getInstance(); }

namespace {

class ZR_NodeOnesEight : public View
{
public:
    explicit ZR_NodeOnesEight(const ZR_OnesRec& duel)
    {
        std::array<Ref<Label>, 2> role, power, score;
        constexpr const char* sides[] = {"One", "Two"};
        for (size_t i = 0; i < role.size(); ++i) {
            bind(fillIn("m_pRole%s", sides[i]), role[i]);
            bind(fillIn("m_p%sPower", sides[i]), power[i]);
            bind(fillIn("m_p%sScore", sides[i]), score[i]);
        }
        open("ccbfiles/obj_king_rp_unit7.ccbi");
        for (size_t i = 0; i < role.size(); ++i) {
            const auto& lord = i == 0 ? duel.first : duel.second;
            // A uid of 0 marks an empty place, where dashes stand for name, power and score.
            const bool isThere = lord.uid != 0;
            role[i]->setText(isThere ? shortName(lord.name) + serverMark(lord.server) : "--");
            power[i]->setText(isThere ? fillIn("战力值：%s", formatBigNumber((long long)lord.power)) : "--");
            score[i]->setText(isThere ? std::to_string(lord.winCount) : "--");
        }
    }
};

}

// The kind picks the layout in open(), so the history must be in ZR_OnesData before the window is
// made.
ZR_LayerOnesReport::ZR_LayerOnesReport() : m_kind(contest()->history.kind)
{
    BIND(m_pNode);
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_OnesData>();
    open(m_kind == ZR_OnesData::Preliminary ? "ccbfiles/gui_kingsever_rp.ccbi"
                                            : "ccbfiles/gui_kingsever_rp1.ccbi");
}

void ZR_LayerOnesReport::onResetWnd()
{
    const auto& history = contest()->history;
    // The layout fits one kind alone, so a history of another kind leaves the rows as they are.
    if (history.kind != m_kind) return;
    // The list goes to its start only for a new number: a second reset with the same one keeps the
    // reader's place.
    if (std::exchange(m_page, history.number) != history.number) m_pNode->scrollToStart();
    if (m_kind == ZR_OnesData::Preliminary) {
        auto lines = contest()->historyLines();
        showFights(*m_pNode, lines, [](auto& fight) { contest()->cs_cross_replay(fight, true); });
        return turnPages(*m_pNode, history.start, int(history.fights.size()), [](uint16_t start) {
            contest()->cs_cross_history(ZR_OnesData::Preliminary, start);
        });
    }
    m_pNode->show(history.fights, [](auto& duel, int) { return make<ZR_NodeOnesEight>(duel); });
    // The handler keeps its own copy of the duels, so an index still fits the rows shown after the
    // history has changed.
    m_pNode->onTouched = [this, duels = history.fights](int index) {
        pushLayer(make<ZR_LayerOnesReplay>(duels[size_t(index)]));
    };
}
