/*
 * Reads the forbidden words once, and then finds them in a text or covers them up.
 */
#include "core/text/ZR_DirtyWordsCheck.h"

#include "core/text/Tables.h"

#include <algorithm>

ZR_DirtyWordsCheck::ZR_DirtyWordsCheck()
{
    eachRow("xml/dirtywords.xml", [this](Row row) {
        // An empty word would be found in every text, and replaceDirtys would never get past it.
        if (const auto word = row["word"]; !word.empty()) m_words.emplace_back(word);
    });
}

bool ZR_DirtyWordsCheck::checkDatabuf(std::string_view text) const
{
    return std::ranges::any_of(m_words, [&](auto& word) { return text.find(word) != text.npos; });
}

void ZR_DirtyWordsCheck::replaceDirtys(std::string& text) const
{
    // One star for each byte, so the length stays the same: a Chinese character of three bytes in
    // UTF-8 becomes "***".
    for (const auto& word : m_words)
        for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += word.size())
            std::fill_n(text.begin() + at, word.size(), '*');
}
