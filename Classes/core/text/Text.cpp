/*
 * Looks up fixed texts, shortens big numbers and fills the places of a text. fillAll walks through
 * the text, cuts out each place and gives its style and letter to asText, which picks the print
 * function by the type of the filling and not by the letter. So a letter that doesn't match its
 * filling still prints something.
 */
#include "core/text/Text.h"

#include "core/text/ZR_TextMgr.h"

#include <fmt/printf.h>

namespace {

constexpr size_t longestStyle = 7; // what stands between "%" and its letter, as in "%-08.2f"

std::string print(const std::string& style, char, std::string_view text)
{
    return fmt::sprintf(fmt::format("%{}s", style), text);
}

std::string print(const std::string& style, char kind, double number)
{
    // A fraction in a place for whole numbers keeps its fraction: "%d" filled with 2.5 shows 2.5.
    return fmt::sprintf(fmt::format("%{}{}", style, kind == 'f' ? 'f' : 'g'), number);
}

std::string print(const std::string& style, char kind, long long number)
{
    if (kind == 'f') return print(style, kind, double(number));
    return fmt::sprintf(fmt::format("%{}d", style), number);
}

std::string asText(std::string style, char kind, const Filling& filling)
{
    // Lengths go, since the filling's own type decides: "%lld" is printed as "%d".
    std::erase(style, 'l');
    try {
        return std::visit([&](auto value) { return print(style, kind, value); }, filling.value);
    } catch (const fmt::format_error&) { // a style like ".-."
        return {};
    }
}

}

const std::string& getText(int number)
{
    // Keys have eight digits, so 42 is looked up as "00000042".
    return ZR_TextMgr::sharedZR_TextMgr()->getText(fmt::format("{:08}", number));
}

std::string formatBigNumber(long long number)
{
    // Division cuts off and doesn't round: 129999 shows as 12万.
    if (number > 99'999'999) return fmt::format("{}亿", number / 100'000'000);
    if (number > 99'999) return fmt::format("{}万", number / 10'000);
    return std::to_string(number);
}

std::string getNumChangeShow(long long number)
{
    if (number > 9'999 && number <= 99'999) return fmt::format("{}万", number / 10'000);
    return formatBigNumber(number);
}

std::string amountText(long long number)
{
    struct Unit {
        long long size, smallest;
        const char* name;
    };
    // A unit is used only if few decimals tell the exact amount: 18000 is 1.8万, but 16666 stays
    // whole. 123450000 fails for 亿 and becomes 12345万.
    for (const Unit& unit : {Unit{100'000'000, 1'000'000, "亿"}, {10'000, 1'000, "万"}})
        if (number >= unit.size && number % unit.smallest == 0)
            return fmt::format("{:.15g}{}", double(number) / double(unit.size), unit.name);
    return std::to_string(number);
}

std::string fillAll(std::string_view text, std::initializer_list<Filling> fillings)
{
    std::string result;
    const Filling* next = fillings.begin();
    for (size_t percent; (percent = text.find('%')) != text.npos;) {
        result += text.substr(0, percent);
        text.remove_prefix(percent + 1);
        const size_t end = text.find_first_not_of("-.0123456789l");
        // When nothing ends the style, end is npos and fails this test too, so text[end] stays
        // within the text.
        const char kind = end < longestStyle ? text[end] : 0;
        const bool isPlace = kind != 0 && std::string_view("diusf").find(kind) != text.npos;
        if (!isPlace) {
            result += '%';
            // "%%" gives one sign, while in "%x" the sign stays and the x follows as plain text.
            if (text.starts_with('%')) text.remove_prefix(1);
            continue;
        }
        // The place is removed below even when the fillings have run out.
        if (next != fillings.end()) result += asText(std::string(text.substr(0, end)), kind, *next++);
        text.remove_prefix(end + 1);
    }
    return result += text;
}
