/*
 * Lists the exhibits for the lineup and for the equipment of single generals. The equipment page
 * learns which general to show from the shared nowGer, so pageOf sets that just before it opens
 * the page.
 */
#include "Gallery.h"

#include "generals/data/ZR_GerManager.h"
#include "items/ZR_LayerListEquipChange.h"
#include "items/data/ItemManager.h"
#include "team/ZR_LayerGerEquipment.h"
#include "team/data/ZR_TeamData.h"

// Sets nowGer when the exhibit is opened, not when the list is built. Otherwise the last pageOf in
// the list would decide the general for them all.
static std::function<Ref<Node>()> pageOf(uint64_t general)
{
    return [general] {
        ZR_TeamData::getInstance()->nowGer = general;
        return onPage(page::general)();
    };
}

static const Exhibits lineup{
    {"ZR_LayerGerTeam", onPage(page::lineup)},
    {"ZR_LayerGerTeam locked", onPage(page::lineup), "lord12",
     [] { ZR_TeamData::getInstance()->cs_ger_standup(5, 4); }},
    {"ZR_LayerGerTeam full", onPage(page::lineup), "lord60"},
    {"ZR_LayerGerTeam newcomer", onPage(page::lineup), "newcomer"},
    {"ZR_LayerGerEquipment", pageOf(0)},
    {"ZR_LayerGerEquipment armed",
     [] {
         const auto page = pageOf(0)();
         // Puts the item on after a delay of 0.6, so that the page is already open when the change
         // comes. The item found is dereferenced at once, so the account must own number 116.
         page->after(0.6f, [] {
             auto* items = ItemManager::getInstance();
             items->cs_item_up_equip(1, 4, *items->getItemDataByUID(116));
         });
         return page;
     }},
    {"ZR_LayerGerEquipment full", pageOf(0), "lord60"},
    {"ZR_LayerGerEquipment aide", pageOf(2), "lord60"},
    {"ZR_LayerGerEquipment newcomer", pageOf(0), "newcomer"},
    {"ZR_LayerGerAidHelp", [] { return make<ZR_LayerGerAidHelp>(); }},
    {"ZR_LayerListEquipChange", pageOf(1), "lord12", {}, {"青龙偃月刀"}},
    {"ZR_LayerListEquipChange treasure", pageOf(4), "lord60", {}, {"宝物"}},
};
