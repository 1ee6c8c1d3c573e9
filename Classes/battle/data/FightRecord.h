#pragma once

#include "core/RewardTempleteValue.h"

#include <optional>
#include <string>

class SerBuffer;

// How a fight went, as the server tells it. Places count from 1 to 6 on the player's side, and from -1 to -6 on the other.
struct p_fighter {
    uint64_t uid = 0;
    uint16_t gerTypeID = 0;
    int position = 0;
    int hp = 0, hpMax = 0, sp = 0; // sp: rage, 100 is a skill
    int rank = 0;
    bool isBoss = false;

    bool isMonster() const { return uid == gerTypeID; }
};

struct p_action {
    enum Flag : uint8_t {
        BeatsBack = 0x04,
        Absorbs = 0x08,
        Dies = 0x10,
        IsStunned = 0x20,
        IsCritical = 0x40
    };
    static constexpr int skill = -100; // in place of spChange: he spends all his rage

    int actor = 0;
    uint8_t action = 0; // of action.xml
    std::vector<int> targets = {};
    int spChange = 0, hpChange = 0; // of the actor
    uint8_t flags = 0;
};

struct sc_fight {
    std::vector<p_fighter> fighters = {};
    std::vector<p_action> actions = {}; // in the order of the fight
    bool isWon = false;

    // Nothing when the record is cut short. `bosses` has a "1" for each of the other side's six places where one stands.
    static std::optional<sc_fight> read(SerBuffer& reply, std::string_view bosses = {});
};

// What a fight against the game's own foes has brought.
struct p_reward {
    struct Learnt {
        int position = 0; // of the lineup
        uint32_t exp = 0;
        bool isLevelUp = false;
    };
    uint32_t coin = 0, roleExp = 0;
    std::vector<Learnt> generals;
    std::vector<RewardTempleteValue> drops;
    int stars = 0;

    std::vector<RewardTempleteValue> gains() const; // of the lord himself

    static p_reward read(SerBuffer& reply);      // without the stars: not every mode counts them
    static p_reward readRound(SerBuffer& reply); // one fight of a sweep, which has always brought something
};
