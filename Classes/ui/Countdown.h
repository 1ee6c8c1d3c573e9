#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class Label;
class Node;

// "01:02:03"
std::string clockText(int64_t seconds);

// The hour of a moment of the server's clock, here: "20:03".
std::string timeOfDay(uint32_t moment);

// When something happened, by the calendar: "今天", "3天前".
std::string daysAgo(uint32_t moment);

// Shows the time until a moment of the server's clock, every second, where the text has its "%s". At zero it stops and
// calls `atZero`, once: the place to ask the server what comes next. A new count on the same label ends the old one.
void countDown(Label* label, uint32_t until, std::function<void()> atZero = {}, std::string_view text = "%s");
// The same where the rest is said in another way.
using TimeText = std::function<std::string(int64_t seconds)>;
void countDown(Label* label, uint32_t until, std::function<void()> atZero, TimeText text);
void stopCountDown(Label* label);

// "3天后开启", and on the last day the clock. `begun`: 1 where a day that has begun counts, too.
TimeText daysOrClock(std::string days, int begun = 0);

// For a window whose time leads to a next stage: asks the server for it once the moment is over, and again every five
// seconds until a later moment is named, which each redraw may do.
void whenOver(Node* window, uint32_t moment, std::function<void()> ask);
