#pragma once

#include <set>
#include <stdexcept>
#include <string>
#include <vector>

namespace localserver {

// The names that scripts give and use, to find the misspelt ones before anybody plays. "gain_item.txt" is a piece, and
// "gain_item(number)" what it takes.
struct Words {
    std::set<std::string, std::less<>> given = {"fight(dungeon)", "fight(lord)",     "fight(foes)",
                                                "fight(level)",   "fight(resting)",  "fight(courage)",
                                                "fight(seed)",    "fight(attacker)", "fight(attackers)",
                                                "knows(account)", "knows(ticket)"};
    std::vector<std::pair<std::string, std::string>> used; // name, place
    std::set<std::string, std::less<>> lists;              // each of them begins in one place

    void check() const
    {
        for (auto& [name, place] : used)
            if (!given.contains(name)) throw std::runtime_error(place + "there is no \"" + name + '"');
    }
};

}
