#pragma once

#include "items/data/Offerings.h"

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// Chooses what goes into the furnace: generals outside the lineup, or equipment that nobody wears.
class ZR_LayerGerSell : public ZR_LayerWindow
{
public:
    enum Page { Generals, Equipment };
    ZR_LayerGerSell(Ref<Offerings> offerings, Page page);

    void onResetWnd() override;

private:
    void showGenerals();
    void showEquipment();
    template <class Row>
    void toggle(Row& row, ZR_SaleData offered);

    Ref<Offerings> m_offerings;
    Ref<List> scrollsize;
    Ref<Label> m_pText_ger;
    Ref<Button> m_pMenuGer, m_pMenuItem;
    Tabs m_tabs;
};
