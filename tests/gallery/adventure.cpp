/*
 * Shows the adventure map, its rewards, yields and shops. What the player has found is told to the
 * client by hand-written messages before the window opens, with ends counted from the server's
 * clock. Some windows open directly, others by tapping a text on the map.
 */
#include "Gallery.h"

#include "adventure/ZR_LayerExploreShop.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/files/Settings.h"
#include "player/data/ZR_RoleData.h"

namespace {

// Has to stand above the list, which copies it while the statics of this file are set up.
const auto map = onPage(page::adventure);

uint32_t in(int seconds) { return SocketClient::getInstance()->getServerTime() + seconds; }

void findShops()
{
    for (const uint16_t shop : {7777, 8888, 6666}) {
        Request found(10713);
        found.u16(shop).u32(in(580)).u16(8);
        // Eight goods are numbered from the shop's thousand: 7777 gives 7001 to 7008.
        for (int i = 0; i < 8; ++i) found.u16(uint16_t(shop / 1000 * 1000 + 1 + i));
        hear(found.u32(in(1750)));
    }
}

// Levies and hunts that end in so many seconds, from an earlier day.
void findYields(std::initializer_list<std::pair<uint16_t, int>> found)
{
    Request reply(10513);
    reply.u16(uint16_t(found.size()));
    for (const auto& [id, seconds] : found) reply.u16(id).u32(in(3000)).u32(in(seconds)).u8(0);
    hear(reply);
}

void findHunt() { findYields({{603, 900}}); }

void fillMap()
{
    findYields({{502, 260}, {605, 0}});
    findShops();
}

// A step that has brought nothing but experience and silver.
Ref<Node> nothing()
{
    // The map goes into the scene here, before the reward is announced; null then leaves the
    // Showing nothing to add.
    director::runningScene()->add(map());
    director::frame(0, false);
    ZR_ExplorerManager::say(Explored{.roleExp = 32, .coin = 560});
    return nullptr;
}

void explorePlentifully(bool on)
{
    // The key holds the player's uid, so his data must have been heard before, as it has when an
    // exhibit's preparation runs.
    settings::set(fillIn("%dautoGoDiscovery", ZR_RoleData::getInstance()->uid), on);
}

template <class Window, uint16_t id>
Ref<Node> make()
{
    // The id is a template argument so that the list can name a plain function; the :: reaches the
    // general make, which this one hides.
    return ::make<Window>(id);
}

const Exhibits adventure{
    {"ZR_LayerAdventure", map, "lord12", fillMap},
    {"ZR_LayerAdventure empty", map},
    {"ZR_LayerAdventure first", map, "newcomer"},
    {"ZR_LayerAdventureReward", nothing},
    {"ZR_LayerAdventureReward treasure", map, "lord12", [] { explorePlentifully(false); }, {"探索"}},
    {"ZR_LayerAdventureRewardAll", map, "lord12", [] { explorePlentifully(true); }, {"探索"}},
    {"ZR_NodeAdventureDetail", nothing, "lord12", findShops, {"轻触继续"}},
    {"ZR_NodeFastCollect levy", map, "lord12", fillMap, {"城中征税"}},
    {"ZR_NodeFastCollect hunt", map, "lord60", findHunt, {"烽台残甲"}},
    {"ZR_LayerExploreShop", make<ZR_LayerExploreShop, 7777>, "lord12", findShops},
    {"ZR_LayerExploreShop heroes", make<ZR_LayerExploreShop, 8888>, "lord60", findShops},
    {"ZR_NodeGerShop", make<ZR_NodeGerShop, 8888>, "lord12", findShops},
    {"ZR_NodeGerShop arms", make<ZR_NodeGerShop, 6666>, "lord60", findShops},
};

}
