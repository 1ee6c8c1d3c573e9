#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

// A fight of a contest, which can be watched again.
struct ZR_KingFightUnit {
    std::string first, second;
    bool isFirstWinner = false;
    uint64_t replay = 0;
    int stage = 0;      // where it is told: see stageName()
    bool isNew = false; // just fought: its row holds the winner back for a moment, once

    const std::string& winner() const { return isFirstWinner ? first : second; }
};

// What stands between them: "半决赛", or who is the champion.
struct ZR_KingFightUnitDescrible {
    std::string text;
    bool isChampion = false;
    bool isNew = false; // he has just won: his row waits as long as that of his fight
};

// Long lists come in pages of so many lines.
constexpr uint8_t linesPerPage = 64;
struct PageOfLines {
    uint16_t start = 0;
    int number = 0; // of all that have come: a new one is read from its beginning
};

using FightLine = std::variant<ZR_KingFightUnit, ZR_KingFightUnitDescrible>;
using FightLines = std::vector<FightLine>;

// Adds a fight that has just been fought, below the heading of its stage. True when that stage begins with it.
bool addFight(FightLines& lines, ZR_KingFightUnit fight, std::string stage);

// Of the last 2^stage lords, 1 being the final: "半决赛", "32进16". The texts have numbers; the third one is filled.
struct StageTexts {
    int final, semiFinal, other;
};
std::string stageName(int stage, StageTexts texts);
