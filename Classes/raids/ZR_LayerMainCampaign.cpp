#include "raids/ZR_LayerMainCampaign.h"

#include "adventure/ZR_LayerAdventure.h"
#include "campaign/ZR_LayerBattleInfo.h"
#include "events/ZR_LayerDivining.h"

static void openChapters(Hub& hub) { hub.show(make<ZR_LayerBattleInfo>(hub.type())); }

static constexpr Hub::Door doors[] = {
    {page::campaign, openChapters},
    {page::advancedCampaign, openChapters},
    {page::hardCampaign, openChapters},
    {page::adventure, Hub::open<ZR_LayerAdventure>},
    {page::huLao},
    {page::huaRong},
    {page::nanMan},
    {page::challengeGod},
    {page::changBan},
    {page::divining, ZR_LayerDivining::enter},
};

ZR_LayerMainCampaign::ZR_LayerMainCampaign(int type) : Hub("ccbfiles/gui_main_adventure.ccbi", doors, type)
{
    tag = kTag;
}
