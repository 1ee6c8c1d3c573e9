/*
 * Keeps the state of the union war and talks to the server about it. Requests go out through the
 * cs_ methods; their answers, and the news that comes unasked, are read by sc_ methods or lambdas
 * that fill the fields which the windows draw. The readers take the fields in the order of the
 * message, so unused ones are read too. The two sides must be loaded before a fighter can be found
 * in them by his id, and one must be checked before he can be attacked.
 */
#include "guild/war/data/ZR_UnionWarDataManager.h"

#include "battle/data/Battle.h"
#include "battle/data/Replay.h"
#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_ServerList.h"

#include "core/net/SocketClient.h"

#include <algorithm>

namespace {

constexpr int siege = 4; // of maps.xml
constexpr float patience = 15;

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
    // Titles 1 and 2 come first, in this order; 0 and those above 2 share the key 3. Titles 0, 2,
    // 5, 1 become 1, 2, 0, 5: the stable sort leaves equals in the order of the reply.
    std::ranges::stable_sort(side.fighters, {}, [](const ZR_UnionFighter& fighter) {
        return fighter.FamilyTitle == 0 || fighter.FamilyTitle > 2 ? 3 : fighter.FamilyTitle;
    });
    return side;
}

// Serves the reports, a fighter's history and the record at the end of a star message, so all
// three must keep this layout.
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

// Null when he isn't on this side. The pointer leads into fighters, so it doesn't outlive the next
// reading of this side.
const ZR_UnionFighter* ZR_FightUnionData::find(uint32_t lord) const
{
    const auto found = std::ranges::find(fighters, lord, &ZR_UnionFighter::RoleId);
    return found == fighters.end() ? nullptr : &*found;
}

ZR_UnionWarDataManager::ZR_UnionWarDataManager()
{
    on(message::war, &ZR_UnionWarDataManager::sc_family_fight_info);
    on(message::warFighters, &ZR_UnionWarDataManager::sc_family_fighter_info);
    on(message::warResult, &ZR_UnionWarDataManager::sc_family_fight_result);
    on(message::warStars, &ZR_UnionWarDataManager::sc_familyfight_update_star_info);
    on(message::warSignedUp, [this](SerBuffer& reply) { IsSign = reply.u8() == 1; });
}

ZR_UnionWarDataManager::Phase ZR_UnionWarDataManager::phase() const
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    int phase = 0;
    // The phase is the number of times that have passed, so the times must rise and Phase must
    // keep their order. Between RandomEndTime and BattleTime three have passed, which gives 3; at
    // the very second of BattleTime it is 4.
    for (const uint32_t end : {PreBeginTime, PreEndTime, RandomEndTime, BattleTime, ResultTime})
        phase += now >= end;
    return Phase(phase);
}

// ---- The way into the war.

void ZR_UnionWarDataManager::cs_family_fight_info() { ask(Request(message::war), 30); }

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
    // The guild's data has its own copy of the score, so it is set here as well, and that store is
    // marked as changed.
    ZR_GuildDataManager::getInstance()->guild.GuildWarScore = ScoreCount;
    ZR_GuildDataManager::getInstance()->changed();
}

void ZR_UnionWarDataManager::cs_family_fight_sign()
{
    ask(Request(message::signUpForWar), patience, [this](SerBuffer& reply) { sc_family_fight_sign(reply); });
}

void ZR_UnionWarDataManager::sc_family_fight_sign(SerBuffer& reply)
{
    enum { Signed = 1, SignedBefore = 4 };
    static constexpr Refusal answers[] = {{0, 50000025}, {Signed, 50000026},       {2, 50000027},
                                          {3, 50000028}, {SignedBefore, 50000106}, {5, 50000029},
                                          {6, 50000030}};
    // Signed and SignedBefore both count as success: in either case the guild is in the war, and
    // IsSign is set.
    const int result = readResult(reply, {Signed, SignedBefore});
    if (!reply.isRefusal) IsSign = true;
    if (result != Signed && phase() >= Phase::Battle) return; // the window has gone on by then
    tell(result, answers);
}

// ---- The battle.

void ZR_UnionWarDataManager::cs_family_fighter_info() { ask(Request(message::warFighters), patience); }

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
    // Looked up anew on each call, because an answer to cs_family_fighter_info() replaces the
    // fighters and would leave a kept pointer dangling. Null when the id isn't on the side it was
    // checked on.
    return (CheckIsOur ? UinionLeft : UinionRight).find(m_checked);
}

void ZR_UnionWarDataManager::cs_familyfighte_get_fighter_history(uint32_t lord, bool isOur)
{
    ask(Request(message::fighterHistory).u32(lord), patience, [=, this](SerBuffer& reply) {
        // The three are set together when the answer comes, so until then the fighter checked
        // before stays paired with his own history.
        m_checked = lord;
        CheckIsOur = isOur;
        history = reply.list(reply.u16(), readRecord);
    });
}

void ZR_UnionWarDataManager::cs_family_fight_attack()
{
    const auto* foe = NowCheckFighter();
    if (!foe) return;
    // foe is copied for the answer, as the lists may have been replaced by the time it comes.
    ask(Request(message::attackInWar).u32(UinionRight.ServerId).u32(UinionRight.FamilyId).u32(foe->RoleId),
        patience, [this, foe = *foe](SerBuffer& reply) { sc_family_fight_attack(reply, foe); });
}

void ZR_UnionWarDataManager::sc_family_fight_attack(SerBuffer& reply, const ZR_UnionFighter& foe)
{
    static constexpr Refusal why[] = {{2, 50000036}, {3, 50000037}, {4, 50000038}, {5, 50000039}};
    if (!accepted(reply, why)) return;
    const uint32_t self = ZR_RoleData::getInstance()->uid;
    // The lord's own attack is counted here, before the fight is read, so it counts even if the
    // fight can't be read. sc_familyfight_update_star_info() leaves him out for this reason.
    for (auto& fighter : UinionLeft.fighters)
        if (fighter.RoleId == self && fighter.AttackTimes > 0) --fighter.AttackTimes;

    reply.u64(); // of the replay
    const int stars = reply.u8();
    auto fight = sc_fight::read(reply);
    if (!fight) return;
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::UnionWar{stars, foe.RoleId, uint16_t(UinionRight.ServerId)},
                .ownName = ZR_RoleData::getInstance()->name,
                .otherName = foe.name,
                .map = siege});
}

// Somebody has attacked somebody, and won stars from him.
void ZR_UnionWarDataManager::sc_familyfight_update_star_info(SerBuffer& reply)
{
    const uint32_t attacker = reply.u32(), defender = reply.u32();
    reply.u8();
    const int stars = reply.u16();
    // A message cut short before this point changes nothing.
    if (!reply.ok()) return;
    for (ZR_FightUnionData* side : {&UinionLeft, &UinionRight}) {
        const auto isOne = [&](auto& fighter) {
            return fighter.RoleId == attacker || fighter.RoleId == defender;
        };
        const auto fighter = std::ranges::find_if(side->fighters, isOne);
        if (fighter == side->fighters.end()) continue;
        // If 2 stars are won from a fighter who has 3 to lose, the attacker and his side gain 2
        // and the defender keeps 1; 2 more would give -1, which is held at 0.
        if (fighter->RoleId == attacker) {
            fighter->RoleStar += stars;
            side->Star += uint32_t(stars);
            const bool isSelf = attacker == ZR_RoleData::getInstance()->uid; // whose answer counts it
            if (!isSelf && fighter->AttackTimes > 0) --fighter->AttackTimes;
        } else
            fighter->DefineTimes = std::max(0, fighter->DefineTimes - stars);
    }
    // The record is only of use for the fighter whose history is held, which it extends without a
    // new request. It is checked on its own, as the numbers above have already been applied.
    if (defender != m_checked) return;
    auto record = readRecord(reply);
    if (reply.ok()) history.push_back(std::move(record));
}

// ---- Its end.

void ZR_UnionWarDataManager::cs_family_fight_result() { ask(Request(message::warResult), patience); }

void ZR_UnionWarDataManager::sc_family_fight_result(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 50000020}, {3, 50000021}, {4, 50000022}, {6, 50000050}};
    if (!accepted(reply, why)) return;
    // An empty list leaves the former result standing; with several entries the last one holds.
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

void ZR_UnionWarDataManager::cs_family_get_fight_record_list()
{
    ask(Request(message::warFights), patience, [this](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, 50000032}, {3, 50000033}};
        if (accepted(reply, why)) reports = reply.list(reply.u16(), readRecord);
    });
}

void ZR_UnionWarDataManager::cs_family_fight_replay(const ZR_UnionFighteRecord& record)
{
    ask(Request(message::warReplay).u64(record.RecordUID), patience, [this, record](SerBuffer& reply) {
        // The whole record goes along, so that again can send the same request for it.
        const auto again = bound(this, [this, record] { cs_family_fight_replay(record); });
        playReplay(reply, record.Name1, record.Name2, again, siege);
    });
}
