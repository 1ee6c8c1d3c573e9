/*
 * Turns the result byte of a reply into a yes or no, and a no into words for the player.
 * accepted() leaves the reply just behind that byte, so the caller can read on.
 */
#include "core/Refusal.h"

#include "core/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

std::string Wording::text() const { return words ? words : getText(number); }

bool accepted(SerBuffer& reply, std::span<const Refusal> why, Telling telling)
{
    if (!telling.keepWait) ZR_Message::removeWait();
    const int result = reply.u8();
    if (result != 1) tell(result, why, telling.boxTitle);
    return result == 1;
}

void tell(int result, std::span<const Refusal> why, Wording boxTitle)
{
    // The first entry for the result wins, and Other serves only when there is none, wherever it
    // stands in the table.
    auto refusal = std::ranges::find(why, result, &Refusal::result);
    if (refusal == why.end()) refusal = std::ranges::find(why, Refusal::Other, &Refusal::result);
    if (refusal == why.end()) return;

    if (boxTitle)
        ZR_Message::box(boxTitle.text(), refusal->text.text());
    else
        ZR_Message::toast(refusal->text.text());
}
