/*
 * Fills a small icon from a GerLook; an empty look leaves the layout as it was opened.
 */
#include "generals/widgets/ZR_NodeGer.h"

ZR_NodeGer::ZR_NodeGer(const GerLook& look, bool altFrame)
{
    BIND(sprite_face, sprite_quality, m_pElite, text_level, text_rank);
    open("ccbfiles/obj_general_icon.ccbi");
    if (!look) return;

    sprite_face->setPicture(look.kind->gerFace);
    // Level 0 stands for no level and leaves the label blank.
    text_level->setText(look.level ? std::to_string(look.level) : "");
    text_rank->setText(look.rank());

    // Of a mere kind only the stars count for the frame.
    const auto& frames = look.isOwned ? look.frames() : GerLook(look.kind->gerTypeID).frames();
    sprite_quality->setPicture(altFrame ? frames.cardFrame1 : frames.cardFrame);
    // The tier's frame is hidden when its picture can't be set.
    m_pElite->setVisible(m_pElite->setPicture(look.tierFrame()));
}
