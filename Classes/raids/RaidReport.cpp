/*
 * Builds the windows that tell how a raid went: its ending, the ranking while it runs, and the
 * look back at the raid before. Each gets the raid's place as a key, opens the layout that belongs
 * to it and fills its labels once while it is made, so the data must have arrived before the
 * window is created. Both rankings share one list, Harms, laid over different layouts with 10 or
 * 11 places.
 */
#include "raids/RaidReport.h"

#include "core/text/Text.h"
#include "player/data/Lord.h"
#include "player/widgets/Hub.h"

#include "engine/nodes/List.h"

namespace {

// Places of a layout, filled with who has done most. Those that stay free aren't seen, but for the first.
class Harms : public View
{
public:
    Harms(std::string_view layout, size_t places, const std::vector<ZR_EventHarm>& harms, uint32_t maxHp,
          std::function<void()> close = {})
    {
        struct Place {
            Ref<Label> name, harm;
            Ref<Node> board;
        };
        // The vector gets its full size before the first bind, because open() fills these very
        // Refs and they mustn't move in between.
        std::vector<Place> all(places);
        for (size_t i = 0; i < places; ++i) {
            const std::string number = std::to_string(i);
            bind("m_pUserName" + number, all[i].name);
            bind("m_pAttack" + number, all[i].harm);
            bind("m_pSprite" + number, all[i].board);
        }
        if (close) click("onReportClick", close);
        open(layout);
        for (size_t i = 0; i < places; ++i) {
            // With 3 harms and 10 places, boards 0 to 2 are seen and 3 to 9 hidden. Harms beyond
            // the last place are left out.
            all[i].board->setVisible(i < harms.size());
            if (i >= harms.size()) continue;
            all[i].name->setText(shortName(harms[i].name, 10));
            all[i].harm->setText(harmText(harms[i].harm, maxHp));
        }
        // The loop has just hidden board 0 as well, so it has to be shown again for the
        // placeholder.
        if (harms.empty()) {
            all[0].board->setVisible(true);
            all[0].name->setText("虚位以待", faintText);
        }
    }
};

class ZR_NodeLuckyPlayer : public View
{
public:
    explicit ZR_NodeLuckyPlayer(std::string_view lord)
    {
        Ref<Label> name;
        BIND(name);
        open("ccbfiles/obj_boss_scorelucky.ccbi");
        name->setText(shortName(lord));
    }
};

}

std::string harmText(uint32_t harm, uint32_t maxHp)
{
    return fillIn("%d (%.2f%%)", harm, percentOf(harm, maxHp));
}

RaidEnding::RaidEnding(RaidPlace place, const ZR_EventData::Ending& ending)
{
    Ref<Node> m_pWin, m_pLose, m_pGains;
    Ref<Label> m_pText, m_pHarm, m_pReputation, m_pCoin;
    BIND(m_pWin, m_pLose, m_pGains, m_pText, m_pHarm, m_pReputation, m_pCoin);
    click("onCommitClicked", [this] { removeFromParent(); });
    open("ccbfiles/gui_raid_over.ccbi");

    const auto& kind = raidOf(place).kind;
    // Whether he took part is judged by what he got: one of the three above zero is enough. It
    // chooses the sentence and, after a victory, whether the gains are seen.
    const bool hasFought = ending.harm > 0 || ending.reputation > 0 || ending.coin > 0;
    const auto fallen =
        hasFought ? "%s已经被击杀。\n本次%s，主公您：" : "%s已经被击杀。\n本次%s，主公并未出战。";
    const auto heldOut = "%s坚不可摧，各路诸侯只好散去。";
    m_pWin->setVisible(ending.isKilled);
    m_pLose->setVisible(!ending.isKilled);
    m_pGains->setVisible(ending.isKilled && hasFought);
    m_pText->setText(ending.isKilled ? fillIn(fallen, kind.foe, getText(kind.name))
                                     : fillIn(heldOut, kind.place));
    m_pHarm->setText(std::to_string(ending.harm));
    m_pReputation->setText(formatBigNumber(ending.reputation));
    m_pCoin->setText(formatBigNumber(ending.coin));
}

ZR_NodeHuLaoReport::ZR_NodeHuLaoReport(RaidPlace place)
{
    const auto& raid = raidOf(place);
    add(make<Harms>(layoutOf(place, "gui_%s_rank"), 10, raid.harms, raid.maxHp, [this] { popQuietly(); }));
}

ZR_NodeHuLaoPreReport::ZR_NodeHuLaoPreReport(RaidPlace place)
{
    const auto& raid = raidOf(place);
    const auto& report = raid.lastReport;
    BIND(m_pBossLevel, m_pLevelTime, m_pNodeWin, m_pNodeWinSub, NodeLuckyPlayer, m_pNodeLose,
         m_pNodeFailScroll);
    click("onBackClick", [this] {
        if (auto* hub = above<Hub>(this)) hub->reopen();
    });
    open(layoutOf(place, "gui_%s_score"));

    m_pBossLevel->setText(fillIn("%s品阶:%d", raid.kind.foe, report.bossLevel));
    // 754 seconds become 12 and 34.
    m_pLevelTime->setText(fillIn("耗时:%02d分%02d秒", report.seconds / 60, report.seconds % 60));
    // The outcome is read from the list of harms: an empty one counts as a raid that the foe has
    // survived.
    const bool isKilled = !report.harms.empty();
    m_pNodeWin->setVisible(isKilled);
    m_pNodeLose->setVisible(!isKilled);
    if (isKilled)
        showVictory(place);
    else
        m_pNodeFailScroll->setContent(layout::read(layoutOf(place, "obj_%s_scoreLab")).root);
}

void ZR_NodeHuLaoPreReport::showVictory(RaidPlace place)
{
    const auto& report = raidOf(place).lastReport;
    m_pNodeWinSub->show(
        {make<Harms>(layoutOf(place, "obj_%s_scorehave"), 11, report.harms, report.bossMaxHp)});
    NodeLuckyPlayer->show(report.luckyRoles, [](auto& name, int) { return make<ZR_NodeLuckyPlayer>(name); });
}
