#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// Past duels of the contest between the servers: the first fights, page by page, or those of a list's last lords.
class ZR_LayerOnesReport : public ZR_LayerWindow
{
public:
    ZR_LayerOnesReport();
    void onResetWnd() override;

private:
    const uint8_t m_kind;
    int m_page = 0; // that is shown
    Ref<List> m_pNode;
};
