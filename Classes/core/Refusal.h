#pragma once

#include "core/SerBuffer.h"

#include <span>

// Why the server said no: a result, and what the player reads then.
struct Refusal {
    int result;
    const char* text;

    static constexpr int Other = -1; // any result that the table doesn't name
};

struct Telling {
    const char* boxTitle = nullptr; // in a box with this title, not as a toast
    bool keepWait = false;          // the wait box stays, for a reply that is still to come
};

// Reads the result that most replies begin with; 1 is a yes. Takes the wait box away, whatever the answer,
// and tells the player why not.
bool accepted(SerBuffer& reply, std::span<const Refusal> why = {}, Telling telling = {});

// Shows the text for a result; nothing when the table has none.
void tell(int result, std::span<const Refusal> why, const char* boxTitle = nullptr);
