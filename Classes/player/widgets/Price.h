#pragma once

#include <cstdint>

class Label;

// The number beside a coin, dim while the lord owns less.
void showPrice(Label& label, int64_t price, int64_t owned);
void showGoldPrice(Label& label, int64_t price);
