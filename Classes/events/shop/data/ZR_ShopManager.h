#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <span>

// What a shop sells. The same goods in two shops are counted together.
struct ZR_ShopGoodsItem {
    static constexpr int unlimited = -1;

    uint16_t id = 0;
    std::string name, description;
    int star = 0;                   // of the name's colour
    int price = 0, coinType = 0;    // an entry of currency.xml
    int buyNum = 0, realBuyNum = 0; // how often it can be bought, and has been
    int vipLimit = 0;
    std::vector<RewardTempleteValue> rewards;

    bool isLeft() const { return buyNum == unlimited || realBuyNum < buyNum; }
};

struct ZR_ShopInfo {
    uint16_t id = 0;
    std::vector<uint16_t> goods;
};

// A recruiting box, with today's prices.
struct ZR_ShopBoxTemplete {
    uint16_t id = 0;
    int64_t cost1 = 0, cost10 = 0; // of one draw and of ten
    int64_t oldValue = 0;          // of one without its discount
    uint32_t endTime = 0;          // of that, where it is for everybody
};

// What windows hear of it.
struct GoodsBought {
    uint16_t goods;
};
struct BoxOpened { // from the bag
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
};
struct BoxesOpened { // many at a stroke
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
};
struct Recruited {
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
};

// The shops, and the boxes that are opened from the bag or drawn from with gold.
class ZR_ShopManager : public Store<ZR_ShopManager>
{
public:
    ZR_ShopManager();

    const ZR_ShopInfo* getShopInfoByID(uint16_t shop) const;
    const ZR_ShopGoodsItem* getShopGoodsItemByID(uint16_t goods) const;
    std::vector<ZR_ShopGoodsItem> goodsOf(uint16_t shop) const;
    // Some are left, and his VIP level is high enough.
    static bool shopGoodsCanBuy(const ZR_ShopGoodsItem& goods);

    // Each has a twin with a number of its own, by which tokens draw from it: the second half of the list.
    std::vector<ZR_ShopBoxTemplete> boxes;
    std::span<const ZR_ShopBoxTemplete> boxesOnShow() const
    {
        return std::span(boxes).first(boxes.size() / 2);
    }
    uint16_t twinOf(uint16_t box) const;
    // For everybody, or for who has come back; 0: there is none.
    static uint32_t discountEnd(const ZR_ShopBoxTemplete& box);
    uint32_t nextDiscountEnd() const; // of all that there are; another price follows
    struct {
        int tokens = 0; // for a draw each
        uint32_t freeTime = 0;
        uint32_t draws = 0; // every tenth is certain to bring the best
    } exger;

    void cs_shop_buy_num();
    void cs_shop_buy(uint16_t shop, uint16_t goods);
    void cs_box_shop_info();
    void cs_exger_info();
    void cs_box_item(uint16_t itemID);
    void cs_box_items(uint16_t itemID, uint16_t count);
    enum Draws : uint8_t { One = 1, Ten };
    void cs_box_shop(Draws draws, uint16_t box);
    void cs_box_token(uint16_t box); // one draw for a token

private:
    ZR_ShopGoodsItem* find(uint16_t shop, uint16_t goods);
    void loadTables();
    void sc_shop_buy_num(SerBuffer& reply);
    void sc_box_shop_info(SerBuffer& reply);
    void sc_exger_info(SerBuffer& reply);

    std::vector<ZR_ShopGoodsItem> m_goods;
    std::vector<ZR_ShopInfo> m_shops;
    uint32_t m_boxesToldAt = 0;
};
