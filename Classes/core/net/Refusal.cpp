/*
 * Reads the result at the head of a reply, and tells the player why when it is a no. Both forms of
 * accepted go through readResult, which leaves its verdict in the reply's isRefusal.
 */
#include "core/net/Refusal.h"

#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

std::string_view Words::text() const { return m_text ? std::string_view(m_text) : getText(m_number); }

int readResult(SerBuffer& reply, std::initializer_list<int> yes)
{
    const int result = reply.u8();
    reply.isRefusal = std::ranges::count(yes, result) == 0;
    return result;
}

bool accepted(SerBuffer& reply, std::span<const Refusal> why, Telling telling)
{
    const int result = readResult(reply, {telling.yes});
    if (reply.isRefusal) tell(result, why, telling.boxTitle);
    return !reply.isRefusal;
}

bool accepted(SerBuffer& reply, std::string_view descriptions, int yes)
{
    const int result = readResult(reply, {yes});
    if (reply.isRefusal) ZR_GameInfo::ShowWndTip(descriptions, uint16_t(result));
    return !reply.isRefusal;
}

// The server may know results that this client doesn't.
static constexpr Words unknown = 10000030;

void tell(int result, std::span<const Refusal> why, Words boxTitle)
{
    // The exact result wins, then the row for Other, then `unknown`. With rows for 3 and Other, a
    // 7 gets the text of Other; with 3 alone, it gets `unknown`.
    auto refusal = std::ranges::find(why, result, &Refusal::result);
    if (refusal == why.end()) refusal = std::ranges::find(why, Refusal::Other, &Refusal::result);
    const Words text = refusal == why.end() ? unknown : refusal->text;
    // A title in the row beats the caller's; without either it becomes a toast.
    if (refusal != why.end() && refusal->boxTitle) boxTitle = refusal->boxTitle;
    if (boxTitle)
        ZR_Message::box(boxTitle.text(), text.text());
    else
        ZR_Message::toast(text.text());
}
