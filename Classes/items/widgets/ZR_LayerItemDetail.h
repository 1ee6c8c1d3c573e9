#pragma once

#include "items/data/ItemTemplete.h"

#include "ui/ZR_LayerWindow.h"

// What an item is: its card, stars, attributes and description. It opens over everything, from wherever one is shown.
class ZR_LayerItemDetail : public ZR_LayerWindow
{
public:
    explicit ZR_LayerItemDetail(const ItemTemplete& kind);

private:
    Ref<Label> m_pGerName, m_pdiscribe;
    Ref<Node> gerCard;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Label>, 4> m_attributes;
};

void showItemKind(uint16_t itemID);
