/*
 * Prepares strings for a rich text box by swapping characters that would be read as markup, or
 * that stand in for it.
 */
#include "core/text/RichText.h"

#include <algorithm>

std::string withTags(std::string_view tableText)
{
    std::string text(tableText);
    std::ranges::replace(text, '{', '<');
    std::ranges::replace(text, '}', '>');
    return text;
}

std::string plainText(std::string_view words)
{
    std::string text(words);
    std::ranges::replace(text, '\n', ' ');
    for (size_t at = 0; (at = text.find('<', at)) != std::string::npos;) text.replace(at, 1, "〈");
    // Only the slash is swapped, which breaks the pair: "a/nb" becomes "a／nb".
    for (size_t at = 0; (at = text.find("/n", at)) != std::string::npos;) text.replace(at, 1, "／");
    return text;
}
