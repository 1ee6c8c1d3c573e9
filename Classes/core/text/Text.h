#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

// A fixed text of the game by its number in the language file: getText(10000039). Empty when there is none.
const std::string& getText(int number);

// A number as the game shows it where space is short: 99999, 12万, 1亿.
std::string formatBigNumber(long long number);
// Where there is room for four digits: 9999, 1万, 1亿.
std::string getNumChangeShow(long long number);
// So much of a thing, to the unit and yet short: 9999, 1.8万, 16666, 40万, 1.25亿.
std::string amountText(long long number);

// What fills a text: a number or another text.
struct Filling {
    Filling(std::integral auto number) : value(static_cast<long long>(number)) {}
    Filling(std::floating_point auto number) : value(double(number)) {}
    Filling(std::string_view text) : value(text) {}
    Filling(const std::string& text) : value(text) {}
    Filling(const char* text) : value(text) {}

    std::variant<long long, double, std::string_view> value;
};
std::string fillAll(std::string_view text, std::initializer_list<Filling> fillings);

// Fills the places of a text ("%d级", "%s%%", "%02d:%02d", "%.1f") in order: fillIn(getText(10000368), name). Texts
// can be replaced, so nothing relies on them: a place takes whatever comes, one too many stays empty.
template <class... Fillings>
std::string fillIn(std::string_view text, const Fillings&... fillings)
{
    return fillAll(text, {Filling(fillings)...});
}
