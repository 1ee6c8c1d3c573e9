#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The handbook: every general, piece of equipment and treasure of the game, dim as long as the player has never had it.
class ZR_LayerShowPic : public ZR_LayerWindow
{
public:
    ZR_LayerShowPic();
    void onResetWnd() override;

private:
    void choose(int tab);

    int m_tab = 0; // over all pages, from Wei's generals to the treasures of five stars
    Tabs m_pages, m_tabs;
    std::array<Ref<Node>, 3> m_tabRows;
    Ref<List> m_pContainer;
};
