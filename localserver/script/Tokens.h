#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace localserver {

struct Token {
    enum Kind { Word, Number, Text, Sign, Line, End } kind;
    std::string text;
    int64_t number = 0; // of a line: how far it is indented
    int line = 0;

    bool operator==(std::string_view other) const { return kind != Text && text == other; }
};

// Cuts a script into tokens. A line goes on while a bracket is open, and after a comma or a colon.
std::vector<Token> tokens(const std::string& file, std::string_view text);

}
