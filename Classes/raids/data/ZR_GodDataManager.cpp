#include "raids/data/ZR_GodDataManager.h"

#include "core/text/Tables.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

static constexpr Refusal whyNoDuel[] = {
    {2, "元宝不足"}, {3, "DungeonID错误"}, {4, "次数不足"}, {Refusal::Other, "未知错误"}};

ZR_GodDataManager::ZR_GodDataManager()
{
    on(12704, &ZR_GodDataManager::sc_select_ger);
    on(12706, &ZR_GodDataManager::sc_challenge);
    on(12709, &ZR_GodDataManager::sc_challenge_ten);

    const auto id = [](Row row, std::string_view name) { return uint16_t(row.number(name)); };
    eachRow("xml/chapter/chapter_10000.xml", [&](Row row) {
        m_gods[id(row, "ID")] = {
            std::string(row["Name"]), {id(row, "dropitem1"), id(row, "dropitem2")}, id(row, "dungeon_icon")};
    });
    eachRow("xml/subsystem/god_list.xml",
            [&](Row row) { places[int(row.number("pos"))] = id(row, "DungeonID"); });
}

const ZR_GodData* ZR_GodDataManager::getGodDataByDungeonID(uint16_t id) const
{
    const auto found = m_gods.find(id);
    return found == m_gods.end() ? nullptr : &found->second;
}

// If the one whom the server has chosen isn't in the lineup any more, the first one there fights.
int ZR_GodDataManager::fighter()
{
    const auto& slots = ZR_TeamData::getInstance()->slots;
    const auto isThere = [&slots](int place) {
        return place > 0 && place <= 6 && slots[size_t(place - 1)].ger;
    };
    if (const int chosen = ZR_RoleData::getInstance()->challengeGod.gerPos; isThere(chosen)) return chosen;
    for (int place = 1; place <= 6; ++place)
        if (isThere(place)) return place;
    return 0;
}

void ZR_GodDataManager::cs_select_ger(int place, std::function<void()> then)
{
    m_place = place;
    m_chosen = std::move(then);
    Request(12703).u8(uint8_t(place)).sendAndWait(10, bound(this, [this] { m_chosen = {}; }));
}

void ZR_GodDataManager::sc_select_ger(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, "该位置没有武将"}};
    if (!accepted(reply, why, {.yes = 2})) return;
    ZR_RoleData::getInstance()->challengeGod.gerPos = m_place;
    ZR_RoleData::getInstance()->changed();
    if (const auto then = std::exchange(m_chosen, {})) then();
}

// The server hears first who fights, unless it knows.
void ZR_GodDataManager::send(Request challenge)
{
    if (ZR_TeamData::getInstance()->isTeamNone()) return;
    m_before = LordBefore::now();
    const auto go = [challenge = std::move(challenge)] { challenge.sendAndWait(10); };
    if (const int place = fighter(); place != ZR_RoleData::getInstance()->challengeGod.gerPos)
        cs_select_ger(place, go);
    else
        go();
}

void ZR_GodDataManager::cs_challenge(uint16_t god) { send(Request(12705).u16(god)); }
void ZR_GodDataManager::cs_challenge_ten(uint16_t god) { send(Request(12707).u16(god)); }

void ZR_GodDataManager::sc_challenge(SerBuffer& reply)
{
    if (!accepted(reply, whyNoDuel)) return;
    ZR_RoleData::getInstance()->cs_role_challengegod_info();
    reply.u16();
    auto fight = sc_fight::read(reply);
    if (!fight) return tell(Refusal::Other, whyNoDuel);
    ZR_TaskManager::getInstance()->addTime(kTaskChallengeGod);
    const outcome::Pve outcome{
        .reward = p_reward::read(reply), .before = m_before, .bestStars = 1, .countsStars = false};
    playBattle({.fight = std::move(*fight), .outcome = outcome});
}

void ZR_GodDataManager::sc_challenge_ten(SerBuffer& reply)
{
    ZR_RoleData::getInstance()->cs_role_challengegod_info();
    tenDuels.clear();
    if (!accepted(reply, whyNoDuel)) return;
    tenDuels = reply.list(reply.u16(), [](SerBuffer& reply) {
        const bool isWon = reply.u8() == 1;
        return Round{isWon, p_reward::readRound(reply)};
    });
    ZR_TaskManager::getInstance()->addTime(kTaskChallengeGod, int(tenDuels.size()));
}
