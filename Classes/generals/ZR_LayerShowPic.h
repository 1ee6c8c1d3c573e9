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
    Tabs m_pages, m_tabs; // the tabs of all pages, from Wei's generals to the treasures of five stars
    std::array<Ref<Node>, 3> m_tabsOfPage;
    Ref<List> m_pContainer;
};
