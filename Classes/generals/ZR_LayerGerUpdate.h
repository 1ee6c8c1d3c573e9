#pragma once

#include "generals/GerWindow.h"
#include "generals/data/GerMeal.h"
#include "items/widgets/OfferingPlace.h"
#include "ui/Show.h"

// Raises a general's level: he devours up to eight others for their experience. The window shows beforehand what that
// makes of him, and afterwards lets the bar run through every level gained; a touch ends the show.
class ZR_LayerGerUpdate : public GerWindow
{
public:
    ZR_LayerGerUpdate(uint64_t uid, GerCarousel::Who who);
    void onResetWnd() override;

private:
    void showNeed(const GerData& general);
    void showMeal(const GerData& general);
    void onPlaceClicked(size_t place);
    void onUpdateClick();
    void eat();
    void onAutoUpdateClick();

    void showLevels(const GeneralFed& fed);
    void endShow();

    Ref<GerMeal> m_meal;
    Show m_show;

    Ref<Label> m_pTextExp, m_pTextNextExp;
    std::array<Ref<OfferingPlace>, 8> m_places;
    Ref<Particles> parLevelUp;
};
