/*
 * Lists the fights over mines, each as a row with a sentence, its time and a replay. It opens the
 * same layout as ZR_LayerMining and turns it into the second tab by showing the container of
 * reports and hiding the rest. The reports are requested by the mountain before this window opens;
 * here they are only read from the store, newest first.
 */
#include "guild/mining/ZR_LayerMineReport.h"

#include "guild/mining/data/ZR_MiningDataManager.h"
#include "social/widgets/LetterRow.h"

#include "core/text/RichText.h"
#include "core/text/Text.h"
#include "ui/ZR_LayerCommonHelp.h"

#include "engine/nodes/Button.h"

static std::string textOf(const ZR_MineReportData& report)
{
    // The lord's own attack names the owner of the mine. A defence names the attacker and the
    // coins instead, so the two pairs of texts take different values.
    if (!report.isDefence)
        return fillIn(getText(report.isRobbed ? 80000018 : 80000017), plainText(report.ownerName));
    const std::string& text = getText(report.isRobbed ? 80000015 : 80000016);
    return fillIn(text, plainText(report.attackerName), report.robCoin);
}

// ZR_NodeMineReport
static Ref<Node> rowOf(const ZR_MineReportData& report, int)
{
    constexpr int swords = 7;
    // The report is copied into the handler, as the store's list is replaced with the next reply.
    const auto replay = [report] { ZR_MiningDataManager::getInstance()->cs_mine_replay(report); };
    return make<LetterRow>(swords, textOf(report), report.time,
                           LetterRow::Deeds{{LetterRow::Replay, replay}});
}

ZR_LayerMineReport::ZR_LayerMineReport()
{
    Ref<Node> m_pNight, m_pNodeTips, m_pNodeMineBtn;
    Ref<Button> m_pFightReportBtn;
    BIND(m_pNight, m_pNodeTips, m_pNodeMineBtn, m_pFightReportBtn, m_pReportContainer);
    click("onFightReportBtnClick", [] {}); // the tab that is open
    click("onMineAreaBtnClick", [this] { popLayer(); });
    click("onHelpClick", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/mine_help_content.xml", "ccbfiles/gui_mining_help.ccbi"));
    });
    open("ccbfiles/gui_main_mining.ccbi");
    follow<ZR_MiningDataManager>();

    // The layout serves both tabs, so what belongs to the mountain must be hidden by hand once it
    // is open.
    m_pNight->setVisible(true); // behind what is read
    m_pNodeTips->setVisible(false);
    m_pNodeMineBtn->setVisible(false);
    m_pReportContainer->setVisible(true);
    m_pFightReportBtn->setSelected(true);
}

void ZR_LayerMineReport::onResetWnd()
{
    m_pReportContainer->show(ZR_MiningDataManager::getInstance()->reports, rowOf);
}
