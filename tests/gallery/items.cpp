/*
 * Lists the exhibits for the bag, the equipment and treasure lists, the furnace and the windows
 * for selling and using items. Most start from a page and follow texts to the window, while some
 * make the window directly. The furnace's selection pages share pick, which hands them offerings
 * that are partly filled.
 */
#include "Gallery.h"

#include "items/ZR_LayerDecompase.h"
#include "items/ZR_LayerItemListAll.h"
#include "items/ZR_LayerItemUseMore.h"
#include "items/ZR_LayerListItemSale.h"

// Two places of the furnace are taken already.
template <ZR_LayerGerSell::Page page>
static Ref<Node> pick()
{
    // One general and one item go in, so both the page of generals and that of equipment open with
    // something chosen before. The page is a template argument, which leaves pick without
    // parameters, as an opening function has to be.
    const auto offerings = make<Offerings>();
    offerings->add({.general = 11});
    offerings->add({.item = 112});
    return make<ZR_LayerGerSell>(offerings, page);
}

// The order of the texts matters: the burning furnace uses the same word first to get there and
// again after filling it. ZR_LayerRewardItemMore is reached from ZR_LayerItemUseMore, so both
// entries open the same window.
static const Exhibits items{
    {"ZR_LayerItemListAll", onPage(page::bag)},
    {"ZR_LayerItemListAll generals", onPage(page::bagGenerals)},
    {"ZR_LayerItemListAll general pieces", onPage(page::bag), "lord12", {}, {"武将碎片"}},
    {"ZR_LayerItemListAll equipment", onPage(page::bagEquipment), "lord60"},
    {"ZR_LayerItemListAll pieces", onPage(page::bag), "lord12", {}, {"装备碎片"}},
    {"ZR_LayerItemListAll newcomer", onPage(page::bag), "newcomer"},
    {"ZR_LayerListEquip", onPage(page::equipment)},
    {"ZR_LayerListEquip pieces", onPage(page::equipment), "lord60", {}, {"碎片"}},
    {"ZR_LayerListItemSale", onPage(page::equipment), "lord12", {}, {"出售", "选二星以下"}},
    {"ZR_LayerListItemSale treasures", [] { return make<ZR_LayerListItemSale>(ItemKind::Treasure); },
     "lord60"},
    {"ZR_LayerListTreasure", onPage(page::treasures)},
    {"ZR_LayerListTreasure pieces", onPage(page::treasures), "lord60", {}, {"碎片"}},
    {"ZR_LayerListTreasure newcomer", onPage(page::treasures), "newcomer"},
    {"ZR_LayerDecompase", onPage(page::bagEquipment), "lord12", {}, {"分解", "放入武将"}},
    {"ZR_LayerDecompase burning", onPage(page::bagEquipment), "lord12", {}, {"分解", "放入装备", "分解"}},
    {"ZR_LayerGerSell", pick<ZR_LayerGerSell::Generals>, "lord60"},
    {"ZR_LayerGerSell equipment", pick<ZR_LayerGerSell::Equipment>},
    {"ZR_LayerItemUseMore", [] { return make<ZR_LayerItemUseMore>(uint16_t(801)); }},
    {"ZR_LayerRewardItemMore",
     [] { return make<ZR_LayerItemUseMore>(uint16_t(801)); },
     "lord60",
     {},
     {"开启"}},
};
