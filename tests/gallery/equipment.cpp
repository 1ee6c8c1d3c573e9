#include "Gallery.h"

#include "generals/data/ZR_GerManager.h"
#include "items/ZR_LayerItemEnhance.h"
#include "items/ZR_LayerItemForge.h"
#include "items/ZR_LayerItemUpdate.h"
#include "items/ZR_LayerListItemEnhance.h"
#include "items/ZR_LayerListTreasureEnhance.h"
#include "items/ZR_LayerTreasureEnhance.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/net/SocketClient.h"

static void loadItems()
{
    ZR_RoleData::getInstance()->cs_role_info();
    ZR_GerManager::getInstance()->cs_ger_info();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    ItemManager::getInstance()->cs_item_bag();
    ItemManager::getInstance()->cs_item_equip();
}

template <class Window, uint64_t uid>
static Ref<Node> about()
{
    return make<Window>(uid);
}

static Ref<Node> detail(uint64_t uid)
{
    showItem(*ItemManager::getInstance()->getItemDataByUID(uid));
    return nullptr;
}

static const Exhibits equipment{
    {"ZR_LayerItemUpdate", about<ZR_LayerItemUpdate, 103>, "lord12", loadItems},
    {"ZR_LayerItemUpdate blow", about<ZR_LayerItemUpdate, 1108>, "lord60", loadItems, {"一键强化"}},
    {"ZR_LayerItemEnhance", about<ZR_LayerItemEnhance, 101>, "lord12", loadItems},
    {"ZR_LayerItemEnhance alone", about<ZR_LayerItemEnhance, 106>, "lord12", loadItems},
    {"ZR_LayerItemEnhance refined", about<ZR_LayerItemEnhance, 1116>, "lord60", loadItems, {"精 炼"}},
    {"ZR_LayerItemEnhance forge", about<ZR_LayerItemEnhance, 3001>, "lord60", loadItems},
    {"ZR_LayerItemForge", about<ZR_LayerItemForge, 3001>, "lord60", loadItems},
    {"ZR_LayerItemForge lacking", about<ZR_LayerItemForge, 112>, "lord12", loadItems},
    {"ZR_LayerItemForge forged", about<ZR_LayerItemForge, 3001>, "lord60", loadItems, {"锻 造"}},
    {"ZR_LayerTreasureEnhance", about<ZR_LayerTreasureEnhance, 104>, "lord12", loadItems, {"自动添加"}},
    {"ZR_LayerTreasureEnhance fed",
     about<ZR_LayerTreasureEnhance, 1505>,
     "lord60",
     loadItems,
     {"自动添加", "炼 化"}},
    {"ZR_LayerListItemEnhance", [] { return make<ZR_LayerListItemEnhance>(1116, [](uint64_t) {}); }, "lord60",
     loadItems},
    {"ZR_LayerListTreasureEnhance",
     [] { return make<ZR_LayerListTreasureEnhance>(1510, make<TreasureMeal>()); }, "lord60", loadItems},
    {"ZR_LayerItemDetail own", [] { return detail(101); }, "lord12", loadItems},
    {"ZR_LayerItemDetail own treasure", [] { return detail(104); }, "lord12", loadItems},
    {"ZR_LayerItemDetail fading",
     [] {
         ItemData& treasure = *ItemManager::getInstance()->getItemDataByUID(104);
         treasure.itemRank = 12;
         treasure.itemRankOverTime = SocketClient::getInstance()->getServerTime() + 5000;
         return detail(104);
     },
     "lord12", loadItems},
};
