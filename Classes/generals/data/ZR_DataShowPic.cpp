#include "generals/data/ZR_DataShowPic.h"

#include "core/Tables.h"

static std::vector<uint16_t> idsOf(std::string_view table)
{
    std::vector<uint16_t> ids;
    eachRow(table, [&](Row row) { ids.push_back(static_cast<uint16_t>(row.number("id"))); });
    return ids;
}

ZR_DataShowPic::ZR_DataShowPic()
    : gerWei(idsOf("xml/pic/ger_wei.xml")), gerShu(idsOf("xml/pic/ger_shu.xml")),
      gerWu(idsOf("xml/pic/ger_wu.xml")), gerQun(idsOf("xml/pic/ger_qun.xml")),
      equipWeapon(idsOf("xml/pic/equip_weapon.xml")), equipDefence(idsOf("xml/pic/equip_defence.xml")),
      equipHorse(idsOf("xml/pic/equip_horse.xml")), equipHead(idsOf("xml/pic/equip_head.xml")),
      equipTreasure(idsOf("xml/pic/equip_treasure.xml"))
{
    on({11602, 11603}, &ZR_DataShowPic::sc_gather_new);
}

bool ZR_DataShowPic::isGathered(Kind kind, uint16_t id) const
{
    return (kind == Generals ? m_generals : m_items).contains(id);
}

void ZR_DataShowPic::cs_gather_get_list(Kind kind) { Request(11601).u8(static_cast<uint8_t>(kind)).send(); }

// All that he has had, or what is new.
void ZR_DataShowPic::sc_gather_new(SerBuffer& reply)
{
    const int kind = reply.u8();
    if (kind != Generals && kind != Items) return;
    auto& gathered = kind == Generals ? m_generals : m_items;
    if (reply.id() == 11602) gathered.clear();
    const auto ids = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.u16(); });
    gathered.insert(ids.begin(), ids.end());
}
