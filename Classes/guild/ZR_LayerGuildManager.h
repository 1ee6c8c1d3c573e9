#pragma once

#include "guild/GuildWindow.h"

// Running the guild, and leaving it. Opens in the guild's hall.
class ZR_LayerGuildManager : public GuildWindow
{
public:
    ZR_LayerGuildManager();

private:
    void showGuild() override;

    Ref<Button> m_pNodeGuildMemberVerify, m_pNodeGuildBreakOut;
};
