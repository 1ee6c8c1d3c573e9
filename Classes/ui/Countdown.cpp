/*
 * Writes times as text and runs the timers that wait for moments of the server's clock.
 * countDown() redraws a label each second through fillTime(), which picks the form by the signs in
 * the text, and whenOver() asks for the next stage once a moment has passed. Timers are kept on
 * the node under fixed names, so a later call finds and replaces those of an earlier one.
 */
#include "ui/Countdown.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/nodes/Label.h"

#include <fmt/core.h>

#include <algorithm>

std::string clockText(int64_t seconds)
{
    seconds = std::max<int64_t>(seconds, 0);
    // 3723 seconds give "01:02:03"; hours aren't wrapped into days, so 90000 seconds give
    // "25:00:00".
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string shortClockText(int64_t seconds)
{
    seconds = std::max<int64_t>(seconds, 0);
    const int64_t hours = seconds / 3600;
    const auto rest = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
    return hours > 0 ? fmt::format("{}:{}", hours, rest) : rest;
}

std::string daysOrClock(int64_t seconds, std::string_view days, int begun)
{
    constexpr int64_t day = 24 * 3600;
    // 90000 seconds are one full day: the text gets 1, or 2 when `begun` is 1.
    return seconds < day ? clockText(seconds) : fillIn(days, seconds / day + begun);
}

std::string dateText(const char* format, uint32_t moment)
{
    const time_t time = moment;
    tm local{};
    localtime_r(&time, &local);
    char text[64];
    // strftime returns the length it wrote, and 0 when the result doesn't fit, which gives an
    // empty string.
    return {text, strftime(text, sizeof text, format, &local)};
}

std::string timeOfDay(uint32_t moment) { return dateText("%H:%M", moment); }

static time_t midnight(time_t moment)
{
    tm local{};
    localtime_r(&moment, &local);
    local.tm_hour = local.tm_min = local.tm_sec = 0;
    return mktime(&local);
}

std::string daysAgo(uint32_t moment)
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    // Midnights are compared, not spans of 24 hours: 23:50 yesterday is one day ago at 00:10.
    // Rounding evens out days of 23 or 25 hours, and a moment ahead of the server's clock counts
    // as today.
    const long days = std::lround(double(midnight(now) - midnight(std::min(moment, now))) / 86400);
    if (days == 0) return ZR_GameInfo::GetDescription("gameinfo.xml", 26);
    return fillIn(ZR_GameInfo::GetDescription("gameinfo.xml", 27), days);
}

static std::string fillTime(std::string_view text, int64_t seconds, std::string (*clock)(int64_t))
{
    seconds = std::max<int64_t>(seconds, 0);
    if (text.find("%s") != text.npos) return fillIn(text, clock(seconds));
    // Three signs stand for days, hours and minutes: 90 seconds become 150 and show as 2 minutes.
    if (std::ranges::count(text, '%') == 3)
        seconds += 60; // without seconds, the minute that has begun counts
    return fillIn(text, seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

void countDown(Label* label, uint32_t until, std::function<void()> atZero, std::string_view text,
               std::string (*clock)(int64_t))
{
    if (!label) return logError("There is no label to count on");
    const auto show = [label, until, clock, text = std::string(text)] {
        const int64_t left = int64_t(until) - SocketClient::getInstance()->getServerTime();
        label->setText(fillTime(text, left, clock));
        return left > 0;
    };
    stopCountDown(label);
    // A moment already over shows zero without calling `atZero`, so a redraw from there with the
    // same moment can't set it off again.
    if (!show()) return;
    label->every("countdown", 1, [label, show, atZero = std::move(atZero)](float) {
        if (show()) return;
        stopCountDown(label);
        if (atZero) atZero();
    });
}

void stopCountDown(Label* label)
{
    if (label) label->stop("countdown");
}

void whenOver(Node* window, uint32_t moment, std::function<void()> ask)
{
    constexpr auto waits = "whenOver", asks = "whenOver again", listens = "whenOver silence";
    constexpr float patience = 5, silence = 20;
    const auto isOver = [moment] { return moment <= SocketClient::getInstance()->getServerTime(); };
    const auto askAgain = [ask](float) { ask(); };

    window->stop(listens);
    if (moment == unknown) window->every(listens, silence, askAgain); // each redraw has heard something
    // The answer named no later moment: the running timer keeps its rhythm, where a fresh start
    // would ask again at once.
    if (moment != unknown && isOver() && scheduler::isRunning(window, asks))
        return; // the answer to a question before
    window->stop(asks);
    window->stop(waits);
    if (moment == unknown || moment == never) return;
    window->everyFrame(waits, [window, isOver, askAgain](float) {
        if (!isOver()) return;
        window->every(asks, patience, askAgain);
        window->stop(waits);
        askAgain(0);
    });
}
