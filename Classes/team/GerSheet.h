#pragma once

#include "team/data/ZR_TeamData.h"
#include "ui/ZR_LayerWindow.h"

class ItemData;

// What the pages about a general share, whether he is the player's own or another lord's: who he is and how strong, his
// destinies, and what he wears in eight places.
class GerSheet : public ZR_LayerWindow
{
protected:
    static constexpr std::array treasuresFrom{20, 25, 30, 35}; // levels of the lord that open their places

    GerSheet();

    void showGeneral(const GerData& general);
    using DestinyState = ZR_TeamData::DestinyState;
    void showDestinies(const GerData& general,
                       const std::function<DestinyState(const ZR_DestinyData&)>& state);
    void showWorn(int place, const ItemData* item); // 1 to 4 equipment, 5 to 8 treasures
    void showLimits(int level);

private:
    struct Place {
        Ref<Node> icon, mark;
        Ref<Label> name;
        std::optional<std::array<uint64_t, 3>> shown; // the item there, its level and its rank
    };
    struct Number {
        Ref<Label> label;
        uint64_t shown = 0;
    };
    void count(Number& number, uint64_t value);

    uint64_t m_uid = 0;
    bool m_isSame = false; // as in the last redraw: then what is new moves
    Ref<Label> m_pGerName, m_pLevel;
    Number m_attack, m_life, m_power;
    std::array<Ref<Label>, 5> m_destinies;
    std::array<Place, 8> m_places;
    std::array<Ref<Node>, 4> m_limits;
};
