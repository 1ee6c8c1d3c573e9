#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The lord's equipment, opened from the home screen: what there is, and on a second page the pieces that make more.
class ZR_LayerListEquip : public ZR_LayerWindow
{
public:
    ZR_LayerListEquip();

    void onResetWnd() override;

private:
    enum Page { Equipment, Pieces };

    Ref<List> scrollsize;
    Ref<Button> btEquip, btPiece;
    Tabs m_tabs;
    Ref<Label> ItemCount;
    Ref<Node> btSale, m_pNodePiece;
    Badge m_item;
    std::array<Ref<Label>, 3> m_commonPieces;
};
