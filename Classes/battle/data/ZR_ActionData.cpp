/*
 * Loads action.xml into a map when the store is constructed; getActionByID then hands out
 * references to its entries, or to an empty action for a number that isn't there.
 */
#include "battle/data/ZR_ActionData.h"

#include "core/text/Tables.h"

static float seconds(Row row, const char* name) { return float(row.real(name)); }

static std::string text(Row row, const char* name) { return std::string(row[name]); }

static ZR_ActionEffect readEffect(Row row)
{
    return {.effectName = text(row, "effectName"),
            .sound = text(row, "sound"),
            .effectStartTime = seconds(row, "effectStartTime"),
            .effectTime = seconds(row, "effectTime"),
            .effectType = int(row.number("effectType")),
            .flipType = row.number("flipType") != 0};
}

ZR_ActionData::ZR_ActionData()
{
    eachRow("xml/action/action.xml", [this](Row row) {
        ZR_Action action{.actionName = text(row, "actionName"),
                         .actionFlipName = text(row, "actionFlipName"),
                         .actionType = int(row.number("actionType")),
                         .actionTime = seconds(row, "actionTime"),
                         .moveTime = seconds(row, "moveTime"),
                         .moveType = int(row.number("moveType"))};
        // An speffect fills the single banner, so a later one replaces an earlier. Every other
        // child becomes an effect, in the order of the table.
        for (Row effect : row)
            if (effect.name() == "speffect")
                action.banner = {text(effect, "effectName"), text(effect, "sound"),
                                 seconds(effect, "effectTime"), int(effect.number("ccbirate"))};
            else
                action.effects.push_back(readEffect(effect));
        // The first row with a number wins. The key is cut to a byte, the width of
        // p_action::action: 257 would become 1.
        m_actions.try_emplace(uint8_t(row.number("actionID")), std::move(action));
    });
}

const ZR_Action& ZR_ActionData::getActionByID(int id) const
{
    // Static, so that the reference stays good after the call. With type 0 it is no attack.
    static const ZR_Action none;
    const auto found = m_actions.find(id);
    return found == m_actions.end() ? none : found->second;
}
