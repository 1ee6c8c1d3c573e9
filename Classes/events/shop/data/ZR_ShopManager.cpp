/*
 * Keeps the shops' goods and the recruiting boxes, and talks with the game server about buying,
 * opening and drawing. The goods come from the tables once, at construction, and afterwards
 * nothing in them changes but realBuyNum; boxes and exger are filled from replies. Methods with
 * cs_ send requests, those with sc_ read what the server tells, and results reach the windows
 * through say. A draw by token needs both boxes and exger to have been told before.
 */
#include "events/shop/data/ZR_ShopManager.h"

#include "events/data/Messages.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "items/data/ItemManager.h"
#include "player/data/Purchases.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <optional>

static constexpr const char* noTokens = "点将令不足。";

ZR_ShopManager::ZR_ShopManager()
{
    loadTables();

    on(newDay, [this] { // only what has been bought is told
        // Without this, yesterday's counts would stay for goods that the answer leaves out.
        for (auto& goods : m_goods) goods.realBuyNum = 0;
        cs_shop_buy_num();
    });
    on(message::goodsBought, &ZR_ShopManager::sc_shop_buy_num);
    on(message::boxes, &ZR_ShopManager::sc_box_shop_info);
    on(message::recruitTokens, &ZR_ShopManager::sc_exger_info);
}

void ZR_ShopManager::loadTables()
{
    // Goods are loaded before shops, because the shops' lists are checked against them. Nothing is
    // added to m_goods after this loop, so pointers into it stay valid.
    eachRow("xml/shop/goods.xml", [this](Row row) {
        // Of MoneyType the low byte alone becomes coinType: 0x0102 would give 2.
        ZR_ShopGoodsItem goods{.id = uint16_t(row.number("GoodsID")),
                               .name = std::string(row["GoodsName"]),
                               .description = std::string(row["GoodsDescription"]),
                               .star = int(row.number("Star")),
                               .price = int(row.number("Price")),
                               .coinType = int(row.number("MoneyType") & 0xff),
                               .buyNum = int(row.number("BuyNum")),
                               .vipLimit = int(row.number("needVipLevel")),
                               .rewards = {}};
        for (const Row reward : row)
            goods.rewards.push_back(
                {uint8_t(reward.number("RewardType")), uint16_t(reward.number("RewardValue")),
                 uint32_t(reward.number("BuyNumOnce")), uint16_t(reward.number("Ranking"))});
        m_goods.push_back(std::move(goods));
    });
    eachRow("xml/shop/shop.xml", [this](Row row) {
        ZR_ShopInfo shop{uint16_t(row.number("ShopId")), {}};
        for (const Row goods : row) {
            const auto id = uint16_t(std::atoi(std::string(goods.text()).c_str()));
            // A number without goods is dropped here, which is why goodsOf and find can
            // dereference what they look up without a test.
            if (getShopGoodsItemByID(id)) shop.goods.push_back(id);
        }
        m_shops.push_back(std::move(shop));
    });
}

const ZR_ShopInfo* ZR_ShopManager::getShopInfoByID(uint16_t shop) const
{
    const auto found = std::ranges::find(m_shops, shop, &ZR_ShopInfo::id);
    return found == m_shops.end() ? nullptr : std::to_address(found);
}

const ZR_ShopGoodsItem* ZR_ShopManager::getShopGoodsItemByID(uint16_t goods) const
{
    const auto found = std::ranges::find(m_goods, goods, &ZR_ShopGoodsItem::id);
    return found == m_goods.end() ? nullptr : std::to_address(found);
}

ZR_ShopGoodsItem* ZR_ShopManager::find(uint16_t shop, uint16_t goods)
{
    const auto* info = getShopInfoByID(shop);
    // The shop must list the goods, but the entry returned is the one that all shops share, so a
    // count changed through it changes for each of them.
    if (!info || std::ranges::count(info->goods, goods) == 0) return nullptr;
    return std::to_address(std::ranges::find(m_goods, goods, &ZR_ShopGoodsItem::id));
}

std::vector<ZR_ShopGoodsItem> ZR_ShopManager::goodsOf(uint16_t shop) const
{
    std::vector<ZR_ShopGoodsItem> goods;
    if (const auto* info = getShopInfoByID(shop))
        for (const uint16_t id : info->goods) goods.push_back(*getShopGoodsItemByID(id));
    return goods;
}

bool ZR_ShopManager::shopGoodsCanBuy(const ZR_ShopGoodsItem& goods)
{
    return ZR_RoleData::getInstance()->vipLevel >= goods.vipLimit && goods.isLeft();
}

// ---- The counter.

void ZR_ShopManager::cs_shop_buy_num() { Request(message::goodsBought).send(); }

void ZR_ShopManager::sc_shop_buy_num(SerBuffer& reply)
{
    // All three numbers are read before the test, so an unknown entry doesn't shift those behind
    // it. The number told replaces the count instead of adding to it, and an entry cut short
    // changes nothing.
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const uint16_t shop = reply.u16(), goods = reply.u16(), bought = reply.u16();
        if (auto* known = find(shop, goods); known && reply.ok()) known->realBuyNum = bought;
    });
}

void ZR_ShopManager::cs_shop_buy(uint16_t shop, uint16_t goods)
{
    auto* wanted = find(shop, goods);
    // Unknown goods and sold-out ones end here, without a request.
    if (!wanted || !wanted->isLeft()) return ZR_Message::toast(getText(10000680));
    // The answer comes later, and wanted may be kept until then because m_goods is neither
    // extended nor reordered after loading.
    ask(Request(message::buyGoods).u16(shop).u16(goods).u8(1), 15, [wanted](SerBuffer& reply) {
        // Refusal 2 is worded by currency: for kmCurrency_GoldUsed it speaks of points.
        const bool costsPoints = wanted->coinType == kmCurrency_GoldUsed;
        const Refusal why[] = {{2, costsPoints ? Words("积分不足。") : Words(10000112)},
                               {3, 10000089},
                               {4, 10000153},
                               {5, 10000277},
                               {6, 10000681},
                               {7, 10000279},
                               {8, 10000682},
                               {9, 10000683},
                               {Refusal::Other, 10000030}};
        if (!accepted(reply, why)) return;
        // Counted before say, so that whoever hears GoodsBought finds the new number.
        ++wanted->realBuyNum;
        ZR_Message::toast(getText(10000578));
        say(GoodsBought{wanted->id});
    });
}

// ---- Boxes.

// When a discount is over, he waits until he can see the new price.
void ZR_ShopManager::cs_box_shop_info()
{
    // With no discount ahead, nextDiscountEnd gives UINT32_MAX, and this is false.
    const bool isOver = nextDiscountEnd() <= SocketClient::getInstance()->getServerTime();
    ask(Request(message::boxes), isOver ? 15 : 0);
}

uint32_t ZR_ShopManager::nextDiscountEnd() const
{
    const auto* guest = ZR_OldUserReturnData::getInstance();
    uint32_t next = UINT32_MAX;
    // An end counts if the price is really lowered and if it lies after the last list, since the
    // prices told there already allow for earlier ends. Told at 1000, with ends at 900 and 1500,
    // this gives 1500; once a list has come at 1500 or later, that end drops out too.
    for (const auto& box : boxes)
        for (const uint32_t end : {box.endTime, guest->isBack ? guest->stopTime : 0})
            if (box.cost1 < box.oldValue && end > m_boxesToldAt) next = std::min(next, end);
    return next;
}

uint32_t ZR_ShopManager::discountEnd(const ZR_ShopBoxTemplete& box)
{
    // The box's own discount goes first while it runs; otherwise the one for returning players
    // decides.
    const bool isForAll = box.endTime > SocketClient::getInstance()->getServerTime();
    return isForAll ? box.endTime : ZR_OldUserReturnData::getInstance()->discountEnd();
}

void ZR_ShopManager::sc_box_shop_info(SerBuffer& reply)
{
    boxes = reply.list(reply.u16(), [](SerBuffer& reply) {
        // Values in braces are read from left to right, which is the order of the reply. The other
        // two arrive in the opposite order to the struct's members, so they are assigned one by
        // one.
        ZR_ShopBoxTemplete box{reply.u16(), reply.u32(), reply.u32()};
        box.endTime = reply.u32();
        box.oldValue = reply.u32();
        return box;
    });
    m_boxesToldAt = SocketClient::getInstance()->getServerTime();
}

void ZR_ShopManager::cs_exger_info() { Request(message::recruitTokens).send(); }

void ZR_ShopManager::sc_exger_info(SerBuffer& reply)
{
    // Read into a copy, so that a reply cut short leaves the old numbers whole.
    auto told = exger;
    told.tokens = reply.u16();
    // Read and dropped, to reach freeTime behind it.
    reply.u32();
    told.freeTime = reply.u32();
    told.draws = reply.u32();
    if (reply.ok()) exger = told;
}

// What follows an unknown kind can't be read.
static std::optional<std::vector<RewardTempleteValue>> readBoxRewards(SerBuffer& reply)
{
    // An empty list is still a result and gets announced; nullopt keeps the callers from
    // announcing anything.
    std::vector<RewardTempleteValue> rewards;
    for (int count = reply.u16(); count > 0; --count) {
        const int kind = reply.u8();
        rewards.push_back(packedReward(kind, reply.u32()));
        if (!reply.ok() || !rewards.back().type) return std::nullopt;
    }
    return rewards;
}

void ZR_ShopManager::cs_box_item(uint16_t itemID)
{
    static constexpr Refusal why[] = {{2, "开启失败，道具不足。"}, {Refusal::Other, "开启失败！"}};
    ask(Request(message::openBox).u16(itemID), 30, [itemID](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // The box is used up whatever can be read of its rewards, so it leaves the bag first.
        ItemManager::getInstance()->removeItemByTypeID(itemID, 1);
        if (const auto rewards = readBoxRewards(reply)) say(BoxOpened{*rewards});
    });
}

void ZR_ShopManager::cs_box_items(uint16_t itemID, uint16_t count)
{
    static constexpr Refusal why[] = {{2, "道具不足"}, {Refusal::Other, "未知原因"}};
    ask(Request(message::openBoxes).u16(itemID).u16(count), 60, [itemID](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        const auto rewards = readBoxRewards(reply);
        // The number to remove stands behind the rewards. If they can't be read it can't be found
        // either, and the bag stays as it is.
        if (!rewards) return;
        reply.u16();
        // What leaves the bag is the number in the reply, not the count that was asked for.
        ItemManager::getInstance()->removeItemByTypeID(itemID, reply.u16());
        say(BoxesOpened{*rewards});
    });
}

// A draw may have been free, and the tenth is certain to bring the best: he waits until he can see what the next costs.
void ZR_ShopManager::cs_box_shop(Draws draws, uint16_t box)
{
    ask(Request(message::recruit).u8(draws).u16(box), 60, [this, draws](SerBuffer& reply) {
        // The result is read directly instead of through accepted, because 2 leads to offerCharge
        // and not to a mere refusal.
        const int result = readResult(reply);
        if (result == 2) return offerCharge("元宝不足", "开启失败，元宝不足。");
        if (result != 1) return ZR_Message::toast("开启失败！");
        if (const auto rewards = readBoxRewards(reply)) say(Recruited{*rewards});
        if (draws == One) ask(Request(message::recruitTokens), 15);
    });
}

// Here what it is and how many stand apart, where other replies pack them into one number.
static RewardTempleteValue readTokenReward(SerBuffer& reply)
{
    const int kind = reply.u8();
    const uint32_t what = reply.u16(), number = reply.u16();
    // Kinds 6 and 7 need both parts: 3 and 2 become 3 × 65536 + 2 = 196610. For other kinds the
    // number goes alone.
    const bool isCurrency = kind != 6 && kind != 7;
    return packedReward(kind, isCurrency ? number : what << 16 | number);
}

void ZR_ShopManager::cs_box_token(uint16_t box)
{
    static constexpr Refusal why[] = {{2, noTokens}, {Refusal::Other, "开启失败！"}};
    // If the last count told leaves no token, he learns it here without a request.
    if (exger.tokens <= 0) return static_cast<void>(ZR_Message::box({.text = noTokens, .yes = "确 定"}));
    ask(Request(message::recruitByToken).u16(twinOf(box)), 60, [this](SerBuffer& reply) {
        if (!accepted(reply, why, {.boxTitle = ""})) return;
        // Counted down here, since no new token info is asked for after this draw; it stops at 0.
        exger.tokens = std::max(exger.tokens - 1, 0);
        auto rewards = reply.list(reply.u16(), readTokenReward);
        // An entry has the same length whatever its kind, so an unknown one can be left out
        // without losing the rest.
        std::erase_if(rewards, [](auto& reward) { return !reward.type; });
        say(Recruited{std::move(rewards)});
    });
}

uint16_t ZR_ShopManager::twinOf(uint16_t box) const
{
    const auto found = std::ranges::find(boxes, box, &ZR_ShopBoxTemplete::id);
    // Of 6 boxes, the one at place 1 has its twin at 4. An unknown box would come to 9 and place 4
    // itself to 7, both past the end, which gives 0.
    const size_t twin = size_t(found - boxes.begin()) + boxes.size() / 2;
    return twin < boxes.size() ? boxes[twin].id : 0;
}
