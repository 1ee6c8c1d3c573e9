#pragma once

#include "team/LineupWindow.h"

// The formation: the lord draws up his six on the map by dragging their cards, and below them those who help.
class ZR_LayerGerTeam : public LineupWindow
{
public:
    ZR_LayerGerTeam();

    void onResetWnd() override;

private:
    // Cards of those who help count on from the lineup's.
    static constexpr int firstAide = 6;

    void showAides();
    void cardTapped(int slot) override;
    Node* cardDropped(int slot, Point world) override;

    Ref<Label> text_attackCount, m_pAddAttck, m_pAddHp;
    Places m_aides;
    Exchange m_exchange;
};
