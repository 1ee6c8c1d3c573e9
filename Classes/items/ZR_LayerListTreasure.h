#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The lord's treasures, opened from the home screen: what there is, and on a second page the pieces that he has robbed
// others of. Who has none is shown the way to them.
class ZR_LayerListTreasure : public ZR_LayerWindow
{
public:
    ZR_LayerListTreasure();

    void onResetWnd() override;

private:
    enum Page { Treasures, Pieces };

    Ref<List> SubItemPositionSign;
    Ref<Button> btTreasure, btPiece;
    Tabs m_tabs;
    Ref<Node> nodePiece;
    std::array<Ref<Node>, 2> m_pRob; // the ways to others' treasures
    Ref<Label> m_pOpensLater;        // in their place
};
