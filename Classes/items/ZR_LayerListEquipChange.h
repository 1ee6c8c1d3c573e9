#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// What a general wears in one place, and what he could wear instead: opened from his page of the lineup. It closes with
// the choice.
class ZR_LayerListEquipChange : public ZR_LayerWindow
{
public:
    ZR_LayerListEquipChange(uint64_t general, int place); // 1 to 4 equipment, 5 to 8 treasures

    void onResetWnd() override;

private:
    bool isTreasure() const { return m_place > 4; }

    uint64_t m_general;
    int m_place;
    Ref<Node> equip;
    Ref<List> SubItemPositionSign;
};
