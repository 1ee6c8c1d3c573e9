/*
 * Shows treasures of two, three and four stars on a tab each, and the reports of robberies on a
 * fourth. choose() changes the tab and marks the window dirty, and onResetWnd() fills the list.
 * The button of a treasure leads to makeOrRob(), which either collects the treasure or asks for
 * lords with a piece of it and opens ZR_TreasureRobEnemyPanel when they have come. Progress comes
 * from ZR_TreasureScrambleManager, names and pictures from ItemManager.
 */
#include "contests/ZR_TreasureRobTable.h"

#include "contests/ZR_TreasureRobEnemyPanel.h"
#include "contests/data/Messages.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemAttribute.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "player/data/Purchases.h"
#include "player/widgets/Supplies.h"
#include "social/widgets/LetterRow.h"

#include "engine/nodes/List.h"
#include "engine/nodes/Sprite.h"

namespace {

class ZR_NodeTreasureUint : public View
{
public:
    ZR_NodeTreasureUint(const sComposeInformation& treasure, const ItemTemplete& kind,
                        std::function<void()> makeOrRob)
    {
        Ref<Sprite> TreasureFrame, m_pIconFrame;
        Ref<Label> TreasureName, TreasureAtt, ComplateProgress, StatusText;
        Ref<Button> btRobTreasure;
        Ref<Node> ready;
        BIND(TreasureFrame, m_pIconFrame, TreasureName, TreasureAtt, ComplateProgress, StatusText,
             btRobTreasure, ready);
        click("onRobTreasureClicked", std::move(makeOrRob));
        click("OnShowClicked", [treasure] { showItemKind(treasure.treasure); });
        open("ccbfiles/obj_treasure_unit.ccbi");

        std::string good;
        for (const auto& attribute : attributesOf(kind))
            good += fillIn("%s:%s ", attribute.name(), attribute.attrConvertToDesValue());
        TreasureFrame->setPicture(kind.icon);
        m_pIconFrame->setPicture(ZR_GerManager::getInstance()->getChangeVale(kind.star).cardFrame1);
        TreasureName->setText(kind.name, gradeColor(kind.star));
        TreasureAtt->setText(good);
        ComplateProgress->setText(fillIn("%d/%d", treasure.owns, treasure.needs));
        // There are three cases: a ready treasure can be made, one that is not ready but can be
        // robbed offers the robbery, and any other shows "合成" on a disabled button. makeOrRob()
        // decides by the same condition, so the two must change together.
        StatusText->setText(treasure.isReady() || !treasure.canBeRobbed() ? "合成" : "夺宝");
        btRobTreasure->setEnabled(treasure.isReady() || treasure.canBeRobbed());
        ready->setVisible(treasure.isReady());
    }
};

}

ZR_TreasureRobTable::ZR_TreasureRobTable()
{
    // The order must be that of the enum Tab, to which the index is cast.
    constexpr const char* tabs[][2] = {{"TreasureRob2", "OnClickRob2"},
                                       {"TreasureRob3", "OnClickRob3"},
                                       {"TreasureRob4", "OnClickRob4"},
                                       {"RobMail", "OnClickMail"}};
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        bind(tabs[i][0], m_tabs[i]);
        click(tabs[i][1], [this, i] { choose(Tab(i)); });
    }
    bind("m_pNodeMailNum", "MailNum", m_unread);
    BIND(treasurerobovertimes, m_pRecovery, m_pNodeTime, m_pContainer);
    follow<ZR_TreasureScrambleManager, ZR_RoleData, ZR_MailData>();
    open("ccbfiles/gui_main_pvprp_2.ccbi");
    // This passes the check in choose() because m_tab is still None.
    choose(TwoStars);
}

void ZR_TreasureRobTable::choose(Tab tab)
{
    if (tab == Reports) ZR_MailData::getInstance()->cs_hist_get_list(kmMailsRob); // again, with each tap
    // A second tap on the open tab leaves the list where it is; for the reports the request above
    // has gone out by then.
    if (std::exchange(m_tab, tab) == tab) return;
    m_pContainer->scrollToStart();
    dirty();
}

void ZR_TreasureRobTable::onResetWnd()
{
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->setSelected(Tab(i) == m_tab);
    m_unread.show(ZR_MailData::getInstance()->queryMailUnRead(kmMailsRob));
    m_pNodeTime->setVisible(m_tab != Reports);
    showSupply(kBuyTimesPlunder, *treasurerobovertimes, "剩余挑战次数:%d/%d", *m_pRecovery, "下一点恢复:%s");
    // Set before the list is filled, so letters stand one to a line and treasures in pairs.
    m_pContainer->columns = m_tab == Reports ? 1 : 2;
    // The star is the tab plus 2: TwoStars is 0 and gives 2, FourStars is 2 and gives 4. The star
    // tabs must therefore stay first in the enum, in rising order.
    if (m_tab == Reports)
        showLetters(*m_pContainer, kmMailsRob);
    else
        showTreasures(m_tab + 2);
}

void ZR_TreasureRobTable::showTreasures(int star)
{
    const auto kindOf = [](auto& treasure) {
        return ItemManager::getInstance()->getItemTempleteByID(treasure.treasure);
    };
    auto treasures = ZR_TreasureScrambleManager::getInstance()->treasures();
    // Treasures whose kind ItemManager does not know are dropped too, since the rows below
    // dereference kindOf() without a check.
    std::erase_if(treasures, [&](auto& treasure) { return treasure.star != star || !kindOf(treasure); });
    m_pContainer->show(std::move(treasures), [this, kindOf](auto& treasure, int) {
        // The handler holds its own copy of the treasure, as the click comes long after the row is
        // made.
        return make<ZR_NodeTreasureUint>(treasure, *kindOf(treasure),
                                         [this, treasure] { makeOrRob(treasure); });
    });
}

void ZR_TreasureRobTable::makeOrRob(const sComposeInformation& treasure)
{
    auto* treasures = ZR_TreasureScrambleManager::getInstance();
    const auto* role = ZR_RoleData::getInstance();
    // What is neither ready nor open to robbery would also go this way, but its button is
    // disabled.
    if (treasure.isReady() || !treasure.canBeRobbed()) return treasures->cs_plunder_collect(treasure.id);
    // The feature is checked before the times, so nobody is offered more robberies while he is not
    // admitted to them. Both checks come before the request, which is not sent if either fails.
    if (!role->admits(Feature::Plunder)) return;
    if (role->plunder.left < 1) return offerTimes(kBuyTimesPlunder);
    treasures->cs_plunder_tarlist(treasure.id);
    // The panel is made only when the answer has come, so it opens on the lords of this treasure.
    expect(message::victims, [this] { pushLayer(make<ZR_TreasureRobEnemyPanel>()); });
}
