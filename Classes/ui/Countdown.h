#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class Label;
class Node;

// "01:02:03"
std::string clockText(int64_t seconds);
// "02:03", and "1:02:03" from an hour on
std::string shortClockText(int64_t seconds);
// "3天后", and on the last day the clock. `begun`: 1 where a day that has begun counts, too.
std::string daysOrClock(int64_t seconds, std::string_view days, int begun = 0);

// A moment of the server's clock by the calendar here, in strftime's signs: "%Y-%m-%d".
std::string dateText(const char* format, uint32_t moment);
std::string timeOfDay(uint32_t moment); // "20:03"

// When something happened, by the calendar: "今天", "3天前".
std::string daysAgo(uint32_t moment);

// For what lasts longer than a day.
inline constexpr std::string_view daysAndClock = "%d天%02d时%02d分%02d秒";

// Shows the time until a moment of the server's clock, every second, where the text has its "%s"; or days, hours, minutes
// and seconds where it has places for numbers. Without seconds, the minute that has begun counts. At zero it stops and
// calls `atZero`, once: the place to ask the server what comes next. A new count on the same label ends the old one.
void countDown(Label* label, uint32_t until, std::function<void()> atZero = {}, std::string_view text = "%s",
               std::string (*clock)(int64_t) = clockText);
void stopCountDown(Label* label);

// For a window whose time leads to a next stage: asks the server for it once the moment is over, and again every five
// seconds until a later moment is named, which each redraw may do.
void whenOver(Node* window, uint32_t moment, std::function<void()> ask);
constexpr uint32_t never = UINT32_MAX; // where nothing follows
// Where the server tells of it by itself: it is asked when nothing has come for a while.
constexpr uint32_t unknown = 0;
