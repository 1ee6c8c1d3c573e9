/*
 * Fills a general's card from his look; the layout path also decides between the large and the
 * small picture, and whether a name is bound.
 */
#include "generals/widgets/ZR_NodeGerCard.h"

#include "ui/Stars.h"

ZR_NodeGerCard::ZR_NodeGerCard(const GerLook& look, std::string_view layout)
{
    const bool isLarge = layout == besideItsName;
    BIND(m_pCardFace, m_pCountry, m_pElite);
    // Unbound, the name stays null in the large layout and is skipped below.
    if (!isLarge) BIND(m_pGerName);
    bind("star", m_stars);
    open(layout);
    if (!look) return;

    m_pCardFace->setPicture(isLarge ? look.kind->largeCard() : look.kind->gerCard);
    m_pCountry->setPicture(look.country());
    if (m_pGerName) m_pGerName->setText(look.kind->gerName + look.rank(), look.color());
    m_pElite->setPicture(look.frames().starFrame);
    showStars(m_stars, look.stars(), look.redStars());
}
