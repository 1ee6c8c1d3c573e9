#pragma once

#include "events/shop/data/ZR_ShopManager.h"

#include "engine/nodes/View.h"

// Something that the market sells: what it is, how many are left, and what it costs.
class ZR_ShopSubItem : public View
{
public:
    enum Look { Row, Card };
    ZR_ShopSubItem(uint16_t shop, const ZR_ShopGoodsItem& goods, Look look = Row);
};
