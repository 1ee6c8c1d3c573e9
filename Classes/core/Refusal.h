#pragma once

#include "core/SerBuffer.h"

#include <span>

// Words written on the spot, or the number of a text in the language file.
struct Wording {
    constexpr Wording() = default;
    constexpr Wording(const char* words) : words(words) {}
    constexpr Wording(int number) : number(number) {}

    explicit operator bool() const { return words || number; }
    std::string text() const;

    const char* words = nullptr;
    int number = 0;
};

// Why the server said no: a result, and what the player reads then: {2, "装备不存在"} or {2, 10000087}.
struct Refusal {
    int result;
    Wording text;

    static constexpr int Other = -1; // any result that the table doesn't name
};

struct Telling {
    Wording boxTitle = {}; // in a box with this title, not as a toast
    bool keepWait = false; // the wait box stays, for a reply that is still to come
};

// Reads the result that most replies begin with; 1 is a yes. Takes the wait box away, whatever the answer, and tells
// the player why not.
bool accepted(SerBuffer& reply, std::span<const Refusal> why = {}, Telling telling = {});

// Shows the text for a result; nothing when the table has none.
void tell(int result, std::span<const Refusal> why, Wording boxTitle = {});
