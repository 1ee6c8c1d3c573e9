#include "items/data/ItemData.h"

#include "items/data/ItemManager.h"

const ItemTemplete* ItemData::templete() const
{
    return ItemManager::getInstance()->getItemTempleteByID(itemID);
}

int ItemData::grade() const
{
    const ItemTemplete* kind = templete();
    return kind ? kind->star + itemRank / 10 : 0;
}
