#include "player/data/ZR_RoleData.h"

#include "core/OCandCppHelper.h"
#include "core/ZR_Audio.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "engine/files/Settings.h"
#include "generals/data/ZR_GerManager.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_SDKManager.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

// What the server is asked for as soon as its level is reached.
static constexpr std::pair<Feature, uint16_t> openings[] = {
    {Feature::ChangBan, 13403}, {Feature::Tasks, 13601}, {Feature::Mining, 13701}};

ZR_RoleData::ZR_RoleData()
{
    // Keeps what a push brings, as long as it brings it whole.
    const auto follow = [this](int message, auto& value, auto read) {
        on(message, [&value, read](SerBuffer& reply) {
            const auto told = (reply.*read)();
            if (reply.ok()) value = told;
        });
    };
    const auto refill = [this](int message, Supply& supply, auto read) {
        on(message, [&supply, read](SerBuffer& reply) {
            const auto left = (reply.*read)();
            const auto next = reply.u32();
            if (reply.ok()) {
                supply.left = left;
                supply.nextTime = next;
            }
        });
    };

    on(newDay, &ZR_RoleData::cs_role_info);
    on(newDay, &ZR_RoleData::cs_monthVIP_info);
    on(newDay, &ZR_RoleData::cs_role_challengegod_info);
    on(10102, &ZR_RoleData::sc_role_info);
    on(10106, sc_role_buy_energy);
    on(10107, &ZR_RoleData::sc_role_update_level);
    follow(10108, exp, &SerBuffer::amount);
    follow(10109, coin, &SerBuffer::u32);
    follow(10110, reputation, &SerBuffer::u32);
    follow(10111, gold, &SerBuffer::u32);
    follow(10112, goldBoune, &SerBuffer::u32);
    on(10113, &ZR_RoleData::sc_role_update_vip);
    refill(10114, energy, &SerBuffer::u16);
    refill(10115, discovery, &SerBuffer::u8);
    refill(10116, pvp, &SerBuffer::u8);
    refill(10117, plunder, &SerBuffer::u8);
    follow(10118, randomPvpTimes, &SerBuffer::u8);
    follow(10121, title, &SerBuffer::u8);
    follow(10122, freeDiscovery, &SerBuffer::u8);
    follow(10123, weiboCount, &SerBuffer::u8);
    on(10125, &ZR_RoleData::sc_role_setting);
    follow(10129, coinPerPurchase, &SerBuffer::u32);
    on(10131, &ZR_RoleData::sc_role_update_pay_ids);
    on(10132, &ZR_RoleData::sc_role_update_buy_times);
    on(10134, sc_role_buy_coin);
    on(10136, sc_role_buy_coin_ten_info);
    on(10138, &ZR_RoleData::sc_role_public);
    on(10151, &ZR_RoleData::sc_role_push_setting);
    on(10186, &ZR_RoleData::sc_role_update_limits);
    on(10191, &ZR_RoleData::sc_role_pay_ios);
    on(10196, &ZR_RoleData::sc_role_pay);
    on(10531, sc_explore_free);
    on(11802, &ZR_RoleData::sc_invite_info);
    on(11821, [this](SerBuffer& reply) {
        if (reply.u8() != 1) return; // the window where he has entered a code tells him why
        invitation.isInputInviteCode = true;
        invitation.inviter = reply.text();
    });
    on(12702, &ZR_RoleData::sc_role_update_challengegodtimes);
    on(13302, &ZR_RoleData::sc_monthVIP_info);
    on({13304, 13306, 13308}, &ZR_RoleData::sc_monthVIP_done);
    on(13310, [](SerBuffer&) { ZR_Message::removeWait(); });
    on(14202, &ZR_RoleData::sc_currency_info);
    on(14204, &ZR_RoleData::sc_currency_update);
    on(14304, sc_role_use_pill);

    eachRow("xml/role_level_exp.xml",
            [this](Row row) { m_levelEnds[int(row.number("value"))] = row.number("exp"); });
    loadPayOffers();
    loadLevelLimit();
    loadVips();
}

Supply& ZR_RoleData::supply(kBuyTimesType kind)
{
    switch (kind) {
    case kBuyTimesEnergy: return energy;
    case kBuyTimesDiscovery: return discovery;
    case kBuyTimesPvp: return pvp;
    case kBuyTimesPlunder: return plunder;
    case kBuyTimesCoin: break;
    }
    return coinPurchase;
}

int64_t ZR_RoleData::getCurrency(int kind) const
{
    constexpr int warMerit = 1; // the server's number for it
    switch (kind) {
    case kmCurrency_Gold: return gold;
    case kmCurrency_Coin: return coin;
    case kmCurrency_Reputation: return reputation;
    case kmCurrency_GoldUsed: return goldUsed;
    case kmCurrency_WarMerit: return m_currencies.contains(warMerit) ? m_currencies.at(warMerit) : 0;
    default: return 0;
    }
}

const ZR_VipConfig& ZR_RoleData::vip() const
{
    static const ZR_VipConfig none;
    return vips.empty() ? none : vips[std::min<size_t>(vipLevel, vips.size() - 1)];
}

int64_t ZR_RoleData::getVipLevelUpPay() const
{
    const size_t next = vipLevel + 1;
    return vipLevel >= highestVip || next >= vips.size() ? 0 : vips[next].lvuppay - goldPay;
}

// Divining asks for a general who has risen far enough, all else for the lord's own level.
bool ZR_RoleData::isOpen(Feature feature) const
{
    const int needed = openLevel(feature);
    if (feature != Feature::Divining) return level >= needed;
    return std::ranges::any_of(ZR_GerManager::getInstance()->getGerDataArray(),
                               [needed](auto& general) { return general->gerQuality >= needed; });
}

std::string ZR_RoleData::openHint(Feature feature) const
{
    return fill(feature == Feature::Divining ? "武将%d阶开启" : "%d级开启", openLevel(feature));
}

bool ZR_RoleData::admits(Feature feature) const
{
    if (isOpen(feature)) return true;
    ZR_Message::toast(feature == Feature::Divining ? "主公，拥有10阶武将后此功能开放"
                                                   : fill("主公，此功能%d级开放", openLevel(feature)));
    return false;
}

// At the last level there is nothing left to reach.
float ZR_RoleData::Progress::percent() const
{
    return whole <= 0 ? 100 : std::clamp(100.f * float(done) / float(whole), 0.f, 100.f);
}

void ZR_RoleData::cs_role_info() { Request(10101).send(); }
void ZR_RoleData::cs_role_setting() { Request(10124).send(); }
void ZR_RoleData::cs_role_buy_coin_value() { Request(10128).send(); }
void ZR_RoleData::cs_invite_info() { Request(11801).send(); }
void ZR_RoleData::cs_role_challengegod_info() { Request(12701).send(); }
void ZR_RoleData::cs_monthVIP_info() { Request(13301).send(); }
void ZR_RoleData::cs_monthVIP_buy() { Request(13303).sendAndWait(15); }
void ZR_RoleData::cs_monthVIP_get_gift() { Request(13305).sendAndWait(15); }
void ZR_RoleData::cs_monthVIP_buy_reward() { Request(13307).sendAndWait(15); }
void ZR_RoleData::cs_currency_info() { Request(14201).send(); }

void ZR_RoleData::cs_role_token(const std::string& token) { Request(10180).text(token).send(); }

void ZR_RoleData::cs_role_pay_ios(const std::string& receipt, const std::string& order)
{
    constexpr uint32_t store = 1001;
    Request(10190).text(receipt).u32(store).text(order).text(OCandCppHelper::getMacAddress()).sendAndWait(60);
}

void ZR_RoleData::cs_role_push_setting(PushSetting kind, bool on)
{
    Request(10150).u8(kind).u16(on).sendAndWait(15);
}

void ZR_RoleData::cs_role_public(uint32_t roleId, bool force)
{
    if (force || !m_others.contains(roleId)) Request(10137).u32(roleId).send();
}

void ZR_RoleData::sc_role_info(SerBuffer& reply)
{
    const auto take = [&reply](auto& value, auto told) {
        if (reply.ok()) value = told;
    };
    take(uid, reply.u32());
    take(name, reply.text());
    if (reply.ok()) checkIsNewUser();
    take(sex, reply.u8());
    take(description, reply.text());
    take(clan, reply.u32());
    take(level, reply.u16());
    take(exp, reply.amount());
    take(coin, reply.u32());
    take(reputation, reply.u32());
    take(gold, reply.u32());
    take(goldBoune, reply.u32());
    take(goldUsed, reply.u32());
    take(vipLevel, reply.u8());
    take(goldPay, reply.u32());
    take(energy.left, reply.u16());
    take(energy.buyTimes, reply.u16());
    take(energy.nextTime, reply.u32());
    take(discovery.left, reply.u8());
    take(discovery.nextTime, reply.u32());
    take(pvp.left, reply.u8());
    take(plunder.left, reply.u8());
    take(randomPvpTimes, reply.u8());
    reply.u8(); // another count of fights, which only the server uses
    take(title, reply.u8());
    take(freeDiscovery, reply.u8());
    take(isPvpPushopen, reply.u8() == 1);
    take(isPushNightMute, reply.u8() == 1);
    for (Supply* supply : {&discovery, &pvp, &plunder, &coinPurchase}) take(supply->buyTimes, reply.u16());
    take(weiboCount, reply.u8());
    take(pvp.nextTime, reply.u32());
    take(plunder.nextTime, reply.u32());
    take(challengeGod.times, reply.u16());
    take(challengeGod.payTimes, reply.u16());
    take(lastWeiXinShareSec, reply.u32());
    sc_role_update_pay_ids(reply);
    if (reply.ok()) ZR_SDKManager::getInstance()->creatRole();
}

// Another player than last time begins with everything switched on, and with none of the other's habits.
void ZR_RoleData::checkIsNewUser()
{
    if (settings::getText("UserName") != name) {
        for (const char* off : {"musicOff", "soundOff", "autohulao", "autonanman", "huarongJumpFight"})
            settings::set(off, false);
        settings::set("adventure", true);
        settings::set("LockScreen", true);
        settings::set("LastBuyGerIndex", 0);
        for (const char* place : {"posofbattle", "posofbattle2", "posofbattle3"}) settings::set(place, 10.f);
        settings::set("UserName", name);
        settings::flush();
    }
    ZR_Audio::getInstance()->setBackGrondOpen(!settings::getBool("musicOff"));
    ZR_Audio::getInstance()->setEffectsoundOpen(!settings::getBool("soundOff"));
    OCandCppHelper::setLockSceen(settings::getBool("LockScreen"));
    OCandCppHelper::removeAllMessage();
}

void ZR_RoleData::sc_role_update_level(SerBuffer& reply)
{
    const int reached = reply.u16();
    if (!reply.ok()) return;
    const int before = std::exchange(level, reached);
    cs_role_buy_coin_value();
    for (const auto& [feature, question] : openings)
        if (before < openLevel(feature) && isOpen(feature)) Request(question).send();
}

void ZR_RoleData::sc_role_update_vip(SerBuffer& reply)
{
    const int reached = reply.u8();
    if (!reply.ok()) return;
    vipLevel = reached;
    cs_role_challengegod_info();
}

void ZR_RoleData::sc_role_update_limits(SerBuffer& reply)
{
    for (int* limit : {&energy.max, &discovery.max, &speedX2Lv, &speedX2VipLv, &sweepLv, &sweepVipLv}) {
        const int told = reply.u8();
        if (reply.ok()) *limit = told;
    }
}

void ZR_RoleData::sc_role_update_buy_times(SerBuffer& reply)
{
    for (Supply* supply : {&discovery, &pvp, &plunder, &coinPurchase}) {
        const int told = reply.u16();
        if (reply.ok()) supply->buyTimes = told;
    }
}

void ZR_RoleData::sc_role_update_pay_ids(SerBuffer& reply)
{
    const auto ids = reply.list(reply.u16(), &SerBuffer::u32);
    if (reply.ok()) paidOffers = {ids.begin(), ids.end()};
}

void ZR_RoleData::sc_role_update_challengegodtimes(SerBuffer& reply)
{
    const int freeTimes = reply.u16(), payTimes = reply.u16();
    const int gerPos = reply.u8(), price = reply.u8();
    if (reply.ok()) challengeGod = {freeTimes + payTimes, freeTimes, payTimes, gerPos, price};
}

void ZR_RoleData::sc_role_setting(SerBuffer& reply) { settingRows = reply.list(reply.u16(), &SerBuffer::u8); }

void ZR_RoleData::sc_role_push_setting(SerBuffer& reply)
{
    if (!accepted(reply)) return;
    const int kind = reply.u8();
    const bool on = reply.u16() == 1;
    if (!reply.ok()) return;
    if (kind == PvpPush) isPvpPushopen = on;
    if (kind == NightMute) isPushNightMute = on;
}

void ZR_RoleData::sc_role_pay(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "订单无效"}, {3, "订单重复"}};
    if (accepted(reply, why)) tellOfPayment(reply, "充值成功!");
}

void ZR_RoleData::sc_role_pay_ios(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "充值收据非法."},
                                      {3, "重复的充值收据"},
                                      {4, "充值收据非法."},
                                      {Refusal::Other, "充值验证失败,请重启客户端尝试验证"}};
    if (!accepted(reply, why, {.boxTitle = ""})) return;
    reply.text(); // the receipt
    tellOfPayment(reply, "购买成功!");
}

void ZR_RoleData::tellOfPayment(SerBuffer& reply, std::string_view done)
{
    const int charged = reply.u32();
    const bool isFirst = reply.u8() == 1;
    if (!reply.ok()) return;
    goldPay = charged;
    if (isFirst)
        ZR_Message::box("首充大礼包", m_firstPayGift);
    else
        ZR_Message::box("", done);
}

void ZR_RoleData::sc_invite_info(SerBuffer& reply)
{
    auto told = invitation;
    told.isBindWeibo = reply.u8() == 1;
    told.isInputInviteCode = reply.u8() == 1;
    told.invited = reply.u16();
    if (reply.hasMore()) { // somebody has invited him
        told.inviter = reply.text();
        told.firstPayRewards = reply.u16();
    }
    if (reply.ok()) invitation = told;
}

void ZR_RoleData::sc_monthVIP_info(SerBuffer& reply)
{
    auto told = monthCard;
    told.buyingDay = reply.u32();
    for (int* value : {&told.days, &told.goldToday, &told.rewardPrice, &told.needGold}) *value = reply.u16();
    for (int* flag : {&told.giftsLeft, &told.bagsLeft, &told.hronPass}) *flag = reply.u8();
    told.gift = readRewards(reply);
    told.bag = readRewards(reply);
    if (reply.ok()) monthCard = told;
}

void ZR_RoleData::sc_monthVIP_done(SerBuffer& reply)
{
    static constexpr Refusal bought[] = {{Refusal::Other, "主公，明天才可以继续给月卡续费！"}};
    static constexpr Refusal gift[] = {{Refusal::Other, "主公，今日领取次数已经用尽！"}};
    static constexpr Refusal bag[] = {{Refusal::Other, "主公，明天才可以继续购买礼包！"}};
    accepted(reply, reply.id() == 13304 ? bought : reply.id() == 13306 ? gift : bag, {.boxTitle = "提示"});
    cs_monthVIP_info();
}

void ZR_RoleData::sc_currency_info(SerBuffer& reply)
{
    m_currencies.clear();
    for (int count = reply.u16(); count > 0 && reply.ok(); --count) sc_currency_update(reply);
}

void ZR_RoleData::sc_currency_update(SerBuffer& reply)
{
    const int type = reply.u8();
    const auto amount = reply.u32();
    if (reply.ok()) m_currencies[type] = amount;
}

p_role_public p_role_public::read(SerBuffer& reply)
{
    p_role_public other;
    other.uid = reply.u32();
    other.name = reply.text();
    other.sex = reply.u8();
    reply.u8();
    other.title = reply.u8();
    other.standing = reply.u64();
    other.lastOffline = reply.u32();
    other.online = reply.u8() == 1;
    return other;
}

void ZR_RoleData::sc_role_public(SerBuffer& reply)
{
    const auto other = p_role_public::read(reply);
    if (reply.ok()) m_others[other.uid] = other;
}

const p_role_public* ZR_RoleData::get_other_public_info(uint32_t roleId) const
{
    const auto known = m_others.find(roleId);
    return known == m_others.end() ? nullptr : &known->second;
}

void ZR_RoleData::update_other_info(const p_role_public& other)
{
    m_others.try_emplace(other.uid, other);
    changed();
}

void ZR_RoleData::update_other_online(uint32_t roleId, bool online)
{
    const auto known = m_others.find(roleId);
    if (known == m_others.end()) return;
    known->second.online = online;
    known->second.lastOffline = online ? 0 : SocketClient::getInstance()->getServerTime();
    changed();
}
