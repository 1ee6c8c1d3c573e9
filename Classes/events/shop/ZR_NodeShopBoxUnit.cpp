/*
 * Shows a recruiting box with its prices, its free draw and the count to the certain one. The
 * buttons only send requests; what they change comes back through ZR_ShopManager, and show must
 * then be called to draw it. Prices belong to the box, while tokens, the free time and the number
 * of draws come from the shared exger and are the same on every card.
 */
#include "events/shop/ZR_NodeShopBoxUnit.h"

#include "player/widgets/Price.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"

static ZR_ShopManager* shop() { return ZR_ShopManager::getInstance(); }

ZR_NodeShopBoxUnit::ZR_NodeShopBoxUnit(uint16_t box) : m_box(box)
{
    BIND(money1, money2, money12, money10, m_pPrice1, m_pCutDes1, m_pCutDes2, m_pWordsLabel, m_pCutDes,
         m_pCutTime, money_free, money_time, money_1, money_free1, moeny_free_node1, moeny_free_node2);
    click("OnMoney1Click", [box] { shop()->cs_box_shop(ZR_ShopManager::One, box); });
    click("OnMoney100Click", [box] { shop()->cs_box_shop(ZR_ShopManager::Ten, box); });
    click("OnMoney10Click", [box] { shop()->cs_box_token(box); });
    // The layout is chosen by the id: 24002 opens "obj_buyger_unit02.ccbi". A box needs its own
    // file.
    open(fillIn("ccbfiles/obj_buyger_unit%02d.ccbi", box - 24000));
}

void ZR_NodeShopBoxUnit::show()
{
    // If the store no longer has the box, the prices last shown stay.
    for (const auto& box : shop()->boxes)
        if (box.id == m_box) showPrices(box);
    showFreeDraw();
    showCertainty();
    money_1->setText(fillIn("×%d", shop()->exger.tokens));
}

// "7折" for 196 instead of 280.
static std::string discount(int64_t price, int64_t before)
{
    // A decimal appears only when the division leaves a remainder: 150 instead of 280 reads
    // "5.4折". The price before must not be 0, which showPrices ensures by asking for a lower price
    // first.
    const auto tenths = double(price) * 10 / double(before);
    return fillIn(price * 10 % before ? "%.1f折" : "%.0f折", tenths);
}

void ZR_NodeShopBoxUnit::showPrices(const ZR_ShopBoxTemplete& box)
{
    const uint32_t until = ZR_ShopManager::discountEnd(box);
    const bool isCheaper = until > 0 && box.cost1 < box.oldValue;
    for (const auto& part : {m_pCutDes1, m_pCutDes2, m_pWordsLabel}) part->setVisible(isCheaper);
    m_pCutTime->setVisible(isCheaper);
    // The next end among the discounts is checked, not just this box's. Once it has passed, the
    // current prices are hidden until fresh data arrives.
    const bool isPriceKnown = shop()->nextDiscountEnd() > SocketClient::getInstance()->getServerTime();
    for (const auto& price : {money1, money12}) price->setVisible(isPriceKnown);
    showGoldPrice(*money1, box.cost1);
    showGoldPrice(*money12, box.cost10);
    // A countdown left from an earlier discount must be stopped, as nothing below will replace it.
    if (!isCheaper) return stopCountDown(m_pCutTime);
    money2->setText(std::to_string(box.oldValue));
    money10->setText(std::to_string(box.oldValue * 10));
    m_pCutDes->setText(discount(box.cost1, box.oldValue));
    // An end equal to the box's own endTime means the offer is for everybody; otherwise it is the
    // returning player's.
    countDown(m_pCutTime, until, {}, until == box.endTime ? "限时 %s" : "老玩家 %s");
}

void ZR_NodeShopBoxUnit::showFreeDraw()
{
    const uint32_t freeTime = shop()->exger.freeTime;
    const bool isFree = freeTime <= SocketClient::getInstance()->getServerTime();
    money_free->setVisible(isFree);
    m_pPrice1->setVisible(!isFree);
    money_time->setVisible(!isFree);
    if (isFree) return stopCountDown(money_time);
    // When the wait is over the whole card is drawn again, and this method then takes the free
    // branch.
    countDown(
        money_time, freeTime, [this] { show(); }, "%s免费");
}

void ZR_NodeShopBoxUnit::showCertainty()
{
    const uint32_t draws = shop()->exger.draws;
    // After 10 or 20 draws the next one is certain. After 13 the label says 7; a count of 0 is set
    // apart and says 9, as 1 does.
    const bool isCertain = draws > 0 && draws % 10 == 0;
    moeny_free_node1->setVisible(!isCertain);
    moeny_free_node2->setVisible(isCertain);
    money_free1->setText(std::to_string(draws == 0 ? 9 : 10 - draws % 10));
}
