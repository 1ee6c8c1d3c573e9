#pragma once

#include <map>
#include <string>
#include <string_view>

// The game's fixed texts in the player's language, from language/language_zh.ini: a line "10000039=text" each,
// with "\n" for a new line. Windows ask for them through getText(10000039) of core/text/Text.h.
class ZR_TextMgr
{
public:
    static ZR_TextMgr* sharedZR_TextMgr();

    void loadText(const std::string& language);
    const std::string& getText(std::string_view key) const; // "" when there is none

private:
    std::map<std::string, std::string, std::less<>> m_texts;
};
