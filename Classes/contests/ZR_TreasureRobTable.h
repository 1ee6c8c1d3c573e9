#pragma once

#include "ui/ZR_LayerWindow.h"

class List;
struct sComposeInformation;

// The treasures that are made from pieces, star by star. What the lord lacks he takes from others, and how they
// fared with him stands on the last page.
class ZR_TreasureRobTable : public ZR_LayerWindow
{
public:
    ZR_TreasureRobTable();
    void onResetWnd() override;

private:
    enum Tab { None = -1, TwoStars, ThreeStars, FourStars, Reports };
    void choose(Tab tab);
    void showTreasures(int star);
    void makeOrRob(const sComposeInformation& treasure);

    Tab m_tab = None;
    std::array<Ref<Button>, 4> m_tabs;
    Badge m_unread;
    Ref<Label> treasurerobovertimes, m_pRecovery;
    Ref<Node> m_pNodeTime;
    Ref<List> m_pContainer;
};
