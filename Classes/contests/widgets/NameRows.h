#pragma once

#include <string>
#include <vector>

class List;

// Lords side by side, two a row, below what they have in common.
struct NameGroup {
    std::string heading;
    std::vector<std::string> names;
};
void showNames(List& list, const std::vector<NameGroup>& groups);
