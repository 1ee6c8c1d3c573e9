#pragma once

#include "guild/GuildWindow.h"

#include "engine/nodes/List.h"

// How a lord has held his camp in the union war. If he is one of the others, he can be attacked here.
class ZR_LayerUnionFightDetail : public GuildWindow
{
public:
    ZR_LayerUnionFightDetail();

private:
    void showGuild() override;
    void attack();

    Ref<Label> m_pRoleName;
    Ref<Sprite> m_pCamp;
    Ref<Node> m_pNode;
    Ref<List> m_pScroller;
};
