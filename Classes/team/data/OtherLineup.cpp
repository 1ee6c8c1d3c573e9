/*
 * Turns two server replies into values: a short one for comparing two lords, and a full lineup
 * with equipment, order and aides. The fields have to be read in the order they were sent, so no
 * read can be moved or left out. ZR_TeamData calls both readers and tests reply.ok() before it
 * uses the result. stateOf then judges destinies from the finished lineup alone.
 */
#include "team/data/OtherLineup.h"

#include "core/net/SerBuffer.h"
#include "generals/data/ZR_DestinyManager.h"
#include "items/data/ItemManager.h"

#include <algorithm>
#include <map>

ZR_DataTeamCompare ZR_DataTeamCompare::read(SerBuffer& reply)
{
    ZR_DataTeamCompare other;
    other.roleID = reply.u32();
    other.name = reply.text();
    other.level = reply.u16();
    other.fightPower = reply.amount();
    other.generals = reply.list(reply.u16(), [](SerBuffer& reply) {
        // Read into locals first, because the order in which a call's arguments are evaluated
        // isn't fixed.
        const int quality = reply.u16(), level = reply.u16();
        return GerLook(reply.u16(), quality, level);
    });
    std::erase_if(other.generals, [](const GerLook& look) { return !look; });
    return other;
}

bool LineupDetail::Place::wears(int itemID) const
{
    return std::ranges::any_of(items, [itemID](const auto& item) { return item && item->itemID == itemID; });
}

static uint64_t uidOf(const LineupDetail::Place& place) { return place.ger->gerID; }

LineupDetail LineupDetail::read(SerBuffer& reply)
{
    LineupDetail lineup;
    lineup.roleID = reply.u32();
    lineup.name = reply.text();
    lineup.level = reply.u16();
    // Unused, but it must be read to get to the count of generals behind it.
    reply.u64(); // fight power

    for (auto& ger : reply.list(reply.u16(), GerData::read))
        if (ger->templete() && lineup.places.size() < 6) lineup.places.emplace_back(ger);
    reply.each(reply.u16(), [&lineup](SerBuffer& reply) {
        const auto item = readItem(reply, true);
        const auto wearer = std::ranges::find(lineup.places, item->itemGerID, uidOf);
        // itemPos counts from 1: position 1 goes to items[0] and 8 to items[7], while 0 and 9 are
        // dropped, as is an item whose wearer has no place here.
        if (reply.ok() && wearer != lineup.places.end() && item->itemPos >= 1 &&
            item->itemPos <= wearer->items.size())
            wearer->items[item->itemPos - 1u] = item;
    });
    std::map<uint64_t, int> order;
    reply.each(reply.u16(), [&order](SerBuffer& reply) {
        const uint64_t uid = reply.u64();
        order[uid] = reply.u8();
    });
    // A general whom the order doesn't name gets 0 and goes to the front; equal numbers keep the
    // order they came in.
    std::ranges::stable_sort(lineup.places, {}, [&order](const Place& place) { return order[uidOf(place)]; });
    lineup.aidAttack = reply.u16();
    lineup.aidHp = reply.u16();
    lineup.aides = reply.list(reply.u16(), &SerBuffer::u16);
    return lineup;
}

ZR_TeamData::DestinyState LineupDetail::stateOf(const ZR_DestinyData& destiny, const Place& place) const
{
    using enum ZR_TeamData::DestinyState;
    if (destiny.destinyType != ZR_DestinyData::Generals)
        return destiny.isMet([&place](int kind) { return place.wears(kind); }) ? Active : Inactive;

    const auto fights = [this](int kind) {
        return std::ranges::any_of(places, [kind](const Place& each) { return each.ger->gerTypeID == kind; });
    };
    const auto helps = [this](int kind) { return std::ranges::find(aides, kind) != aides.end(); };
    // Fighters and aides are asked separately, never mixed, and the fighters come first.
    return destiny.isMet(fights) ? Active : destiny.isMet(helps) ? ByAides : Inactive;
}
