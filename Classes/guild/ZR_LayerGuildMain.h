#pragma once

#include "guild/GuildWindow.h"

// The guild's hall: its name, level and notice, and the ways to all that its members do together. Opens from the home
// screen.
class ZR_LayerGuildMain : public GuildWindow
{
public:
    ZR_LayerGuildMain();

    void openRanking(); // once the server has told it
    void goToWar();     // to what there is to see of it

private:
    void showGuild() override;
    void enterWar();

    Badge m_contribution, m_member;
    Ref<Node> m_pChange;
    Ref<ProgressBar> m_pExperience;
    Ref<Label> m_pLabelTeamName, m_pLabelTeamLevel, m_pLabelTeamExperience, m_pLabelTeamMembers;
    Ref<Label> m_pLabelTeamRank, m_pLabelTeamWarGrade, m_pLabelCityGet, m_pLabelTeamNotice;
};
