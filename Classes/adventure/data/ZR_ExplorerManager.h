#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

// A ware of a hidden shop.
struct ZR_ExplorerShopItemData {
    uint16_t sellID = 0; // in the table of goods
    int buyTimes = 0;
};

// A battle of an encounter that has some.
struct ZR_ExpDungeonData {
    static constexpr int unknown = 100;

    uint16_t id = 0;
    std::string name;
    int bestScore = 0;
    int state = unknown; // 0: won; else the server's word for the one that comes next
    bool isCanTouch = false;
};

// Something that exploring comes upon: what it is, from the game's table, and its times, which the server tells once it
// is found.
struct ZR_ExplorerData {
    enum Type { Battles = 1, Announced = 2, Levy = 4, TreasureHunt = 5 };
    static constexpr std::array<uint16_t, 3> shops{7777, 8888, 6666}; // of goods, of heroes, of arms

    uint16_t id = 0;
    int type = 0;
    std::string name, description, icon, chapterCard;
    int chapterrate = 0; // stars
    int needLevel = 0;   // the lord's, to come upon it
    bool canGiveUp = false;
    uint16_t shop = 0; // by which the shops' messages call it

    // A levy or a treasure hunt takes its time. Tokens, reputation or gold end it at once.
    RewardTempleteValue yield;
    std::array<int, 3> costs{};
    bool hasYield() const { return type == Levy || type == TreasureHunt; }
    uint16_t token() const { return type == Levy ? 21108 : 21109; }

    // By the server's clock; 0 = never.
    uint32_t foundTime = 0, collectEndTime = 0, closeTime = 0;
    bool isCollecting() const;
    bool isClosed() const;
    bool isShow = false; // the lord has been told of it
    bool isNews() const { return type == Announced && !isShow && !isClosed(); }

    std::vector<ZR_ExplorerShopItemData> goods;
    uint32_t refreshTime = 0; // when others come
    bool isShop() const;
};

// The adventure: what the lord has found there, and what he does with it.
class ZR_ExplorerManager : public Store<ZR_ExplorerManager>
{
public:
    ZR_ExplorerManager();

    const std::vector<ZR_ExplorerData>& getExplorerArray() const { return m_found; } // the newest last
    const ZR_ExplorerData* getExplorerDataByID(uint16_t id) const;                   // null when it is gone
    const ZR_ExplorerData* getExplorerInAllDataByID(uint16_t id) const;              // found or not
    std::optional<ZR_ExplorerData> takeNews(); // the next one that the lord hasn't been told of
    void visited(uint16_t id);                 // he has found it by himself
    const std::vector<ZR_ExpDungeonData>* getDungeonArrayByChapterID(uint16_t id) const;
    // By a levy or a hunt that the lord's level lets him come upon.
    bool canBring(const RewardTempleteValue& thing) const;
    int autoExplorerVipLimit = 0; // from this level on he can explore as often as he is able to at once

    bool isExploring = false; // until the server has answered

    void cs_explore_list();
    void cs_explore_auto_explore_check();
    void cs_explore_one();
    void cs_explore_auto();
    void cs_explore_collect_left(); // what has ended while the lord was away, and tells him
    // Collects all that is there.
    void cs_explore_auto_collect(std::function<void(const std::vector<ZR_ExplorerData>& collected)> then);
    // Who gives `then` tells the lord of it.
    void cs_explore_collect(uint16_t id, std::function<void(bool isCollected)> then = {});
    enum Way : uint8_t { Token = 1, Reputation, Gold };
    void cs_explore_finish(uint16_t id, Way way);
    void cs_explore_giveup(uint16_t id);
    void cs_explore_dungeons(uint16_t id);

    static constexpr uint16_t refreshToken = 21111; // the item that brings a hidden shop other wares
    void cs_shop_encounter();
    void cs_shop_refresh(uint16_t shop);
    void cs_shop_buy(uint16_t shop, uint16_t goods);
    static bool isEngouCost(int coinType, int price); // an entry of currency.xml

private:
    void explore(const Question& question, Heard heard);
    using Finds = std::vector<ZR_ExplorerData>;
    using Collected = std::function<void(const Finds& stay, const Finds& collected)>;
    void collect(Finds wanted, float patience, Collected then);
    void sc_explore_list(SerBuffer& reply);
    void sc_explore_dungeons(SerBuffer& reply);
    void sc_shop_buy_num(SerBuffer& reply);

    std::vector<ZR_ExplorerData> readFound(SerBuffer& reply) const;
    uint16_t take(std::vector<ZR_ExplorerData> found);
    void add(ZR_ExplorerData found);
    void collected(uint16_t id);
    void removeExplorerByChapterId(uint16_t id);
    enum class ShopNews { Listed, Found, Restocked };
    void readShop(SerBuffer& reply, ShopNews news);
    ZR_ExplorerData* openShop(uint16_t shop);

    std::vector<ZR_ExplorerData> m_all;  // the table
    std::vector<ZR_ExplorerData> m_left; // levies and hunts of the last time
    std::vector<ZR_ExplorerData> m_found;
    std::map<uint16_t, std::vector<ZR_ExpDungeonData>> m_dungeons; // by encounter, once asked for
};

// What exploring has brought.
struct Explored {
    bool isAuto = false;
    uint32_t roleExp = 0, coin = 0;
    int crit = 1;        // they are so many times as much
    bool isFull = false; // there was no room to find anything
    uint16_t yield = 0;  // a levy or a hunt that he has come upon

    std::vector<RewardTempleteValue> gains() const
    {
        return {{RewardTempleteValue::Item, currency::lordExp, roleExp},
                {RewardTempleteValue::Item, currency::silver, coin}};
    }
};
