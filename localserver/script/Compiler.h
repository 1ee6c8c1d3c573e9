#pragma once

#include "localserver/script/Turn.h"
#include "localserver/script/Words.h"

namespace localserver {

// Makes a script's text into something that can be run; README.md teaches the language. Whatever is wrong, now or
// when it runs, is thrown as a std::runtime_error that begins with file and line.
Step compile(const std::string& file, std::string_view text, Words& words);

// What a lord had put off until now. It finds the clock at the moment at which it was due.
bool isAnythingDue(const Player& player, const Caller& caller);
void doNext(Turn& turn);

}
