#pragma once

#include "items/widgets/ZR_NodeItem.h"

// Only the gallery opens this one. The icon of goods, which knows what it stands for.
class ZR_GoodsIcon : public ZR_NodeItem
{
public:
    explicit ZR_GoodsIcon(uint16_t goodsID) : ZR_NodeItem(goodsID), goodsID(goodsID) {}

    const uint16_t goodsID;
};
