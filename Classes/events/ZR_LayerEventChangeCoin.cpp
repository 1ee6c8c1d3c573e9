#include "events/ZR_LayerEventChangeCoin.h"

#include "core/text/Text.h"
#include "player/data/Purchases.h"
#include "player/widgets/Price.h"
#include "ui/message/ZR_Message.h"

ZR_LayerEventChangeCoin::ZR_LayerEventChangeCoin()
{
    bind("m_pNodeChange", m_pNodeChange);
    bind("m_pNodeTimeOver", m_pNodeTimeOver);
    bind("m_pNodeChange10", m_pNodeChange10);
    bind("m_pButtonChange10", m_pButtonChange10);
    bind("m_pCanGetMoney", m_pCanGetMoney);
    bind("m_pLeftTime", m_pLeftTime);
    bind("m_pNeedGold", m_pNeedGold);
    bind("m_pTimesText10", m_pTimesText10);
    bind("m_pCanGetMoney10", m_pCanGetMoney10);
    bind("m_pGoldText10", m_pGoldText10);
    bind("m_pNeedGold10", m_pNeedGold10);
    bind("Description10", Description10);
    bind("m_pParticle1", m_pParticle1);
    bind("m_pParticle2", m_pParticle2);
    click("onChangeClick", [] { buyTimes(kBuyTimesCoin); });
    click("onChangeClick10", buyStroke);
    click("onChageClick", goCharge);
    follow<ZR_RoleData>();
    followResponseObjects(this, {ZR_RoleData::getInstance()}, askForStroke);
    onYes(10106, [this](SerBuffer& reply) {
        if (reply.u8() == kBuyTimesCoin) celebrate(m_pCanGetMoney->text());
    });
    onYes(10134, [this](SerBuffer&) { celebrate(m_pCanGetMoney10->text()); });
    open("ccbfiles/obj_event_bm1.ccbi");
    auto& stroke = ZR_RoleData::getInstance()->silverStroke;
    if (!stroke.holds()) stroke = {}; // its answer may have been lost
    askForStroke();
}

void ZR_LayerEventChangeCoin::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const int left = purchasesLeft(kBuyTimesCoin), price = getNeedGoldByTime(kBuyTimesCoin);
    m_pNodeChange->setVisible(left > 0);
    m_pNodeChange10->setVisible(left > 0);
    m_pNodeTimeOver->setVisible(left == 0);
    m_pLeftTime->setText(fill("%d/%d", left, getNowBuyLimit(kBuyTimesCoin)));
    m_pCanGetMoney->setText(formatBigNumber(role->coinPerPurchase));
    showGoldPrice(*m_pNeedGold, price);

    static constexpr const char* numbers[] = {"一", "两", "三", "四", "五", "六", "七", "八", "九", "十"};
    const auto& stroke = role->silverStroke;
    const bool isTold = stroke.times > 0;
    const char* times = numbers[std::clamp(stroke.times, 1, 10) - 1];
    m_pTimesText10->setText(fill(stroke.times == 5 ? "招财%s次获得：" : "招财%s次银两：", times));
    m_pGoldText10->setText(fill("%s次消耗元宝：", times));
    Description10->setText(fill("招财%s次", times));
    m_pCanGetMoney10->setText(formatBigNumber(isTold ? stroke.silver : role->coinPerPurchase));
    showGoldPrice(*m_pNeedGold10, isTold ? stroke.gold : price);
    m_pButtonChange10->setEnabled(stroke.holds());
    arrange();
}

void ZR_LayerEventChangeCoin::celebrate(std::string_view silver)
{
    ZR_Message::toast(fill("招财成功，获得了银两%s。", silver));
    m_pParticle1->restart();
    m_pParticle2->restart();
}
