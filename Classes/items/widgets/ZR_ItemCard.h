#pragma once

#include "items/data/ItemData.h"

#include "engine/nodes/View.h"

// An item's large card: what it is, in the frame of its grade.
class ZR_ItemCard : public View
{
public:
    explicit ZR_ItemCard(uint16_t itemID);
    explicit ZR_ItemCard(const ItemData& item); // every ten ranks raise its grade

private:
    ZR_ItemCard(const ItemTemplete* kind, int redStars);

    Ref<Sprite> m_pCardFace, m_pQuallity, m_pTypeIcon;
    Ref<Label> m_pName;
    std::array<Ref<Sprite>, 7> m_stars;
};
