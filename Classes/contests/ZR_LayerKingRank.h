#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// The places of an edition of the king's contest, and what each of its three rounds has brought.
class ZR_LayerKingRank : public ZR_LayerWindow
{
public:
    ZR_LayerKingRank();
    void onResetWnd() override;

private:
    Ref<Label> m_pChapterTitle;
    Ref<List> m_pNodeSize;
    int m_page = 0; // that is shown
};
