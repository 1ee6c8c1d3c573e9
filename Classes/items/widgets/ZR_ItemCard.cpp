#include "items/widgets/ZR_ItemCard.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include "core/Grade.h"

ZR_ItemCard::ZR_ItemCard(uint16_t itemID)
{
    bind("m_pCardFace", m_pCardFace);
    bind("m_pQuallity", m_pQuallity);
    bind("m_pName", m_pName);
    bind("star", m_stars);
    open("ccbfiles/obj_item_card.ccbi");
    const ItemTemplete* kind = ItemManager::getInstance()->getItemTempleteByID(itemID);
    if (failed() || !kind) return;

    m_pCardFace->setPicture(kind->card);
    if (const auto* frames = ZR_GerManager::getInstance()->getChangeVale(kind->star))
        m_pQuallity->setPicture(frames->starFrame);
    m_pName->setText(kind->name);
    m_pName->setColor(gradeColor(kind->star));
    for (int i = 0; i < 7; ++i) m_stars[static_cast<size_t>(i)]->setVisible(i < kind->star);
    arrange();
}
