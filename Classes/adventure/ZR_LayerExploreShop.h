#pragma once

#include "adventure/data/ZR_ExplorerManager.h"
#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

struct ZR_ShopGoodsItem;

// The counter of a hidden shop, over the adventure: each ware with its price, which buys it, and others for a token.
class HiddenShop : public ZR_LayerWindow
{
public:
    void onResetWnd() override;

protected:
    // `place`: the member around each ware. Cards say their names themselves, but not how many there are.
    HiddenShop(uint16_t id, size_t places, std::string_view place, bool hasCards);
    static const ZR_ExplorerData* openShop(uint16_t id); // null when it isn't

    uint16_t m_id;

private:
    struct Place {
        Ref<Node> place, gerNode;
        Ref<Label> gerName, cost; // the number alone on a card
        Ref<Sprite> moneyicon;
        Ref<Button> m_pCollect;
        uint16_t goods = 0;
    };
    void showWare(Place& place, const ZR_ShopGoodsItem& goods, int bought);
    void buy(const Place& place);
    void refresh();

    bool m_hasCards;
    std::vector<Place> m_places;
    Ref<Label> m_pRefreshTime, m_pFreshCount;
    Ref<Sprite> m_pFreshIcon; // a token, or gold
};

// All that have been found, each behind its tab.
class ZR_LayerExploreShop : public HiddenShop
{
public:
    explicit ZR_LayerExploreShop(uint16_t id);
    void onResetWnd() override;

private:
    std::array<Ref<Button>, 3> m_tabs;
    Ref<Label> cost7, cost8, m_pOverTime;
    Ref<Node> m_pNodeOverTime;
};

// One that has just been found: more wares than later, as cards.
class ZR_NodeGerShop : public HiddenShop
{
public:
    explicit ZR_NodeGerShop(uint16_t id);
};
