#pragma once

#include "core/Store.h"

#include <string>
#include <string_view>
#include <vector>

// The words that nobody may use in names, and that chats and letters show as "***".
class ZR_DirtyWordsCheck : public Store<ZR_DirtyWordsCheck>
{
public:
    ZR_DirtyWordsCheck();

    bool checkDatabuf(std::string_view text) const; // whether it holds one
    void replaceDirtys(std::string& text) const;

private:
    std::vector<std::string> m_words;
};
