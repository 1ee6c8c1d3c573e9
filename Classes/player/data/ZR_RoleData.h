#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"
#include "player/data/Lord.h"
#include "player/data/Pages.h"

#include <array>
#include <map>
#include <set>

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

// What everybody may know of another lord.
struct p_role_public : Lord {
    uint64_t standing = 0;    // by which lists of lords are ordered
    uint32_t lastOffline = 0; // server time
    bool online = false;

    static p_role_public read(SerBuffer& reply);
};

// An offer to buy gold for real money.
struct ZR_PayTemplete {
    std::string id, icon;
    int gold = 0, bonus = 0, price = 0, extreward = 0;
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
    int freeDiscovery = 0;        // free encounters bought today
    uint32_t coinPerPurchase = 0; // silver
    struct {
        int times = 0, gold = 0; // 0 times: not told yet
        uint32_t silver = 0;
        std::pair<int, int> madeFor{-1, 0}; // purchases made that day, and their limit
        int asked = 0;                      // answers that are still to come
        bool holds() const { return times > 0 && asked == 0; }
    } silverStroke; // see askForStroke()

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

    struct {
        int times = 0, freeTimes = 0, payTimes = 0;
        int gerPos = 0; // who fights, by his place in the lineup
        int eachPayPrice = 0;
    } challengeGod;

    struct {
        bool isActive() const { return days > 0; }
        uint32_t buyingDay = 0;                        // the last one, counted from 1970
        int days = 0;                                  // left
        int goldToday = 0, needGold = 0;               // charged today, and needed to buy the daily bag
        int rewardPrice = 0;                           // of that bag
        int giftsLeft = 0, bagsLeft = 0, hronPass = 0; // today
        std::vector<RewardTempleteValue> gift, bag;    // of each day
    } monthCard;

    struct {
        bool isBindWeibo = false, isInputInviteCode = false;
        int invited = 0, firstPayRewards = 0;
        std::string inviter = " ";
    } invitation;

    std::vector<ZR_PayTemplete> payOffers;
    std::set<uint32_t> paidOffers; // bought before, which ends their first-time reward
    uint32_t curPayID = 0;         // the offer that is being paid

    std::vector<uint8_t> settingRows; // the rows of the settings window
    bool isPvpPushopen = false, isPushNightMute = false;
    int weiboCount = 0;              // shares rewarded today
    uint32_t lastWeiXinShareSec = 0; // server time

    kSceneTipLayerType willShowLayer = NoTip;

    void cs_role_info();
    void cs_role_setting();
    enum PushSetting { PvpPush = 1, NightMute = 2 };
    void cs_role_push_setting(PushSetting kind, bool on);
    void cs_role_buy_coin_value();
    void cs_currency_info();
    void cs_role_challengegod_info();
    void cs_invite_info();
    void cs_monthVIP_info();
    void cs_monthVIP_buy();
    void cs_monthVIP_get_gift();
    void cs_monthVIP_buy_reward();
    void cs_role_token(const std::string& token); // by which the platform finds this device
    // Paid in a store that gives receipts.
    void cs_role_pay_ios(const std::string& receipt, const std::string& order);

    // Other lords, known once asked for.
    void cs_role_public(uint32_t roleId, bool force = false);
    const p_role_public* get_other_public_info(uint32_t roleId) const;
    void update_other_info(const p_role_public& other);     // what is known already stays
    void update_other_online(uint32_t roleId, bool online); // who isn't known stays so

private:
    void loadLevelLimit();
    void loadVips();
    void loadPayOffers();

    void sc_role_info(SerBuffer& reply);
    void sc_role_update_level(SerBuffer& reply);
    void sc_role_update_vip(SerBuffer& reply);
    void sc_role_update_limits(SerBuffer& reply);
    void sc_role_update_buy_times(SerBuffer& reply);
    void sc_role_update_pay_ids(SerBuffer& reply);
    void sc_role_update_challengegodtimes(SerBuffer& reply);
    void sc_role_setting(SerBuffer& reply);
    void sc_role_push_setting(SerBuffer& reply);
    void sc_role_public(SerBuffer& reply);
    void sc_role_pay(SerBuffer& reply);
    void sc_role_pay_ios(SerBuffer& reply);
    void tellOfPayment(SerBuffer& reply, std::string_view done);
    void sc_invite_info(SerBuffer& reply);
    void sc_monthVIP_info(SerBuffer& reply);
    void sc_monthVIP_done(SerBuffer& reply);
    void sc_currency_info(SerBuffer& reply);
    void sc_currency_update(SerBuffer& reply);

    std::array<int, size_t(Feature::Count)> m_openLevels{};
    std::map<int, int64_t> m_levelEnds;   // the experience at which each is full
    std::map<int, uint32_t> m_currencies; // those that have no push of their own, by the server's number
    std::string m_firstPayGift;           // what the first payment brings, told after it
    std::map<uint32_t, p_role_public> m_others;
};
