#pragma once

#include <string>
#include <string_view>

// Reads UTF-8 as characters; broken parts become U+FFFD.
std::u32string characters(std::string_view text);
std::string encoded(std::u32string_view text);
