/*
 * Sells silver for gold, singly through buyTimes or several times at once through buyStroke. The
 * numbers come from Purchases and ZR_RoleData, which the window follows, and onResetWnd writes
 * them out. The terms of a stroke have to be asked for: at the end of the constructor, and again
 * when an answer about the lord's data comes in. A SilverBought message leads to celebrate.
 */
#include "events/ZR_LayerEventChangeCoin.h"

#include "core/text/Text.h"
#include "player/widgets/Price.h"
#include "ui/message/ZR_Message.h"

ZR_LayerEventChangeCoin::ZR_LayerEventChangeCoin()
{
    BIND(m_pNodeChange, m_pNodeTimeOver, m_pNodeChange10, m_pRaiseVip, m_pTomorrow, m_pButtonChange10,
         m_pCanGetMoney, m_pLeftTime, m_pNeedGold, m_pTimesText10, m_pCanGetMoney10, m_pGoldText10,
         m_pNeedGold10, Description10, m_pParticle1, m_pParticle2);
    click("onChangeClick", [] { buyTimes(kBuyTimesCoin); });
    click("onChangeClick10", [] { Purchases::getInstance()->buyStroke(); });
    click("onChageClick", goCharge);
    follow<ZR_RoleData, Purchases>();
    followResponseObjects(this, {ZR_RoleData::getInstance()},
                          [] { Purchases::getInstance()->askForStroke(); });
    on(&ZR_LayerEventChangeCoin::celebrate);
    open("ccbfiles/obj_event_bm1.ccbi");
    Purchases::getInstance()->askForStroke();
}

void ZR_LayerEventChangeCoin::onResetWnd()
{
    const auto* silver = Purchases::getInstance();
    const int left = purchasesLeft(kBuyTimesCoin), price = getNeedGoldByTime(kBuyTimesCoin);
    m_pNodeChange->setVisible(left > 0);
    m_pNodeChange10->setVisible(left > 0);
    m_pNodeTimeOver->setVisible(left == 0);
    // A lord below the highest VIP level is pointed to raising it; at the highest he is pointed to
    // tomorrow.
    const bool isHighest = ZR_RoleData::getInstance()->vipLevel >= ZR_RoleData::highestVip;
    m_pRaiseVip->setVisible(!isHighest);
    m_pTomorrow->setVisible(isHighest);
    m_pLeftTime->setText(fillIn("%d/%d", left, getNowBuyLimit(kBuyTimesCoin)));
    m_pCanGetMoney->setText(formatBigNumber(silver->coinPerPurchase));
    showGoldPrice(*m_pNeedGold, price);

    static constexpr const char* numbers[] = {"一", "两", "三", "四", "五", "六", "七", "八", "九", "十"};
    const auto& stroke = silver->silverStroke;
    const bool isTold = stroke.times > 0;
    // The clamp keeps the index within the ten words: 0 times gives index 0 and so "一", 5 gives
    // "五", and 12 would give "十".
    const char* times = numbers[std::clamp(stroke.times, 1, 10) - 1];
    m_pTimesText10->setText(fillIn(stroke.times == 5 ? "招财%s次获得：" : "招财%s次银两：", times));
    m_pGoldText10->setText(fillIn("%s次消耗元宝：", times));
    Description10->setText(fillIn("招财%s次", times));
    // While the stroke has no times, the silver and gold of a single purchase stand in, which fits
    // the word for one chosen above.
    m_pCanGetMoney10->setText(formatBigNumber(isTold ? stroke.silver : silver->coinPerPurchase));
    showGoldPrice(*m_pNeedGold10, isTold ? stroke.gold : price);
    m_pButtonChange10->setEnabled(silver->isStrokeTold());
}

void ZR_LayerEventChangeCoin::celebrate(const SilverBought& bought)
{
    ZR_Message::toast(fillIn("招财成功，获得了银两%s。", formatBigNumber(bought.silver)));
    m_pParticle1->restart();
    m_pParticle2->restart();
}
