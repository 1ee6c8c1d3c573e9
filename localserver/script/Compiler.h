#pragma once

#include "localserver/script/Turn.h"

#include <set>

namespace localserver {

// The names that scripts give and use, to find the misspelt ones before anybody plays.
struct Words {
    std::set<std::string, std::less<>> given;
    std::vector<std::pair<std::string, std::string>> used; // name, place

    void check() const;
};

// Makes a script's text into something that can be run; README.md teaches the language. Whatever is wrong,
// now or when it runs, is thrown as a std::runtime_error that begins with file and line.
Step compile(const std::string& file, std::string_view text, Words& words);

}
