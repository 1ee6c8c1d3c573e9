/*
 * Keeps three things in one store: the list of activities, the free meals and the visits to the
 * emperor's court. For activities the list comes first, and the details of one follow when
 * cs_activity_info() asks for it; details, notices and draw answers for an id not in the list are
 * dropped. Meals and court are refilled by their own messages and patched when the lord eats,
 * signs or takes the court's reward. A new day asks for all three again.
 */
#include "events/data/ZR_MoneyEevntManager.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

// No number follows a kind that isn't known, nor tokens, which are no price here.
std::vector<RewardTempleteValue> readPrice(SerBuffer& reply)
{
    std::vector<RewardTempleteValue> price;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        constexpr int tokens = 8;
        const int kind = reply.u8();
        // The kind is tested with amount 0 first: reading a number after tokens or an unknown kind
        // would take bytes that belong to what follows.
        if (kind == tokens || !packedReward(kind, 0).type) return;
        const auto part = packedReward(kind, reply.u32());
        // A message that ends too early must not yield a price.
        if (reply.ok() && part.number > 0) price.push_back(part);
    });
    return price;
}

ZR_MoneyEevntUnit readUnit(SerBuffer& reply)
{
    ZR_MoneyEevntUnit unit;
    unit.drawID = reply.u16();
    unit.description = reply.text();
    // Signed: 65535 is read as -1.
    unit.maxDrawTimes = int16_t(reply.u16());
    unit.alreadyDrawTimes = reply.u16();
    unit.canDrawTimes = reply.u16();
    unit.rewards = readRewards(reply);
    unit.price = readPrice(reply);
    return unit;
}

// What a lord is given at court.
std::vector<RewardTempleteValue> readGifts(SerBuffer& reply)
{
    return reply.list(reply.u16(), [](SerBuffer& reply) {
        const int kind = reply.u8();
        reply.u32(); // unused
        return packedReward(kind, reply.u32());
    });
}

}

bool ZR_MoneyEevntData::isOver() const
{
    return hasEnd && stopTime <= SocketClient::getInstance()->getServerTime();
}

ZR_MoneyEevntUnit* ZR_MoneyEevntData::getUnitByID(uint16_t drawID)
{
    // The pointer leads into units and is no longer valid once sc_activity_info() has replaced
    // them.
    const auto found = std::ranges::find(units, drawID, &ZR_MoneyEevntUnit::drawID);
    return found == units.end() ? nullptr : &*found;
}

ZR_MoneyEevntManager::ZR_MoneyEevntManager()
{
    on(newDay, &ZR_MoneyEevntManager::cs_activity_get_list);
    on(newDay, [this] { // some give every day
        // Goes through the list as it stands before the new one is read; activities whose details
        // haven't been read yet aren't asked for.
        for (const auto& event : eventList)
            if (event->isKnown) cs_activity_info(event->activityID);
    });
    on(newDay, &ZR_MoneyEevntManager::cs_activity_energy);
    on(newDay, &ZR_MoneyEevntManager::cs_activity_sign_emperor_info);
    on(message::activities, &ZR_MoneyEevntManager::sc_activity_get_list);
    on(message::activity, &ZR_MoneyEevntManager::sc_activity_info);
    on(message::activityReady, [this](SerBuffer& reply) { // something can be taken
        auto* event = getEventDataByActivityID(reply.u16());
        auto* unit = event ? event->getUnitByID(reply.u16()) : nullptr;
        if (unit) unit->canDrawTimes = reply.u16();
    });
    on(message::activityProgress, [this](SerBuffer& reply) { // the player has come farther
        if (auto* event = getEventDataByActivityID(reply.u16())) event->typeValue = reply.u32();
    });
    on(message::meals, &ZR_MoneyEevntManager::sc_activity_energy);
    on(message::emperorSigns, &ZR_MoneyEevntManager::sc_activity_sign_emperor_info);
}

void ZR_MoneyEevntManager::cs_activity_get_list() { Request(message::activities).send(); }
void ZR_MoneyEevntManager::cs_activity_info(uint16_t activityID)
{
    Request(message::activity).u16(activityID).send();
}
void ZR_MoneyEevntManager::cs_activity_energy() { Request(message::meals).send(); }
void ZR_MoneyEevntManager::cs_activity_sign_emperor_info() { Request(message::emperorSigns).send(); }

// ---- Activities

ZR_MoneyEevntData* ZR_MoneyEevntManager::getEventDataByActivityID(uint16_t activityID) const
{
    const auto found =
        std::ranges::find(eventList, activityID, [](auto& event) { return event->activityID; });
    return found == eventList.end() ? nullptr : found->get();
}

// What is known of an activity stays as long as the list names it with the same picture. With another one, or when its
// time was over, it is new.
void ZR_MoneyEevntManager::sc_activity_get_list(SerBuffer& reply)
{
    const auto told = reply.list(reply.u16(), [](SerBuffer& reply) {
        const auto event = make<ZR_MoneyEevntData>();
        event->activityID = reply.u16();
        event->iconName = reply.text();
        event->name = reply.text();
        return event;
    });
    // Id and picture must both match, so an id used again with another picture isn't taken for the
    // old activity.
    const auto isTold = [&told](const Ref<ZR_MoneyEevntData>& known) {
        return std::ranges::any_of(told, [&known](auto& event) {
            return event->activityID == known->activityID && event->iconName == known->iconName;
        });
    };
    // Old ones go before new ones are added. The other way round, activity 7 with a new picture
    // would be found by its id, not added, and then erased. One whose time is over goes even if it
    // is still listed, and comes back without its details.
    std::erase_if(eventList, [isTold](auto& known) { return known->isOver() || !isTold(known); });
    for (const auto& event : told)
        if (!getEventDataByActivityID(event->activityID)) eventList.push_back(event);
}

void ZR_MoneyEevntManager::sc_activity_info(SerBuffer& reply)
{
    auto* event = getEventDataByActivityID(reply.u16());
    if (!event) return;
    event->type = reply.u8();
    if (auto text = reply.text(); !text.empty()) event->description = std::move(text);
    event->units = reply.list(reply.u16(), readUnit);
    reply.u32(); // when it began
    event->stopTime = reply.u32();
    event->typeValue = reply.u32();
    // Either a flag of 1 or a stop time of 0 means that it has no end, and isOver() is then false
    // at any time.
    event->hasEnd = reply.u8() != 1 && event->stopTime > 0;
    event->isKnown = true;
}

void ZR_MoneyEevntManager::cs_activity_draw(uint16_t activityID, uint16_t drawID)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    ask(Request(message::takeActivityReward).u16(activityID).u16(drawID), 60, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // The answer names the activity and the unit, so both are looked up now; either may have
        // gone since the question.
        auto* event = getEventDataByActivityID(reply.u16());
        auto* unit = event ? event->getUnitByID(reply.u16()) : nullptr;
        if (!unit) return;
        unit->alreadyDrawTimes = reply.u16();
        unit->canDrawTimes = reply.u16();
        // The rewards are those stored with the unit; from the answer come just the counts.
        showRewards(unit->rewards);
        if (event->type == ZR_MoneyEevntData::ExchangeOne && !unit->isUnlimited() && unit->timesLeft() == 0)
            ZR_Message::toast("主公，兑换次数耗尽。");
    });
}

// ---- Free meals

ZR_MoneyEevntManager::ZR_MoneyEventEnergy::State ZR_MoneyEevntManager::ZR_MoneyEventEnergy::state() const
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    if (now < startTime) return Coming;
    // Tested before the end of the meal: one that was eaten stays Taken when its time is over and
    // doesn't turn into Missed.
    if (isGet != 1) return Taken;
    return now < enTime ? Ready : Missed;
}

bool ZR_MoneyEevntManager::mealWaits() const
{
    return std::ranges::any_of(energyGifts,
                               [](auto& meal) { return meal.state() == meal.Ready && !meal.isSeen; });
}

void ZR_MoneyEevntManager::lookAtMeals()
{
    // Just a meal that is Ready gets marked, so one looked at too early still counts as waiting
    // when its time comes.
    for (auto& meal : energyGifts) meal.isSeen |= meal.state() == meal.Ready;
}

void ZR_MoneyEevntManager::sc_activity_energy(SerBuffer& reply)
{
    const size_t count = reply.u16();
    for (size_t i = 0; i < std::min(count, energyGifts.size()); ++i) {
        ZR_MoneyEventEnergy meal{reply.u32(), reply.u32(), reply.u8(), reply.u8(), reply.u8()};
        // Seen carries over while the start time is the same; a meal with another start time
        // counts as new.
        meal.isSeen = energyGifts[i].isSeen && energyGifts[i].startTime == meal.startTime;
        if (reply.ok()) energyGifts[i] = meal;
    }
}

void ZR_MoneyEevntManager::cs_role_get_energy()
{
    static constexpr Refusal why[] = {{2, "不在领取体力的时间段"}, {3, "已经领取过体力了"}};
    // Settled before asking: if the second meal begins while the answer is under way, the first is
    // still the one marked.
    const bool isNoon = SocketClient::getInstance()->getServerTime() < energyGifts[1].startTime;
    ask(Request(message::eatMeal), 20, [this, isNoon](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // Anything but 1 makes state() say Taken once the meal has begun.
        energyGifts[isNoon ? 0 : 1].isGet = 2;
        ZR_Message::toast(fillIn("成功领取，体力恢复%d点。", energyGifts[0].whole()));
    });
}

// ---- The emperor's court

void ZR_MoneyEevntManager::sc_activity_sign_emperor_info(SerBuffer& reply)
{
    court.isSign = reply.u8() == 1;
    court.signDay = reply.u8();
    court.isGetBox = reply.u8() == 1;
    court.isEmperor = reply.u8() == 1;
    auto name = reply.text();
    court.isHasEmperor = !name.empty();
    // Without an emperor the last name stays, so isHasEmperor has to be asked before emperorName
    // is used.
    if (court.isHasEmperor) emperorName = std::move(name);
}

void ZR_MoneyEevntManager::cs_activity_sign_get_reward()
{
    static constexpr Refusal why[] = {{2, "已领取过了"}, {3, "未达到领取条件"}, {4, "未知错误"}};
    ask(Request(message::takeSignReward), 15, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        court.isGetBox = true;
        showRewards(readGifts(reply));
        cs_activity_sign_emperor_info(); // on another day he begins anew at once
    });
}

void ZR_MoneyEevntManager::cs_activity_sign_up()
{
    static constexpr Refusal why[] = {{2, "已签过到"}, {3, "未达到签到条件"}, {4, "未知错误"}};
    ask(Request(message::sign), 15, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        court.isSign = true;
        ++court.signDay;
        // Said last, so that listeners find the visit already counted.
        say(CourtVisited{readGifts(reply)});
    });
}
