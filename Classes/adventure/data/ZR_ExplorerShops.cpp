// The hidden shops that exploring comes upon, and what is bought there.

#include "adventure/data/ZR_ExplorerManager.h"

#include "adventure/data/Messages.h"
#include "events/data/Messages.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/net/SocketClient.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

static constexpr float patience = 15;

void ZR_ExplorerManager::cs_shop_encounter() { Request(message::hiddenShops).send(); }

// Searches by the shop's number, which differs from the find's id. Null if that shop isn't on the
// map; otherwise the pointer holds until m_found changes.
ZR_ExplorerData* ZR_ExplorerManager::openShop(uint16_t shop)
{
    const auto open =
        std::ranges::find_if(m_found, [shop](auto& found) { return found.isShop() && found.shop == shop; });
    return open == m_found.end() ? nullptr : std::to_address(open);
}

void ZR_ExplorerManager::readShop(SerBuffer& reply, ShopNews news)
{
    const uint16_t id = reply.u16();
    const uint32_t refreshTime = reply.u32();
    // Only the ware's id is sent, so buyTimes starts at 0 again with every new list of goods.
    auto goods =
        reply.list(reply.u16(), [](SerBuffer& reply) { return ZR_ExplorerShopItemData{reply.u16()}; });
    const uint32_t closeTime = reply.u32();
    if (!reply.ok()) return;

    auto* shop = openShop(id);
    // The step that has come upon it may tell of it first, without its goods.
    const bool isStocked = shop && !shop->goods.empty();
    // A shop just found is ignored if it already has goods, a listed one if it comes without any.
    // A restocked one always passes, since its new goods must replace the old.
    if (news == ShopNews::Found ? isStocked : news == ShopNews::Listed && goods.empty()) return;
    if (!shop) {
        const auto kind =
            std::ranges::find_if(m_all, [id](auto& each) { return each.isShop() && each.shop == id; });
        if (kind == m_all.end()) return;
        auto found = *kind;
        found.foundTime = SocketClient::getInstance()->getServerTime();
        // Set before add, which works out the reminder from it.
        found.closeTime = closeTime;
        found.isShow = news != ShopNews::Found; // else its pop-up tells of it
        add(std::move(found));
        // add has surely appended it: openShop found no such shop, so the check for one already
        // listed can't have stopped it.
        shop = &m_found.back();
    }
    shop->goods = std::move(goods);
    shop->refreshTime = refreshTime;
    shop->closeTime = closeTime;
}

void ZR_ExplorerManager::cs_shop_refresh(uint16_t shop)
{
    static constexpr Refusal why[] = {{2, 10000112}, {Refusal::Other, 10000030}};
    ask(Request(message::restockHiddenShop).u16(shop), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        reply.each(reply.u16(), [this](SerBuffer& reply) {
            readShop(reply, ShopNews::Restocked);
            // One token leaves the local bag for each shop that the reply restocks, and none if
            // the record couldn't be read.
            if (reply.ok()) ItemManager::getInstance()->removeItemByTypeID(refreshToken, 1);
        });
    });
}

void ZR_ExplorerManager::sc_shop_buy_num(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        auto* shop = openShop(reply.u16());
        // All three numbers are read before an unknown shop is skipped, to keep the following
        // records in place. `times` is the total, so it replaces the count, whereas cs_shop_buy
        // adds one.
        const uint16_t id = reply.u16(), times = reply.u16();
        if (!shop || !reply.ok()) return;
        for (auto& goods : shop->goods)
            if (goods.sellID == id) goods.buyTimes = times;
    });
}

void ZR_ExplorerManager::cs_shop_buy(uint16_t shop, uint16_t goods)
{
    static constexpr Refusal why[] = {{2, 10000112}, {3, 10000089}, {4, 10000153},
                                      {5, 10000277}, {6, 10000278}, {7, 10000279},
                                      {8, 10000280}, {9, 10000281}, {Refusal::Other, 10000030}};
    ask(Request(message::buyGoods).u16(shop).u16(goods).u8(1), patience, [=, this](SerBuffer& reply) {
        if (!accepted(reply, why, {.boxTitle = 10000276})) return;
        ZR_Message::toast("购买成功");
        // Looked up again instead of keeping a pointer over the wait: the shop may have closed
        // meanwhile, and then there is nothing left to count.
        if (auto* open = openShop(shop))
            for (auto& each : open->goods)
                if (each.sellID == goods) ++each.buyTimes;
    });
}

bool ZR_ExplorerManager::isEngouCost(int coinType, int price)
{
    constexpr int warMerit = 6; // which the lord's record counts as kmCurrency_WarMerit, 7
    const auto* role = ZR_RoleData::getInstance();
    // Having exactly the price is enough: 50 gold pays for 50. Gold is asked through allGold, the
    // others by their entry in the lord's record, and a kind not listed here can't be paid at all.
    switch (coinType) {
    case kmCurrency_Gold: return role->allGold() >= price;
    case kmCurrency_Coin:
    case kmCurrency_Reputation:
    case kmCurrency_GoldUsed: return role->getCurrency(coinType) >= price;
    case warMerit: return role->getCurrency(kmCurrency_WarMerit) >= price;
    default: return false;
    }
}
