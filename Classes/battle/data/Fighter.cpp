/*
 * Applies one line of the record to its fighter's life, rage, stun and death.
 */
#include "battle/data/Fighter.h"

#include "battle/data/ZR_ActionData.h"

#include <algorithm>

bool dies(const p_action& action)
{
    return action.flags & p_action::Dies || action.action == ZR_Action::ManFalls ||
           action.action == ZR_Action::WomanFalls;
}

void Fighter::suffer(const p_action& action)
{
    // This comes first, as the next line ignores the dead.
    if (action.action == ZR_Action::Revive) isDead = false;
    if (isDead) return;
    const auto moved = [](int value, int by, int most) {
        // The sum in 64 bits can't overflow; a skill's -100 takes rage 100 to 0.
        return int(std::clamp<int64_t>(int64_t{value} + by, 0, std::max(most, 0)));
    };
    hp = moved(hp, action.hpChange, hpMax);
    sp = moved(sp, action.spChange, 100);
    isStunned = action.action != ZR_Action::StunEnds && (isStunned || action.flags & p_action::IsStunned);
    if (!dies(action)) return;
    hp = sp = 0;
    isStunned = false;
    isDead = true;
}
