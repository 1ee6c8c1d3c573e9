/*
 * Lists the war's fights from the manager's reports, each with both names, its result and stars,
 * and a button that plays it again. The reports are asked for by whoever opens the window, not
 * here.
 */
#include "guild/war/ZR_LayerUnionWarReport.h"

#include "guild/war/data/ZR_UnionWarDataManager.h"

#include "core/text/Text.h"

namespace {

class ZR_NodeUnionReportUnite : public View
{
public:
    explicit ZR_NodeUnionReportUnite(const ZR_UnionFighteRecord& record)
    {
        Ref<Label> m_pBattleDetail, m_pBattleResult;
        std::array<Ref<Node>, 3> m_pStar;
        BIND(m_pBattleDetail, m_pBattleResult, m_pStar);
        // The record is copied into the click, since the manager replaces its reports with a new
        // answer and a reference into them would dangle.
        click("onCheckClick",
              [record] { ZR_UnionWarDataManager::getInstance()->cs_family_fight_replay(record); });
        open("ccbfiles/obj_coalitionlist_unit.ccbi");

        m_pBattleDetail->setText(fillIn(getText(50000009), record.Name1, record.Name2));
        m_pBattleResult->setText(
            fillIn(getText(record.isWon ? 50000010 : 50000011), record.Name3, record.WinStar));
        for (int star = 0; star < 3; ++star) m_pStar[size_t(star)]->setVisible(star < record.WinStar);
    }
};

}

ZR_LayerUnionWarReport::ZR_LayerUnionWarReport()
{
    BIND(m_pListSize);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_coalitionlist_warfare03.ccbi");
}

void ZR_LayerUnionWarReport::showGuild()
{
    m_pListSize->show(ZR_UnionWarDataManager::getInstance()->reports,
                      [](auto& record, int) { return make<ZR_NodeUnionReportUnite>(record); });
}
