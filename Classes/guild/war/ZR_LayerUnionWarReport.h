#pragma once

#include "guild/GuildWindow.h"

#include "engine/nodes/List.h"

// The fights of the union war, to be watched again.
class ZR_LayerUnionWarReport : public GuildWindow
{
public:
    ZR_LayerUnionWarReport();

private:
    void showGuild() override;

    Ref<List> m_pListSize;
};
