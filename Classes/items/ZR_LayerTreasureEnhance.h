#pragma once

#include "items/ItemWindow.h"
#include "items/data/TreasureMeal.h"
#include "items/widgets/OfferingPlace.h"
#include "ui/Show.h"

// Refines a treasure: it takes in up to four others for their experience, and rises in rank. The window says beforehand
// how far that leads, and afterwards lets the bar run through every rank gained.
class ZR_LayerTreasureEnhance : public ItemWindow
{
public:
    explicit ZR_LayerTreasureEnhance(uint64_t uid);
    void onResetWnd() override;

private:
    void showMeal(const ItemData& item);
    void showRank(int rank);
    void onPlaceClicked(size_t place);
    void onUpdateClick();
    void onAutoUpdateClick();
    void cs_item_eat_rank();
    void showRise(const ItemRefined& refined);
    void endShow(bool hasRisen);

    Ref<TreasureMeal> m_meal;
    int m_shownRank = 0;
    Show m_show;

    Ref<ProgressBar> m_pExpBar;
    Ref<Label> m_pExp, m_pRank, m_pTextExp, m_pTextNextExp;
    std::array<Ref<Label>, 4> m_pDiscrible;
    std::array<Ref<OfferingPlace>, 4> m_places;
};
