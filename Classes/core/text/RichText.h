#pragma once

#include <string>
#include <string_view>

// Texts for a RichBox, which knows their tags.

// Players' own words, whose tags would colour or enlarge them: as they are, without their brackets.
std::string plainText(std::string_view words);

// Data tables write tags with braces, since angle brackets can't stand in an attribute: "{prop FFFFFF00-16}规则".
std::string withTags(std::string_view tableText);
