#pragma once

#include <string_view>

// Numbers in texts from files and services: as much of the beginning as reads as one, in any locale.
long long toInteger(std::string_view text, long long otherwise = 0);
double toReal(std::string_view text, double otherwise = 0);
