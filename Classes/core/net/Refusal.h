#pragma once

#include "core/net/SerBuffer.h"

#include <initializer_list>
#include <span>
#include <string_view>

// What the player reads: a text, or its number in the language file.
class Words
{
public:
    constexpr Words(const char* text) : m_text(text) {}
    constexpr Words(int number) : m_number(number) {}

    constexpr explicit operator bool() const { return m_text || m_number; }
    std::string_view text() const;

private:
    const char* m_text = nullptr;
    int m_number = 0;
};

// Why the server said no: a result, and what the player reads then.
struct Refusal {
    int result;
    Words text;
    Words boxTitle = nullptr; // where it differs from the others'

    static constexpr int Other = -1; // any result that the table doesn't name
};

struct Telling {
    Words boxTitle = nullptr; // in a box with this title, not as a toast
    int yes = 1;              // some replies say it with another number
};

// Reads the result that most replies begin with. Any but these is a no: it leads the player nowhere, and leaves what he
// has chosen since.
int readResult(SerBuffer& reply, std::initializer_list<int> yes = {1});
// The same, and tells the player why not.
bool accepted(SerBuffer& reply, std::span<const Refusal> why = {}, Telling telling = {});
// The same where a description table has a text for each result: accepted(reply, "useitem_result.xml").
bool accepted(SerBuffer& reply, std::string_view descriptions, int yes = 1);

// Shows the text for a result. One that the table doesn't name counts as a refusal: that it can't be done now.
void tell(int result, std::span<const Refusal> why, Words boxTitle = nullptr);
