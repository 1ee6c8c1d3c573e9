/*
 * Shows the servers in groups, the player's recent ones before the whole list, and reports the one
 * he presses to the login. onResetWnd flattens the groups into rows of headings and servers; a
 * server's row leads to choose, which hands on the id and closes the window. showServer turns a
 * server into the texts of three labels, for the rows here and for other windows.
 */
#include "player/login/ZR_SceneServerList.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "player/login/ZR_LayerFirstLogin.h"

using Server = ZR_ServerList::Server;

ZR_SceneServerList::ZR_SceneServerList()
{
    bind("ServerList", m_list);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_login_choosegs.ccbi");
}

// Each group below its heading.
void ZR_SceneServerList::onResetWnd()
{
    // Either a heading, by the number of its text, or 0 and a copy of a server. The 0 is what
    // tells them apart when the rows are made.
    struct Place {
        int heading = 0;
        std::optional<Server> server = {};
    };
    std::vector<Place> places;
    const auto add = [&](int heading, const std::vector<Server>& servers) {
        places.push_back({heading});
        for (const auto& server : servers) places.push_back({0, server});
    };
    const auto* list = ZR_ServerList::getInstance();
    std::vector<Server> recent;
    for (int id : list->recentServers) recent.push_back(*list->getServerListByID(id));
    // Without recent servers their heading is left out too.
    if (!recent.empty()) add(10000012, recent);
    add(10000011, list->servers);

    m_list->show(std::move(places), [this](const Place& place, int) -> Ref<Node> {
        if (place.heading) return make<ZR_NodeServerInfo>(getText(place.heading));
        // The press needs only the id, and the place is a reference that may be gone by then.
        return make<ZR_NodeServerInfo>(*place.server, [this, id = place.server->id] { choose(id); });
    });
}

void ZR_SceneServerList::choose(int id)
{
    // The id is handed on only if a ZR_LayerFirstLogin opened this window; otherwise the press
    // just closes it.
    if (auto* login = dynamic_cast<ZR_LayerFirstLogin*>(getLogicParent())) login->setServerID(id);
    popLayer();
}

ZR_NodeServerInfo::ZR_NodeServerInfo(const Server& server, std::function<void()> chosen)
{
    BIND(ServerZone, ServerName, ServerStatus);
    click("onZoneNodeClick", std::move(chosen));
    open("ccbfiles/obj_gameserver.ccbi");
    showServer(&server, ServerZone, ServerName, ServerStatus);
}

ZR_NodeServerInfo::ZR_NodeServerInfo(const std::string& heading)
{
    // The heading is written into ServerName. The other two labels stay unbound in this form and
    // mustn't be used.
    bind("heading", ServerName);
    open("ccbfiles/obj_gameserver_heading.ccbi");
    ServerName->setText(heading);
}

void showServer(const Server* server, Label* zone, Label* name, Label* status)
{
    constexpr std::pair<int, Color> closed{10000008, {183, 162, 122}}, calm{10000009, grownColor},
        full{10000010, lackingColor};
    // No server or status 1 counts as closed, 2 as calm, and whatever else is sent as full.
    const auto& [text, color] = !server || server->status == 1 ? closed : server->status == 2 ? calm : full;
    zone->setText(server ? fillIn(getText(10000007), server->id) : " ");
    name->setText(server ? server->name : " ");
    status->setText(server ? getText(text) : " ", color);
}
