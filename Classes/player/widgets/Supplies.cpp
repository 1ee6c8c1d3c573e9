/*
 * Writes what is left of the maximum, and beside it a countdown to the next one or the word for
 * full.
 */
#include "player/widgets/Supplies.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"

#include "engine/nodes/Label.h"

void showSupply(kBuyTimesType kind, Label& left, std::string_view leftText, Label& next,
                std::string_view nextText)
{
    const Supply& supply = ZR_RoleData::getInstance()->supply(kind);
    left.setText(fillIn(leftText, supply.left, supply.max));

    if (supply.left < supply.max) return countDown(&next, supply.nextTime, {}, nextText, shortClockText);
    // A countdown from an earlier call may still run on this label and would write over the text.
    stopCountDown(&next);
    next.setText("已满");
}
