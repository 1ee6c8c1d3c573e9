#pragma once

#include "adventure/data/ZR_ExplorerManager.h"

#include "engine/nodes/Sprite.h"

// What stands on the adventure's map: in four clearings what was found there, and the houses of the hidden shops. What is
// there already stays as it is, and what comes while the lord looks on is greeted.
class AdventureMap
{
public:
    // Where something can stand, and what does.
    struct Place {
        Ref<Node> ground;
        uint16_t id = 0;        // of an encounter
        uint32_t closeTime = 0; // the same kind may be found again
        enum { Bare, Found, Empty, Locked } shown = Bare;

        bool shows(const ZR_ExplorerData& found) const;
    };
    std::array<Place, 4> chapter;
    std::array<Place, 3> AdventureShop;
    std::array<Ref<Sprite>, 3> m_pShopBack;

    explicit AdventureMap(std::function<void(uint16_t)> visit) : m_visit(std::move(visit)) {}
    void show();

private:
    void showShops(const std::vector<ZR_ExplorerData>& found);
    void showEncounters(std::vector<ZR_ExplorerData> found);
    void showFreePlaces();
    void put(Place& place, const ZR_ExplorerData& found, const Sprite* house = nullptr);

    std::function<void(uint16_t)> m_visit;
    bool m_hasLooked = false; // what appears from now on is news
};
