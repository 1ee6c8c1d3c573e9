/*
 * Checks the places from which generals help the lineup: what each place adds, how its bonuses are
 * locked and drilled, and how another player's lineup is read. The fixture tells the team store of
 * one helper with rolled bonuses, and each test goes on from there with a request and its reply.
 * Places are counted from 1 in messages and requests but from 0 in team->aides, so place 1 is
 * aides[0].
 */
#include "Upstairs.h"

#include "events/data/ZR_TaskManager.h"
#include "generals/data/ZR_DestinyManager.h"
#include "generals/data/ZR_GerManager.h"
#include "team/data/OtherLineup.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

// Cao Cao helps from the first place, whose bonuses are for him: 18 % attack, 6.5 % life.
class Aides : public TablesTest
{
protected:
    // The stores are fetched before the first hear(), since a message can reach only a store that
    // exists. Then general 7 arrives with a power of 10000, is put into the first place, and that
    // place gets its three bonuses.
    Aides()
    {
        ZR_GerManager::getInstance();
        ZR_TaskManager::getInstance();
        team = ZR_TeamData::getInstance();
        hear(Request(10406).u64(7).u16(caoCao).u16(0).u16(9).u32(0).u32(0).u64(10000).u64(0));
        hear(Request(10451).u16(1).u64(7).u8(1).u16(0));
        hear(boxes(Request(10460).u16(1), 1, forCaoCao, 41, 122).u16(0));
        hear(Request(10470).u16(1).u8(1));
    }

    // Appends one place with its three bonuses. It takes and returns the message by value, so
    // calls can be nested to append several places, the innermost first.
    static Request boxes(Request reply, uint8_t place, uint16_t special, uint16_t attack, uint16_t hp)
    {
        return reply.u8(place).u16(special).u8(0).u16(attack).u8(0).u16(hp).u8(0);
    }

    static constexpr uint16_t caoCao = 2, forCaoCao = 1002, forLiuBei = 1001;
    ZR_TeamData* team;
};

TEST_F(Aides, BonusesBelongToThePlaceAndGeneralsMove)
{
    EXPECT_TRUE(team->aides[0].isActive());
    // What the power adds goes onto both values: 9999 gives 50 and 10000 gives 100. Bonuses count
    // in hundredths of a percent, so attack is 1800 + 100 = 1900 and life 650 + 100 = 750.
    const int byPower = team->aides[0].getFighterChange();
    EXPECT_EQ(byPower, 100) << "10000 is where the second step begins";
    EXPECT_EQ(team->getFightPowerToAddByFightPower(9999), 50);
    EXPECT_EQ(team->getAidBonus().attack, 1800 + byPower);
    EXPECT_EQ(team->getAidBonus().hp, 650 + byPower);

    team->cs_ger_lieu_untie(1);
    hear(boxes(Request(10457).u8(1).u16(1), 0, forLiuBei, 11, 111));
    EXPECT_TRUE(team->aides[0].ger) << "there is no place before the first";

    // Only the general moves. The first place keeps its bonuses without him, and the third has
    // none, so he adds nothing there until it is drilled.
    team->cs_ger_lieu_move_pos(1, 3);
    hear(Request(10462).u8(1).u8(1).u8(3));
    EXPECT_FALSE(team->aides[0].ger);
    EXPECT_TRUE(team->aides[2].ger);
    EXPECT_EQ(team->aides[0].boxes[LiBox::Special].id, forCaoCao);
    EXPECT_FALSE(team->aides[2].isActive());
    EXPECT_EQ(team->aides[2].bonus(LiBox::Attack), 0) << "nothing was rolled for that place";
}

TEST_F(Aides, ALockSparesWhatIsPrecious)
{
    // Contrary to its name this is true while the attack bonus is still unlocked, and false once
    // it is locked. A refused lock leaves it true.
    EXPECT_TRUE(team->getUp4StarIsLocked(0));
    team->cs_ger_lieu_lock_clo(1, LiBox::Attack);
    hear(Request(10464).u8(4));
    EXPECT_EQ(asked.back(), "toast 最多只能锁定两项属性。");
    EXPECT_TRUE(team->getUp4StarIsLocked(0));
    team->cs_ger_lieu_lock_clo(1, LiBox::Attack);
    // This request isn't lost: it waits for the first one's reply. The two replies bring the locks
    // to one and then two, and unlocking Attack leaves one, that of HP.
    team->cs_ger_lieu_lock_clo(1, LiBox::HP); // while the first one is on its way
    hear(Request(10464).u8(1));
    EXPECT_FALSE(team->getUp4StarIsLocked(0));
    EXPECT_EQ(team->aides[0].locks(), 1);
    hear(Request(10464).u8(1));
    team->cs_ger_lieu_unlock_clo(1, LiBox::Attack);
    hear(Request(10466).u8(1));
    EXPECT_EQ(team->aides[0].locks(), 1);
}

TEST_F(Aides, ABatchWaitsUntilOneOfItIsKept)
{
    hear(Request(13602).u16(1).u16(12).u16(0)); // today's task: one drill
    hear(Request(10473).u16(1));
    team->cs_ger_lieu_refresh_clo(1, ZR_TeamData::Drill::Batch);
    hear(Request(10468).u8(2).u8(3));
    EXPECT_EQ(asked.back(), "toast 所需的声望或道具不足。");
    team->cs_ger_lieu_refresh_clo(1, ZR_TeamData::Drill::Batch);
    // Two rolls for the same place: the inner call writes the one for Liu Bei first, so that is
    // number 0 of the batch.
    hear(boxes(boxes(Request(10468).u8(2).u8(1).u16(2), 1, forLiuBei, 51, 151), 1, forCaoCao, 11, 111));
    EXPECT_EQ(team->batch.size(), 2u);
    EXPECT_TRUE(team->checkBatDataRefresh(0));
    EXPECT_EQ(team->aides[0].boxes[LiBox::Attack].id, 41) << "nothing is kept yet";
    // The free drill is taken off as soon as the drill succeeds, before 10473 confirms it.
    EXPECT_EQ(team->freeTimes, 0);
    EXPECT_EQ(ZR_TaskManager::getInstance()->tasks[0].done, 1);
    EXPECT_TRUE(upstairs::isWheelTurning()) << "until he sees what the next one costs";
    hear(Request(10473).u16(0));
    EXPECT_FALSE(upstairs::isWheelTurning());

    team->cs_ger_select_refresh_info(0);
    // Here 0 means success and 1 a refusal, the other way round than in the replies above.
    hear(Request(10475).u8(1));
    EXPECT_EQ(asked.back(), "toast 没有可以保存的属性。");
    team->cs_ger_select_refresh_info(0);
    hear(boxes(Request(10475).u8(0), 1, forLiuBei, 51, 151));
    EXPECT_EQ(team->aides[0].boxes[LiBox::Attack].id, 51);
    // The kept roll has a special bonus for Liu Bei, but Cao Cao stands there, so the place is no
    // longer active. Keeping one roll also ends the batch.
    EXPECT_FALSE(team->aides[0].isActive());
    EXPECT_FALSE(team->checkBatDataRefresh());
    EXPECT_EQ(team->freeTimes, 0);
}

// Liu Bei and Guan Yu, told in the wrong order; Zhang Fei helps them.
TEST_F(Aides, AnotherLineupIsReadAsItStands)
{
    constexpr uint16_t liuBei = 1, guanYu = 4, zhangFei = 8, blade = 121;
    constexpr int oath = 13, dragonBlade = 41;
    LineupDetail lineup;
    registerResponseObject(10443, team, [&lineup](SerBuffer& reply) { lineup = LineupDetail::read(reply); });
    Request reply(10443);
    reply.u32(9).text("孙伯符").u16(60).u64(1).u16(3);
    // The number is written as uint16_t because all elements of the list must have one type. Each
    // kind serves as its uid too. 9999 stands for a general who can't be shown, so three are told
    // and two places come out.
    for (const uint16_t kind : {guanYu, liuBei, uint16_t{9999}})
        reply.u64(kind).u16(kind).u16(0).u16(50).u32(1).u32(1).u64(1).u64(1);
    reply.u16(3);
    for (const uint8_t place : {1, 0, 13})
        reply.u64(1).u16(blade).u8(1).u8(0).u64(guanYu).u8(place).u32(0).u16(0);
    // The formation decides the order: Liu Bei on 2 comes before Guan Yu on 5, though Guan Yu was
    // told first. The entry for 77 belongs to nobody in the lineup and must do no harm.
    reply.u16(3).u64(guanYu).u8(5).u64(liuBei).u8(2).u64(77).u8(200);
    reply.u16(1850).u16(1200).u16(1).u16(zhangFei);
    hear(reply);

    ASSERT_EQ(lineup.places.size(), 2u);
    EXPECT_EQ(lineup.places[0].ger->gerTypeID, liuBei);
    EXPECT_TRUE(lineup.places[1].wears(blade));
    EXPECT_EQ(lineup.aidHp, 1200);
    const auto state = [&lineup](int destiny, size_t place) {
        return lineup.stateOf(*ZR_DestinyManager::getInstance()->getDestinyDataByID(destiny),
                              lineup.places[place]);
    };
    using enum ZR_TeamData::DestinyState;
    // The blade counts only for the one who wears it: Guan Yu in places[1], not Liu Bei in
    // places[0].
    EXPECT_EQ(state(dragonBlade, 1), Active);
    EXPECT_EQ(state(dragonBlade, 0), Inactive);
    EXPECT_EQ(state(oath, 0), Inactive) << "one of his brothers fights, the other one helps";
}
