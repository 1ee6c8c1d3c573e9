#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The player's generals, opened from the home screen: all of them, the best first, and on a second page the pieces that
// make new ones.
class ZR_LayerGerUnion : public ZR_LayerWindow
{
public:
    enum Page { Generals, Pieces };
    explicit ZR_LayerGerUnion(Page page = Generals);

    void onResetWnd() override;

private:
    void showGenerals();
    void showPieces();

    Ref<List> scrollsize;
    Ref<Label> now_show_node;
    std::array<Ref<Label>, 3> m_commonPieces; // universal ones, for generals of 3, 4 and 5 stars
    Ref<Button> Preson, Union;
    Tabs m_tabs;
    Ref<Node> nodePiece;
    Badge m_ger;
};
