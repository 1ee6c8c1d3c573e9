/*
 * Shows the ladder, the reports of the player's fights and the fights of the best in one list, a
 * tab for each. choose() asks the managers for a tab's data and marks the window dirty, and
 * onResetWnd() draws what they hold by then, so a tab can show its empty text until the answer
 * comes. A ladder row sends its challenge itself, and a row of the best fights asks for its
 * replay.
 */
#include "contests/ZR_PvpTable.h"

#include "contests/data/ZR_DataPVPManager.h"
#include "core/text/RichText.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "player/widgets/LordRow.h"
#include "player/widgets/Supplies.h"
#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"

#include <algorithm>

namespace {

class ZR_NodePVPInfo : public LordRow
{
public:
    // A newcomer is led to one row alone.
    ZR_NodePVPInfo(const ZR_DataPVPRank& place, bool isForNewcomers)
    {
        Ref<Label> roleRank;
        Ref<Button> fight;
        Ref<Node> nodeBattle, nodeCheck, nodeSelf;
        BIND(roleRank, fight, nodeBattle, nodeCheck, nodeSelf);
        click("onFightClicked",
              [place] { ZR_DataPVPManager::getInstance()->cs_pvp_fight(place.lord, place.rank); });
        click("onCheckClicked", [this] { showLineup(); });
        open(layoutFor(place.rank));

        const bool isSelf = place.lord.uid == ZR_RoleData::getInstance()->uid;
        roleRank->setText(std::to_string(place.rank));
        // The tutorial step is cleared in each row but the one that showLadder() picks.
        if (!isForNewcomers) fight->tutorial = 0;
        // Fight and check never show together, and the player's own row has no check.
        nodeSelf->setVisible(isSelf);
        nodeBattle->setVisible(place.canFight);
        nodeCheck->setVisible(!place.canFight && !isSelf);
        show(friendOrNot(place.lord));
    }

private:
    static std::string layoutFor(int rank)
    {
        // Ranks 1 to 3 have a layout each, 4 to 10 share the fourth, and from 11 on the plain one
        // serves.
        if (rank > 10) return "ccbfiles/obj_role_unit.ccbi";
        return fillIn("ccbfiles/obj_role_unit_top%d.ccbi", rank >= 1 && rank <= 3 ? rank : 4);
    }
};

}

ZR_PvpTable::ZR_PvpTable()
{
    // The order must be that of the enum Tab, since the index is cast to it here and in
    // onResetWnd().
    constexpr const char* tabs[][2] = {
        {"Scramble", "OnClickScramble"}, {"Report", "OnClickReport"}, {"ReportTop8", "OnClickReportTop8"}};
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        bind(tabs[i][0], m_tabs[i]);
        click(tabs[i][1], [this, i] { choose(Tab(i)); });
    }
    bind("m_pNodeMailNum", "MailNum", m_unread);
    BIND(rest_count, rest_recovery, m_pContainer);
    follow<ZR_DataPVPManager, ZR_RoleData, ZR_MailData>();
    open("ccbfiles/gui_main_pvprp_1.ccbi");
    // m_tab is still None, so this call passes the check for a change and sends the first request
    // for the ladder.
    choose(Ladder);
}

void ZR_PvpTable::choose(Tab tab)
{
    if (tab == Reports) ZR_MailData::getInstance()->cs_hist_get_list(kmMailsPvp); // again, with each tap
    // A tap on the open tab ends here and keeps its place in the list. The request for reports
    // stands above, so it is sent even then.
    if (std::exchange(m_tab, tab) == tab) return;

    auto* ladder = ZR_DataPVPManager::getInstance();
    if (tab == Ladder) ladder->cs_pvp_get_list();
    if (tab == BestFights) ladder->cs_pvp_get_first_eight_replays();
    // Forgetting the rank lets showLadder() go to the rivals again when the player comes back to
    // the ladder.
    m_rivalsOf = 0;
    m_pContainer->scrollToStart();
    dirty();
}

void ZR_PvpTable::onResetWnd()
{
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->setSelected(Tab(i) == m_tab);
    m_unread.show(ZR_MailData::getInstance()->queryMailUnRead(kmMailsPvp));
    showSupply(kBuyTimesPvp, *rest_count, "剩余次数:%d/%d", *rest_recovery, "下次恢复：%s");
    if (m_tab == Ladder) return showLadder();
    if (m_tab == BestFights) return showBestFights();
    m_pContainer->setEmptyText("还没有战报。与人一战，胜负都记在这里");
    showLetters(*m_pContainer, kmMailsPvp);
}

void ZR_PvpTable::showLadder()
{
    const auto* ladder = ZR_DataPVPManager::getInstance();
    const auto& ranks = ladder->ranks;
    m_pContainer->setEmptyText("擂鼓已响，对手正在赶来");

    const auto isSelf = [](auto& place) { return place.lord.uid == ZR_RoleData::getInstance()->uid; };
    const auto own = std::ranges::find_if(ranks, isSelf);
    // The row two places above his own: at index 7 it is 5. For the first two rows it is negative
    // and matches none, and without a row of his own it is 11.
    const int easyRival = own == ranks.end() ? 11 : int(own - ranks.begin()) - 2;
    m_pContainer->show(ranks, [easyRival](auto& place, int index) {
        return make<ZR_NodePVPInfo>(place, index == easyRival);
    });

    const auto rival = std::ranges::find(ranks, true, &ZR_DataPVPRank::canFight);
    // The rank is stored only if there is a rival, so a list that is still empty does not use up
    // the one scroll for this rank. Later resets with the same rank leave the list where the
    // player has moved it.
    if (rival == ranks.end() || std::exchange(m_rivalsOf, ladder->rank) == ladder->rank) return;
    const int isFirst = ladder->rank == 1; // then he sees himself above the others
    // At rank 1 with the first rival at index 1 this gives 0, which keeps his own row in sight;
    // max() guards against -1.
    m_pContainer->scrollTo(std::max(0, int(rival - ranks.begin()) - isFirst));
}

void ZR_PvpTable::showBestFights()
{
    auto* ladder = ZR_DataPVPManager::getInstance();
    const std::string words = withTags(ZR_GameInfo::GetConfigValue("email_content.xml", 301, "des"));
    m_pContainer->setEmptyText("巅峰之战，尚待群雄");
    m_pContainer->show(ladder->bestFights, [ladder, words](auto& fight, int) {
        const std::string winner = plainText(fight.winner);
        const auto watch = [ladder, fight] { ladder->cs_pvp_eight_replay(fight); };
        // The text takes the winner twice, as its first and third value.
        return make<LetterRow>(sMailCell::LadderReport,
                               fillIn(words, winner, plainText(fight.loser), winner, fight.rank), fight.time,
                               LetterRow::Deeds{{LetterRow::Replay, watch}});
    });
}
