/*
 * Sells things for gold and tells the lord why when it can't. A window's offer puts a question
 * with the price; a yes leads to the purchase, which checks gold and limit, asks the server and
 * writes the new counts into the lord's own supply. A no leads to a hint at what he could still
 * do. Explorable places and energy pills have their own requests, and the store below keeps the
 * price of silver and the offer for several purchases at once.
 */
#include "player/data/Purchases.h"

#include "player/data/Messages.h"

#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemManager.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

struct Goods {
    const char* prices; // their element in the table of prices
    const char* name;
    const char* title;
    const char* limitTitle;
    const char* limitText;
    int limitToast; // for the highest VIP, who can't raise the limit
    int bought;     // 0: his window says more
};
constexpr Goods allGoods[] = {
    {"rolebuyenergy", "体力", "购买体力", "购买体力",
     "主公，您今日的体力回复的次数已经使用完毕，充值成为更高级的VIP，可以立马增加回复次数。", 10000123,
     10000114},
    {"rolebuydiscover", "探索次数", "购买探索次数", "购买次数使用完毕",
     "主公，您今日的探索次数已经购买完毕，充值提升VIP等级，可以增加购买的次数。", 10000124, 10000113},
    {"rolebuyPVPtime", "争霸次数", "购买争霸次数", "购买次数达到上限",
     "主公，您今日的争霸次数已经达到上限，充值提升VIP等级，可以增加购买的次数。", 10000125, 10000113},
    {"rolebuyplunder", "夺宝次数", "购买夺宝次数", "购买次数使用完毕",
     "主公，您今日的夺宝次数已经达到上限，充值提升VIP等级，可以增加购买的次数。", 10000126, 10000113},
    {"rolebuycoin", "招财次数", "购买失败", "招财次数达到上限",
     "主公，您今日的招财次数已经达到上限，充值提升VIP等级，可以增加招财的次数。", 10000127, 0},
};
// Kinds count from 1, so the table must keep their order: kind 1 is its first row.
const Goods& goodsOf(kBuyTimesType kind) { return allGoods[kind - 1]; }

ZR_RoleData& role() { return *ZR_RoleData::getInstance(); }

// For a purchase that he has tried and that the limit stops. Below the highest VIP level charging
// would raise the limit, so that is offered; at the highest only a toast is left.
void tellLimit(kBuyTimesType kind)
{
    const Goods& goods = goodsOf(kind);
    if (role().vipLevel < ZR_RoleData::highestVip)
        offerCharge(goods.limitTitle, goods.limitText);
    else
        ZR_Message::toast(getText(goods.limitToast));
}

// For a lord who has run out before he could be asked to buy. Energy has its own wording, because
// its lack has stopped a fight.
void tellNothingLeft(kBuyTimesType kind)
{
    const bool isEnergy = kind == kBuyTimesEnergy;
    const char* name = goodsOf(kind).name;
    if (role().vipLevel >= ZR_RoleData::highestVip)
        return ZR_Message::toast(fillIn("今日的%s已经达到上限", isEnergy ? "购买体力次数" : name));
    offerCharge(
        isEnergy ? "挑战失败" : "购买次数达到上限",
        fillIn("主公，您的%s不足了，并且今日的%s回复的次数已经使用完毕，充值成为更高级的VIP，可以立马增加"
               "回复次数",
               name, name));
}

void celebrateSilver(uint32_t silver)
{
    ZR_TaskManager::getInstance()->addTime(kTaskBuyCoin);
    Purchases::say(SilverBought{silver});
}

void offer(kBuyTimesType kind, std::string title, std::function<std::string()> question)
{
    // The question is a function, so the price and the counts in it are worked out when it is
    // called, not when the box is ordered.
    ZR_Message::box({.title = std::move(title),
                     .no = "取消",
                     .then = [kind] { buyTimes(kind); },
                     .otherwise = goSecondTip,
                     .asks = std::move(question)});
}

}

void goCharge() { goTo(page::charge); }

void offerCharge(std::string_view title, std::string_view text, std::function<void()> otherwise)
{
    ZR_Message::box({.title = std::string(title),
                     .text = std::string(text),
                     .yes = "充值",
                     .no = "取消",
                     .then = goCharge,
                     .otherwise = std::move(otherwise)});
}

bool canPay(int64_t price, std::string_view title, std::function<void()> otherwise)
{
    if (role().allGold() >= price) return true;
    offerCharge(title, tooLittleGold, std::move(otherwise));
    return false;
}

int getNowBuyLimit(kBuyTimesType kind) { return role().vip().buyLimits[kind]; }

int purchasesLeft(kBuyTimesType kind)
{
    // The limit can be lower than what he has bought already; that counts as none left, not as a
    // negative number.
    return std::max(getNowBuyLimit(kind) - role().supply(kind).buyTimes, 0);
}

int getNeedGoldByTime(kBuyTimesType kind)
{
    int gold = 0;
    eachRow("xml/role_buyenergy.xml", [&](Row goods) {
        if (goods.name() != goodsOf(kind).prices) return;
        // The rows count the purchases already made: after two today, the row with times 2 holds
        // the price of the third. Without such a row the price stays 0.
        for (const Row price : goods)
            if (price.number("times") == role().supply(kind).buyTimes) gold = int(price.number("gold"));
    });
    return gold;
}

void offerTimes(kBuyTimesType kind)
{
    if (purchasesLeft(kind) < 1) return tellNothingLeft(kind);
    if (kind == kBuyTimesEnergy)
        return offer(kind, "挑战失败", [] {
            return fillIn("主公，您的体力不足了，您可以消耗%d元宝，来补充%d点体力，您今天还可以购买 %d次。",
                          getNeedGoldByTime(kBuyTimesEnergy), role().energy.recoveryTimes,
                          purchasesLeft(kBuyTimesEnergy));
        });
    offer(kind, goodsOf(kind).title, [kind] {
        const Supply& supply = role().supply(kind);
        // The purchase announced is the one to come, hence one more than those made: after two it
        // speaks of the third.
        return fillIn("主公，您是否需要花费 %d 元宝，购买 %d "
                      "次%s?\n这是今日的第%d次购买，当前VIP等级每日购买的次数上限是%d次",
                      getNeedGoldByTime(kind), supply.recoveryTimes, goodsOf(kind).name, supply.buyTimes + 1,
                      getNowBuyLimit(kind));
    });
}

void buyTimes(kBuyTimesType kind)
{
    const std::function<void()> declined = kind == kBuyTimesPlunder ? goSecondTip : nullptr;
    // Gold is looked at before the limit, so a lord who lacks both hears of the gold. Both are
    // checked again here, since this also runs without a question before it.
    if (!canPay(getNeedGoldByTime(kind), goodsOf(kind).title, declined)) return;
    if (purchasesLeft(kind) < 1) return tellLimit(kind);
    // Remembered from before the request, as a substitute if the reply breaks off.
    const int before = role().supply(kind).buyTimes;
    ::ask(&role(), Request(message::buyTimes).u8(kind), 60, [=](SerBuffer& reply) {
        enum { Bought = 1, TooLittleGold, LimitReached };
        const int result = readResult(reply, {Bought});
        if (result == TooLittleGold) return offerCharge("购买失败");
        if (result == LimitReached) return tellLimit(kind);
        if (result != Bought) return ZR_Message::toast(getText(10000030));
        reply.u8(); // the kind
        const int left = reply.u16(), buyTimes = reply.u16();
        if (reply.ok()) role().supply(kind).left = left;
        // The purchase has succeeded even if the counts can't be read. With 3 before and a reply
        // cut short, 4 are counted and the supply left stays as it was; otherwise the next price
        // would be that of the purchase just made.
        role().supply(kind).buyTimes = reply.ok() ? buyTimes : before + 1;
        if (const int bought = goodsOf(kind).bought) ZR_Message::toast(getText(bought));
        // The silver isn't read from this reply, so the amount told is the price last heard from
        // the server.
        if (kind == kBuyTimesCoin) celebrateSilver(Purchases::getInstance()->coinPerPurchase);
    });
}

void buyEenergy()
{
    const Supply& energy = role().energy;
    // Full energy ends it here, before the limit or the price is looked at.
    if (energy.left >= energy.max) {
        ZR_Message::box(getText(10000134), getText(10000135));
        return;
    }
    if (purchasesLeft(kBuyTimesEnergy) < 1) return tellNothingLeft(kBuyTimesEnergy);
    offer(kBuyTimesEnergy, "购买体力", [&energy] {
        return fillIn("主公，是否需要花费%d元宝回复%d点体力？", getNeedGoldByTime(kBuyTimesEnergy),
                      energy.recoveryTimes);
    });
}

void goSecondTip()
{
    struct Pastime {
        bool isPossible;
        const char *title, *text;
        Page page;
    };
    // Their order is the preference: only the first that is possible is offered. With energy 12
    // and fights left on the ladder he hears of the campaign alone. If none is possible, nothing
    // is shown.
    const Pastime pastimes[] = {
        {role().energy.left >= 10, "战役挑战", "当前还有体力没有使用完毕，可以进行战役挑战！",
         page::campaign},
        {role().isOpen(Feature::Pvp) && role().pvp.left > 0, "排名挑战",
         "主公，当前还有争霸次数没有使用完毕，可以进行争霸排名挑战！", page::ladder},
        {role().isOpen(Feature::Plunder) && role().plunder.left > 0, "宝物争夺",
         "主公，当前还有夺宝次数没有使用完毕，可以发起进行宝物争夺！", page::robbery},
    };
    for (const Pastime& pastime : pastimes) {
        if (!pastime.isPossible) continue;
        ZR_Message::box({.title = pastime.title, .text = pastime.text, .no = "取消", .then = [pastime] {
                             goTo(pastime.page);
                         }});
        return;
    }
}

int getExplorFreeNeedMonney()
{
    int price = -1;
    eachRow("xml/role_unlock_money.xml", [&](Row row) {
        // The row is that of the place to be opened: with 4 open, the one with value 5. If the
        // table has none, the result is -1.
        if (row.number("value") == role().freeDiscovery + 1) price = int(row.number("needmoney"));
    });
    return price;
}

// The price of the next place goes by those that are open.
void cs_explore_free()
{
    if (!canPay(getExplorFreeNeedMonney())) return;
    ::ask(&role(), Request(message::openPlace), 15, [open = role().freeDiscovery](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, 10000112}, {3, 10000111}};
        // The count may have grown while the answer was on its way. With 4 open at the request it
        // becomes 5, but a 6 that has arrived since isn't lowered.
        if (accepted(reply, why)) role().freeDiscovery = std::max(role().freeDiscovery, open + 1);
    });
}

static void refusePill(const char* why, uint16_t itemID)
{
    const auto* pill = ItemManager::getInstance()->getItemTempleteByID(itemID);
    ZR_Message::box("使用失败", fillIn(why, pill ? pill->name : ""));
}

// Full energy and a used-up limit are refused without asking the server. Its own refusals lead to
// the same texts, in case its counts differ from those kept here.
void goUsePill(uint16_t itemID)
{
    const auto* limit = ItemManager::getInstance()->getItemLimitDataByID(itemID);
    if (role().energy.left >= role().energy.max) return refusePill("体力充足，无须使用%s", itemID);
    // An item without limit data isn't checked here, and the server decides.
    if (limit && limit->isUsedUp()) return refusePill("%s使用次数已满", itemID);
    ::ask(&role(), Request(message::takePill).u16(itemID), 15, [itemID](SerBuffer& reply) {
        switch (readResult(reply)) {
        case 1:
            // Looked up again by id, so no pointer from before the request has to outlast the
            // wait.
            if (auto* limit = ItemManager::getInstance()->getItemLimitDataByID(itemID)) ++limit->useCount;
            ItemManager::getInstance()->changed();
            return ZR_Message::toast("使用成功");
        case 2: return refusePill("%s数量不足", itemID);
        case 3: return refusePill("%s使用次数已满", itemID);
        case 4: return refusePill("体力充足，无须使用%s", itemID);
        default: return refusePill("服务器异常", itemID);
        }
    });
}

// ---- Silver

Purchases::Purchases()
{
    on(message::silverPrice, keep(coinPerPurchase, &SerBuffer::u32));
    // The price of silver goes by his level, so a new level asks for it again.
    on(message::level, &Purchases::cs_role_buy_coin_value);
}

void Purchases::cs_role_buy_coin_value() { Request(message::silverPrice).send(); }

// What an offer for several purchases depends on. An offer holds only as long as these three are
// what they were when it was asked for.
std::array<int, 3> Purchases::today()
{
    return {role().level, role().coinPurchase.buyTimes, getNowBuyLimit(kBuyTimesCoin)};
}

void Purchases::askForStroke()
{
    if (isStrokeTold()) return;
    // Taken at the request, not at the reply: if he buys once while waiting, the offer that
    // arrives no longer matches and counts as not told.
    ask(Request(message::silverStroke), 0, [this, madeFor = today()](SerBuffer& reply) {
        const int times = reply.u16(), gold = reply.u16();
        const auto silver = reply.u32();
        // Set as a whole or not at all, so a broken reply leaves the former offer with its own
        // conditions.
        if (reply.ok()) silverStroke = {times, gold, silver, madeFor};
    });
}

void Purchases::buyStroke()
{
    // The silver is copied now, as another offer may have replaced this one when the answer comes.
    ask(Request(message::buySilverStroke), 60, [silver = silverStroke.silver](SerBuffer& reply) {
        enum { Bought = 1, TooLittleGold, LimitReached };
        const int result = readResult(reply, {Bought});
        if (result == TooLittleGold) return offerCharge(goodsOf(kBuyTimesCoin).title);
        if (result == LimitReached) return tellLimit(kBuyTimesCoin);
        if (result != Bought) return ZR_Message::toast("未知错误。");
        const int buyTimes = reply.u16();
        if (!reply.ok()) return;
        // The new total from the server, not a number to add. It also makes the old offer void,
        // since the count differs from the one it was made for.
        role().coinPurchase.buyTimes = buyTimes;
        role().changed();
        celebrateSilver(silver);
    });
}
