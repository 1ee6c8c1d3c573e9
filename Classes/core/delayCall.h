#pragma once

#include <functional>

// Calls once, later. Of several calls with the same key, other than 0, only the newest comes. Bind the function to
// its owner: delayCall(5, bound(this, [this] { … })).
void delayCall(float seconds, std::function<void()> function, int key = 0);
