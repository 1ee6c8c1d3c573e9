/*
 * Reads the three lines of chapters from their tables once, then lays over them what the server
 * tells: progress for all lines, stars and times for one chapter at a time. Fights, sweeps and
 * rewards first find their battle or chapter by number and change it only when a reply allows it.
 * Nothing here resizes the chapters after the constructor, so the pointers in a Place stay valid
 * while a request is under way. The order of rows in the tables matters, since replies are matched
 * to it and the first and last entries mark where a line or chapter begins and ends.
 */
#include "campaign/data/ZR_ChapterManager.h"

#include "battle/data/Challenge.h"
#include "campaign/data/Messages.h"
#include "campaign/data/Sweep.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/Purchases.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr float patience = 30;

std::vector<ZR_DungeonData> readDungeons(int chapter)
{
    std::vector<ZR_DungeonData> dungeons;
    eachRow(fillIn("xml/chapter/chapter_%d.xml", chapter), [&](Row row) {
        // Goes into both leftTimes and maxTimes: a battle has all its daily times until
        // sc_battle_info tells how many are left.
        const int times = int(row.number("maxtimes"));
        dungeons.push_back({.id = uint16_t(row.number("ID")),
                            .name = std::string(row["Name"]),
                            .needPass = int(row.number("activeneedpass")),
                            .costEnergy = int(row.number("costenergy")),
                            .leftTimes = times,
                            .maxTimes = times,
                            .drops = {uint16_t(row.number("dropitem1")), uint16_t(row.number("dropitem2"))},
                            .icon = uint16_t(row.number("dungeon_icon")),
                            .level = int(row.number("dungeon_level")),
                            .bossPosition = std::string(row["boss_postion"])});
    });
    return dungeons;
}

std::vector<ZR_ChapterData> readChapters(const char* table)
{
    std::vector<ZR_ChapterData> chapters;
    eachRow(table, [&](Row row) {
        const auto id = uint16_t(row.number("id"));
        chapters.push_back({.id = id,
                            .section = std::string(row["section"]),
                            .name = std::string(row["name"]),
                            .adviceText = std::string(row["advicelv"]),
                            .boss = uint16_t(row.number("bossid")),
                            .needLevel = int(row.number("activeneedlevel")),
                            .needPass = int(row.number("activeneedpass")),
                            .coin = int(row.number("coin")),
                            .gold = int(row.number("goldbonus")),
                            .reputation = int(row.number("reputation")),
                            .map = int(row.number("map")),
                            .dungeons = readDungeons(id)});
    });
    return chapters;
}

// True for a chapter without battles too, but won() asks only about a chapter that holds the
// battle just won.
bool hasAllStars(const ZR_ChapterData& chapter)
{
    return std::ranges::all_of(chapter.dungeons, [](auto& dungeon) { return dungeon.stars >= 3; });
}

// Another try today, and the energy for it; or he hears what is missing.
bool canTry(const ZR_DungeonData& dungeon, std::string_view usedUp)
{
    // Times are checked before energy, so who lacks both hears only about the times. Both failures
    // end the try, and after buying energy he has to start it again.
    if (dungeon.leftTimes < 1) {
        ZR_Message::toast(usedUp);
        return false;
    }
    if (ZR_RoleData::getInstance()->energy.left >= dungeon.costEnergy) return true;
    offerTimes(kBuyTimesEnergy);
    return false;
}

}

// nowChapter is the first chapter not yet won, so the comparison is strict: with needPass 4 a
// chapter stays closed while nowChapter is 4 and opens at 5. Before any progress has come
// nowChapter is 0, and nothing is reached.
bool CampaignLine::isReached(const ZR_ChapterData& chapter) const
{
    return ZR_RoleData::getInstance()->level >= chapter.needLevel && chapter.needPass < nowChapter;
}

ZR_ChapterManager::ZR_ChapterManager()
    : lines{{{"简单", page::campaign, "xml/chapter/chapterlist.xml", message::challenge,
              "ccbfiles/obj_dungeon_coordinate_x.ccbi", "ccbfiles/obj_dungeon_unit.ccbi",
              "ccbfiles/obj_dungeon_reward3.ccbi"}, // ZR_NodeDowninfoNormal
             {"困难", page::advancedCampaign, "xml/chapter/chapterlist2.xml", message::challengeAdvanced,
              "ccbfiles/obj_dungeon_coordinate_x2.ccbi", "ccbfiles/obj_dungeon_unit2.ccbi",
              "ccbfiles/obj_dungeon_reward.ccbi"}, // ZR_NodeDowninfoAdvance
             {"炼狱", page::hardCampaign, "xml/chapter/chapterlist3.xml", message::challengeHard,
              "ccbfiles/obj_dungeon_coordinate_x3.ccbi", "ccbfiles/obj_dungeon_unit3.ccbi",
              "ccbfiles/obj_dungeon_reward4.ccbi"}}} // ZR_NodeDowninfoHard
{
    // The chapters must be in place before the first reply, because the handlers only fill in
    // entries that they find.
    for (auto& line : lines) line.chapters = readChapters(line.table);

    on(message::campaignProgress, &ZR_ChapterManager::sc_battle_progress);
    on(message::chapter, &ZR_ChapterManager::sc_battle_info);
    on(newDay, &ZR_ChapterManager::bringAttempts);
}

const CampaignLine* ZR_ChapterManager::lineOfPage(int sub) const
{
    const auto line = std::ranges::find(lines, sub, [](auto& line) { return line.page.sub; });
    return line == lines.end() ? nullptr : &*line;
}

// The dungeon of the result stays null, so callers may use only its line and chapter. An unknown
// number gives an empty Place, which tests as false.
ZR_ChapterManager::Place ZR_ChapterManager::getChapterDataByID(int id)
{
    for (auto& line : lines)
        for (auto& chapter : line.chapters)
            if (chapter.id == id) return {&line, &chapter};
    return {};
}

ZR_ChapterManager::Place ZR_ChapterManager::getDungeonDataByID(int id)
{
    for (auto& line : lines)
        for (auto& chapter : line.chapters)
            for (auto& dungeon : chapter.dungeons)
                if (dungeon.id == id) return {&line, &chapter, &dungeon};
    return {};
}

// The cases go from near to far: a chapter of this line that waits only for his level, then the
// gate of the next line, then the hint that the next line is open. The line must be the element of
// lines itself, not a copy, since its successor is found by address.
std::string ZR_ChapterManager::whatOpensNext(const CampaignLine& line) const
{
    const auto* role = ZR_RoleData::getInstance();
    const auto opensAt = [](std::string_view name, int level) {
        return fillIn("“%s”%d级开启，再战旧关可积攒经验", name, level);
    };
    // With nowChapter 5 and level 28, a chapter with needPass 4 and needLevel 30 is named here,
    // because only the level holds it back.
    for (const auto& chapter : line.chapters)
        if (chapter.needPass < line.nowChapter && chapter.needLevel > role->level)
            return opensAt(chapter.name, chapter.needLevel);

    const auto* next = &line + 1;
    // After the last line, or while this one still has a chapter to win, there is nothing to
    // announce.
    if (next == lines.end() || !line.isPassed(line.chapters.back())) return {};
    if (!role->isOpen(next->page.gate)) return opensAt(next->name, role->openLevel(next->page.gate));
    // A win moves nowDungeon to the battle's number plus one. If the line starts with battle 101,
    // the first win makes it 102, and the hint is no longer given.
    const bool hasBegun = next->nowDungeon > next->chapters.front().dungeons.front().id;
    return hasBegun ? "" : fillIn("“%s”已经开启，主公可前往一战", next->name);
}

void ZR_ChapterManager::cs_battle_progress() { Request(message::campaignProgress).send(); }

// The reply has a pair of numbers for each line, in the order of lines, and after them the list of
// perfect chapters.
void ZR_ChapterManager::sc_battle_progress(SerBuffer& reply)
{
    for (auto& line : lines) {
        const int dungeon = reply.u16(), chapter = reply.u16();
        // Checked before storing, so a line gets both of its numbers or neither.
        if (!reply.ok()) return;
        line.nowDungeon = dungeon;
        line.nowChapter = chapter;
        // Stars don't come with the progress. They stay 0 until sc_battle_info brings those of the
        // chapter.
        for (auto& each : line.chapters)
            for (auto& fought : each.dungeons) fought.stars = 0;
    }
    bringAttempts();
    // The count is read first and then as many chapter numbers. A number that belongs to no
    // chapter is passed over.
    for (const uint16_t id : reply.list(reply.u16(), &SerBuffer::u16))
        if (const Place perfect = getChapterDataByID(id)) perfect.chapter->isPerfect = true;
}

// Each battle can be won so often a day.
void ZR_ChapterManager::bringAttempts()
{
    for (auto& line : lines)
        for (auto& chapter : line.chapters)
            for (auto& dungeon : chapter.dungeons) dungeon.leftTimes = dungeon.maxTimes;
}

void ZR_ChapterManager::cs_battle_info(uint16_t chapter) { ask(Request(message::chapter).u16(chapter), 25); }

// The entries are expected in the order of the table: the iterator moves on by one battle for each
// entry, even where the numbers differ and the entry isn't stored.
void ZR_ChapterManager::sc_battle_info(SerBuffer& reply)
{
    const Place place = getChapterDataByID(reply.u16());
    if (!place) return;
    place.chapter->isRewarded = reply.u8() == 1;
    auto dungeon = place.chapter->dungeons.begin();
    int stars = 0;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const uint16_t id = reply.u16(), times = reply.u16();
        const uint8_t won = reply.u8();
        // Entries that are cut short, or that go beyond the chapter's last battle, change nothing
        // and don't count toward the stars.
        if (!reply.ok() || dungeon == place.chapter->dungeons.end()) return;
        if (dungeon->id == id) {
            dungeon->leftTimes = times;
            dungeon->stars = std::min<int>(won, 3);
        }
        stars += won;
        ++dungeon;
    });
    // A chapter of 5 battles needs 15 stars. Asking for more than 0 keeps a chapter without
    // battles from passing as 0 == 0.
    const bool hasAllStars = stars > 0 && stars == 3 * int(place.chapter->dungeons.size());
    // This only ever sets isPerfect; a reply with fewer stars doesn't take it back.
    if (hasAllStars || place.chapter->isRewarded) place.chapter->isPerfect = true;
}

void ZR_ChapterManager::cs_battle_perfect_reward(uint16_t id)
{
    static constexpr Refusal why[] = {{2, 10000268}, {Refusal::Other, 10000269}};
    ask(Request(message::perfectReward).u16(id), patience, [this, id](SerBuffer& reply) {
        // The chapter is looked up again by its number when the reply comes, rather than kept as a
        // pointer.
        auto* chapter = getChapterDataByID(id).chapter;
        if (!accepted(reply, why, {.boxTitle = 10000270}) || !chapter) return;
        // Set before the news goes out, so whoever hears ChapterRewarded already finds the chapter
        // rewarded. The amounts come from the chapter's table row, not from the reply.
        chapter->isRewarded = true;
        using namespace currency;
        say(ChapterRewarded{id,
                            {{RewardTempleteValue::Item, silver, uint32_t(chapter->coin)},
                             {RewardTempleteValue::Item, gold, uint32_t(chapter->gold)},
                             {RewardTempleteValue::Item, reputation, uint32_t(chapter->reputation)}}});
    });
}

// ---- Fights.

void ZR_ChapterManager::cs_battle_challenge(uint16_t id)
{
    const Place place = getDungeonDataByID(id);
    if (!place || ZR_TeamData::getInstance()->isTeamNone()) return;
    if (!canTry(*place.dungeon, "此关卡已经达到今日的挑战上限")) return;
    // Put together before the request, so it carries the stars he had before this fight.
    const Challenge challenge{.stars = place.dungeon->stars,
                              .level = place.dungeon->level,
                              .bosses = place.dungeon->bossPosition,
                              .map = place.chapter->map};
    ask(Request(place.line->challenge).u16(id), patience, [=, this](SerBuffer& reply) {
        const auto fought = sc_battle_challenge(reply, challenge);
        if (!fought) return;
        // The best result stays: who had 2 stars and now wins 1 keeps 2. This must come before
        // won(), which looks at the stars of the whole chapter to decide whether it is perfect.
        place.dungeon->stars = std::max(place.dungeon->stars, std::min(fought->stars, 3));
        if (fought->isWon) won(place, fought->stars);
    });
}

void ZR_ChapterManager::won(const Place& place, int stars)
{
    const auto& [line, chapter, dungeon] = place;
    // Only a win with stars uses up one of today's times, and the count stops at 0.
    if (stars > 0) dungeon->leftTimes = std::max(dungeon->leftTimes - 1, 0);
    // Winning an old battle again must not throw him back: with nowDungeon 108 and battle 103 the
    // larger of 108 and 104 stays.
    line->nowDungeon = std::max(line->nowDungeon, dungeon->id + 1);
    // Starts afresh, so a chapter completed by an earlier victory isn't told again with this one.
    victory = Victory{};
    // isPassed() has to be asked before nowChapter moves. Winning the end of chapter 4 with
    // nowChapter 4 sets it to 5 and notes 4 as completed; the next time 4 < 5 holds, and the
    // chapter isn't completed twice.
    if (dungeon == &chapter->dungeons.back() && !line->isPassed(*chapter)) {
        line->nowChapter = chapter->id + 1;
        victory->completed = chapter->id;
    }
    if (hasAllStars(*chapter)) chapter->isPerfect = true;
    ZR_TaskManager::getInstance()->addTime(kTaskDungeon);
}

void ZR_ChapterManager::offerSweep(uint16_t id)
{
    const auto* dungeon = getDungeonDataByID(id).dungeon;
    const auto* role = ZR_RoleData::getInstance();
    if (role->vipLevel < role->sweepVipLv)
        return offerCharge("vip等级不足", fillIn("主公扫荡功能需要VIP%d级才可以使用，VIP等级不足可以进行充值",
                                                 role->sweepVipLv));
    if (!dungeon || !canTry(*dungeon, "扫荡次数不足")) return;
    // Works out the numbers when it is called, not when the box is made, so it goes by the times
    // and energy of that moment.
    const auto question = [dungeon, role]() -> std::string {
        // With 23 energy, a cost of 5 and 6 times left, 4 fights are possible and cost 20. The
        // lower bound of 1 avoids a division by zero for a battle that costs nothing.
        const int possible = role->energy.left / std::max(dungeon->costEnergy, 1);
        const int times = std::min(dungeon->leftTimes, possible);
        if (times < 1) return "";
        return fillIn(getText(10000638), times, times * dungeon->costEnergy, dungeon->leftTimes);
    };
    ZR_Message::box({.title = "扫荡",
                     .no = "取消",
                     .then = bound(this, [this, id] { cs_battle_dungeon_raids(id); }),
                     .asks = question});
}

void ZR_ChapterManager::cs_battle_dungeon_raids(uint16_t id)
{
    static constexpr Refusal why[] = {
        {2, "体力不足"},     {3, "扫荡次数不足"}, {4, "该关卡没完成3星通过"},
        {5, "该关卡未解锁"}, {6, "等级不足"},     {7, "vip等级不足"},
    };
    ask(Request(message::sweep).u16(id), patience, [this, id](SerBuffer& reply) {
        auto* dungeon = getDungeonDataByID(id).dungeon;
        if (!accepted(reply, why) || !dungeon) return;
        // This byte isn't used, but it must be read so that the count of rounds comes next.
        reply.u8();
        Sweep sweep{.title = "扫 荡", .end = "扫荡完毕，满载而归！"};
        sweep.rounds = reply.list(reply.u16(), [](SerBuffer& reply) {
            const auto reward = p_reward::readRound(reply);
            // The reply has no flag for victory here: a round counts as won when it brought
            // experience.
            return Sweep::Round{reward, reward.roleExp > 0};
        });
        // The rounds actually fought decide what is taken off, not the number that the question
        // named.
        const int times = int(sweep.rounds.size());
        dungeon->leftTimes = std::max(dungeon->leftTimes - times, 0);
        // At most one reason is added, and energy goes first. Used-up times are mentioned only if
        // this sweep had less than a full day's: 3 rounds out of 5 that end at 0 get the sentence,
        // 5 out of 5 don't.
        if (ZR_RoleData::getInstance()->energy.left < dungeon->costEnergy)
            sweep.end += "\n主公，您的体力不足了！";
        else if (dungeon->leftTimes == 0 && times < dungeon->maxTimes)
            sweep.end += "\n主公，您的挑战次数不足了！";
        // Every round counts for the task, as a single victory does in won().
        ZR_TaskManager::getInstance()->addTime(kTaskDungeon, times);
        showSweep(std::move(sweep));
    });
}
