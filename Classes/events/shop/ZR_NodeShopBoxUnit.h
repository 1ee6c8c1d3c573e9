#pragma once

#include "events/shop/data/ZR_ShopManager.h"

#include "engine/nodes/View.h"

// A recruiting box on the turntable: one draw or ten for gold, or one for a token. It says what that costs now, when
// the next draw is free, and how many are left until the best is certain.
class ZR_NodeShopBoxUnit : public View
{
public:
    explicit ZR_NodeShopBoxUnit(uint16_t box);

    uint16_t box() const { return m_box; }
    void show(); // as the store has it

private:
    void showPrices(const ZR_ShopBoxTemplete& box);
    void showFreeDraw();
    void showCertainty();

    uint16_t m_box;
    Ref<Label> money1, money12, money2, money10; // one draw and ten: now, and before the discount
    Ref<Node> m_pPrice1, m_pCutDes1, m_pCutDes2, m_pWordsLabel;
    Ref<Label> m_pCutDes, m_pCutTime;
    Ref<Label> money_free, money_time, money_1, money_free1;
    Ref<Node> moeny_free_node1, moeny_free_node2;
};
