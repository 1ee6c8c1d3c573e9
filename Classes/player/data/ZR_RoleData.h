#pragma once

#include "core/Store.h"
#include "player/data/Pages.h"

#include <array>
#include <map>

// What a lord uses up, and can buy more of: see Purchases.h.
enum kBuyTimesType { kBuyTimesEnergy = 1, kBuyTimesDiscovery, kBuyTimesPvp, kBuyTimesPlunder, kBuyTimesCoin };

struct Supply {
    int left = 0, max = 0;
    uint32_t nextTime = 0; // when the server adds one, as long as some are missing
    int buyTimes = 0;      // purchases made today
    int recoveryTimes = 0; // what one of them brings
};

enum kmCurrency_Type {
    kmCurrency_Gold = 1,
    kmCurrency_Coin = 2,
    kmCurrency_Reputation = 3,
    kmCurrency_GoldUsed = 4,
    kmCurrency_WarMerit = 7,
};

// Where the result of a battle sends the player; the main scene opens it when he is back.
enum kSceneTipLayerType {
    NoTip,
    RecruitGeneralTip,
    RecruitItemTip,
    GeneralsTip,
    LevelUpTip,
    AdventureTip,
    EquipmentTip
};

struct ZR_VipConfig {
    std::array<int, kBuyTimesCoin + 1> buyLimits{}; // purchases a day, by kBuyTimesType
    int64_t lvuppay = 0;                            // gold charged in total that makes this level
};

// The lord who plays: who he is, what he owns, what he has left today, and what is open to him. Every value is the
// server's; windows read it here whenever they redraw.
class ZR_RoleData : public Store<ZR_RoleData>
{
public:
    ZR_RoleData();

    uint32_t uid = 0;
    std::string name, description;
    int sex = 0;       // 1 man, otherwise woman
    uint32_t clan = 0; // his guild, 0 for none
    int level = 0;
    uint64_t exp = 0;
    int title = 0;         // see ZR_TitleManager
    void checkIsNewUser(); // once his name is known: what the device remembers may be another player's

    int coin = 0; // silver
    int reputation = 0;
    int gold = 0, goldBoune = 0; // paid and given gold; both together meet a price
    int goldUsed = 0;
    int64_t allGold() const { return int64_t{gold} + goldBoune; }
    int64_t getCurrency(int kind) const; // kmCurrency_Type

    int vipLevel = 0;
    int goldPay = 0; // charged in total
    static constexpr int highestVip = 15;
    const ZR_VipConfig& vip() const;
    int64_t getVipLevelUpPay() const; // still to charge for the next level; 0 at the highest
    std::vector<ZR_VipConfig> vips;

    Supply energy{.left = 200}, discovery, pvp{.max = 15}, plunder{.max = 15}, coinPurchase;
    Supply& supply(kBuyTimesType kind);
    int randomPvpTimes = 0;
    int freeDiscovery = 0; // free encounters bought today

    // The level gate. isOpen() only looks, admits() also tells the player from which level on.
    int openLevel(Feature feature) const { return m_openLevels[size_t(feature)]; }
    bool isOpen(Feature feature) const;
    std::string openHint(Feature feature) const; // "32级开启"
    bool admits(Feature feature) const;
    int speedX2Lv = 20, speedX2VipLv = 2; // either of them allows battles at double speed
    int sweepLv = 35, sweepVipLv = 3;
    static constexpr int autoFightVipLv = 3; // raids that fight by themselves
    static constexpr int batchVipLv = 5;     // five drills at once

    // How far a lord is within his level, and how long it is.
    struct Progress {
        int64_t done = 0, whole = 0;
        float percent() const;
    };
    Progress progress() const { return progress(level, exp); }
    static Progress progress(int level, uint64_t exp);
    static int getLevelByExp(uint64_t exp);

    kSceneTipLayerType willShowLayer = NoTip;

    void cs_role_info();
    void cs_currency_info();

private:
    void loadLevelLimit();
    void loadVips();

    void sc_role_info(SerBuffer& reply);
    void sc_role_update_level(SerBuffer& reply);
    void sc_role_update_limits(SerBuffer& reply);
    void sc_role_update_buy_times(SerBuffer& reply);
    void sc_currency_info(SerBuffer& reply);
    void sc_currency_update(SerBuffer& reply);

    std::array<int, size_t(Feature::Count)> m_openLevels{};
    std::map<int, int64_t> m_levelEnds;   // the experience at which each is full
    std::map<int, uint32_t> m_currencies; // those that have no push of their own, by the server's number
};
