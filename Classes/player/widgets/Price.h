#pragma once

#include <cstdint>

class Label;

// The number beside a coin, dim while the lord has too little.
void showPrice(Label& label, int64_t price, bool canPay);
void showGoldPrice(Label& label, int64_t price);
