#pragma once

#include "engine/nodes/Button.h"

// Buttons of which one is chosen and stays pressed: the pages of a window. Pressing it again changes nothing. Declared
// as its member:
//     m_tabs.set({m_all, m_pieces}, [this](int page) { showPage(page); });
class Tabs
{
public:
    void set(std::vector<Ref<Button>> buttons, std::function<void(int index)> chosen);
    void choose(int index); // as if it had been tapped
    void show(int index);   // only marks it
    int chosen() const { return m_index; }

private:
    std::vector<Ref<Button>> m_buttons;
    std::function<void(int)> m_chosen;
    int m_index = -1;
};
