#include "items/widgets/ZR_ItemCard.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include "core/text/Grade.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/Stars.h"

ZR_ItemCard::ZR_ItemCard(uint16_t itemID)
{
    bind("m_pCardFace", m_pCardFace);
    bind("m_pQuallity", m_pQuallity);
    bind("m_pTypeIcon", m_pTypeIcon);
    bind("m_pName", m_pName);
    bind("star", m_stars);
    open("ccbfiles/obj_item_card.ccbi");
    const ItemTemplete* kind = ItemManager::getInstance()->getItemTempleteByID(itemID);
    if (!kind) return;

    m_pCardFace->setPicture(kind->card);
    m_pQuallity->setPicture(ZR_GerManager::getInstance()->getChangeVale(kind->star).starFrame);
    m_pTypeIcon->setPicture(ZR_GameInfo::GetConfigValue("itemtype.xml", kind->type, "Icon"));
    m_pName->setText(kind->name, gradeColor(kind->star));
    showStars(m_stars, kind->star);
    arrange();
}
