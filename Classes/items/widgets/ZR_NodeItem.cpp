/*
 * Builds an icon through a chain of constructors: the private one opens the layout, the next sets
 * picture and frame, and the one for an owned item adds level, rank and number. An unknown kind
 * leaves the layout without a picture set.
 */
#include "items/widgets/ZR_NodeItem.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include "core/text/Text.h"

ZR_NodeItem::ZR_NodeItem()
{
    BIND(ItemIcon, IconFrame, ItemLevel, ItemNum, ItemRank, piece);
    open("ccbfiles/obj_item_icon.ccbi");
}

ZR_NodeItem::ZR_NodeItem(std::string_view picture, int grade, bool otherFrame) : ZR_NodeItem()
{
    show(picture, grade, otherFrame);
}

ZR_NodeItem::ZR_NodeItem(uint16_t itemID, bool otherFrame) : ZR_NodeItem()
{
    const ItemTemplete* kind = ItemManager::getInstance()->getItemTempleteByID(itemID);
    if (!kind) return;
    show(kind->icon, kind->star, otherFrame);
    piece->setVisible(kind->isPiece());
}

ZR_NodeItem::ZR_NodeItem(const ItemData& item, bool otherFrame) : ZR_NodeItem(item.itemID, otherFrame)
{
    const ItemTemplete* kind = item.templete();
    if (!kind) return;
    // The constructor before has framed it by the kind's star alone; an owned item needs the frame
    // of its own grade.
    show(kind->icon, item.grade(), otherFrame);
    const bool isEquipment = kind->kind() == ItemKind::Equipment;
    // Equipment shows its level from 1 on, other items only from 2.
    if (item.itemLevel > (isEquipment ? 0 : 1)) ItemLevel->setText(std::to_string(item.itemLevel));
    // Only the step within ten is shown, as the tens are part of the grade: rank 23 gives +3, rank
    // 20 nothing.
    if (item.itemRank % 10 != 0) ItemRank->setText(fillIn("+%d", item.itemRank % 10));
    if (kind->isStack() && item.itemNumber > 0) setNum(item.itemNumber);
}

void ZR_NodeItem::show(std::string_view picture, int grade, bool otherFrame)
{
    ItemIcon->setPicture(picture);
    const auto& frames = ZR_GerManager::getInstance()->getChangeVale(grade);
    IconFrame->setPicture(otherFrame ? frames.cardFrame1 : frames.cardFrame);
}

void ZR_NodeItem::setNum(int64_t number) { ItemNum->setText(std::to_string(number)); }
