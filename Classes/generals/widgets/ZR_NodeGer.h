#pragma once

#include "generals/data/GerLook.h"

#include "engine/nodes/View.h"

// A general's small head with his level, rank and frames: in lists, among rewards, wherever there is little room.
//     make<ZR_NodeGer>(*general), make<ZR_NodeGer>(typeID), make<ZR_NodeGer>(GerLook(typeID, quality, level))
class ZR_NodeGer : public View
{
public:
    explicit ZR_NodeGer(const GerLook& look, bool altFrame = false);

private:
    Ref<Sprite> sprite_face, sprite_quality, m_pElite;
    Ref<Label> text_level, text_rank;
};
