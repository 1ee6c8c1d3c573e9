/*
 * Tells the hub which screen belongs to which page. The three campaign pages share openChapters,
 * which hands on the hub's type so that one layer class can serve them all; the other pages build
 * their layer through Hub::open, which needs no argument from here.
 */
#include "raids/ZR_LayerMainCampaign.h"

#include "adventure/ZR_LayerAdventure.h"
#include "campaign/ZR_LayerBattleInfo.h"
#include "events/ZR_LayerDivining.h"
#include "raids/RaidScreen.h"
#include "raids/ZR_ChallengeGodMain.h"
#include "raids/ZR_LayerChangban.h"
#include "raids/ZR_LayerHuaRong.h"

static void openChapters(Hub& hub) { hub.show(make<ZR_LayerBattleInfo>(hub.type())); }

static constexpr Hub::Door doors[] = {
    {page::campaign, openChapters},
    {page::advancedCampaign, openChapters},
    {page::hardCampaign, openChapters},
    {page::adventure, Hub::open<ZR_LayerAdventure>},
    {page::huLao, Hub::open<ZR_NodeHuLao>},
    {page::huaRong, Hub::open<ZR_LayerHuaRong>},
    {page::nanMan, Hub::open<ZR_NodeNanMan>},
    {page::challengeGod, Hub::open<ZR_ChallengeGodMain>},
    {page::changBan, Hub::open<ZR_LayerChangban>},
    {page::divining, Hub::open<ZR_LayerDivining>},
};

ZR_LayerMainCampaign::ZR_LayerMainCampaign(int type) : Hub("ccbfiles/gui_main_adventure.ccbi", doors, type) {}
