#pragma once

#include "guild/GuildWindow.h"

#include "engine/nodes/List.h"

// What has happened in the guild, line by line.
class ZR_LayerGuildLog : public GuildWindow
{
public:
    ZR_LayerGuildLog();

private:
    void showGuild() override;

    Ref<List> m_pLogTabNode;
};
