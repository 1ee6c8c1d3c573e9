#pragma once

#include "guild/war/WarWindow.h"

// The battle of two unions: their camps on both sides of a river. A camp shows how its lord has fared, and the way to
// attack him.
class ZR_LayerUnionWarMain : public WarWindow
{
public:
    ZR_LayerUnionWarMain();
    void check(uint32_t lord, bool isOur);

private:
    using Places = std::array<Ref<Node>, 15>;
    void showGuild() override;
    void show(const ZR_FightUnionData& side, bool isOur, Places& places);

    Places m_pSelf, m_pOther;
    Ref<Label> m_pUnionName1, m_pStar1, m_pUnionName2, m_pStar2;
    Ref<Button> m_pItemBattle;
};
