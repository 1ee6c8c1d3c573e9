#include "contests/data/ZR_TreasureScrambleManager.h"

#include "items/data/ItemManager.h"

#include "core/text/Tables.h"

#include <algorithm>

ZR_TreasureScrambleManager::ZR_TreasureScrambleManager()
{
    eachRow("xml/item/compose.xml", [this](Row row) {
        const int star = int(row.number("star"));
        if (star < 2 || star > 5) return;
        m_treasures.push_back({.id = uint8_t(row.number("Composeid")),
                               .material = uint16_t(row.number("Material1")),
                               .needs = int(row.number("NumberMaterial1")),
                               .treasure = uint16_t(row.number("GenerateItemId")),
                               .star = star});
    });
    std::ranges::stable_sort(m_treasures, {}, &sComposeInformation::star);

    on(10902, [this](SerBuffer& reply) {
        reply.each(reply.u16(), [this](SerBuffer& reply) {
            auto* treasure = find(reply.u8());
            const int owns = reply.u16(), needs = reply.u16();
            if (!treasure || !reply.ok()) return;
            treasure->owns = owns;
            if (needs > 0) treasure->needs = needs;
        });
    });
    on(10911, [this](SerBuffer& reply) {
        auto* treasure = find(reply.u8());
        const int owns = reply.u16();
        if (treasure && reply.ok()) treasure->owns = owns;
    });
    on(10910, [](SerBuffer& reply) { accepted(reply, "taketreasure_result.xml"); });

    ItemManager::getInstance(); // hears of the bag before
    on({10602, 14028, 10613, 10614, 10619}, [this](SerBuffer&) { countPieces(); });
}

// What the server says itself counts until their number in the bag changes.
void ZR_TreasureScrambleManager::countPieces()
{
    for (auto& treasure : m_treasures) {
        const int now = ItemManager::getInstance()->getItemEntityCount(treasure.material);
        if (std::exchange(m_inBag[treasure.material], now) != now) treasure.owns = now;
    }
}

sComposeInformation* ZR_TreasureScrambleManager::find(uint8_t id)
{
    const auto found = std::ranges::find(m_treasures, id, &sComposeInformation::id);
    return found == m_treasures.end() ? nullptr : std::to_address(found);
}

const sComposeInformation* ZR_TreasureScrambleManager::queryComposeInformationbyId(uint8_t id) const
{
    return const_cast<ZR_TreasureScrambleManager*>(this)->find(id);
}

void ZR_TreasureScrambleManager::cs_plunder_info() { Request(10901).send(); }
void ZR_TreasureScrambleManager::cs_plunder_collect(uint8_t id) { Request(10909).u8(id).sendAndWait(30); }
