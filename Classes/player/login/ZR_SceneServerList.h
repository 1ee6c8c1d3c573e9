#pragma once

#include "engine/nodes/List.h"
#include "player/data/ZR_ServerList.h"
#include "ui/ZR_LayerWindow.h"

// The choice of a server, opened from the login: where the player was last, then all of them.
class ZR_SceneServerList : public ZR_LayerWindow
{
public:
    ZR_SceneServerList();
    void onResetWnd() override;

private:
    void choose(int id);

    Ref<List> m_list;
};

// One server to press, or a heading as large.
class ZR_NodeServerInfo : public View
{
public:
    ZR_NodeServerInfo(const ZR_ServerList::Server& server, std::function<void()> chosen);
    explicit ZR_NodeServerInfo(const std::string& heading);

private:
    Ref<Label> ServerZone, ServerName, ServerStatus;
};

// Blanks when there is none.
void showServer(const ZR_ServerList::Server* server, Label* zone, Label* name, Label* status);
