/*
 * Keeps the lord's values in step with the server and answers what he may do with them. The
 * constructor ties each message to a handler or straight to a field, then fills the level and VIP
 * tables that the gates and price questions look up. cs_role_info() brings the whole lord in one
 * long answer, and smaller messages afterwards overwrite single values. The handlers here check
 * reply.ok() before they store, so a message that breaks off leaves the old value standing. The
 * full answer also feeds LordSettings, Invitation and Charge, and at its end reports the lord to
 * the platform.
 */
#include "player/data/ZR_RoleData.h"

#include "core/OCandCppHelper.h"
#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "engine/files/Settings.h"
#include "events/data/Messages.h"
#include "generals/data/ZR_GerManager.h"
#include "guild/data/Messages.h"
#include "player/data/Charge.h"
#include "player/data/LordSettings.h"
#include "player/data/Messages.h"
#include "player/data/Rise.h"
#include "player/data/ZR_SDKManager.h"
#include "raids/data/Messages.h"
#include "social/data/Invitation.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

// What the server is asked for as soon as its level is reached.
static constexpr std::pair<Feature, Question> openings[] = {{Feature::ChangBan, message::changban},
                                                            {Feature::Tasks, message::tasks},
                                                            {Feature::Mining, message::mines}};

ZR_RoleData::ZR_RoleData()
{
    // Ties a message to one supply: what is left, then the time of the next one. Both are read
    // before either is stored, so a short message cannot pair a new count with an old time. The
    // reader is a parameter because energy comes as 16 bits and the others as 8. The handler holds
    // a reference to the supply, which is a member of this store.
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

    // A new day asks for the whole lord again, which also renews the counts of purchases made
    // today.
    on(newDay, &ZR_RoleData::cs_role_info);
    on(message::lord, &ZR_RoleData::sc_role_info);
    on(message::level, &ZR_RoleData::sc_role_update_level);
    on(message::experience, keep(exp, &SerBuffer::amount));
    on(message::silver, keep(coin, &SerBuffer::u32));
    on(message::reputation, keep(reputation, &SerBuffer::u32));
    on(message::gold, keep(gold, &SerBuffer::u32));
    on(message::bonusGold, keep(goldBoune, &SerBuffer::u32));
    on(message::vipLevel, keep(vipLevel, &SerBuffer::u8));
    refill(message::energy, energy, &SerBuffer::u16);
    refill(message::searches, discovery, &SerBuffer::u8);
    refill(message::duels, pvp, &SerBuffer::u8);
    refill(message::robberies, plunder, &SerBuffer::u8);
    on(message::randomDuels, keep(randomPvpTimes, &SerBuffer::u8));
    on(message::title, keep(title, &SerBuffer::u8));
    on(message::openPlaces, keep(freeDiscovery, &SerBuffer::u8));
    on(message::timesBought, &ZR_RoleData::sc_role_update_buy_times);
    on(message::limits, &ZR_RoleData::sc_role_update_limits);
    on(message::currencies, &ZR_RoleData::sc_currency_info);
    on(message::currency, &ZR_RoleData::sc_currency_update);

    eachRow("xml/role_level_exp.xml",
            [this](Row row) { m_levelEnds[int(row.number("value"))] = row.number("exp"); });
    loadLevelLimit();
    loadVips();
}

// The coin case leaves the switch and shares the last return with any value outside the enum, so
// the caller gets a valid reference whatever he passes.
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
    // The client's number for war merit is 7, but m_currencies is keyed by the server's numbers.
    // Until the server has told an amount, the answer is 0.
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
    // A VIP level beyond the table uses its last row: with 11 rows, level 12 reads row 10. Without
    // a table the limits are all 0.
    return vips.empty() ? none : vips[std::min<size_t>(vipLevel, vips.size() - 1)];
}

// The rows hold totals, not steps: if the next level needs 1000 and 300 has been charged, 700 is
// left. A missing next row gives 0, just as the highest level does.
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
    // One general of sufficient quality is enough. Without generals the answer is false, whatever
    // the lord's level.
    return std::ranges::any_of(ZR_GerManager::getInstance()->getGerDataArray(),
                               [needed](auto& general) { return general->gerQuality >= needed; });
}

std::string ZR_RoleData::openHint(Feature feature) const
{
    return fillIn(feature == Feature::Divining ? "武将%d阶开启" : "%d级开启", openLevel(feature));
}

bool ZR_RoleData::admits(Feature feature) const
{
    if (isOpen(feature)) return true;
    // The 10 is part of this text, while openHint() takes it from openLevels; a change of that
    // start has to be made here too.
    ZR_Message::toast(feature == Feature::Divining ? "主公，拥有10阶武将后此功能开放"
                                                   : fillIn("主公，此功能%d级开放", openLevel(feature)));
    return false;
}

// At the last level there is nothing left to reach.
float ZR_RoleData::Progress::percent() const
{
    // A whole of 0 or less comes from a level without an end in the table. Otherwise 50 of 200
    // gives 25, and the clamp holds experience that does not fit the level within 0 to 100.
    return whole <= 0 ? 100 : std::clamp(100.f * float(done) / float(whole), 0.f, 100.f);
}

void ZR_RoleData::cs_role_info() { Request(message::lord).send(); }
void ZR_RoleData::cs_currency_info() { Request(message::currencies).send(); }

// The reads follow the layout of the message, so their order and widths may not change, and values
// nobody needs must still be read. Otherwise all that comes after them would be read from the
// wrong place.
void ZR_RoleData::sc_role_info(SerBuffer& reply)
{
    // The argument is read before the body runs, so ok() already tells whether this very read
    // succeeded. Once the message has run out, the remaining fields keep what they had.
    const auto take = [&reply](auto& value, auto told) {
        if (reply.ok()) value = told;
    };
    take(uid, reply.u32());
    take(name, reply.text());
    // Has to follow the name, which it compares with the one stored on the device.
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
    // Reads its own part of the same message and leaves the reader where the next count begins.
    LordSettings::getInstance()->readPushSettings(reply);
    for (Supply* supply : {&discovery, &pvp, &plunder, &coinPurchase}) take(supply->buyTimes, reply.u16());
    reply.u8(); // shares that were rewarded today
    take(pvp.nextTime, reply.u32());
    take(plunder.nextTime, reply.u32());
    reply.u16(), reply.u16(); // duels with gods, which are told by themselves
    take(Invitation::getInstance()->lastWeiXinShareSec, reply.u32());
    Charge::getInstance()->sc_role_update_pay_ids(reply);
    // Comes last because creatRole() reads uid, name and level from this store. It runs after each
    // complete answer, so also after the one that a new day asks for.
    if (reply.ok()) ZR_SDKManager::getInstance()->creatRole();
}

// Another player than last time begins with everything switched on, and with none of the other's habits.
void ZR_RoleData::checkIsNewUser()
{
    // The name alone decides: the same name keeps the settings as they are, a different one resets
    // them and is then remembered, so that the next start finds it.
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
    // Done for known and new players alike, after a possible reset. The settings store "off" while
    // the audio wants "on", hence the negation.
    ZR_Audio::getInstance()->setBackGrondOpen(!settings::getBool("musicOff"));
    ZR_Audio::getInstance()->setEffectsoundOpen(!settings::getBool("soundOff"));
    OCandCppHelper::setLockSceen(settings::getBool("LockScreen"));
    OCandCppHelper::removeAllMessage();
}

void ZR_RoleData::sc_role_update_level(SerBuffer& reply)
{
    const int reached = reply.u16();
    if (!reply.ok()) return;
    // Level 0 means that no level was known yet, so the first one is not shown as a rise. The old
    // level, energy and searches are recorded before the new level replaces them.
    if (level > 0 && level < reached) Rise::getInstance()->add({level, energy.left, discovery.left});
    // The new level must be stored before the loop, since isOpen() reads it.
    const int before = std::exchange(level, reached);
    for (const auto& [feature, question] : openings)
        if (before < openLevel(feature) && isOpen(feature)) Request(question).send();
}

void ZR_RoleData::sc_role_update_limits(SerBuffer& reply)
{
    // The order is that of the message, one byte each. The maxima for duels and robberies are not
    // among them and keep their initial 15.
    for (int* limit : {&energy.max, &discovery.max, &speedX2Lv, &speedX2VipLv, &sweepLv, &sweepVipLv}) {
        const int told = reply.u8();
        if (reply.ok()) *limit = told;
    }
}

void ZR_RoleData::sc_role_update_buy_times(SerBuffer& reply)
{
    // The same four in the same order as in sc_role_info(). Purchases of energy are not part of
    // this message.
    for (Supply* supply : {&discovery, &pvp, &plunder, &coinPurchase}) {
        const int told = reply.u16();
        if (reply.ok()) supply->buyTimes = told;
    }
}

void ZR_RoleData::sc_currency_info(SerBuffer& reply)
{
    m_currencies.clear();
    // An entry is laid out like a single update, so the same handler reads it. The loop also stops
    // when the message ends early, whatever count it announced; the entries read until then stay.
    for (int count = reply.u16(); count > 0 && reply.ok(); --count) sc_currency_update(reply);
}

void ZR_RoleData::sc_currency_update(SerBuffer& reply)
{
    const int type = reply.u8();
    const auto amount = reply.u32();
    // Adds a type not seen before and replaces the amount of a known one.
    if (reply.ok()) m_currencies[type] = amount;
}
