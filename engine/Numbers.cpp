/*
 * Reads a number from the start of a text with std::from_chars, and gives the caller's default
 * when none is there or it doesn't fit.
 */
#include "engine/Numbers.h"

#include <algorithm>
#include <charconv>

namespace {

template <class Number>
Number read(std::string_view text, Number otherwise)
{
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    // from_chars takes a minus sign but no plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    Number number;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    return result.ec == std::errc() ? number : otherwise;
}

}

long long toInteger(std::string_view text, long long otherwise) { return read(text, otherwise); }
double toReal(std::string_view text, double otherwise) { return read(text, otherwise); }
