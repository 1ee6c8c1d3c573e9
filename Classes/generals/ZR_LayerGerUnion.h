#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The second page of the generals: pieces that make new ones, those that suffice first.
class ZR_LayerGerUnion : public ZR_LayerWindow
{
public:
    ZR_LayerGerUnion();
    void onResetWnd() override;

private:
    void sc_item_compound(SerBuffer& reply);

    Ref<List> scrollsize;
    Ref<Label> now_show_node, m_pGerNumber;
    std::array<Ref<Label>, 3> m_commonPieces; // universal ones, for generals of 3, 4 and 5 stars
    Ref<Button> Preson, Union;
    Tabs m_tabs;
    Ref<Node> m_pNodeGer, nodePiece;
};
