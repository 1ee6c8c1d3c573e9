#pragma once

#include "adventure/data/ZR_ExplorerManager.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"

class ZR_NodeQuickSearch;

// The adventure, a page of the campaign's hub: the lord explores a wilderness, and its map fills with what he finds there.
class ZR_LayerAdventure : public ZR_LayerWindow
{
public:
    static constexpr int kTag = 108; // on the hub

    ZR_LayerAdventure();
    void onResetWnd() override;

private:
    void onActivityClicked();
    void onAotuResearchClick();
    void showGains();
    bool tellNews();
    void visit(uint16_t id);
    void enter(const ZR_ExplorerData& news);
    void showMap();
    void showShops(const std::vector<ZR_ExplorerData>& found);
    void showEncounters(std::vector<ZR_ExplorerData> found);
    void showFreePlaces();
    void introduce(size_t words);

    // Where something can stand, and what does.
    struct Place {
        Ref<Node> ground;
        uint16_t id = 0;        // of an encounter
        uint32_t closeTime = 0; // the same kind may be found again
        enum { Bare, Found, Empty, Locked } shown = Bare;
    };
    void put(Place& place, const ZR_ExplorerData& found, Sprite* house = nullptr);

    Ref<Label> m_pSearchCount, m_pSearchRecover, m_pSearchVipLimit, cost7, cost8, m_pFreshCount;
    Ref<Button> m_pMenuAuto;
    Ref<Node> m_pNodeFind, m_pVipLimit;
    std::array<Place, 4> chapter;
    std::array<Place, 3> AdventureShop;
    std::array<Ref<Sprite>, 3> m_pShopBack;
    bool m_hasLooked = false; // at the map: what appears from now on is news

    Ref<ZR_NodeQuickSearch> m_search;
    Weak<Node> m_gains; // the pop-up that tells what exploring has brought
    ZR_LayerRoleLevelUp::Before m_before;
};
