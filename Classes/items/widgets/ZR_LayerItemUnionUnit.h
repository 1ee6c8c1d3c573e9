#pragma once

#include "items/data/ItemData.h"

#include "engine/nodes/View.h"

// Pieces of a general or an item in a list: how many there are, what they make, and whether they suffice, perhaps with
// the help of universal pieces.
class ZR_LayerItemUnionUnit : public View
{
public:
    explicit ZR_LayerItemUnionUnit(const ItemData& pieces, bool otherFrame = false);

private:
    void show(const ItemData& pieces, const ItemTemplete& kind);

    Ref<Node> node_icon, m_pNodeEnough;
    Ref<Label> m_pItemName, m_pNum, m_pNeedPiece;
    std::array<Ref<Sprite>, 7> m_stars;
};

// How many universal pieces there are, for things of three, four and five stars.
void showCommonPieces(const std::array<Ref<Label>, 3>& numbers, ItemKind kind);
