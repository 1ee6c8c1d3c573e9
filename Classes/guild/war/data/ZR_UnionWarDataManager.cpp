#include "guild/war/data/ZR_UnionWarDataManager.h"

#include "battle/data/Battle.h"
#include "battle/data/Replay.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_ServerList.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr int siege = 4; // of maps.xml
constexpr float patience = 15;

constexpr int refused = 50000050; // for a result that has no text of its own

void say(int number)
{
    const std::string& text = getText(number);
    ZR_Message::toast(text.empty() ? getText(refused) : text);
}

// The texts of refusals stand in the language file one after the other, by their result.
bool isDone(SerBuffer& reply, int texts)
{
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result != 1) say(texts + result);
    return result == 1;
}

ZR_UnionFighter readFighter(SerBuffer& reply)
{
    ZR_UnionFighter fighter;
    fighter.RoleId = reply.u32();
    fighter.name = reply.text();
    fighter.FamilyTitle = reply.u8();
    reply.u8(); // whether he has joined in
    fighter.AttackTimes = reply.u8();
    fighter.DefineTimes = reply.u8();
    fighter.RoleStar = reply.u8();
    return fighter;
}

// A side comes as a list of guilds, which fight as one.
ZR_FightUnionData readUnion(SerBuffer& reply)
{
    ZR_FightUnionData side;
    reply.each(reply.u16(), [&side](SerBuffer& reply) {
        side.FamilyId = reply.u32();
        side.ServerId = reply.u32();
        side.name = reply.text();
        side.Star = reply.u32();
        reply.u32(); // its rank in the world
        for (auto& fighter : reply.list(reply.u16(), readFighter))
            side.fighters.push_back(std::move(fighter));
    });
    std::ranges::stable_sort(side.fighters, {}, [](const ZR_UnionFighter& fighter) {
        return fighter.FamilyTitle == 0 || fighter.FamilyTitle > 2 ? 3 : fighter.FamilyTitle;
    });
    return side;
}

ZR_UnionFighteRecord readRecord(SerBuffer& reply)
{
    constexpr int won = 2;
    ZR_UnionFighteRecord record;
    record.WinStar = reply.u8();
    record.isWon = reply.u8() == won;
    record.Name1 = reply.text();
    record.Name2 = reply.text();
    record.Name3 = reply.text();
    record.RecordUID = reply.u64();
    reply.u32(), reply.u32(); // the two lords
    return record;
}

}

const ZR_UnionFighter* ZR_FightUnionData::find(uint32_t lord) const
{
    const auto found = std::ranges::find(fighters, lord, &ZR_UnionFighter::RoleId);
    return found == fighters.end() ? nullptr : &*found;
}

ZR_UnionWarDataManager::ZR_UnionWarDataManager()
{
    on(13502, &ZR_UnionWarDataManager::sc_family_fight_info);
    on(13504, &ZR_UnionWarDataManager::sc_family_fight_sign);
    on(13509, &ZR_UnionWarDataManager::sc_family_fighter_info);
    on(13511, &ZR_UnionWarDataManager::sc_family_fight_attack);
    on(13513, &ZR_UnionWarDataManager::sc_family_fight_result);
    on(13516, [this](SerBuffer& reply) {
        if (isDone(reply, 50000030)) reports = reply.list(reply.u16(), readRecord);
    });
    on(13520, &ZR_UnionWarDataManager::sc_family_fight_replay);
    on(13522, [this](SerBuffer& reply) {
        ZR_Message::removeWait();
        history = reply.list(reply.u16(), readRecord);
    });
    on(13523, &ZR_UnionWarDataManager::sc_familyfight_update_star_info);
    on(13524, [this](SerBuffer& reply) { IsSign = reply.u8() == 1; });
}

ZR_UnionWarDataManager::Phase ZR_UnionWarDataManager::phase() const
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    int phase = 0;
    for (const uint32_t end : {PreBeginTime, PreEndTime, RandomEndTime, BattleTime, ResultTime})
        phase += now >= end;
    return Phase(phase);
}

// ---- The way into the war.

void ZR_UnionWarDataManager::cs_family_fight_info() { Request(13501).sendAndWait(30); }

void ZR_UnionWarDataManager::sc_family_fight_info(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 50000012}, {3, 50000013}, {4, 50000105}};
    if (!accepted(reply, why)) return;
    reply.u16(), reply.u8();
    IsSign = reply.u8() == 1;
    SignNeedNum = reply.u16();
    reply.u16(); // how many wars there were
    for (uint32_t* time : {&PreBeginTime, &PreEndTime, &RandomEndTime, &BattleTime, &ResultTime})
        *time = reply.u32();
    ScoreCount = reply.u32();
    reply.u16(), reply.u16(), reply.u16(), reply.u16(), reply.u16(), reply.u32(); // stars, times and rank
    WinScore = reply.u16();
    EqScore = reply.u16();
    LoseScore = reply.u16();
    ZR_GuildDataManager::getInstance()->guild.GuildWarScore = ScoreCount;
    ZR_GuildDataManager::getInstance()->changed();
}

void ZR_UnionWarDataManager::cs_family_fight_sign() { Request(13503).sendAndWait(patience); }

void ZR_UnionWarDataManager::sc_family_fight_sign(SerBuffer& reply)
{
    enum { Signed = 1, SignedBefore = 4 };
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result == Signed || result == SignedBefore) IsSign = true;
    if (result != Signed && phase() >= Phase::Battle) return; // the window has gone on by then
    say(result == SignedBefore ? 50000106 : 50000025 + result - (result > SignedBefore));
}

// ---- The battle.

void ZR_UnionWarDataManager::cs_family_fighter_info() { Request(13508).sendAndWait(patience); }

void ZR_UnionWarDataManager::sc_family_fighter_info(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 50000014}, {3, 50000015}, {4, 50000047}, {5, 50000048}};
    if (!accepted(reply, why)) return;
    UinionLeft = readUnion(reply);
    UinionLeft.ServerId = uint32_t(ZR_ServerList::getInstance()->nowServerID);
    UinionRight = readUnion(reply);
}

const ZR_UnionFighter* ZR_UnionWarDataManager::IFighter() const
{
    return UinionLeft.find(ZR_RoleData::getInstance()->uid);
}

const ZR_UnionFighter* ZR_UnionWarDataManager::NowCheckFighter() const
{
    return (CheckIsOur ? UinionLeft : UinionRight).find(m_checked);
}

void ZR_UnionWarDataManager::cs_familyfighte_get_fighter_history(uint32_t lord, bool isOur)
{
    m_checked = lord;
    CheckIsOur = isOur;
    Request(13521).u32(lord).sendAndWait(patience);
}

void ZR_UnionWarDataManager::cs_family_fight_attack()
{
    Request(13510).u32(UinionRight.ServerId).u32(UinionRight.FamilyId).u32(m_checked).sendAndWait(patience);
}

void ZR_UnionWarDataManager::sc_family_fight_attack(SerBuffer& reply)
{
    if (!isDone(reply, 50000034)) return;
    const uint32_t self = ZR_RoleData::getInstance()->uid;
    for (auto& fighter : UinionLeft.fighters)
        if (fighter.RoleId == self && fighter.AttackTimes > 0) --fighter.AttackTimes;

    reply.u64(); // of the replay
    const int stars = reply.u8();
    auto fight = sc_fight::read(reply);
    const auto* foe = NowCheckFighter();
    if (!fight || !foe) return;
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::UnionWar{stars, foe->RoleId, uint16_t(UinionRight.ServerId)},
                .ownName = ZR_RoleData::getInstance()->name,
                .otherName = foe->name,
                .map = siege});
}

// Somebody has attacked somebody, and won stars from him.
void ZR_UnionWarDataManager::sc_familyfight_update_star_info(SerBuffer& reply)
{
    const uint32_t attacker = reply.u32(), defender = reply.u32();
    reply.u8();
    const int stars = reply.u16();
    if (!reply.ok()) return;
    for (ZR_FightUnionData* side : {&UinionLeft, &UinionRight}) {
        const auto isOne = [&](auto& fighter) {
            return fighter.RoleId == attacker || fighter.RoleId == defender;
        };
        const auto fighter = std::ranges::find_if(side->fighters, isOne);
        if (fighter == side->fighters.end()) continue;
        if (fighter->RoleId == attacker) {
            fighter->RoleStar += stars;
            side->Star += uint32_t(stars);
            const bool isSelf = attacker == ZR_RoleData::getInstance()->uid; // whose answer counts it
            if (!isSelf && fighter->AttackTimes > 0) --fighter->AttackTimes;
        } else
            fighter->DefineTimes = std::max(0, fighter->DefineTimes - stars);
    }
    if (defender != m_checked) return;
    auto record = readRecord(reply);
    if (reply.ok()) history.push_back(std::move(record));
}

// ---- Its end.

void ZR_UnionWarDataManager::cs_family_fight_result() { Request(13512).sendAndWait(patience); }

void ZR_UnionWarDataManager::sc_family_fight_result(SerBuffer& reply)
{
    constexpr int busy = 6;
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result != 1) return say(result == busy ? refused : 50000018 + result);
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        FightResult = reply.u8();
        Win_Star = reply.u16();
        Em_Star = reply.u16();
        Now_Rank = reply.u32();
        OldRank = reply.u32();
        EnemySeverID = reply.u32();
        EnemyUnionName = reply.text();
        ZR_GuildDataManager::getInstance()->guild.GuildWorldRank = Now_Rank;
        ZR_GuildDataManager::getInstance()->changed();
    });
}

void ZR_UnionWarDataManager::cs_family_get_fight_record_list() { Request(13515).sendAndWait(patience); }

void ZR_UnionWarDataManager::cs_family_fight_replay(const ZR_UnionFighteRecord& record)
{
    m_replay = record;
    Request(13519).u64(record.RecordUID).sendAndWait(patience);
}

void ZR_UnionWarDataManager::sc_family_fight_replay(SerBuffer& reply)
{
    ZR_Message::removeWait();
    const auto again = [this] { cs_family_fight_replay(m_replay); };
    playReplay(reply, m_replay.Name1, m_replay.Name2, again, siege);
}
