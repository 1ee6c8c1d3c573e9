/*
 * Opens the windows for strengthening, forging and inspecting equipment and treasures, each for an
 * item given by its uid. The strengthening and forging windows are built directly, many of them
 * through about, while detail leaves it to showItem to put up the window. Some entries also name a
 * player and buttons to tap, which shows the same window in a further state.
 */
#include "Gallery.h"

#include "items/ZR_LayerItemEnhance.h"
#include "items/ZR_LayerItemForge.h"
#include "items/ZR_LayerItemUpdate.h"
#include "items/ZR_LayerListItemEnhance.h"
#include "items/ZR_LayerListTreasureEnhance.h"
#include "items/ZR_LayerTreasureEnhance.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_LayerItemDetail.h"

#include "core/net/SocketClient.h"

// The uid is a template argument, so each instance is a plain function without parameters and can
// stand in the table as an opener.
template <class Window, uint64_t uid>
static Ref<Node> about()
{
    return make<Window>(uid);
}

static Ref<Node> detail(uint64_t uid)
{
    // The result is dereferenced at once, so the uid has to be one the player owns.
    showItem(*ItemManager::getInstance()->getItemDataByUID(uid));
    return nullptr;
}

static const Exhibits equipment{
    {"ZR_LayerItemUpdate", about<ZR_LayerItemUpdate, 103>},
    {"ZR_LayerItemUpdate blow", about<ZR_LayerItemUpdate, 1108>, "lord60", {}, {"一键强化"}},
    {"ZR_LayerItemEnhance", about<ZR_LayerItemEnhance, 101>},
    {"ZR_LayerItemEnhance alone", about<ZR_LayerItemEnhance, 106>},
    {"ZR_LayerItemEnhance refined", about<ZR_LayerItemEnhance, 1116>, "lord60", {}, {"精 炼"}},
    {"ZR_LayerItemEnhance forge", about<ZR_LayerItemEnhance, 3001>, "lord60"},
    {"ZR_LayerItemForge", about<ZR_LayerItemForge, 3001>, "lord60"},
    {"ZR_LayerItemForge lacking", about<ZR_LayerItemForge, 112>},
    {"ZR_LayerItemForge forged", about<ZR_LayerItemForge, 3001>, "lord60", {}, {"锻 造"}},
    {"ZR_LayerTreasureEnhance", about<ZR_LayerTreasureEnhance, 104>, "lord12", {}, {"自动添加"}},
    {"ZR_LayerTreasureEnhance fed",
     about<ZR_LayerTreasureEnhance, 1505>,
     "lord60",
     {},
     {"自动添加", "炼 化"}},
    {"ZR_LayerListItemEnhance", [] { return make<ZR_LayerListItemEnhance>(1116, [](uint64_t) {}); },
     "lord60"},
    {"ZR_LayerListTreasureEnhance",
     [] { return make<ZR_LayerListTreasureEnhance>(1510, make<TreasureMeal>()); }, "lord60"},
    {"ZR_LayerItemDetail own", [] { return detail(101); }},
    {"ZR_LayerItemDetail own treasure", [] { return detail(104); }},
    {"ZR_LayerItemDetail fading",
     [] {
         // Taken by reference so that the changes reach the record the manager pointed to, and
         // made before detail looks the item up again. The end lies 5000 past the server's present
         // time, so the rank hasn't run out when the window opens.
         ItemData& treasure = *ItemManager::getInstance()->getItemDataByUID(104);
         treasure.itemRank = 12;
         treasure.itemRankOverTime = SocketClient::getInstance()->getServerTime() + 5000;
         return detail(104);
     }},
};
