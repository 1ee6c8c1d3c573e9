#pragma once

#include "items/ZR_LayerGerSell.h"
#include "items/widgets/OfferingPlace.h"

#include "core/RewardTempleteValue.h"

// The furnace: the lord throws in up to six generals and pieces of equipment, and gets merit, reputation and things for
// them. The first row of his lists leads here.
class ZR_LayerDecompase : public ZR_LayerWindow
{
public:
    explicit ZR_LayerDecompase(ZR_LayerGerSell::Page page); // on which the choice begins

    void onResetWnd() override;

private:
    void onPlaceClicked(size_t place);
    void put(bool isAnyNew, std::string_view none);
    void OnClickedDecompose();
    void send_decompase();
    void burn(const ThingsSold& sold);
    void show_get_things();

    ZR_LayerGerSell::Page m_page;
    Ref<Offerings> m_offerings;
    Untold m_gains = untold();

    std::array<Ref<OfferingPlace>, 6> m_places;
    Ref<Particles> parLevelUp;
    Ref<Label> m_pTTFZG, m_pTTFSW;
};
