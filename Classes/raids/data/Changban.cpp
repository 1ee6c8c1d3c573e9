/*
 * Keeps the player's state at Changban and the table of its fights. The state comes whole through
 * sc_cbpo_info, at the start of a day or when asked for; fights, help and the reward each send a
 * request and change only their part of it when the answer is accepted. dungeonID links the state
 * to the table through dungeon().
 */
#include "raids/data/Changban.h"

#include "battle/data/Battle.h"
#include "core/text/Tables.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/Messages.h"
#include "ui/message/ZR_Message.h"

Changban::Changban()
{
    on(message::changban, &Changban::sc_cbpo_info);
    on(newDay, [this] {
        if (ZR_RoleData::getInstance()->isOpen(Feature::ChangBan)) cs_cbpo_info();
    });

    const auto number = [](Row row, std::string_view name) { return uint16_t(row.number(name)); };
    eachRow("xml/changbanpo_dungeon.xml", [&](Row row) {
        // Rows are kept by ID, so a later row with the same ID replaces the earlier one.
        m_dungeons[number(row, "ID")] = {std::string(row["Name"]),
                                         number(row, "dungeon_icon"),
                                         {number(row, "dropitem1"), number(row, "dropitem2")},
                                         uint8_t(row.number("canupnum")),
                                         number(row, "dungeon_level"),
                                         std::string(row["boss_postion"])};
    });
}

const ZR_CBDungeonData* Changban::dungeon() const
{
    const auto found = m_dungeons.find(dungeonID);
    return found == m_dungeons.end() ? nullptr : &found->second;
}

void Changban::cs_cbpo_info() { Request(message::changban).send(); }

void Changban::sc_cbpo_info(SerBuffer& reply)
{
    // Any first byte but 1 leaves the old state untouched. The reads below follow the order of the
    // message, and each moves the buffer on.
    if (reply.u8() != 1) return;
    times = reply.u8();
    isBuffed = reply.u8() == 1;
    isPassed = reply.u8() == 1;
    dungeonID = reply.u16();
    buffGold = reply.u16();
    rank = reply.u8();
}

void Changban::cs_cbpo_fight(const std::set<int>& resting)
{
    constexpr int bridge = 6; // of maps.xml
    static constexpr Refusal why[] = {{2, 10000288}, {3, 10000841}, {4, 10000842}};
    Request request(message::fightAtChangban);
    // The count goes ahead of the places: resting places 2 and 5 are sent as 2, 2, 5, and then the
    // stage.
    request.u16(uint16_t(resting.size()));
    for (const int place : resting) request.u8(uint8_t(place));
    request.u16(dungeonID);
    ask(request, 15, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        const uint16_t next = reply.u16();
        // Read only to get past it, as the fight follows.
        reply.u16();
        // Must be looked up before dungeonID moves on: the boss position and the level belong to
        // the stage just fought, not to the next.
        const auto* fought = dungeon();
        auto fight = sc_fight::read(reply, fought ? fought->bossPosition : "");
        if (!fight) return ZR_Message::toast("未知错误");

        const outcome::Pve outcome{p_reward::read(reply), 3, fought ? fought->level : 0};
        // Help lasts for one fight, won or lost.
        isBuffed = false;
        // The way is passed when the fight is won and no stage follows, which a next of 0 says.
        isPassed = fight->isWon && next == 0;
        dungeonID = next;
        ZR_TaskManager::getInstance()->addTime(kTaskChangban);
        cs_cbpo_info(); // his place among the others
        playBattle({.fight = std::move(*fight), .outcome = outcome, .map = bridge});
    });
}

void Changban::cs_cbpo_buybuff()
{
    static constexpr Refusal why[] = {{2, 10000288}, {3, 10000112}, {4, 10000847}};
    ask(Request(message::encourageAtChangban), 15, [this](SerBuffer& reply) {
        if (accepted(reply, why)) isBuffed = true;
    });
}

void Changban::cs_get_pass_reward()
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000030}};
    if (!isPassed) return; // he has it already
    ask(Request(message::changbanReward), 15, [this](SerBuffer& reply) {
        // Cleared even on a refusal, so that asking again stops at the check above.
        isPassed = false;
        if (!accepted(reply, why)) return;
        passRewards.clear();
        reply.each(reply.u16(), [this](SerBuffer& reply) {
            for (const auto& reward : readRewards(reply)) passRewards.push_back(reward);
        });
    });
}
