/*
 * Works out what the next rank would make of a general and what it costs, and sends the request
 * for it. Each full redraw settles the card he devours and the price and keeps them in m_costUID
 * and m_silver. The commit button reads just these two and whether m_pBarred is visible, so it
 * relies on the last redraw.
 */
#include "generals/ZR_LayerGerEnhance.h"

#include "generals/ZR_LayerGerEnhanceSpecial.h"
#include "generals/ZR_NodeGerList.h"
#include "generals/data/RankUp.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

static constexpr Color white{255, 255, 255};

ZR_LayerGerEnhance::ZR_LayerGerEnhance(uint64_t uid, GerCarousel::Who who) : GerRankWindow(uid, who)
{
    BIND(m_pNodeDes, m_pBarred, m_pCostIcon, nodeCover, m_pTextCostName, m_pTextCostCoin);
    click("onChangeCostClicked", [this] { onChangeCostClicked(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onTierClicked", [this] { replaceLayer(make<ZR_LayerGerEnhanceSpecial>(m_uid, m_who)); });
    open("ccbfiles/gui_enhance_gerrank.ccbi");
    addCards();
}

void ZR_LayerGerEnhance::onResetWnd()
{
    if (const GerData* general = showCards()) showCost(*general);
}

void ZR_LayerGerEnhance::showCost(const GerData& general)
{
    GerData* cost = ZR_GerManager::getInstance()->getGerDataByUID(m_costUID);
    // A chosen card is kept only while it still exists, is of his kind and isn't himself;
    // otherwise spareCardFor() names one. If it finds none, m_costUID becomes 0, which
    // onCommitClicked() takes as nothing to devour.
    if (!cost || cost->gerTypeID != general.gerTypeID || cost == &general) cost = spareCardFor(general);
    m_costUID = cost ? cost->gerID : 0;

    const bool isDevoured = nextRankStep(general) == RankStep::ByCard;
    const RankUp next(general, isDevoured ? cost : nullptr);
    showRise(general, next.quality, next.level);
    // A quality that stays the same means the step is barred, and onCommitClicked() later reads
    // this very visibility.
    m_pBarred->setVisible(next.quality == general.gerQuality);
    m_pNodeDes->setVisible(!m_pBarred->visible());

    const GerLook look = cost ? GerLook(*cost) : GerLook(general.gerTypeID);
    nodeCover->setVisible(!cost);
    m_pCostIcon->setContent(make<ZR_NodeGer>(look, true));
    m_pTextCostName->setText(look.name(), cost ? white : lackingColor);

    m_silver = next.silver;
    const bool isPaid = m_silver <= ZR_RoleData::getInstance()->coin;
    // A negative price is silver gained: -500 reads "+500".
    m_pTextCostCoin->setText(fillIn(m_silver < 0 ? "+%d" : "%d", std::abs(m_silver)),
                             isPaid ? white : lackingColor);
}

void ZR_LayerGerEnhance::onChangeCostClicked()
{
    const GerData* general = this->general();
    if (!general) return;
    const auto offers = [uid = m_uid, kind = general->gerTypeID](const GerData& card) {
        return card.gerTypeID == kind && card.gerID != uid && !ZR_TeamData::getInstance()->checkInTeam(&card);
    };
    pushLayer(make<ZR_NodeGerList>(offers, [this](uint64_t uid) { m_costUID = uid; }));
}

void ZR_LayerGerEnhance::onCommitClicked()
{
    // The missing card is reported first, because without one the quality may stay the same and
    // m_pBarred would show as well.
    if (!m_costUID) return ZR_Message::toast("进阶需要吞噬一张相同的武将卡。");
    if (m_pBarred->visible()) return ZR_Message::toast("不能跨阶升品");
    if (m_silver > ZR_RoleData::getInstance()->coin) return ZR_Message::toast("进阶需要消耗的银两不足。");
    ZR_GerManager::getInstance()->cs_ger_up_rank(m_uid, m_costUID);
}
