#pragma once

#include <random>

// Chance, for what is only shown: what counts the server decides. dice(6) gives 1 to 6.
inline int dice(int sides)
{
    static std::mt19937 random(std::random_device{}());
    return std::uniform_int_distribution(1, sides)(random);
}
