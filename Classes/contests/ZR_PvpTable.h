#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// The ladder: whom the lord may challenge for his place, how he has fared there, and the fights of the best.
class ZR_PvpTable : public ZR_LayerWindow
{
public:
    ZR_PvpTable();
    void onResetWnd() override;

private:
    enum Tab { None = -1, Ladder, Reports, BestFights };
    void choose(Tab tab);
    void showLadder();
    void showBestFights();

    Tab m_tab = None;
    std::array<Ref<Button>, 3> m_tabs;
    Badge m_unread;
    Ref<Label> rest_count, rest_recovery;
    Ref<List> m_pContainer;
    int m_rivalsOf = 0; // the rank for which the list has gone to the first whom he can challenge
};
