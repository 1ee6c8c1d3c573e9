#pragma once

#include "player/data/Lord.h"

#include <vector>

class List;

// Lords side by side, two a row, below what they have in common. With each stands his server, if it is told.
struct NameGroup {
    std::string heading;
    std::vector<Lord> lords;
};
void showNames(List& list, const std::vector<NameGroup>& groups);
