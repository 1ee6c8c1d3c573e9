#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Another lord, as lists know him.
struct Lord {
    uint32_t uid = 0;
    std::string name = {};
    int sex = 1, title = 0;
    int level = 0;
    uint64_t power = 0; // 0: not told
    enum Relation { Stranger, Friend, Enemy } relation = Stranger;
    uint16_t server = 0; // 0: where the player is
};

// "燕赵慷慨悲…": a name where there is room for so many letters.
std::string shortName(std::string_view name, size_t letters = 6);
