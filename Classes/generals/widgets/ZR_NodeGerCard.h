#pragma once

#include "generals/data/GerLook.h"

#include "engine/nodes/View.h"

constexpr std::string_view besideItsName = "ccbfiles/obj_general_card3.ccbi";

// A general's large card: his brush-written name on the silk of his kingdom, framed in the colour of his grade.
//     make<ZR_NodeGerCard>(*general), make<ZR_NodeGerCard>(typeID), make<ZR_NodeGerCard>(GerLook(typeID, quality))
//     make<ZR_NodeGerCard>(*general, besideItsName): large, where the window says who he is
class ZR_NodeGerCard : public View
{
public:
    explicit ZR_NodeGerCard(const GerLook& look, std::string_view layout = "ccbfiles/obj_general_card.ccbi");

private:
    Ref<Sprite> m_pCardFace, m_pCountry, m_pElite;
    Ref<Label> m_pGerName;
    std::array<Ref<Sprite>, 7> m_stars;
};
