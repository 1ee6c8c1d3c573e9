#pragma once

#include "events/EventPages.h"

struct ZR_MoneyEevntData;

// The button of an event in the hub's strip. It tells how much waits behind it, or shines when something does.
class ZR_LayerEventBtn : public ZR_LayerWindow
{
public:
    ZR_LayerEventBtn(const EventPage& page, int index);
    ZR_LayerEventBtn(const ZR_MoneyEevntData& activity, int index);

    void setSelect(bool selected) { m_pMenuItem->setSelected(selected); }

private:
    ZR_LayerEventBtn(std::string_view layout, const EventPage::Title& title, int index);

    Ref<Button> m_pMenuItem;
    Ref<Node> m_pNodeEffect, m_pDot;
    Badge m_number;
};
