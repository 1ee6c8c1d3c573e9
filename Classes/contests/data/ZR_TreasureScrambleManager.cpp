#include "contests/data/ZR_TreasureScrambleManager.h"

#include "battle/data/Battle.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Purchases.h"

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
    on(10905, &ZR_TreasureScrambleManager::sc_plunder_tarlist);
    on(10908, &ZR_TreasureScrambleManager::sc_plunder_fight);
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

// ---- Robberies.

void ZR_TreasureScrambleManager::cs_plunder_tarlist(uint8_t id)
{
    currentRobMaterial = id;
    Request(10904).u8(id).sendAndWait(30);
}

void ZR_TreasureScrambleManager::sc_plunder_tarlist(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000582}, {3, 10000583}, {Refusal::Other, 10000584}};
    fightRoleList121.clear();
    if (!accepted(reply, why)) return;
    const auto* treasure = find(currentRobMaterial);
    fightRoleList121 = reply.list(reply.u16(), [&](SerBuffer& reply) {
        sRoleInformation121 target{{}, currentRobMaterial, treasure ? treasure->material : uint16_t{0}};
        target.lord.uid = reply.u32();
        target.lord.sex = reply.u8() ? 1 : 2; // it says whether he is a man
        target.lord.level = reply.u16();
        target.lord.name = reply.text();
        target.lord.title = reply.u8();
        target.lord.power = reply.u32();
        reply.u16();
        return target;
    });
}

void ZR_TreasureScrambleManager::cs_plunder_fight(const sRoleInformation121& target)
{
    if (ZR_RoleData::getInstance()->plunder.left < 1) return offerTimes(kBuyTimesPlunder);
    m_target = target;
    Request(10907).u32(target.lord.uid).u8(target.composeID).sendAndWait(10);
}

void ZR_TreasureScrambleManager::sc_plunder_fight(SerBuffer& reply)
{
    if (!accepted(reply, "fight_result.xml")) return;
    reply.u32();
    if (reply.u16() == 0) return;

    ZR_TaskManager::getInstance()->addTime(kTaskPlunder);
    auto fight = sc_fight::read(reply);
    const bool isTaken = reply.u16() > 0;
    if (!fight) return;
    const auto* role = ZR_RoleData::getInstance();
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::Robbery{m_target.lord.name, m_target.piece, isTaken, m_target.lord.uid},
                .ownName = role->name,
                .otherName = m_target.lord.name,
                .ownLevel = role->level,
                .otherLevel = m_target.lord.level,
                .again = [this] { cs_plunder_fight(m_target); }});
}
