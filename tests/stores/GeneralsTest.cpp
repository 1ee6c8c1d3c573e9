/*
 * Plays server replies into the stores of generals and team and checks what they hold afterwards.
 * The helpers build replies by number and pass them to hear(), so no test here needs a connection;
 * a test first calls a request method where the answer depends on what was asked, then hears that
 * answer. Generals must have come before a lineup can point at them, and a lineup must stand
 * before destinies, places and worn things can be judged. What the player would see is read from
 * asked, whose last entry is the newest box or jump.
 */
#include "Upstairs.h"
#include "generals/data/GerLook.h"
#include "generals/data/GerMeal.h"
#include "generals/data/RankUp.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_DestinyManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

using upstairs::asked;
using Lines = std::vector<std::string>;
using Uids = std::vector<uint64_t>;

// The game's own tables, and a player whose generals the server tells one by one.
class Generals : public TablesTest
{
protected:
    Generals()
    {
        generals = ZR_GerManager::getInstance();
        team = ZR_TeamData::getInstance();
    }

    // The last u64 is the experience he has learnt; the fields sent as zero don't matter to these
    // tests.
    static void comes(uint64_t uid, uint16_t type, uint16_t quality = 0, uint16_t level = 1, uint64_t exp = 0)
    {
        hear(Request(10406).u64(uid).u16(type).u16(quality).u16(level).u32(0).u32(0).u64(0).u64(exp));
    }
    // Carries no type, so it only makes sense for a uid that has come before.
    static void grows(uint64_t uid, uint16_t quality, uint16_t level)
    {
        hear(Request(10405).u64(uid).u16(quality).u16(level).u32(0).u32(0).u64(0).u64(0));
    }
    // 10412 the lineup, 10451 those who help it
    static void stand(uint16_t message, std::vector<uint64_t> uids)
    {
        Request reply(message);
        reply.u16(uint16_t(uids.size()));
        // Places in messages count from 1, so the first uid goes to place 1, which the team keeps
        // as slots[0] or aides[0].
        uint8_t place = 0;
        for (uint64_t uid : uids) reply.u64(uid).u8(++place).u16(0);
        hear(reply);
    }
    static void wears(uint64_t uid, uint16_t item)
    {
        // Called for its effect alone: the store has to exist before the message is played to it.
        ItemManager::getInstance();
        hear(Request(10605).u16(1).u64(50).u16(item).u8(1).u8(0).u64(uid).u8(1).u32(0).u16(0));
    }
    Uids order() const
    {
        Uids uids;
        for (const auto& general : generals->getGerDataArray()) uids.push_back(general->gerID);
        return uids;
    }

    // Of 4, 5, 5, 4 and 1 stars.
    static constexpr uint16_t liuBei = 1, guanYu = 4, zhugeLiang = 5, zhangFei = 8, miZhu = 29;
    static constexpr uint16_t blade = 121;
    ZR_GerManager* generals;
    ZR_TeamData* team;
};

TEST_F(Generals, TheLineupStandsFirstThenTheBest)
{
    comes(1, zhangFei);
    comes(2, liuBei);
    comes(3, zhangFei, 3);
    comes(4, guanYu, 0, 9);
    comes(5, miZhu);
    comes(6, zhangFei, 0, 2);
    comes(7, 9999); // the table lacks him: he stays where he is among strangers
    // Stars weigh most, then quality, then level: 4 has five stars; among those with four, 3 has
    // quality 3 and 6 only the higher level. A plain order of arrival would fail at once.
    EXPECT_EQ(order(), (Uids{4, 3, 6, 2, 1, 5, 7}));

    stand(10412, {5, 1});
    stand(10451, {2});
    // Lineup and aides form one group ahead of the rest, sorted inside by the same rule. That is
    // why the aide 2 leads and 5, with one star, comes last of the three although he holds the
    // first place.
    EXPECT_EQ(order(), (Uids{2, 1, 5, 4, 3, 6, 7}));

    // Two have left, of whom 77 was never there; the unknown one must not keep 4 from being
    // removed.
    hear(Request(10430).u16(2).u64(4).u64(77));
    hear(Request(14027).u8(2).u8(3).u16(0)); // page 3 of 2
    EXPECT_EQ(order(), (Uids{2, 1, 5, 3, 6, 7}));
    // A full list of one page with nobody on it empties the store, whereas the impossible page
    // before it changed nothing.
    hear(Request(14027).u8(1).u8(1).u16(0));
    EXPECT_EQ(order(), Uids{});
}

TEST_F(Generals, WhoIsDevouredGoesOnlyWhenTheServerAgrees)
{
    comes(1, zhangFei);
    comes(2, miZhu, 0, 3, 1000);
    comes(3, miZhu);
    EXPECT_EQ(generals->calEatExpByUID(2), 510);
    // Looks the generals up afresh for each request, so the second attempt also proves that the
    // refusal left both meals in the store.
    const auto devour = [this] {
        generals->cs_ger_eat(1, {generals->getGerDataByUID(2), generals->getGerDataByUID(3)});
    };

    devour();
    hear(Request(10423).u8(5).u64(0));
    EXPECT_EQ(order(), (Uids{1, 2, 3}));
    EXPECT_EQ(asked.back(), "box 升级失败|武将的等级不能超过主公的等级。");

    const auto fed = make<Said<GeneralFed>>();
    devour();
    grows(1, 0, 9); // the server tells him before its yes
    hear(Request(10423).u8(1).u64(0));
    EXPECT_EQ(order(), Uids{1});
    ASSERT_EQ(fed->all.size(), 1u);
    // The level went from 1 to 9 before the yes arrived, so the old one has to be noted when the
    // request is made; read at the answer it would be 9.
    EXPECT_EQ(fed->all[0].oldLevel, 1);
}

TEST_F(Generals, ARiseInRankTakesItsCostAndForgetsOldAttributes)
{
    comes(1, zhangFei);
    comes(2, zhangFei);
    // Gives him something to lose, or the check for an empty list would pass without any clearing.
    generals->getGerDataByUID(1)->attributeList.resize(3);
    generals->cs_ger_up_rank(1, 2);
    hear(Request(10425).u8(7));
    EXPECT_EQ(asked.back(), "box |进阶失败，请稍后再试。");
    // The refusal has ended the first request, so the rise must be asked for again before a yes
    // can count.
    generals->cs_ger_up_rank(1, 2);
    hear(Request(10425).u8(1).u64(1).u64(2));
    EXPECT_EQ(order(), Uids{1});
    const GerData& general = *generals->getGerDataByUID(1);
    EXPECT_TRUE(general.attributeList.empty());
    EXPECT_EQ(general.gerQuality, 1) << "or the old price would be offered until he is told anew";
}

TEST_F(Generals, LevelAndQualityMakeHimStronger)
{
    static constexpr struct {
        uint32_t base;
        int level, quality;
        uint32_t value;
    } examples[] = {{100, 1, 0, 100}, {100, 10, 10, 380}, {250, 1, 1, 267}, {1000, 50, 5, 8343}};
    // The values fit base * (1 + (level - 1) / 10) * 2^(quality / 10) with the fraction dropped:
    // 100 * 1.9 * 2 is 380, and 1000 * 5.9 * 1.41421 is 8343.86, hence 8343.
    for (const auto& example : examples)
        EXPECT_EQ(ZR_GerManager::calGerAttack(example.base, example.level, example.quality), example.value);

    // The table gives the total at which a level ends: one point less is still level 3, exactly
    // this much is level 4. Beyond the last entry the level stays at 250.
    const uint64_t third = generals->getExpByLevel(3);
    EXPECT_EQ(generals->calLevelByExp(0), 1);
    EXPECT_EQ(generals->calLevelByExp(third - 1), 3);
    EXPECT_EQ(generals->calLevelByExp(third), 4);
    EXPECT_EQ(generals->calLevelByExp(~0ull), 250);
    // Levels from outside never leave the table, and the bar never its frame.
    for (int level : {-5, 0, 4, 250, 65535})
        for (uint64_t exp : {uint64_t{0}, third, ~uint64_t{0}}) {
            EXPECT_GE(generals->levelPercent(exp, level), 0);
            EXPECT_LE(generals->levelPercent(exp, level), 100);
        }
}

TEST_F(Generals, RanksGiveNameTierAndColour)
{
    static const struct {
        int quality;
        const char *name, *tier, *rank;
        int grade;
    } looks[] = {
        {0, "关羽", "", "", 5},
        {1, "关羽(1阶)", "", "+1", 5},
        {7, "觉醒关羽(7阶)", "rank_2.png", "+7", 5},
        {10, "神关羽(10阶)", "rank_3.png", "", 6},
        {20, "极关羽(20阶)", "rank_5.png", "", 7},
        {21, "关羽(21阶)", "", "+1", 7},
    };
    // The grade rises by one at 10 and again at 20, and the rank counts anew from there, so 21
    // shows +1 and the round numbers show none. The card's frame follows the five stars he was
    // born with and not the grade.
    for (const auto& expected : looks) {
        const GerLook look(guanYu, expected.quality);
        EXPECT_EQ(look.name(), expected.name);
        EXPECT_EQ(look.tierFrame(), expected.tier);
        EXPECT_EQ(look.rank(), expected.rank);
        EXPECT_EQ(look.grade(), expected.grade);
        EXPECT_EQ(look.frames().cardFrame, "frame_icon_5.png");
    }
    EXPECT_EQ(GerLook(9999, 3).name(), "");
}

TEST_F(Generals, DestiniesHoldThroughTheLineupTheAidesAndWhatIsWorn)
{
    using enum ZR_TeamData::DestinyState;
    // Both lookups are made at each call, so the same question can be put again after the lineup
    // has changed. The id has to be in the table, as the result is dereferenced.
    const auto state = [this](int id, uint64_t uid) {
        return team->IsUnLockDestiny(*ZR_DestinyManager::getInstance()->getDestinyDataByID(id),
                                     generals->getGerDataByUID(uid));
    };
    constexpr int oath = 13, fishInWater = 14, dragonBlade = 41; // they need 关羽 and 张飞, 诸葛亮, his blade
    comes(1, liuBei);
    comes(2, guanYu);
    comes(3, zhangFei);
    comes(4, zhugeLiang);
    // All three are owned by now, but none stands in the lineup, and owning them is not enough.
    EXPECT_EQ(state(oath, 1), Inactive);
    stand(10412, {1, 2});
    EXPECT_EQ(state(oath, 1), Inactive);
    stand(10412, {1, 2, 3});
    EXPECT_EQ(state(oath, 1), Active);

    // An aide counts once the first box of his place names him.
    stand(10451, {4});
    EXPECT_EQ(state(fishInWater, 1), Inactive);
    team->aides[0].boxes[0].id = 1005;
    EXPECT_EQ(state(fishInWater, 1), ByAides);

    EXPECT_EQ(state(dragonBlade, 2), Inactive);
    wears(2, blade);
    EXPECT_EQ(state(dragonBlade, 2), Active);
}

TEST_F(Generals, TheLineupKnowsThemAgainWhenAllAreToldAnew)
{
    comes(1, liuBei), comes(2, guanYu);
    stand(10412, {1}), stand(10451, {2});
    Request page(14027);
    page.u8(1).u8(1).u16(2);
    // Both come again with level 30 instead of 1, so an old object still held by the team would
    // give itself away.
    for (const uint64_t uid : {1, 2})
        page.u64(uid).u16(uid == 1 ? liuBei : guanYu).u16(0).u16(30).u32(0).u32(0).u64(0).u64(0);
    hear(page);
    // Compares pointers: the full list may replace the objects, and the place must then point at
    // the one the store holds now.
    EXPECT_EQ(team->slots[0].ger, generals->getGerDataByUID(1));
    EXPECT_EQ(team->aides[0].ger->gerLevel, 30);
}

TEST_F(Generals, APlaceKeepsItsThingsWhenAnotherTakesIt)
{
    comes(1, liuBei);
    comes(2, guanYu);
    stand(10412, {1});
    wears(1, blade);
    ASSERT_EQ(ItemManager::getInstance()->getItemArray().size(), 1u);
    team->cs_ger_standup(1, 2);
    hear(Request(10408).u8(1).u8(1).u64(2));
    EXPECT_EQ(team->slots[0].ger->gerID, 2u);
    // No message about items was heard in between; the team itself hands the blade from 1 to 2
    // when the place changes hands.
    EXPECT_EQ(ItemManager::getInstance()->getItemArray()[0]->itemGerID, 2u);

    // Requests and replies count places from 1, slots from 0, so place 6 is slots[5].
    team->cs_ger_move_pos(1, 6);
    hear(Request(10410).u8(1).u8(1).u8(6));
    EXPECT_FALSE(team->slots[0].ger);
    EXPECT_EQ(team->slots[5].ger->gerID, 2u);
    team->cs_ger_move_pos(6, 1);
    // A refusal has to leave him where he was, so the move may not be carried out before the
    // answer.
    hear(Request(10410).u8(2));
    EXPECT_EQ(team->slots[5].ger->gerID, 2u);
}

TEST_F(Generals, PlacesThatHisLevelKeepsClosedAreTheLastOnes)
{
    using Free = std::vector<bool>;
    const auto freePlaces = [this] {
        Free free;
        for (int place = 0; place < 6; ++place) free.push_back(team->isPlaceFree(place));
        return free;
    };
    comes(1, zhangFei), comes(2, guanYu), comes(3, liuBei);
    ZR_RoleData::getInstance()->level = 4; // three may fight
    EXPECT_EQ(freePlaces(), (Free{true, true, true, false, false, false}));
    // One general on place 2 uses up one of the three allowed, which leaves places 1 and 3 free; 4
    // to 6 stay closed.
    hear(Request(10412).u16(1).u64(1).u8(2).u16(0));
    EXPECT_EQ(freePlaces(), (Free{true, false, true, false, false, false}));
    stand(10412, {1, 2, 3});
    EXPECT_EQ(freePlaces(), Free(6, false));
}

// More than his lord's level let him use: one meal wakes it.
TEST_F(Generals, WhoHasLearntMoreThanHisLevelIsFedAllTheSame)
{
    ZR_RoleData::getInstance()->level = 13;
    // His experience lies 900 past the end of level 12, yet he is still at 12. His lord is at 13,
    // so there is room for one more level.
    comes(1, zhangFei, 0, 12, generals->getExpByLevel(12) + 900);
    comes(2, miZhu), comes(3, miZhu);
    GerMeal meal;
    EXPECT_TRUE(meal.fill(*generals->getGerDataByUID(1)));
    // Two meals are on offer, but the level is already earned, so a second one would be wasted.
    EXPECT_EQ(meal.things().size(), 1u);
}

TEST_F(Generals, ARankUpNeverPassesATier)
{
    const auto paid = [this](int quality) { return generals->getRankCostMoeny(quality, 4); };
    comes(1, zhangFei, 3, 7);
    GerData& general = *generals->getGerDataByUID(1);
    EXPECT_EQ(spareCardFor(general), nullptr);
    EXPECT_EQ(RankUp(general, nullptr).quality, 4);

    comes(2, zhangFei, 5, 9);
    comes(3, zhangFei, 1);
    comes(4, zhangFei, 1);
    comes(6, zhangFei, 1, 8, 900); // has learnt something
    stand(10412, {4});
    // Only 3 will do: 4 stands in the lineup, 6 has learnt something, and 2 with his quality of 5
    // is passed over as well.
    const GerData* spare = spareCardFor(general);
    ASSERT_TRUE(spare);
    EXPECT_EQ(spare->gerID, 3u);
    EXPECT_EQ(RankUp(general, spare).quality, 5); // ends on the tier
    // getRankCostMoeny gives the sum up to a quality, so what has been paid for both cards is
    // taken off the price of the new one: 3 + 1 + 1 makes 5.
    EXPECT_EQ(RankUp(general, spare).silver, paid(5) - paid(3) - paid(1));

    const RankUp next(general, generals->getGerDataByUID(2));
    EXPECT_EQ(next.quality, 4); // 3 + 5 + 1 would pass it
    // The higher level of the two survives, here that of the card that is used up.
    EXPECT_EQ(next.level, 9);

    grows(1, 1, 7); // 精英 begins at 2
    // A sum past the tier is held one below it: 5 - 1 gave 4 before, and 2 - 1 leaves him at 1
    // here. With no rise there is neither a price nor a level to take over.
    const RankUp barred(general, generals->getGerDataByUID(2));
    EXPECT_EQ(barred.quality, 1);
    EXPECT_EQ(barred.level, 7);
    EXPECT_EQ(barred.silver, 0);
}

TEST_F(Generals, TheWayToTheNextRankDependsOnStarsAndTier)
{
    using enum RankStep;
    static constexpr uint16_t zhouTai = 71; // 3 stars
    static constexpr struct {
        uint16_t type, quality;
        RankStep step;
    } examples[] = {{miZhu, 0, None},           {zhouTai, 1, ByCard},   {zhouTai, 4, ByMaterials},
                    {zhouTai, 9, ByMaterials},  {zhouTai, 10, None},    {zhangFei, 1, ByCard},
                    {zhangFei, 9, ByMaterials}, {zhangFei, 10, ByCard}, {guanYu, 19, ByMaterials},
                    {guanYu, 20, None}};
    uint64_t uid = 0;
    // The quality is the one he starts from, so 4 and 9 are the last steps before 5 and 10. Three
    // stars end at 10 and five at 20, while four stars go on past 10.
    for (const auto& example : examples) {
        comes(++uid, example.type, example.quality);
        EXPECT_EQ(nextRankStep(*generals->getGerDataByUID(uid)), example.step)
            << example.type << " at " << example.quality;
    }
}

// Two equal prizes, silver and gold: whatever is drawn, all that is left stays on the board once.
TEST_F(Generals, ADrawnCardChangesPlacesWithTheOneThatWasTurned)
{
    const auto* deal = ZR_CallGeneralData::getInstance();
    const auto prize = [](int kind, uint32_t value) {
        return ZR_CallGeneralData::convertDataToCard(kind, value);
    };
    // Two cards are turned already, at places 0 and 3, so this is turn 3. The four prizes left
    // fill the gaps in order: 1 and 2 both get 关羽, 4 the silver and 5 the gold.
    hear(Request(11102)
             .u16(2)
             .u8(0)
             .u8(1)
             .u32(4)
             .u8(3)
             .u8(2)
             .u32(121)
             .u16(4)
             .u8(1)
             .u32(4)
             .u8(1)
             .u32(4)
             .u8(4)
             .u32(5000)
             .u8(3)
             .u32(20));
    EXPECT_EQ(deal->queryCurrentCallGeneralTurn(), 3);
    EXPECT_EQ(deal->queryCurrentCallGeneralState(), ZR_CallGeneralData::Open);
    EXPECT_EQ(deal->cards[4].prize, prize(4, 5000));

    const auto draw = [](size_t place, const Request& reply) {
        ZR_CallGeneralData::getInstance()->cs_card_draw(place);
        hear(reply);
    };
    draw(5, Request(11106).u8(1).u8(5).u16(1).u8(1).u32(4)); // the gold's card shows 关羽, who lay at 1
    EXPECT_TRUE(deal->cards[5].isTaked);
    EXPECT_EQ(deal->cards[5].prize, prize(1, 4));
    // The gold moves to where the drawn prize lay. Only the first of the two equal prizes gives
    // way, so the one at 2 stays.
    EXPECT_EQ(deal->cards[1].prize, prize(3, 20));
    EXPECT_EQ(deal->cards[2].prize, prize(1, 4));
    EXPECT_FALSE(deal->cards[1].isTaked || deal->cards[2].isTaked);

    draw(1, Request(11106).u8(1).u8(1).u16(1).u8(2).u32(7)); // nobody has dealt that
    draw(9, Request(11106).u8(1).u8(9).u16(1).u8(1).u32(4)); // nor has the board such a place
    // Two turned before and one now make turn 4; the two impossible answers didn't count.
    EXPECT_EQ(deal->queryCurrentCallGeneralTurn(), 4);
    draw(1, Request(11106).u8(2));
    EXPECT_EQ(asked.back(), "box 温馨提示|神兵符和元宝都不足，是否前往充值？");
    upstairs::press();
    EXPECT_EQ(asked.back(), "goTo 5 31");
}
