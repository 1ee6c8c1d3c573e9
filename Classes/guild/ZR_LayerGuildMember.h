#pragma once

#include "guild/GuildWindow.h"
#include "ui/Tabs.h"

#include "engine/nodes/List.h"

// The guild's people: its members, those who ask to join, and the energy that has come from members.
class ZR_LayerGuildMember : public GuildWindow
{
public:
    enum Page { Members, Requests, Gifts };
    explicit ZR_LayerGuildMember(Page page = Members);

private:
    void showGuild() override;
    void choose(int page);

    Tabs m_tabs;
    int m_page;
    bool m_isNewestFirst = false; // the requests
    Badge m_verify, m_activity;
    Ref<Button> TeamNumber, TeamCheckNumber, m_pGuildActivityNumber;
    Ref<List> NumbersTabNode, checkTabNode, ActivityTabNode;
    Ref<Node> m_pCheckNode, m_pActivityNode;
};
