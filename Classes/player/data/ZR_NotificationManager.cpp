/*
 * Works out, when the game leaves the screen, what will be ready while the player is away, and
 * hands it to the device with a delay in seconds. Energy, raid and gifts are reckoned anew each
 * time; the exploration reminder and those set by others wait in a list by name until they are
 * due. Both kinds pass the same check for the night.
 */
#include "player/data/ZR_NotificationManager.h"

#include "core/GameApplication.h"
#include "core/OCandCppHelper.h"
#include "core/net/SocketClient.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/LordSettings.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>
#include <ctime>

namespace {

constexpr int secondsPerEnergy = 1800;
constexpr int secondsPerDiscovery = 360;

constexpr auto energyText = "主公，您的体力已经恢复，请速速前来点兵待战。";
constexpr auto discoveryText = "主公，您的探险次数已经恢复，可以继续发兵探险了。";
constexpr auto hulaoText = "启禀主公，各路诸侯已在虎牢关外整装待战，请速速归来指挥联军攻打虎牢关！";
constexpr auto giftText = "主公，神医华佗刚刚云游到我中军大帐，带来体力神丹，赶快回来领取吧！";

int hourAt(time_t time)
{
    tm local;
    localtime_r(&time, &local);
    return local.tm_hour;
}

// How many hours from now the clock shows that hour again.
int hoursUntil(int hour)
{
    const int now = hourAt(scheduler::now());
    // At 21 o'clock, hour 12 is 24 + 12 - 21 = 15 hours away. The present hour counts as
    // tomorrow's, 24 hours off.
    return now < hour ? hour - now : 24 + hour - now;
}

void remind(const std::string& text, int seconds, const std::string& name)
{
    const int hour = hourAt(scheduler::now() + seconds);
    // Judged by the device's clock at the time it would ring, not now: from 23:00 until 7:59. A
    // muted reminder is dropped, not put off.
    const bool isNight = hour == 23 || hour < 8;
    if (isNight && LordSettings::getInstance()->isPushNightMute) return;
    OCandCppHelper::setLocalTips(text, seconds, name);
}

int secondsUntilFull(const Supply& supply, int secondsEach)
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    // The next point has its own time, and only those after it take a full interval. With 7 of 10
    // energy and 600 seconds to the next, that is 600 + 2 * 1800 = 4200. Callers have made sure
    // that something is lacking.
    return int(supply.nextTime - now + (supply.max - supply.left - 1) * secondsEach);
}

void remindOfEnergy()
{
    const Supply& energy = ZR_RoleData::getInstance()->energy;
    if (energy.left >= energy.max) return OCandCppHelper::cancelLocalTips("role_energy_full");
    const int seconds = secondsUntilFull(energy, secondsPerEnergy);
    // What is full within nine seconds isn't worth a reminder.
    if (seconds > 9) remind(energyText, seconds, "role_energy_full");
}

void remindOfHulao()
{
    if (!ZR_RoleData::getInstance()->isOpen(Feature::HuLao)) return;
    const int hour =
        SocketClient::getInstance()->calendar(scheduler::now()).tm_hour; // the server opens it at noon
    remind(hulaoText, (hour < 12 ? 12 - hour : 24) * 3600, "role_hulao");
}

void remindOfGift(int index, const std::string& name)
{
    const auto start = ZR_MoneyEevntManager::getInstance()->energyGifts[index].startTime;
    // A start of 0 means that no time is known for this gift.
    if (start != 0) remind(giftText, hoursUntil(hourAt(start)) * 3600, name);
}

}

void EnterBackGroud()
{
    if (settings::getBool("isGameInitOver")) ZR_NotificationManager::getInstance()->remindOfAll();
}

void EnterFront()
{
    if (settings::getBool("isGameInitOver")) OCandCppHelper::removeAllMessage();
}

bool ZR_NotificationManager::setLocalTips(const std::string& text, int seconds, const std::string& name)
{
    if (std::ranges::count(m_tips, name, &ZR_NotificationData::messageName)) return false;
    m_tips.push_back({text, name, scheduler::now() + seconds});
    return true;
}

void ZR_NotificationManager::removeTipsByName(std::string_view name)
{
    std::erase_if(m_tips, [&](auto& tip) { return tip.messageName == name; });
}

void ZR_NotificationManager::remindOfAll()
{
    remindOfEnergy();
    remindOfDiscovery();
    remindOfHulao();
    remindOfGift(0, "role_get_energy_noon");
    remindOfGift(1, "role_get_energy_evening");
    loadTips();
}

void ZR_NotificationManager::remindOfDiscovery()
{
    const Supply& discovery = ZR_RoleData::getInstance()->discovery;
    // Removed first, because a name already in the list is refused and the old time would stay.
    // This also clears it when he is full.
    removeTipsByName("role_discovry_full");
    if (discovery.left >= discovery.max) return;
    const int seconds = secondsUntilFull(discovery, secondsPerDiscovery);
    if (seconds > 9) setLocalTips(discoveryText, seconds, "role_discovry_full");
}

void ZR_NotificationManager::loadTips()
{
    const long long now = scheduler::now();
    // What is past goes first, so the delays handed over below are above zero. The rest stays
    // listed and is handed over again next time.
    std::erase_if(m_tips, [now](auto& tip) { return tip.due <= now; });
    if (!settings::getBool("adventure")) return;
    for (const auto& tip : m_tips) remind(tip.message, tip.due - now, tip.messageName);
}
