#include "contests/widgets/FightRow.h"

#include "core/text/Text.h"
#include "player/data/Lord.h"

#include "engine/nodes/List.h"
#include "engine/nodes/View.h"

namespace {

class ZR_LayerRpUnit : public View
{
public:
    ZR_LayerRpUnit(const ZR_KingFightUnit& fight, const std::function<void(const ZR_KingFightUnit&)>& watch)
    {
        Ref<Label> m_pWiner, m_pLabelWait;
        Ref<Button> m_pControl;
        BIND(m_pFighter, m_pWiner, m_pLabelWait, m_pControl);
        click("onClickReport", [fight, watch] { watch(fight); });
        open("ccbfiles/obj_king_rp_unit.ccbi");
        m_pFighter->setText(fillIn("%s 对阵 %s", shortName(fight.first), shortName(fight.second)));
        m_pWiner->setText(fillIn("胜利方: %s", fight.winner()));
        m_pControl->setVisible(fight.replay); // a lord without a rival goes on without a fight
        m_pWiner->setVisible(!fight.isNew);
        m_pLabelWait->setVisible(fight.isNew);
        if (fight.isNew) play("Default Timeline");
    }
    explicit ZR_LayerRpUnit(const ZR_KingFightUnitDescrible& heading)
    {
        BIND(m_pFighter);
        open(heading.isChampion ? "ccbfiles/obj_king_rp_unit3.ccbi" : "ccbfiles/obj_king_rp_unit2.ccbi");
        m_pFighter->setText(heading.text);
        if (heading.isNew) play("Default Timeline");
    }

private:
    Ref<Label> m_pFighter;
};

}

void showFights(List& list, FightLines& lines, std::function<void(const ZR_KingFightUnit&)> watch)
{
    const auto shown = std::make_shared<FightLines>(lines);
    list.showRows(int(lines.size()), [shown, watch = std::move(watch)](int index) -> Ref<Node> {
        const FightLine& line = (*shown)[size_t(index)];
        if (const auto* heading = std::get_if<ZR_KingFightUnitDescrible>(&line))
            return make<ZR_LayerRpUnit>(*heading);
        return make<ZR_LayerRpUnit>(std::get<ZR_KingFightUnit>(line), watch);
    });
    // They have been shown: neither the next redraw nor a row that is scrolled back begins anew.
    for (FightLines* all : {&lines, shown.get()})
        for (auto& line : *all) std::visit([](auto& shown) { shown.isNew = false; }, line);
}
