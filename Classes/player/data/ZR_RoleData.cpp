#include "player/data/ZR_RoleData.h"

#include "core/Tables.h"

ZR_RoleData::ZR_RoleData()
{
    eachRow("xml/shop/pay_hf.xml", [this](Row row) {
        if (!row.has("id")) return;
        m_payOffers.push_back({.id = std::string(row["id"]),
                               .icon = std::string(row["icon"]),
                               .gold = int(row.number("gold")),
                               .bonus = int(row.number("bonus")),
                               .price = int(row.number("price")),
                               .extreward = int(row.number("extreward"))});
    });
}
