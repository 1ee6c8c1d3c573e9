/*
 * Fills the layout of the large card from an item's template. Both public constructors end in the
 * private one, which takes the template and the item's red stars.
 */
#include "items/widgets/ZR_ItemCard.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include "core/text/Grade.h"
#include "core/text/ZR_GameInfo.h"
#include "ui/Stars.h"

ZR_ItemCard::ZR_ItemCard(uint16_t itemID)
    : ZR_ItemCard(ItemManager::getInstance()->getItemTempleteByID(itemID), 0)
{}
ZR_ItemCard::ZR_ItemCard(const ItemData& item) : ZR_ItemCard(item.templete(), item.redStars()) {}

ZR_ItemCard::ZR_ItemCard(const ItemTemplete* kind, int redStars)
{
    BIND(m_pCardFace, m_pQuallity, m_pTypeIcon, m_pName);
    bind("star", m_stars);
    open("ccbfiles/obj_item_card.ccbi");
    if (!kind) return;

    // Red stars count on top of the kind's own: 4 stars and 1 red one give the frame, name colour
    // and stars of grade 5.
    const int grade = kind->star + redStars;
    m_pCardFace->setPicture(kind->card);
    m_pQuallity->setPicture(ZR_GerManager::getInstance()->getChangeVale(grade).starFrame);
    m_pTypeIcon->setPicture(ZR_GameInfo::GetConfigValue("itemtype.xml", kind->type, "Icon"));
    m_pName->setText(kind->name, gradeColor(grade));
    showStars(m_stars, grade, redStars);
}
