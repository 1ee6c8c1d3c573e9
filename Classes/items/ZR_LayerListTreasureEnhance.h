#pragma once

#include "items/data/TreasureMeal.h"

#include "ui/ZR_LayerWindow.h"

class List;

// Chooses which treasures another one shall take in, the weakest first.
class ZR_LayerListTreasureEnhance : public ZR_LayerWindow
{
public:
    ZR_LayerListTreasureEnhance(uint64_t eater, Ref<TreasureMeal> meal);
    void onResetWnd() override;

private:
    bool changeSelect(const ItemData& treasure); // says whether it is chosen now

    uint64_t m_eater;
    Ref<TreasureMeal> m_meal;
    Ref<List> m_pListSize;
};
