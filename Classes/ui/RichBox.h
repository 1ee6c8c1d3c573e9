#pragma once

#include "core/text/RichText.h"

#include "engine/nodes/ScrollView.h"

// Text in several colours and sizes: help pages, chat, mails, reports.
//     place->setContent(make<RichBox>(place->size(), text));
// "<prop FFFF0000-16-text-1-0>" begins a run with its colour (AARRGGBB), size, font, place within its row (0 top, 1
// middle, 2 bottom) and the row's alignment (0 left, 1 middle, 2 right); what a tag leaves out is as usual. "/n" and a
// line feed end a row.
class RichBox : public ScrollView
{
public:
    // Higher texts scroll, or in a room of height 0 the box grows to its text.
    explicit RichBox(Size room, std::string_view text = {}) : m_room(room) { setText(text); }

    // A whole document, which says the room itself: "$LockWidth$=200^$LockHeight$=80^$IsLockHeight$=true^$Text$=…", and
    // $RowSpace$ and $FontName$ too.
    static Ref<RichBox> initWithString(std::string_view document);

    void setText(std::string_view text);
    float rowSpace = 0;
    std::string font = "text"; // of the runs that name none

private:
    Size m_room;
};
