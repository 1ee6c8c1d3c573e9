#pragma once

#include <cstdint>

class Label;
class Node;

// The number beside a coin, dim while the lord has too little.
void showPrice(Label& label, int64_t price, bool canPay);
void showGoldPrice(Label& label, int64_t price);
// The same for all of a deal that isn't open to him.
void dimUnless(Node& deal, bool isOpen);
