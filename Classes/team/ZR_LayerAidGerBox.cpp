/*
 * Runs single drills on one place of aid and shows what its three boxes hold. Each reset reads the
 * state anew from ZR_TeamData, so the window keeps no copy of its own. A press passes through
 * askAndDrill, which may put a question first, and ends in the base window's drill; the batch
 * button leads to a window of its own for the same place.
 */
#include "team/ZR_LayerAidGerBox.h"

#include "core/text/Text.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "items/widgets/ZR_NodeItem.h"
#include "player/data/ZR_RoleData.h"
#include "team/ZR_LayerAidGerBatBox.h"
#include "ui/Stars.h"
#include "ui/message/ZR_Message.h"

ZR_LayerAidGerBox::ZR_LayerAidGerBox(int place) : DrillWindow(place, ZR_TeamData::Drill::Single)
{
    static constexpr const char* stars[] = {"m_pSStar", "m_pAtkStar", "m_pHStar"};
    for (size_t i = 0; i < m_bonuses.size(); ++i) {
        bind("m_pNode" + std::to_string(i), m_bonuses[i].icon);
        for (size_t k = 0; k < m_stars[i].size(); ++k) bind(stars[i] + std::to_string(k), m_stars[i][k]);
    }
    bind("m_pAtkNum", m_bonuses[LiBox::Attack].number);
    bind("m_pHpNum", m_bonuses[LiBox::HP].number);
    BIND(m_pFree, moneyRefresh, m_pFreeTimes);
    click("onRefreshClick", [this] {
        // Only the priced button has to get past pays(); the free one goes straight on.
        if (pays()) askAndDrill();
    });
    click("onFreeRefreshClick", [this] { askAndDrill(); });
    click("onBatRefreshClick", [this] { openBatch(); });
    click("onBackClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_propertyrefresh.ccbi");
}

void ZR_LayerAidGerBox::onResetWnd()
{
    DrillWindow::onResetWnd();
    const int freeTimes = ZR_TeamData::getInstance()->freeTimes;
    // Both nodes hang on the same count: with 3 left only the free button shows, with 0 only the
    // priced one.
    m_pFree->setVisible(freeTimes > 0);
    moneyRefresh->setVisible(freeTimes == 0);
    m_pFreeTimes->setText(std::to_string(freeTimes));

    for (size_t i = 0; i < m_bonuses.size(); ++i) {
        const auto* box = aide().boxes[i].templete();
        if (!box) continue;
        showStars(m_stars[i], box->star);
        // The special box's value is a kind of general, so it gets a face instead of an item icon.
        if (i == LiBox::Special)
            m_bonuses[i].icon->setContent(make<ZR_NodeGer>(uint16_t(box->value)));
        else
            m_bonuses[i].icon->setContent(make<ZR_NodeItem>(box->icon, box->star, true));
    }
}

void ZR_LayerAidGerBox::askAndDrill()
{
    // Without the question the drill starts at once; with it, drill() runs only from the answer in
    // .then.
    if (!ZR_TeamData::getInstance()->getUp4StarIsLocked(m_place)) return drill();
    ZR_Message::box({.title = getText(10000316),
                     .yes = getText(10000381),
                     .no = getText(10000382),
                     .then = bound(this, [this] { drill(); }),
                     .asks = atThisCost(getText(10000380))});
}

void ZR_LayerAidGerBox::openBatch()
{
    // A level equal to batchVipLv passes; below it the press ends in the toast.
    if (ZR_RoleData::getInstance()->vipLevel < ZR_RoleData::batchVipLv)
        return ZR_Message::toast(getText(10000390));
    pushLayer(make<ZR_LayerAidGerBatBox>(m_place));
}
