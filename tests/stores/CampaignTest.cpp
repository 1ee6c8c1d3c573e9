/*
 * Checks the campaign store against the game's tables: how fights move the front, what a level
 * keeps closed, sweeps, refusals and the ways to a thing. Fights are played by sending the
 * challenge and hearing a result that doesn't name the battle, so the request must come first. The
 * fixture puts the front at battle 8, the last of chapter 1, from where one victory crosses into
 * the next chapter. The last tests compare tables with each other instead of playing.
 */
#include "Upstairs.h"

#include "campaign/data/DropPaths.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "events/shop/data/ZR_ShopManager.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "core/text/Tables.h"

#include <algorithm>
#include <map>
#include <set>

using upstairs::asked;

namespace {

// The game's own tables, and a lord of level 20 with one general.
class Campaign : public TablesTest
{
protected:
    // A challenge needs somebody in the lineup, so general 1 is told first and then placed.
    // Without the second message each fight would be refused before it is sent.
    Campaign()
    {
        ZR_GerManager::getInstance(), ZR_TeamData::getInstance();
        campaign = ZR_ChapterManager::getInstance();
        ZR_RoleData::getInstance()->level = 20;
        hear(Request(10406).u64(1).u16(4).u16(0).u16(1).u32(0).u32(0).u64(0).u64(0));
        hear(Request(10412).u16(1).u64(1).u8(1).u16(0));
        progress(8, 1);
    }

    // The first pair moves the front of lines[0]. The other two pairs stay the same, so tests
    // change one line only.
    static void progress(uint16_t dungeon, uint16_t chapter)
    {
        hear(Request(10202).u16(dungeon).u16(chapter).u16(101).u16(101).u16(201).u16(201).u16(0));
    }
    // A fight without fighters, and with as many stars.
    void fight(uint16_t dungeon, uint8_t stars)
    {
        campaign->cs_battle_challenge(dungeon);
        // Zero stars are a defeat: the victory byte is derived from them, so the two can't
        // contradict each other.
        hear(Request(10207).u8(1).u16(0).u16(0).u16(0).u8(stars > 0).u16(0).u8(stars));
    }
    // The id must exist in the tables, since the pointer is followed unchecked. The reference
    // shows later changes too.
    const ZR_DungeonData& battle(int id) { return *campaign->getDungeonDataByID(id).dungeon; }

    ZR_ChapterManager* campaign;
};

}

TEST_F(Campaign, AVictoryOpensTheNextBattleAndTheLastOneTheNextChapter)
{
    const CampaignLine& line = campaign->lines[0];
    const auto &first = line.chapters[0], &second = line.chapters[1];
    EXPECT_FALSE(line.isReached(second));
    fight(8, 0);
    // The try isn't used up by a defeat: 5 are left before and after.
    EXPECT_EQ(std::pair(line.nowDungeon, battle(8).leftTimes), std::pair(8, 5)) << "a defeat changes nothing";
    fight(8, 2);
    EXPECT_EQ(std::pair(line.nowDungeon, line.nowChapter), std::pair(9, 2));
    EXPECT_TRUE(line.isPassed(first) && line.isReached(second) && line.isOpen(battle(9)));
    // Battles behind the front are won again: this must not move the front back or on.
    fight(3, 1);
    fight(8, 1);
    EXPECT_EQ(std::pair(line.nowDungeon, line.nowChapter), std::pair(9, 2));
    // The best result counts, so 2 stars stay after a victory with 1. Each of the two victories
    // has taken a try: 5 - 2 = 3.
    EXPECT_EQ(std::pair(battle(8).stars, battle(8).leftTimes), std::pair(2, 3));

    // Seven battles get three stars, but battle 8 still has two, so the chapter isn't perfect
    // until that one is fought again.
    for (uint16_t id = 1; id < 8; ++id) fight(id, 3);
    EXPECT_FALSE(first.isPerfect);
    fight(8, 3);
    EXPECT_TRUE(first.isPerfect);
    campaign->cs_battle_perfect_reward(1);
    // A refusal leaves the reward open, and it can be asked for once more.
    hear(Request(10209).u8(2));
    EXPECT_FALSE(first.isRewarded);
    campaign->cs_battle_perfect_reward(1);
    hear(Request(10209).u8(1));
    EXPECT_TRUE(first.isRewarded);
}

TEST_F(Campaign, WhatHisLevelKeepsClosedIsNamed)
{
    const auto next = [this] { return campaign->whatOpensNext(campaign->lines[0]); };
    // A reference, so each assignment below is seen by the next call of next().
    auto& level = ZR_RoleData::getInstance()->level;
    EXPECT_EQ(next(), "");
    // The front has reached what needs level 6 while he has 5. At level 20, just before, nothing
    // was closed and the text was empty.
    progress(9, 2), level = 5;
    EXPECT_EQ(next(), "“讨伐董卓”6级开启，再战旧关可积攒经验");
    progress(25, 4), level = 13;
    EXPECT_EQ(next(), "“困难”18级开启，再战旧关可积攒经验") << "the next line";
    level = 18;
    EXPECT_EQ(next(), "");
}

TEST_F(Campaign, TheServerTellsHowAChapterStands)
{
    Request reply(10204);
    reply.u16(1).u8(0).u16(8);
    // Each entry has the id, the tries left and the stars. 1 and 2 are swapped: an entry that
    // doesn't match its place in the table isn't taken over, while the chapter's stars are summed
    // from what was told.
    for (const uint16_t id : {2, 1, 3, 4, 5, 6, 7, 8}) reply.u16(id).u16(4).u8(3);
    hear(reply);
    EXPECT_EQ(std::pair(battle(3).stars, battle(3).leftTimes), std::pair(3, 4));
    EXPECT_EQ(battle(1).stars, 0) << "it isn't where the table has it";
    EXPECT_TRUE(campaign->lines[0].chapters[0].isPerfect) << "but its stars count";
}

TEST_F(Campaign, ASweepUsesUpTheDayAndIsTold)
{
    // The reply has one block per round, so the loop must write as many as the count before it
    // says; rounds is a copy and can be counted down.
    const auto sweep = [this](uint16_t rounds) {
        campaign->cs_battle_dungeon_raids(1);
        Request reply(10215);
        reply.u8(1).u8(0).u16(rounds);
        for (; rounds > 0; --rounds) reply.u32(260).u32(30).u16(0).u32(0).u16(0).u16(0);
        hear(reply);
    };
    sweep(7);
    EXPECT_EQ(asked.back(), "showSweep 7");
    // Battle 1 starts with ten tries: seven rounds leave 3, and seven more stop at 0 instead of
    // going below it.
    EXPECT_EQ(battle(1).leftTimes, 3);
    sweep(7); // the day has changed for the server alone
    EXPECT_EQ(battle(1).leftTimes, 0);
    // This message gives all tries back on the client's side too.
    hear(Request(newDay));
    EXPECT_EQ(battle(1).leftTimes, battle(1).maxTimes);
    campaign->cs_battle_dungeon_raids(1);
    hear(Request(10215).u8(4));
    EXPECT_EQ(asked.back(), "toast 该关卡没完成3星通过");
    EXPECT_EQ(ZR_RoleData::getInstance()->energy.left, 200);
}

TEST_F(Campaign, WhoCantFightHearsWhy)
{
    ZR_RoleData::getInstance()->energy.left = 0;
    campaign->cs_battle_challenge(1);
    // Sixteen bytes are "box " and four Chinese characters of three bytes in UTF-8: only the title
    // is compared, not the reason.
    EXPECT_EQ(asked.back().substr(0, 16), "box 挑战失败");
    // Battle 1 has no tries left now, and energy is still zero. The reasons are tried in order: an
    // empty lineup first, then the tries, then the energy.
    hear(Request(10204).u16(1).u8(0).u16(1).u16(1).u16(0).u8(3));
    campaign->cs_battle_challenge(1); // energy wouldn't help him
    ZR_RoleData::getInstance()->vipLevel = 3;
    campaign->offerSweep(1);
    EXPECT_EQ(std::vector(asked.end() - 2, asked.end()),
              (std::vector<std::string>{"toast 此关卡已经达到今日的挑战上限", "toast 扫荡次数不足"}));
    hear(Request(10412).u16(0));
    campaign->cs_battle_challenge(1);
    EXPECT_EQ(asked.back().substr(0, 16), "box 无法出战");
}

TEST_F(Campaign, ItsTablesAgree)
{
    int next = 0;
    for (const auto& line : campaign->lines)
        for (const auto& chapter : line.chapters)
            for (const auto& dungeon : chapter.dungeons) {
                // Ids run on without a gap from chapter to chapter. Only the first battle of a
                // line may start elsewhere, and it is recognised by its address.
                EXPECT_TRUE(dungeon.id == next || &dungeon == &line.chapters[0].dungeons[0]) << dungeon.id;
                next = dungeon.id + 1;
                EXPECT_EQ(dungeon.bossPosition.size(), 6u) << dungeon.id;
                for (const uint16_t drop : dungeon.drops)
                    EXPECT_TRUE(ItemManager::getInstance()->getItemTempleteByID(drop)) << drop;
            }
}

// Who looks up where something comes from is sent to all places that have it, and to no other.
TEST_F(Campaign, TheWaysToAThingAreTrue)
{
    // The numbers must match path.kind, since they are compared with it directly. That is why the
    // last one is set by hand.
    enum { Battle = 1, Recruiting, Shop, HiddenShops, Exploring, HuaRong = 8 };
    using Ways = std::set<std::pair<int, int>>;        // and which battle
    std::map<std::pair<int64_t, int64_t>, Ways> given; // by type and id
    constexpr int item = RewardTempleteValue::Item, general = RewardTempleteValue::General;

    // Naming the key is enough to create an empty set. Thus a thing that comes from nowhere is
    // checked as well: no way may be told for it.
    eachRow("xml/item/item.xml", [&](Row row) { given[{item, row.number("Id")}]; });
    eachRow("xml/general.xml", [&](Row row) {
        auto& ways = given[{general, row.number("gertypeid")}];
        if (row.number("gestar") > 1) ways.insert({Recruiting, 0});
    });
    for (const auto& line : campaign->lines)
        for (const auto& chapter : line.chapters)
            for (const auto& dungeon : chapter.dungeons)
                for (const int drop : dungeon.drops) given[{item, drop}].insert({Battle, dungeon.id});
    for (const auto& goods : ZR_ShopManager::getInstance()->goodsOf(1))
        for (const auto& each : goods.rewards) given[{each.type, each.valueID}].insert({Shop, 0});
    eachRow("xml/shop/goods.xml", [&](Row goods) {
        // Only ids above 6000 are goods of hidden shops; the others in this table don't count
        // here.
        for (const Row each : goods)
            if (goods.number("GoodsID") > 6000)
                given[{each.number("RewardType"), each.number("RewardValue")}].insert({HiddenShops, 0});
    });
    eachRow("xml/chapter/adventurelist.xml", [&](Row found) {
        // Not each find can be collected, and a row without this column has nothing to look up.
        if (found.has("collectype"))
            given[{found.number("collectype"), found.number("collectvalue")}].insert({Exploring, 0});
    });
    eachRow("xml/huarong_dungeon.xml", [&](Row row) {
        given[{item, row.number("dropitem1")}].insert({HuaRong, 0});
    });
    given.erase({item, currency::silver}); // comes from everywhere

    for (const auto& [thing, ways] : given) {
        Ways told;
        const auto paths = get_patch_msg({uint8_t(thing.first), uint16_t(thing.second), 1});
        // No result counts as an empty list. Sets are compared, so neither order nor repetition
        // matters, but a missing way fails as much as an invented one.
        for (const auto& path : paths.value_or(std::vector<ItemPatchPath>()))
            told.insert({path.kind, path.dungeon});
        EXPECT_EQ(told, ways) << (thing.first == item ? "item " : "general ") << thing.second;
    }
}

TEST_F(Campaign, NonsenseDoesNoHarm)
{
    // The requests go out first, so that the nonsense also reaches whoever waits for a reply.
    campaign->cs_battle_challenge(1);
    campaign->cs_battle_perfect_reward(1);
    campaign->cs_battle_dungeon_raids(1);
    hearNonsense({10202, 10204, 10207, 10209, 10215});
}
