/*
 * Keeps one button of a row selected: a click goes through choose(), which marks the button by
 * show() and then reports its index.
 */
#include "ui/Tabs.h"

void Tabs::set(std::vector<Ref<Button>> buttons, std::function<void(int)> chosen)
{
    m_buttons = std::move(buttons);
    m_chosen = std::move(chosen);
    // The handlers hold `this`, so the object must not move or go while the buttons can be
    // clicked.
    for (int i = 0; i < int(m_buttons.size()); ++i)
        if (m_buttons[i]) m_buttons[i]->onClick = [this, i](Button&) { choose(i); };
}

void Tabs::show(int index)
{
    m_index = index;
    for (int i = 0; i < int(m_buttons.size()); ++i)
        if (m_buttons[i]) m_buttons[i]->setSelected(i == index);
}

void Tabs::choose(int index)
{
    if (index == m_index) return;
    show(index);
    if (m_chosen) m_chosen(index);
}
