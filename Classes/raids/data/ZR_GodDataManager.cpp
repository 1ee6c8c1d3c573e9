/*
 * Runs the duels with the gods: loads who they are and where they stand, keeps the day's counts,
 * and sends a general against one of them, once or ten times over. Both kinds pass through
 * challenge(), which first settles with the server who fights. Once accepted, they go through
 * useTimes(), which lowers the counts at once and asks the server for its own.
 */
#include "raids/data/ZR_GodDataManager.h"

#include "campaign/data/Sweep.h"
#include "core/net/Questions.h"
#include "core/text/Tables.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/Messages.h"
#include "raids/data/Messages.h"
#include "team/data/ZR_TeamData.h"

static constexpr Refusal whyNoDuel[] = {
    {2, "元宝不足"}, {3, "DungeonID错误"}, {4, "次数不足"}, {Refusal::Other, "未知错误"}};

ZR_GodDataManager::ZR_GodDataManager()
{
    on(message::godDuels, &ZR_GodDataManager::sc_role_update_challengegodtimes);
    on({newDay, message::vipLevel}, &ZR_GodDataManager::cs_role_challengegod_info);

    const auto id = [](Row row, std::string_view name) { return uint16_t(row.number(name)); };
    eachRow("xml/chapter/chapter_10000.xml", [&](Row row) {
        m_gods[id(row, "ID")] = {std::string(row["Name"]),
                                 {id(row, "dropitem1"), id(row, "dropitem2")},
                                 id(row, "dungeon_icon"),
                                 std::string(row["figure"])};
    });
    eachRow("xml/subsystem/god_list.xml",
            [&](Row row) { places[int(row.number("pos"))] = id(row, "DungeonID"); });
}

const ZR_GodData* ZR_GodDataManager::getGodDataByDungeonID(uint16_t id) const
{
    const auto found = m_gods.find(id);
    return found == m_gods.end() ? nullptr : &found->second;
}

void ZR_GodDataManager::cs_role_challengegod_info() { Request(message::godDuels).send(); }

void ZR_GodDataManager::sc_role_update_challengegodtimes(SerBuffer& reply)
{
    // The numbers go into a copy, which replaces duels only when the whole message could be read.
    auto told = duels;
    told.freeTimes = reply.u16();
    told.payTimes = reply.u16();
    told.gerPos = reply.u8();
    told.eachPayPrice = reply.u8();
    if (reply.ok()) duels = told;
}

// If the one whom the server has chosen isn't in the lineup any more, the first one there fights.
int ZR_GodDataManager::fighter() const
{
    const auto& slots = ZR_TeamData::getInstance()->slots;
    // Places count from 1 and slots from 0, so place 3 looks at slots[2]; the bounds keep the 0 of
    // an unset gerPos from reaching the array.
    const auto isThere = [&slots](int place) {
        return place > 0 && place <= 6 && slots[size_t(place - 1)].ger;
    };
    if (isThere(duels.gerPos)) return duels.gerPos;
    for (int place = 1; place <= 6; ++place)
        if (isThere(place)) return place;
    return 0;
}

void ZR_GodDataManager::cs_select_ger(int place, std::function<void()> then)
{
    static constexpr Refusal why[] = {{Refusal::Other, "该位置没有武将"}};
    ask(Request(message::chooseForGod).u8(uint8_t(place)), 10, [this, place](SerBuffer& reply) {
        if (accepted(reply, why, {.yes = 2})) duels.gerPos = place;
    });
    if (then) questions::leadOn(message::chooseForGod, std::move(then));
}

// The server hears first who fights, unless it knows.
void ZR_GodDataManager::challenge(const Request& challenge, Heard answered)
{
    if (ZR_TeamData::getInstance()->isTeamNone()) return;
    // Copies, not references: this may run after the choice has been answered, when the arguments
    // are long gone.
    const auto go = [=, this] { ask(challenge, 10, answered); };
    if (const int place = fighter(); place != duels.gerPos)
        cs_select_ger(place, go);
    else
        go();
}

// The free ones go first. The server is asked, too, and until it has answered he sees what the next ones cost.
void ZR_GodDataManager::useTimes(int times)
{
    // Ten duels with 3 free and 20 paid ones left use up the 3 and take 7 of the others, leaving 0
    // and 13.
    const int free = std::min(times, duels.freeTimes);
    duels.freeTimes -= free;
    duels.payTimes = std::max(0, duels.payTimes - (times - free));
    cs_role_challengegod_info();
    ZR_TaskManager::getInstance()->addTime(kTaskChallengeGod, times);
}

void ZR_GodDataManager::cs_challenge(uint16_t god)
{
    challenge(Request(message::challengeGod).u16(god), [this](SerBuffer& reply) {
        if (!accepted(reply, whyNoDuel)) return;
        // Counted as soon as the server has accepted, so a fight that can't be read still uses up
        // one time.
        useTimes(1);
        reply.u16();
        auto fight = sc_fight::read(reply);
        if (!fight) return tell(Refusal::Other, whyNoDuel);
        const outcome::Pve outcome{.reward = p_reward::read(reply), .bestStars = 1, .countsStars = false};
        playBattle({.fight = std::move(*fight), .outcome = outcome});
    });
}

void ZR_GodDataManager::cs_challenge_ten(uint16_t god)
{
    const auto fought = [this](SerBuffer& reply) {
        if (!accepted(reply, whyNoDuel)) return cs_role_challengegod_info();
        Sweep duels{.title = "连战十次", .end = "十战已毕"};
        duels.rounds = reply.list(reply.u16(), [](SerBuffer& reply) {
            // Read into a local first: the message puts the win before the reward, Round takes
            // them the other way round.
            const bool isWon = reply.u8() == 1;
            return Sweep::Round{p_reward::readRound(reply), isWon};
        });
        // Goes by the rounds that came, not by ten, and has to precede the move below, which gives
        // the list away.
        useTimes(int(duels.rounds.size()));
        showSweep(std::move(duels));
    };
    challenge(Request(message::challengeGodTenTimes).u16(god), fought);
}
