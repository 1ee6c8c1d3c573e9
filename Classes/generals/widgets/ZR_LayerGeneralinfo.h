#pragma once

#include "generals/data/GerLook.h"

#include "ui/ZR_LayerWindow.h"

class ScrollView;

// All about one general: card, destinies, talents, skills, attributes and his story. It opens over everything, from
// wherever a general is shown.
class ZR_LayerGeneralinfo : public ZR_LayerWindow
{
public:
    explicit ZR_LayerGeneralinfo(const GerLook& look, const GerData* general = nullptr);

private:
    Ref<ScrollView> m_pSkillScoller;
};

void showGeneral(uint64_t uid);        // one of the player's own
void showGeneralKind(uint16_t typeID); // as he comes
