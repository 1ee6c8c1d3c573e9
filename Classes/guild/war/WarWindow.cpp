/*
 * Ties the war's windows to the union war's data and gives them the way to the fight reports, the
 * way back to the hall and the naming of guilds.
 */
#include "guild/war/WarWindow.h"

#include "guild/ZR_LayerGuildMain.h"
#include "guild/data/Messages.h"
#include "guild/war/ZR_LayerUnionWarReport.h"

#include "player/data/ZR_ServerList.h"

#include "core/text/Text.h"

WarWindow::WarWindow()
{
    follow<ZR_UnionWarDataManager>();
    click("onReportClick", [this] {
        war()->cs_family_get_fight_record_list();
        expect(message::warFights, [this] { pushLayer(make<ZR_LayerUnionWarReport>()); });
    });
    click("onCloseClick", [this] { popLayer(); });
}

// The hall is looked up before popLayer, while this window still has its parent.
void WarWindow::goOn()
{
    const Ref<ZR_LayerGuildMain> hall(dynamic_cast<ZR_LayerGuildMain*>(getLogicParent()));
    popLayer();
    if (hall) hall->goToWar();
}

// A server that isn't in the list leaves the bare guild name, without the text.
std::string WarWindow::unionName(int text, const std::string& guild, uint32_t server)
{
    const auto* known = ZR_ServerList::getInstance()->getServerListByID(int(server));
    return known ? fillIn(getText(text), guild, server, known->name) : guild;
}
