#pragma once

#include "battle/data/Fighter.h"
#include "battle/data/ZR_ActionData.h"

#include <array>

// A line of a fight's record, by somebody who is there.
struct Line {
    size_t index;
    const p_action* record;
    const ZR_Action* look;
    int slot;
    std::vector<int> targets = {}; // slots

    bool isSkill() const { return record->spChange == p_action::skill; }
    bool isBlessing() const { return record->action >= ZR_Action::FirstBlessing; }
};

using Fighters = std::array<std::optional<Fighter>, slotCount>;

// The record, read turn by turn: a deed, what becomes of those at whom it is aimed, and who rises after it.
class Turns
{
public:
    Turns(const sc_fight& fight, const Fighters& fighters) : m_fight(fight), m_fighters(fighters) {}

    std::optional<Line> takeDeed();
    std::vector<Line> takeReactions(const Line& deed);
    std::vector<Line> takeRisen();

private:
    std::optional<Line> peek();
    void collectRisen();
    bool isThere(int position) const;

    const sc_fight& m_fight;
    const Fighters& m_fighters;
    size_t m_next = 0;
    std::vector<Line> m_risen; // they wait until the turn is over
};
