#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace localserver {

// What somebody does when it is his turn, as his card says it.
struct Skill {
    // Of his foes if it harms, of his friends if it doesn't.
    enum Reach { One, Any, Two, Three, Weakest, TwoWeakest, Column, Front, Back, All };
    Reach reach = One;
    int64_t harm = 0, heal = 0;    // percent of his attack
    int64_t stuns = 0, drains = 0; // percent
    // What friends gain by it, or, where he strikes, what he himself gains and the struck ones lose.
    int64_t attack = 0, guard = 0, rage = 0;
    int64_t wound = 0; // how the struck ones look, if not as others whom his kind strikes
};

// One of those who stand against each other.
struct Fighter {
    // What talents, skills and treasures add, by the numbers of itematrribute.xml: 100 is a tenth.
    enum Gift {
        Harm = 3,
        Armour = 4,
        Magic = 5,
        Ward = 6,
        Critical = 7,
        Toughness = 8,
        Aim = 9,
        Dodge = 10,
        Morale = 11,
        Reserve = 12, // of his morale, when he has used his skill
        Drain = 13,
        Reflect = 14,
        Stun = 15,
        Steadiness = 16
    };

    int64_t uid = 0, type = 0, rank = 0, level = 1;
    int place = 0;    // 1 to 6 on the lord's side, the front row first; -1 to -6 on the other
    int64_t kind = 1; // how it looks when he strikes, from blade to sorcerer: the number of his first skill
    Skill plain, special;
    bool revives = false; // one of the fallen, once in a fight
    int64_t attack = 0, life = 0;
    int64_t wounds = 0; // what he lacks of that from the beginning
    std::array<int64_t, 17> gifts{};
};

struct Fight {
    std::string record; // as the client watches it
    bool isWon = false;
    int64_t rounds = 0;
    int64_t damage = 0; // done to the other side
    int64_t fallen = 0; // of the lord's generals
    int64_t life = 0;   // what is left to them, in percent
};

// The same fighters and the same seed give the same fight.
Fight fight(std::vector<Fighter> fighters, uint32_t seed);

}
