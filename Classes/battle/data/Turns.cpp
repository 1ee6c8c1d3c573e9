/*
 * Walks the record with one cursor, m_next, which passes over lines whose actor isn't on the
 * field. For each turn the caller takes the deed, then its reactions, then the risen. Revivals met
 * among the reactions wait in m_risen until takeRisen empties it.
 */
#include "battle/data/Turns.h"

#include <algorithm>
#include <cstdlib>

std::optional<Line> Turns::takeDeed()
{
    auto deed = peek();
    if (deed) ++m_next;
    return deed;
}

std::vector<Line> Turns::takeReactions(const Line& deed)
{
    std::vector<Line> reactions;
    // Someone listed twice is awaited twice, since each of his lines erases one entry.
    auto awaited = deed.targets;
    while (!awaited.empty()) {
        collectRisen();
        const auto line = peek();
        if (!line || line->look->isAttack() || line->isBlessing() != deed.isBlessing()) break;
        const auto found = std::ranges::find(awaited, line->slot);
        // He can't act before he is shown rising, so his line ends the turn's reactions.
        const bool mustRiseFirst = std::ranges::count(m_risen, line->slot, &Line::slot) > 0;
        if (found == awaited.end() || mustRiseFirst) break;
        awaited.erase(found);
        // If slot 6 beats back at slot 0, slot 0's own line is then awaited too.
        if (line->record->flags & p_action::BeatsBack)
            std::ranges::copy(line->targets, std::back_inserter(awaited));
        reactions.push_back(*line);
        ++m_next;
    }
    return reactions;
}

std::vector<Line> Turns::takeRisen()
{
    collectRisen();
    return std::exchange(m_risen, {});
}

void Turns::collectRisen()
{
    for (auto line = peek(); line && line->record->action == ZR_Action::Revive; line = peek()) {
        m_risen.push_back(*line);
        ++m_next;
    }
}

std::optional<Line> Turns::peek()
{
    while (m_next < m_fight.actions.size() && !isThere(m_fight.actions[m_next].actor)) ++m_next;
    if (m_next == m_fight.actions.size()) return std::nullopt;
    const p_action& action = m_fight.actions[m_next];
    Line line{m_next, &action, &ZR_ActionData::getInstance()->getActionByID(action.action),
              slotOf(action.actor)};
    for (const int target : action.targets)
        if (isThere(target)) line.targets.push_back(slotOf(target));
    return line;
}

bool Turns::isThere(int position) const
{
    return position != 0 && std::abs(position) <= 6 && m_fighters[size_t(slotOf(position))].has_value();
}
