#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

class Label;

// "01:02:03"
std::string clockText(int64_t seconds);

// Shows the time until a moment of the server's clock, every second, where the text has its "%s". At zero it stops and
// calls `atZero`, once: the place to ask the server what comes next. A new count on the same label ends the old one.
void countDown(Label* label, uint32_t until, std::function<void()> atZero = {}, std::string_view text = "%s");
void stopCountDown(Label* label);
