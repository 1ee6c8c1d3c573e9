/*
 * Checks how fights and their rewards are read from a reply, and what the player sees after a
 * challenge. sc_fight::read and p_reward::read take their fields from a shared SerBuffer, so each
 * must stop exactly where the next field begins. sc_battle_challenge uses both: it reads a result,
 * then the record, the reward and the stars, and returns no fight when it is refused or the reply
 * is cut short.
 */
#include "Upstairs.h"

#include "battle/data/Challenge.h"
#include "player/data/ZR_RoleData.h"

class Fights : public StoreTest
{
protected:
    // Two of ours against one of theirs, who falls in the second of two actions. The last action comes first.
    static Request record()
    {
        Request record(1);
        record.u16(3);
        // Positions are signed bytes, ours above zero and theirs below, so 256 - 3 is read as -3.
        // The third fighter has the same number as uid and kind, as a monster does.
        for (const auto& [uid, kind, position] : {std::tuple(70, 4, 1), {71, 8, 2}, {91, 91, 256 - 3}})
            record.u64(uint64_t(uid))
                .u16(uint16_t(kind))
                .u8(uint8_t(position))
                .u32(900)
                .u32(1000)
                .u32(50)
                .u8(2);
        record.u16(2);
        record.u8(256 - 3).u8(4).u16(0).u8(0).u32(uint32_t(-900)).u8(p_action::Dies);
        record.u8(1).u8(1).u16(2).u8(256 - 3).u8(99).u8(256 - 100).u32(0).u8(0);
        return record.u8(1);
    }
};

TEST_F(Fights, ARecordIsReadInItsOrderOrNotAtAll)
{
    SerBuffer reply(record().frame());
    const auto fight = sc_fight::read(reply, "001000");
    ASSERT_TRUE(fight);
    EXPECT_TRUE(fight->isWon);
    EXPECT_EQ(fight->fighters[2].position, -3);
    EXPECT_TRUE(fight->fighters[2].isBoss && fight->fighters[2].isMonster());
    EXPECT_FALSE(fight->fighters[0].isBoss || fight->fighters[0].isMonster());
    // The action written last is the first one here, because the reader turns the order round.
    EXPECT_EQ(fight->actions[0].targets, std::vector{-3}) << "there is no place 99";
    EXPECT_EQ(fight->actions[0].spChange, p_action::skill);
    EXPECT_EQ(fight->actions[1].hpChange, -900);

    auto bytes = record().frame();
    // The missing byte is the one that tells who won. Even then nothing of the record is given
    // out.
    bytes.pop_back();
    SerBuffer cut(bytes);
    EXPECT_FALSE(sc_fight::read(cut));
}

TEST_F(Fights, ARewardTellsItemsBeforeGenerals)
{
    SerBuffer reply(Request(1)
                        .u16(1)
                        .u32(260)
                        .u32(30)
                        .u16(1)
                        .u8(2)
                        .u32(26)
                        .u8(1)
                        .u32(0)
                        .u16(1)
                        .u16(101)
                        .u8(1)
                        .u8(0)
                        .u16(3)
                        .u16(1)
                        .u16(12)
                        .u16(1)
                        .u16(4)
                        .u8(3)
                        .frame());
    const p_reward reward = p_reward::read(reply);
    EXPECT_EQ(reward.coin, 260u);
    EXPECT_TRUE(reward.generals[0].isLevelUp);
    EXPECT_EQ(reward.drops, (std::vector<RewardTempleteValue>{{1, 101, 3}, {2, 4, 1, 12, 1}}));
    // Reading the 3 here shows that the reward took neither a byte too many nor one too few.
    EXPECT_EQ(reply.u8(), 3) << "the stars";

    // A leading 0 means that no reward follows, so the stars come right after it.
    SerBuffer none(Request(1).u16(0).u8(2).frame());
    EXPECT_EQ(p_reward::read(none).drops.size(), 0u);
    EXPECT_EQ(none.u8(), 2);
}

TEST_F(Fights, AChallengeIsWatchedOrRefused)
{
    const auto answer = [](uint8_t result) {
        // Messages of an earlier answer would otherwise be taken for this one's.
        upstairs::asked.clear();
        SerBuffer reply(Request(1).u8(result).u16(0).frame());
        EXPECT_FALSE(sc_battle_challenge(reply, {}));
        return upstairs::asked.empty() ? "" : upstairs::asked.back();
    };
    EXPECT_EQ(answer(2), "toast 此关卡已经达到今日的挑战上限");
    EXPECT_EQ(answer(4), "box |主公，您还不能挑战这个章节！");
    EXPECT_EQ(answer(1), "") << "a record that is cut short isn't shown";

    auto* role = ZR_RoleData::getInstance();
    role->vips.resize(1);
    // Without energy the advice depends on what can still be bought. With 0 of 2 purchases used he
    // is offered one, with 2 of 2 a higher VIP level, and at the highest level he only learns that
    // the limit is reached.
    role->vips[0].buyLimits[kBuyTimesEnergy] = 2;
    EXPECT_TRUE(answer(3).starts_with("box 挑战失败|主公，您的体力不足了"));
    role->energy.buyTimes = 2;
    EXPECT_NE(answer(3).find("充值成为更高级的VIP"), std::string::npos);
    role->vipLevel = ZR_RoleData::highestVip;
    EXPECT_EQ(answer(3), "toast 今日的购买体力次数已经达到上限");

    Request won(1);
    // After the result and a 16 bit field comes a fight without fighters or actions that is won,
    // then no reward and three stars.
    won.u8(1).u16(0).u16(0).u16(0).u8(1).u16(0).u8(3);
    SerBuffer reply(won.frame());
    const auto fought = sc_battle_challenge(reply, {});
    ASSERT_TRUE(fought && fought->isWon);
    EXPECT_EQ(fought->stars, 3);
    EXPECT_EQ(upstairs::asked.back(), "playBattle 0 won");
}
