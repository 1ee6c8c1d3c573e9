/*
 * Fills the handbook's chapters from the tables once, when the store is made, and keeps two sets
 * of ids that the server reports as gathered, one for generals and one for items.
 */
#include "generals/data/ZR_DataShowPic.h"

#include "generals/data/Messages.h"

#include "core/text/Tables.h"
#include "core/text/Text.h"

ZR_DataShowPic::ZR_DataShowPic()
{
    using enum RewardTempleteValue::Type;
    // A table's position is its chapter's index, and the loop below takes one entry for each
    // chapter, so this list and `chapters` must keep the same order and length.
    static constexpr std::pair<const char*, RewardTempleteValue::Type> tables[] = {
        {"ger_wei", General},  {"ger_shu", General},   {"ger_wu", General},
        {"ger_qun", General},  {"equip_weapon", Item}, {"equip_defence", Item},
        {"equip_horse", Item}, {"equip_head", Item},   {"equip_treasure", Item}};
    for (size_t i = 0; i < chapters.size(); ++i)
        eachRow(fillIn("xml/pic/%s.xml", tables[i].first), [&](Row row) {
            chapters[i].push_back({tables[i].second, uint16_t(row.number("id"))});
        });

    on({message::gathered, message::newlyGathered}, &ZR_DataShowPic::sc_gather_new);
}

bool ZR_DataShowPic::isGathered(const RewardTempleteValue& thing) const
{
    return (thing.type == RewardTempleteValue::General ? m_generals : m_items).contains(thing.valueID);
}

void ZR_DataShowPic::cs_gather_get_list(Kind kind) { Request(message::gathered).u8(uint8_t(kind)).send(); }

// All that he has had, or what is new.
void ZR_DataShowPic::sc_gather_new(SerBuffer& reply)
{
    const int kind = reply.u8();
    if (kind != Generals && kind != Items) return;
    auto& gathered = kind == Generals ? m_generals : m_items;
    // Both messages end up here: the full list replaces the set, while news is added to it. An id
    // told twice does no harm in a set.
    if (reply.id() != message::newlyGathered) gathered.clear();
    const auto ids = reply.list(reply.u16(), &SerBuffer::u16);
    gathered.insert(ids.begin(), ids.end());
}
