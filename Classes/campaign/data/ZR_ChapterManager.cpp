#include "campaign/data/ZR_ChapterManager.h"

#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/Purchases.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

std::vector<ZR_DungeonData> readDungeons(int chapter)
{
    std::vector<ZR_DungeonData> dungeons;
    eachRow(fillIn("xml/chapter/chapter_%d.xml", chapter), [&](Row row) {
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

bool hasAllStars(const ZR_ChapterData& chapter)
{
    return std::ranges::all_of(chapter.dungeons, [](auto& dungeon) { return dungeon.stars >= 3; });
}

bool hasEnergyFor(const ZR_DungeonData& dungeon)
{
    if (ZR_RoleData::getInstance()->energy.left >= dungeon.costEnergy) return true;
    offerTimes(kBuyTimesEnergy);
    return false;
}

}

bool CampaignLine::isReached(const ZR_ChapterData& chapter) const
{
    return ZR_RoleData::getInstance()->level >= chapter.needLevel && chapter.needPass < nowChapter;
}

std::string CampaignLine::whatOpensNext() const
{
    const int level = ZR_RoleData::getInstance()->level;
    const auto next = std::ranges::find_if(
        chapters, [&](auto& each) { return each.needPass < nowChapter && each.needLevel > level; });
    if (next == chapters.end()) return {};
    return fillIn("“%s”%d级开启，再战旧关可积攒经验", next->name, next->needLevel);
}

ZR_ChapterManager::ZR_ChapterManager()
    : lines{{{"简单", page::campaign, "xml/chapter/chapterlist.xml", 10206,
              "ccbfiles/obj_dungeon_coordinate_x.ccbi", "ccbfiles/obj_dungeon_unit.ccbi",
              "ccbfiles/obj_dungeon_reward3.ccbi"}, // ZR_NodeDowninfoNormal
             {"困难", page::advancedCampaign, "xml/chapter/chapterlist2.xml", 10213,
              "ccbfiles/obj_dungeon_coordinate_x2.ccbi", "ccbfiles/obj_dungeon_unit2.ccbi",
              "ccbfiles/obj_dungeon_reward.ccbi"}, // ZR_NodeDowninfoAdvance
             {"炼狱", page::hardCampaign, "xml/chapter/chapterlist3.xml", 10216,
              "ccbfiles/obj_dungeon_coordinate_x3.ccbi", "ccbfiles/obj_dungeon_unit3.ccbi",
              "ccbfiles/obj_dungeon_reward4.ccbi"}}} // ZR_NodeDowninfoHard
{
    for (auto& line : lines) line.chapters = readChapters(line.table);

    on(10202, &ZR_ChapterManager::sc_battle_progress);
    on(10204, &ZR_ChapterManager::sc_battle_info);
    on(10207, &ZR_ChapterManager::sc_battle_challenge);
    on(10209, &ZR_ChapterManager::sc_battle_perfect_reward);
    on(10215, &ZR_ChapterManager::sc_battle_dungeon_raids);
}

const CampaignLine* ZR_ChapterManager::lineOfPage(int sub) const
{
    const auto line = std::ranges::find(lines, sub, [](auto& line) { return line.page.sub; });
    return line == lines.end() ? nullptr : &*line;
}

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

void ZR_ChapterManager::cs_battle_progress() { Request(10201).send(); }

void ZR_ChapterManager::sc_battle_progress(SerBuffer& reply)
{
    for (auto& line : lines) {
        const int dungeon = reply.u16(), chapter = reply.u16();
        if (!reply.ok()) return;
        line.nowDungeon = dungeon;
        line.nowChapter = chapter;
        for (auto& each : line.chapters)
            for (auto& fought : each.dungeons) {
                fought.stars = 0;
                fought.leftTimes = fought.maxTimes;
            }
    }
    for (const uint16_t id : reply.list(reply.u16(), &SerBuffer::u16))
        if (const Place perfect = getChapterDataByID(id)) perfect.chapter->isPerfect = true;
}

void ZR_ChapterManager::cs_battle_info(uint16_t chapter) { Request(10203).u16(chapter).sendAndWait(25); }

void ZR_ChapterManager::sc_battle_info(SerBuffer& reply)
{
    ZR_Message::removeWait();
    const Place place = getChapterDataByID(reply.u16());
    if (!place) return;
    place.chapter->isRewarded = reply.u8() == 1;
    auto dungeon = place.chapter->dungeons.begin();
    int stars = 0;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const uint16_t id = reply.u16(), times = reply.u16();
        const uint8_t won = reply.u8();
        if (!reply.ok() || dungeon == place.chapter->dungeons.end()) return;
        if (dungeon->id == id) {
            dungeon->leftTimes = times;
            dungeon->stars = std::min<int>(won, 3);
        }
        stars += won;
        ++dungeon;
    });
    const bool hasAllStars = stars > 0 && stars == 3 * int(place.chapter->dungeons.size());
    if (hasAllStars || place.chapter->isRewarded) place.chapter->isPerfect = true;
}

void ZR_ChapterManager::cs_battle_perfect_reward(uint16_t chapter)
{
    m_rewarded = chapter;
    Request(10208).u16(chapter).sendAndWait(30);
}

void ZR_ChapterManager::sc_battle_perfect_reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000268}, {Refusal::Other, 10000269}};
    const Place place = getChapterDataByID(std::exchange(m_rewarded, 0));
    if (accepted(reply, why, {.boxTitle = 10000270}) && place) place.chapter->isRewarded = true;
}

void ZR_ChapterManager::cs_battle_challenge(uint16_t id)
{
    const auto [line, chapter, dungeon] = getDungeonDataByID(id);
    if (!line || ZR_TeamData::getInstance()->isTeamNone() || !hasEnergyFor(*dungeon)) return;
    m_challenged = id;
    m_challenge = {.before = LordBefore::now(),
                   .stars = dungeon->stars,
                   .level = dungeon->level,
                   .bosses = dungeon->bossPosition,
                   .map = chapter->map};
    Request(line->challenge).u16(id).sendAndWait(30);
}

void ZR_ChapterManager::sc_battle_challenge(SerBuffer& reply)
{
    const auto [line, chapter, dungeon] = getDungeonDataByID(std::exchange(m_challenged, 0));
    if (!line) return;
    const auto fought = ::sc_battle_challenge(reply, m_challenge);
    if (!fought) return;
    dungeon->stars = std::max(dungeon->stars, std::min(fought->stars, 3));
    if (!fought->isWon) return;
    if (fought->stars > 0) dungeon->leftTimes = std::max(dungeon->leftTimes - 1, 0);
    line->nowDungeon = std::max(line->nowDungeon, dungeon->id + 1);
    victory = {m_challenge.before};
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
    if (!dungeon || !hasEnergyFor(*dungeon)) return;
    if (dungeon->leftTimes < 1) return ZR_Message::toast("扫荡次数不足");
    ZR_Message::box(
        {.title = "扫荡", .text = getText(10000638), .no = "取消", .then = bound(this, [this, id] {
                                                                       cs_battle_dungeon_raids(id);
                                                                   })});
}

void ZR_ChapterManager::cs_battle_dungeon_raids(uint16_t id)
{
    m_raided = id;
    m_challenge.before = LordBefore::now();
    Request(10214).u16(id).sendAndWait(30);
}

void ZR_ChapterManager::sc_battle_dungeon_raids(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {2, "体力不足"},     {3, "扫荡次数不足"}, {4, "该关卡没完成3星通过"},
        {5, "该关卡未解锁"}, {6, "等级不足"},     {7, "vip等级不足"},
    };
    const Place place = getDungeonDataByID(std::exchange(m_raided, 0));
    if (!place || !accepted(reply, why)) return;
    reply.u8();
    auto rounds = reply.list(reply.u16(), p_reward::readRound);
    const int times = int(rounds.size());
    place.dungeon->leftTimes = std::max(place.dungeon->leftTimes - times, 0);
    ZR_TaskManager::getInstance()->addTime(kTaskDungeon, times);
    showSweep(std::move(rounds), m_challenge.before);
}
