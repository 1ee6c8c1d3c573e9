#include "contests/data/ZR_TreasureScrambleManager.h"

#include "battle/data/Battle.h"
#include "contests/data/Messages.h"
#include "core/text/Tables.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemManager.h"
#include "items/data/Messages.h"
#include "player/data/Purchases.h"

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

    on(message::treasurePieces, [this](SerBuffer& reply) {
        reply.each(reply.u16(), [this](SerBuffer& reply) {
            auto* treasure = find(reply.u8());
            const int owns = reply.u16(), needs = reply.u16();
            if (!treasure || !reply.ok()) return;
            treasure->owns = owns;
            if (needs > 0) treasure->needs = needs;
        });
    });
    on(message::treasurePiecesChanged, [this](SerBuffer& reply) {
        auto* treasure = find(reply.u8());
        const int owns = reply.u16();
        if (treasure && reply.ok()) treasure->owns = owns;
    });

    ItemManager::getInstance(); // hears of the bag before
    on({message::bag, message::newItems, message::itemsChanged, message::itemsGone},
       &ZR_TreasureScrambleManager::countPieces);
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

void ZR_TreasureScrambleManager::cs_plunder_info() { Request(message::treasurePieces).send(); }

void ZR_TreasureScrambleManager::cs_plunder_collect(uint8_t id)
{
    const auto* treasure = find(id);
    const int left = treasure ? treasure->owns - treasure->needs : 0;
    ask(Request(message::composeTreasure).u8(id), 30, [=, this](SerBuffer& reply) {
        auto* treasure = find(id);
        if (!accepted(reply, "taketreasure_result.xml") || !treasure) return;
        treasure->owns = std::min(treasure->owns, left); // as the bag will say, too
        showRewards({{RewardTempleteValue::Item, treasure->treasure, 1}});
    });
}

// ---- Robberies.

void ZR_TreasureScrambleManager::cs_plunder_tarlist(uint8_t id)
{
    static constexpr Refusal why[] = {{2, 10000582}, {3, 10000583}, {Refusal::Other, 10000584}};
    ask(Request(message::victims).u8(id), 30, [this, id](SerBuffer& reply) {
        currentRobMaterial = id;
        fightRoleList121.clear();
        if (!accepted(reply, why)) return;
        const auto* treasure = find(id);
        fightRoleList121 = reply.list(reply.u16(), [&](SerBuffer& reply) {
            sRoleInformation121 target{{}, id, treasure ? treasure->material : uint16_t{0}};
            target.lord.uid = reply.u32();
            target.lord.sex = reply.u8() ? 1 : 2; // it says whether he is a man
            target.lord.level = reply.u16();
            target.lord.name = reply.text();
            target.lord.title = reply.u8();
            target.lord.power = reply.u32();
            reply.u16();
            return target;
        });
    });
}

void ZR_TreasureScrambleManager::cs_plunder_fight(const sRoleInformation121& target)
{
    if (ZR_RoleData::getInstance()->plunder.left < 1) return offerTimes(kBuyTimesPlunder);
    ask(Request(message::rob).u32(target.lord.uid).u8(target.composeID), 10,
        [this, target](SerBuffer& reply) {
            if (!accepted(reply, "fight_result.xml")) return;
            reply.u32();
            if (reply.u16() == 0) return;

            ZR_TaskManager::getInstance()->addTime(kTaskPlunder);
            auto fight = sc_fight::read(reply);
            const bool isTaken = reply.u16() > 0;
            if (!fight) return;
            const auto* role = ZR_RoleData::getInstance();
            playBattle({.fight = std::move(*fight),
                        .outcome = outcome::Robbery{target.lord.name, target.piece, isTaken, target.lord.uid},
                        .ownName = role->name,
                        .otherName = target.lord.name,
                        .ownLevel = role->level,
                        .otherLevel = target.lord.level,
                        .again = bound(this, [this, target] { cs_plunder_fight(target); })});
        });
}
