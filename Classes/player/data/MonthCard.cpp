/*
 * Keeps the month card's terms as the server last told them and sends the three orders that can be
 * given on it. The terms are asked for on a new day and after a payment, and their reply replaces
 * the whole struct. The orders share one path, which ends by asking for the terms again.
 */
#include "player/data/MonthCard.h"

#include "player/data/Messages.h"
#include "ui/message/ZR_Message.h"

static constexpr float patience = 15;

static MonthCard::Terms readTerms(SerBuffer& reply)
{
    MonthCard::Terms told;
    told.buyingDay = reply.u32();
    // Four 16-bit numbers, then three bytes, in the order of the reply and not that of the struct.
    for (int* value : {&told.days, &told.goldToday, &told.rewardPrice, &told.needGold}) *value = reply.u16();
    for (int* flag : {&told.giftsLeft, &told.bagsLeft, &told.hronPass}) *flag = reply.u8();
    told.gift = readRewards(reply);
    told.bag = readRewards(reply);
    return told;
}

MonthCard::MonthCard()
{
    on({newDay, message::paid}, &MonthCard::cs_monthVIP_info); // it counts what he has charged today
    on(message::monthCard, keep(terms, readTerms));
}

void MonthCard::cs_monthVIP_info() { Request(message::monthCard).send(); }

void MonthCard::order(const Question& what, std::span<const Refusal> why, std::function<void()> celebrate)
{
    ask(Request(what), patience, [=, this](SerBuffer& reply) {
        if (accepted(reply, why, {.boxTitle = "提示"})) celebrate();
        // Asked after a refusal too, as what is left may then differ from what he was shown.
        ask(Request(message::monthCard), patience);
    });
}

void MonthCard::cs_monthVIP_buy()
{
    static constexpr Refusal why[] = {{Refusal::Other, "主公，明天才可以继续给月卡续费！"}};
    order(message::buyMonthCard, why, [] {
        ZR_Message::box("提示", "恭喜主公，成功购买30天月卡，赶快来领取超值的元宝返利和购买超值宝箱吧！");
    });
}

void MonthCard::cs_monthVIP_get_gift()
{
    static constexpr Refusal why[] = {{Refusal::Other, "主公，今日领取次数已经用尽！"}};
    // The gift is copied when he orders, as newer terms may replace it before the answer comes.
    order(message::takeMonthCardGift, why, [gift = terms.gift] { showRewards(gift); });
}

void MonthCard::cs_monthVIP_buy_reward()
{
    static constexpr Refusal why[] = {{Refusal::Other, "主公，明天才可以继续购买礼包！"}};
    order(message::buyMonthCardBag, why, [bag = terms.bag] { showRewards(bag); });
}
