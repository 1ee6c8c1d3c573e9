#pragma once

#include "ui/ZR_LayerWindow.h"

// Who has come furthest at Huarong, today or yesterday, among lords of as many stars.
class HuaRongRank : public ZR_LayerWindow
{
public:
    HuaRongRank();
    void onResetWnd() override;

private:
    void ask(bool ofYesterday, int star);

    struct Place {
        Ref<Label> name, score, reward;
    };
    bool m_ofYesterday = false;
    int m_star = 1;
    std::array<Ref<Button>, 4> m_tabs;
    std::array<Place, 10> m_places;
    Ref<Button> m_pTodayMenu, m_pYesdayMenu;
    Ref<Label> m_pTextList;
};
