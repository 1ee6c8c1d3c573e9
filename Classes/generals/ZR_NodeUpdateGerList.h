#pragma once

#include "generals/data/GerMeal.h"

#include "ui/ZR_LayerWindow.h"

class List;

// Chooses who shall be devoured, the weakest first.
class ZR_NodeUpdateGerList : public ZR_LayerWindow
{
public:
    ZR_NodeUpdateGerList(Ref<GerMeal> meal, uint64_t eater);
    void onResetWnd() override;

private:
    Ref<GerMeal> m_meal;
    uint64_t m_eater;
    Ref<List> m_pListSize;
};
