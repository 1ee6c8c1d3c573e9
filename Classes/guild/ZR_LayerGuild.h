#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"

// The server's guilds. Who has none can look for one here, join it or found his own; a member sees how his guild ranks.
class ZR_LayerGuild : public ZR_LayerWindow
{
public:
    enum kmGuildPage { Join, Ranking };
    explicit ZR_LayerGuild(kmGuildPage page);

    void onResetWnd() override;

private:
    void search();
    void turnPage(bool onward);
    void showOwnGuild();

    kmGuildPage m_page;
    Ref<Node> m_pNodeHasnotTeam, m_pNodeHasTeam;
    Ref<Button> creat;
    Ref<List> TeamList;
    Ref<Label> m_pGuildRank, m_pGuildName, m_pGuildLevel, m_pGuildOwnerName, m_pGuildMember;
    Ref<EditBox> ChangeOfAccount;
};
