#include "generals/widgets/ZR_NodeGerCard.h"

ZR_NodeGerCard::ZR_NodeGerCard(const GerLook& look)
{
    bind("m_pCardFace", m_pCardFace);
    bind("m_pCountry", m_pCountry);
    bind("m_pElite", m_pElite);
    bind("m_pGerName", m_pGerName);
    bind("star", m_stars);
    bind("star1", m_fewStars);
    open("ccbfiles/obj_general_card.ccbi");
    if (failed() || !look) return;

    m_pCardFace->setPicture(look.kind->gerCard);
    m_pCountry->setPicture(look.country());
    m_pGerName->setText(look.kind->gerName + look.rank());
    m_pGerName->setColor(look.color());

    const auto* frames = look.frames();
    m_pElite->setVisible(frames);
    if (frames) m_pElite->setPicture(frames->starFrame);

    const auto stars = look.stars();
    for (int i = 0; i < 7; ++i) m_stars[static_cast<size_t>(i)]->setVisible(stars.ofSeven && stars.shines(i));
    for (int i = 0; i < 5; ++i)
        m_fewStars[static_cast<size_t>(i)]->setVisible(!stars.ofSeven && stars.shines(i));
    arrange();
}
