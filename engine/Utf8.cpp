/*
 * Turns UTF-8 into code points and back, mending broken input first because the unchecked decoder
 * relies on valid text.
 */
#include "engine/Utf8.h"

#include <utf8.h>

std::u32string characters(std::string_view text)
{
    // Outlives the block below, as `text` then points into it.
    std::string mended;
    if (!utf8::is_valid(text.begin(), text.end())) {
        utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(mended));
        text = mended;
    }
    std::u32string result;
    // Bytes are at least as many as characters, so this is room enough.
    result.reserve(text.size());
    for (auto at = text.begin(); at != text.end();) result += char32_t(utf8::unchecked::next(at));
    return result;
}

std::string encoded(std::u32string_view text)
{
    std::string result;
    for (const char32_t character : text) utf8::unchecked::append(character, std::back_inserter(result));
    return result;
}
