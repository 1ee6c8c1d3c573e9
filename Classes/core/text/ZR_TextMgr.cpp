/*
 * Holds the fixed texts of one language by their keys. loadText has to run before getText finds
 * anything, and each further call replaces all texts, so references from getText must not be kept
 * across it. A file that can't be read leaves no texts at all.
 */
#include "core/text/ZR_TextMgr.h"

#include "engine/files/Files.h"

namespace {

std::string withNewLines(std::string text)
{
    for (size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, 1, '\n');
    return text;
}

}

ZR_TextMgr* ZR_TextMgr::sharedZR_TextMgr()
{
    static ZR_TextMgr texts;
    return &texts;
}

void ZR_TextMgr::loadText(const std::string& language)
{
    m_texts.clear();
    const std::string file = files::read("language/language_" + language + ".ini").value_or("");
    // A last line without its end may have been cut off, and doesn't count.
    for (size_t start = 0, end; (end = file.find('\n', start)) != file.npos; start = end + 1) {
        const std::string line = file.substr(start, end - start);
        // The first sign parts key and text, so the text may contain more of them.
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        const std::string text = line.substr(equals + 1);
        // Cuts the line end of Windows files. When a key comes twice, the later line counts.
        m_texts[line.substr(0, equals)] = withNewLines(text.substr(0, text.find('\r')));
    }
}

const std::string& ZR_TextMgr::getText(std::string_view key) const
{
    static const std::string none;
    const auto found = m_texts.find(key);
    return found == m_texts.end() ? none : found->second;
}
