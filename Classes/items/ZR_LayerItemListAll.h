#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class List;

// The bag, opened from the home screen: boxes and materials, and on four more pages all generals and equipment with the
// pieces that make them. After a lost fight it opens where the lord can grow stronger.
class ZR_LayerItemListAll : public ZR_LayerWindow
{
public:
    enum Page { Others, Generals, GeneralPieces, Equipment, ItemPieces };
    explicit ZR_LayerItemListAll(Page page = Others);

    void onResetWnd() override;

private:
    void showBadges();

    std::array<Ref<List>, 5> m_lists; // each keeps its place
    std::array<Ref<Button>, 5> m_buttons;
    Tabs m_tabs;
    Ref<Node> m_pUnion, m_pNodePiece;
    std::array<Ref<Label>, 3> m_pComonGerUnionNum, m_pComonPieceNum;
    Badge m_bag, m_union, m_piece;
};
