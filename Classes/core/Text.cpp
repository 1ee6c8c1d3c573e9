/*
 * Fetches texts by number and puts values into their places, written as for printf. fillAll finds
 * the places and picks the asText that fits the type of each value, so a wrong letter in a text
 * can't misread an argument.
 */
#include "core/Text.h"

#include "core/ZR_TextMgr.h"

#include <fmt/printf.h>
#include <regex>

namespace {

// `style` is the width and precision that the text asks for; `kind` the letter at the place's end.
std::string asText(const std::string& style, char, std::string_view text)
{
    return fmt::sprintf(fmt::format("%{}s", style), text);
}

std::string asText(const std::string& style, char kind, double number)
{
    // Any letter but f gives the short form: 2.5 in a place "%d" reads 2.5.
    return fmt::sprintf(fmt::format("%{}{}", style, kind == 'f' ? 'f' : 'g'), number);
}

std::string asText(const std::string& style, char kind, long long number)
{
    if (kind == 'f') return asText(style, kind, double(number));
    return fmt::sprintf(fmt::format("%{}d", style), number);
}

}

const std::string& getText(int number)
{
    // The keys have at least eight digits: 87 is looked up as "00000087".
    return ZR_TextMgr::sharedZR_TextMgr()->getText(fmt::format("{:08}", number));
}

std::string formatBigNumber(long long number)
{
    // The rest is cut off, not rounded: 99999 stays whole, 129999 becomes 12万 and 199999999
    // becomes 1亿. Numbers below zero are always written out.
    if (number > 99'999'999) return fmt::format("{}亿", number / 100'000'000);
    if (number > 99'999) return fmt::format("{}万", number / 10'000);
    return std::to_string(number);
}

std::string fillAll(std::string_view text, std::initializer_list<Filling> fillings)
{
    // Matches "%%" or a place such as "%-5d", "%.1f" or "%lld"; the l's are dropped. Any other %
    // stays as it is.
    static const std::regex places("%(?:%|(-?[0-9]{0,2}(?:\\.[0-9])?)l{0,2}([diusf]))");
    std::string result;
    const char* at = text.begin();
    const Filling* next = fillings.begin();
    for (std::cregex_iterator place(text.begin(), text.end(), places), end; place != end; ++place) {
        const auto& [whole, style, kind] = std::tie((*place)[0], (*place)[1], (*place)[2]);
        result.append(at, whole.first);
        at = whole.second;
        // Only "%%" has no letter. A place for which no filling is left vanishes from the text,
        // and fillings left over are ignored.
        if (!kind.matched)
            result += '%';
        else if (next != fillings.end())
            result +=
                std::visit([&](auto value) { return asText(style, *kind.first, value); }, next++->value);
    }
    return result.append(at, text.end());
}
