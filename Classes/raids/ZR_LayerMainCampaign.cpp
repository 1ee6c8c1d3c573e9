#include "raids/ZR_LayerMainCampaign.h"

#include "events/ZR_LayerDivining.h"

static constexpr Hub::Door doors[] = {
    {page::campaign},     {page::advancedCampaign},
    {page::hardCampaign}, {page::adventure},
    {page::huLao},        {page::huaRong},
    {page::nanMan},       {page::challengeGod},
    {page::changBan},     {page::divining, ZR_LayerDivining::enter},
};

ZR_LayerMainCampaign::ZR_LayerMainCampaign(int type) : Hub("ccbfiles/gui_main_adventure.ccbi", doors, type)
{
    tag = kTag;
}
