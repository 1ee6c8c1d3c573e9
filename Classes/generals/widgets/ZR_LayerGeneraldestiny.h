#pragma once

#include "generals/data/GerLook.h"

#include "engine/nodes/View.h"

// The head of a general's information: his name and kingdom, and his destinies with what each needs, coloured by
// whether it holds.
class ZR_LayerGeneraldestiny : public View
{
public:
    ZR_LayerGeneraldestiny(const GerLook& look, const GerData* general);

private:
    Ref<Label> m_pGerName;
    Ref<Sprite> m_pCountry;
    std::array<Ref<Label>, 5> destiny_name, destiny_detail, destiny_need;
};
