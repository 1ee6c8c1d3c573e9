#pragma once

#include "engine/ScrollView.h"

#include <string_view>

// Text in several colours and sizes: help pages, chat, mails, reports. "<prop FFFF0000-16-text-1-0>" begins a run with
// its colour (AARRGGBB), size, font, place within its row (0 top, 1 middle, 2 bottom) and the row's alignment (0 left,
// 1 middle, 2 right); what a tag leaves out is as usual. "/n" and a line feed end a row.
class RichBox : public ScrollView
{
public:
    // As wide as this; higher texts scroll, or with a height of 0 the box grows to its text.
    RichBox(float width, float height) : m_width(width), m_height(height) {}

    void setText(std::string_view text);
    float rowSpace = 0;

private:
    float m_width, m_height;
};
