/*
 * Keeps the player's copy of a ladder of lords and starts fights on it. Handlers registered in the
 * constructor fill rank, ranks and bestFights when the server's messages arrive, while a fight or
 * a replay reads its answer in a callback of its own request. After a won fight, or when a rival's
 * place has been taken, the list is asked for anew instead of being reordered here. Fights and
 * replays both pass on a callback that repeats the same request.
 */
#include "contests/data/ZR_DataPVPManager.h"

#include "battle/data/Battle.h"
#include "battle/data/Replay.h"
#include "contests/data/Messages.h"
#include "core/text/Text.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/Purchases.h"
#include "social/data/Messages.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

ZR_DataPVPManager::ZR_DataPVPManager()
{
    on(message::ladder, &ZR_DataPVPManager::sc_pvp_get_list);
    on(message::newLetter, [this](SerBuffer& reply) { // somebody has come, and may have taken his place
        if (reply.u8() == kmMailsPvp) cs_pvp_get_list();
    });
    on(message::firstEight, [this](SerBuffer& reply) {
        // Entries past the tenth stay unread, which matters to nobody as nothing is read after
        // this list.
        constexpr int most = 10;
        bestFights = reply.list(std::min<int>(reply.u16(), most), [](SerBuffer& reply) {
            p_pvp_replay_info fight;
            fight.winner = reply.text();
            fight.loser = reply.text();
            fight.rank = reply.u16();
            // Read and dropped: without it the replay number would start two bytes too early.
            reply.u16();
            fight.replay = reply.u64();
            fight.time = reply.u32();
            return fight;
        });
    });
}

// The first fifteen fight for each place; everybody else may challenge whoever isn't among the first ten.
bool ZR_DataPVPManager::canFight(int own, int rank)
{
    // Three cases by the player's own place. From 20 he may challenge 11 and below; from 9 the
    // five just above him, 4 to 8; from 3 the others of the first six, 1, 2, 4, 5 and 6, so also
    // those beneath him.
    if (own > 15) return rank > 10;
    if (own > 6) return rank < own && rank >= own - 5;
    return rank <= 6 && rank != own;
}

// ---- The ladder.

void ZR_DataPVPManager::cs_pvp_get_list() { Request(message::ladder).send(); }

void ZR_DataPVPManager::sc_pvp_get_list(SerBuffer& reply)
{
    // Read into a local first, so that a message cut short leaves rank and ranks as they were.
    const uint16_t own = reply.u16();
    if (!reply.ok()) return;
    rank = own;
    ranks = reply.list(reply.u16(), [own](SerBuffer& reply) {
        ZR_DataPVPRank place;
        place.lord.uid = reply.u32();
        place.lord.sex = reply.u8() ? 1 : 2; // it says whether he is a man
        place.lord.level = reply.u8();
        place.lord.title = reply.u8();
        place.lord.name = reply.text();
        place.lord.power = reply.u64();
        place.rank = reply.u16();
        place.canFight = canFight(own, place.rank);
        return place;
    });

    // The server leaves the player out where all who are listed stand above him.
    if (own != 11 && own <= 15) return;
    const auto* role = ZR_RoleData::getInstance();
    // Reached with place 11 or one beyond 15. His entry comes from his own role data and goes
    // last; canFight isn't given and stays false, so he is never offered as his own rival.
    ranks.push_back({{.uid = role->uid,
                      .name = role->name,
                      .sex = role->sex,
                      .title = role->title,
                      .level = role->level,
                      .power = ZR_TeamData::getInstance()->getFightPower()},
                     own});
}

// ---- Fights.

void ZR_DataPVPManager::cs_pvp_fight(const Lord& rival, uint16_t rivalRank)
{
    // Nothing is sent when he has no fights left. Should this count be out of date, the server
    // answers NoneLeft and hearFight makes the same offer.
    if (ZR_RoleData::getInstance()->pvp.left < 1) return offerTimes(kBuyTimesPvp);
    ask(Request(message::duel).u32(rival.uid).u16(rivalRank), 60,
        [=, this](SerBuffer& reply) { hearFight(reply, rival, rivalRank); });
}

void ZR_DataPVPManager::hearFight(SerBuffer& reply, const Lord& rival, uint16_t rivalRank)
{
    enum { Fought = 1, RankTaken, NoneLeft };
    const int result = readResult(reply, {Fought});
    if (result == NoneLeft) return offerTimes(kBuyTimesPvp);
    if (result == RankTaken) {
        ZR_Message::box("", getText(10000069));
        return cs_pvp_get_list();
    }
    if (result != Fought) return tell(result, {});
    if (reply.u16() == 0) return;

    // Counted before the fight is read, so one that can't be read still counts for the task.
    ZR_TaskManager::getInstance()->addTime(kTaskPvp);
    auto fight = sc_fight::read(reply);
    const uint16_t newRank = reply.u16();
    if (!fight) return;
    const auto* role = ZR_RoleData::getInstance();
    // Both places start as the present one, and a win alone changes rankNow. Lost from 12, it says
    // 12 and 12; won with 9 reported, 12 and 9. rankBefore has to be copied before rank is
    // overwritten below.
    outcome::Ladder ladder{.rankBefore = rank, .rankNow = rank, .foe = rival.uid};
    if (fight->isWon) {
        if (reply.ok()) ladder.rankNow = rank = newRank;
        cs_pvp_get_list();
    }
    // Fighting again sends the same rival and place as the first time. If places have moved since,
    // RankTaken leads to a message and a fresh list.
    playBattle({.fight = std::move(*fight),
                .outcome = ladder,
                .ownName = role->name,
                .otherName = rival.name,
                .ownLevel = role->level,
                .otherLevel = rival.level,
                .again = bound(this, [=, this] { cs_pvp_fight(rival, rivalRank); })});
}

// ---- The best fights.

void ZR_DataPVPManager::cs_pvp_get_first_eight_replays() { ask(Request(message::firstEight), 15); }

void ZR_DataPVPManager::cs_pvp_eight_replay(const p_pvp_replay_info& fight)
{
    // The fight is captured by value, since bestFights, where the reference may point, can be
    // replaced before the answer comes.
    ask(Request(message::firstEightReplay).u64(fight.replay), 15, [this, fight](SerBuffer& reply) {
        constexpr int Expired = 2;
        if (reply.u8() == Expired) return ZR_Message::toast("战报已经过期");
        playReplay(reply, fight.winner, fight.loser,
                   bound(this, [this, fight] { cs_pvp_eight_replay(fight); }));
    });
}
