/*
 * Sells a month card and what comes with it, a gift to take and a bag to buy. The free functions
 * check the terms held by MonthCard before they send a request, and otherwise tell the player what
 * is missing. The constructor asks for the terms, and the window follows MonthCard and ZR_RoleData
 * to redraw. onResetWnd tests the same conditions to dim the buttons, so a changed condition has
 * to be changed in both places.
 */
#include "events/ZR_LayerEventMonthCard.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "player/data/Messages.h"
#include "player/data/MonthCard.h"
#include "player/data/Purchases.h"
#include "player/widgets/Price.h"
#include "ui/message/ZR_Message.h"

namespace {

MonthCard& card() { return *MonthCard::getInstance(); }
const MonthCard::Terms& terms() { return card().terms; }

void buy()
{
    // needGold serves twice, as the gold to be charged today and as the price. If it is 300, a
    // player who charged 300 but holds only 200 passes this test and fails the next, hence the two
    // messages.
    if (terms().goldToday < terms().needGold)
        offerCharge("元宝不足", fillIn("主公，需要今天充值满%d元宝，才可以购买月卡！", terms().needGold));
    else if (ZR_RoleData::getInstance()->allGold() < terms().needGold)
        offerCharge("元宝不足", "主公，您的元宝不足充值后就可以立即购买月卡了！");
    else
        card().cs_monthVIP_buy();
}

void renew()
{
    // buyingDay counts days while isToday is given seconds, so day 2 becomes 172800. A renewal on
    // the day of buying is turned away before buy looks at the gold.
    if (SocketClient::getInstance()->isToday(terms().buyingDay * 86400))
        ZR_Message::box("提示", "主公，明天才可以继续给月卡续费！");
    else
        buy();
}

void takeGift()
{
    if (card().isActive())
        card().cs_monthVIP_get_gift();
    else
        ZR_Message::box("提示", "主公，只有月卡用户才可以领取，赶快购买月卡，享受30天的超值回馈吧");
}

void buyBag()
{
    // The card is tested first, so that a player without one isn't asked to charge gold for a bag
    // that he couldn't buy yet.
    if (!card().isActive())
        ZR_Message::box("提示", "主公，只有月卡用户才可以购买，赶快购买月卡，享受30天的超值反馈吧！");
    else if (ZR_RoleData::getInstance()->allGold() < terms().rewardPrice)
        offerCharge("元宝不足", "主公，您的元宝不足充值后就可以立即购买礼包了！");
    else
        card().cs_monthVIP_buy_reward();
}

void showDetail(const std::vector<RewardTempleteValue>& rewards)
{
    // The last reward stands for the whole list, as it does for the icon and name in onResetWnd.
    // Calling back() on an empty vector is undefined, hence the test.
    if (!rewards.empty()) showRewardKind(rewards.back());
}

}

ZR_LayerEventMonthCard::ZR_LayerEventMonthCard()
{
    bind("m_pNodeBuy", m_buy.node);
    bind("m_pTextBuyTip1", m_buy.tip);
    bind("m_pTextHasBuy1", m_buy.paid);
    bind("m_pTextBuy", m_buy.price);
    bind("m_pButtonBuy", m_buy.button);
    bind("m_pNodeBuyOn", m_renew.node);
    bind("m_pTextBuyTip2", m_renew.tip);
    bind("m_pTextHasBuy2", m_renew.paid);
    bind("m_pTextBuyOn", m_renew.price);
    bind("m_pButtonBuyOn", m_renew.button);
    BIND(m_pTextDayLeft, m_pTextGetName, m_pTextBagName, m_pTextBagBuy, m_pNodeGet, m_pNodeHasGet, m_pNodeBag,
         m_pNodeHasBuy, m_pPosisionGet, m_pPositionBuy);
    bind("m_pNodeGetNumber", "m_pGetNumber", m_gifts);
    bind("m_pNodeBagNumber", "m_pBagNumber", m_bags);
    click("onClickBuy", buy);
    click("onClickBuyOn", renew);
    click("onGetClicked", takeGift);
    click("onGetDetailClicked", [] { showDetail(terms().gift); });
    click("onBagBuyClicked", buyBag);
    click("onBagDetailClicked", [] { showDetail(terms().bag); });
    follow<ZR_RoleData, MonthCard>();
    open("ccbfiles/obj_event_mcard.ccbi");
    card().cs_monthVIP_info();
}

void ZR_LayerEventMonthCard::onResetWnd()
{
    const bool isActive = card().isActive();
    m_buy.node->setVisible(!isActive);
    m_renew.node->setVisible(isActive);
    const bool isEnough = terms().goldToday >= terms().needGold;
    const auto isRich = [](int price) { return ZR_RoleData::getInstance()->allGold() >= price; };
    for (const auto& sale : {m_buy, m_renew}) {
        sale.tip->setText(fillIn("今日累计充值%d元宝可购买", terms().needGold));
        sale.price->setText(std::to_string(terms().needGold));
        dimUnless(*sale.button, isEnough && isRich(terms().needGold));
        sale.paid->setText(std::to_string(terms().goldToday),
                           isEnough ? Color{255, 211, 74} : Color{255, 108, 84});
    }
    m_pTextDayLeft->setText(std::to_string(terms().days));

    const auto show = [](Node* place, Label* name, const std::vector<RewardTempleteValue>& rewards) {
        place->setContent(rewards.empty() ? nullptr : rewardIcon(rewards.back()));
        name->setText(rewards.empty() ? "" : RewardLook(rewards.back()).text());
    };
    show(m_pPosisionGet, m_pTextGetName, terms().gift);
    show(m_pPositionBuy, m_pTextBagName, terms().bag);
    m_pTextBagBuy->setText(std::to_string(terms().rewardPrice));
    m_gifts.show(isActive ? terms().giftsLeft : 0);
    m_bags.show(isActive ? terms().bagsLeft : 0);
    // Nothing left counts as taken only while the card is active. With giftsLeft 1 the button
    // shows a badge of 1, and at 0 m_pNodeHasGet replaces it; without a card the button stays, but
    // dimmed.
    const bool hasGift = isActive && terms().giftsLeft == 0, hasBag = isActive && terms().bagsLeft == 0;
    dimUnless(*m_pNodeGet, isActive);
    dimUnless(*m_pNodeBag, isActive && isRich(terms().rewardPrice));
    m_pNodeGet->setVisible(!hasGift);
    m_pNodeHasGet->setVisible(hasGift);
    m_pNodeBag->setVisible(!hasBag);
    m_pNodeHasBuy->setVisible(hasBag);
}
