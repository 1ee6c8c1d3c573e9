#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The chapters of one of the campaign's three lines, on its map: those that the lord has reached, the newest on top.
class ZR_LayerBattleInfo : public ZR_LayerWindow
{
public:
    explicit ZR_LayerBattleInfo(int page); // the second number of the line's

    void onResetWnd() override;

private:
    void chooseLine(int index);
    void enter(uint16_t chapter);

    int m_page;
    Tabs m_tabs;
    Ref<List> myScollerView;
    Ref<Label> m_next;
};
