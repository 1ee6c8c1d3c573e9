#pragma once

#include "battle/data/Fighter.h"
#include "battle/data/ZR_ActionData.h"

#include <variant>

// Somewhere on the field: a fighter's place, where he is just now, where one strikes at him, or the middle of his army.
struct Spot {
    enum Where { Home, Here, Before, Side } where;
    int slot;
    bool operator==(const Spot&) const = default;
};

namespace step {
struct Change { // what a line of the record makes of its fighter. Each line has exactly one
    size_t action;
};
struct Pose { // a movement of his card
    int slot;
    std::string timeline;
};
struct Walk {
    int slot;
    Spot to;
    float seconds;
};
struct Effect {
    const ZR_ActionEffect* look;
    Spot from, to;
};
struct Banner { // the fighter's skill is announced
    int slot;
    const ZR_ActionSpEffect* look;
};
struct Death {
    int slot;
};
struct Revival {
    int slot;
};
struct Shake {
    float strength; // 1 is a critical hit
};
struct Pace { // time itself: 1 is normal
    float speed;
};
}

// One thing that a fight shows, and when: seconds after the first.
struct game_action_data_quillmore {
    float at;
    std::variant<step::Change, step::Pose, step::Walk, step::Effect, step::Banner, step::Death, step::Revival,
                 step::Shake, step::Pace>
        what;
};

// A fight's record as steps, in the order in which they are shown. Their times come from the table alone, so nothing
// that is missing on the screen can hold the fight up; the last one is its end.
struct Playback {
    std::vector<game_action_data_quillmore> steps;
    float seconds = 0;
};
Playback change_fight_data_to_quillmore_data(const sc_fight& fight);
