#pragma once

#include "guild/GuildWindow.h"

// What the leader can do with a member of the guild: give or take an office, hand over the lead, send him away.
class ZR_LayerGuildMemberManager : public GuildWindow
{
public:
    explicit ZR_LayerGuildMemberManager(uint32_t member);

private:
    void showGuild() override;

    uint32_t m_member;
    Ref<Label> m_pMemberName;
    Ref<Button> m_pButtonKick, m_pButtonTurnDown, m_pButtonTurnUp, m_pButtonTurnOver;
};
