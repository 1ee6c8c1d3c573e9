/*
 * Turns the manager's list of finds into what stands on the map. The shops come first, at their
 * own houses, then the other finds in the clearings, and last the clearings left over, as empty or
 * locked. The list is a copy that gets shorter from step to step, so the steps keep their order.
 * Places remember what they show, which lets a repeated show() leave unchanged content and its
 * animation alone.
 */
#include "adventure/AdventureMap.h"

#include "adventure/ZR_NodeDungeonCooinate.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>

bool AdventureMap::Place::shows(const ZR_ExplorerData& found) const
{
    return shown == Found && id == found.id && closeTime == found.closeTime;
}

void AdventureMap::show()
{
    std::vector<ZR_ExplorerData> found = ZR_ExplorerManager::getInstance()->getExplorerArray();
    std::erase_if(found, &ZR_ExplorerData::isClosed);
    showShops(found);
    std::erase_if(found, &ZR_ExplorerData::isShop);
    showEncounters(std::move(found));
    showFreePlaces();
    m_hasLooked = true;
}

void AdventureMap::showShops(const std::vector<ZR_ExplorerData>& found)
{
    for (size_t i = 0; i < AdventureShop.size(); ++i) {
        const auto shop = std::ranges::find(found, ZR_ExplorerData::shops[i], &ZR_ExplorerData::id);
        const bool isOpen = shop != found.end();
        m_pShopBack[i]->setVisible(!isOpen);
        if (isOpen) {
            put(AdventureShop[i], *shop, m_pShopBack[i]);
        } else {
            AdventureShop[i].ground->setContent(nullptr);
            AdventureShop[i].shown = Place::Bare;
        }
    }
}

// Each keeps its clearing as long as it is there.
void AdventureMap::showEncounters(std::vector<ZR_ExplorerData> found)
{
    for (auto& place : chapter) {
        const auto stays = std::ranges::find_if(found, [&](auto& each) { return place.shows(each); });
        if (stays != found.end())
            found.erase(stays);
        else if (place.shown == Place::Found)
            place.shown = Place::Bare;
    }
    // Only newcomers are left in the list by now. When no clearing is free for one, it waits for a
    // later show().
    for (const auto& each : found) {
        const auto free =
            std::ranges::find_if(chapter, [](auto& place) { return place.shown != Place::Found; });
        if (free == chapter.end()) break;
        put(*free, each);
    }
}

void AdventureMap::showFreePlaces()
{
    int open = 1 + ZR_RoleData::getInstance()->freeDiscovery;
    // With freeDiscovery 2, three clearings are open; one find leaves two, so of the other three
    // clearings two become empty and the last locked. Below zero, all the rest are locked.
    open -= int(std::ranges::count(chapter, Place::Found, &Place::shown));
    for (auto& place : chapter) {
        if (place.shown == Place::Found) continue;
        const auto now = open-- > 0 ? Place::Empty : Place::Locked;
        // A clearing that has just lost its find is Bare, which differs from both states, so its
        // old content is replaced here.
        if (std::exchange(place.shown, now) != now)
            place.ground->setContent(now == Place::Empty ? emptyPlace() : lockedPlace());
    }
}

void AdventureMap::put(Place& place, const ZR_ExplorerData& found, const Sprite* house)
{
    if (place.shows(found)) return;
    place.shown = Place::Found;
    place.id = found.id;
    place.closeTime = found.closeTime;
    const auto point =
        make<ZR_NodeDungeonCooinate>(found, house, [visit = m_visit, id = found.id] { visit(id); });
    place.ground->setContent(point);
    point->appear(m_hasLooked);
}
