/*
 * Fills a bag through server packets and checks what the item code makes of it. The helpers of the
 * fixture write packets, hear() hands them to the stores, and the tests read the result back from
 * ItemManager or from the texts in asked. A test of a deed first calls a cs_ method and then hears
 * the reply, because the change to the bag comes with the reply and not with the request. The uids
 * are chosen by the test and tie a request, its reply and the later checks together.
 */
#include "Upstairs.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemAttribute.h"
#include "items/data/ItemManager.h"
#include "items/data/Refining.h"
#include "items/data/TreasureMeal.h"

using upstairs::asked;
using Lines = std::vector<std::string>;
using Uids = std::vector<uint64_t>;

// A bag that the server fills.
class Items : public TablesTest
{
protected:
    Items() { items = ItemManager::getInstance(); }

    // A loose piece: the packet names no general, so the piece lies in the bag and can be spare,
    // fed or forged.
    static void comes(uint64_t uid, uint16_t type, uint8_t level = 1, uint8_t rank = 0, uint16_t exp = 0)
    {
        hear(Request(10613).u16(1).u64(uid).u16(type).u8(level).u8(rank).u16(1).u32(0).u16(exp));
    }
    // A piece on a general, with level 1 and no exp. Only the rank can be chosen.
    static void isWorn(uint64_t uid, uint16_t type, uint64_t general, uint8_t place, uint8_t rank = 0)
    {
        hear(Request(10605).u16(1).u64(uid).u16(type).u8(1).u8(rank).u64(general).u8(place).u32(0).u16(0));
    }
    // The uid must be in the bag, since the result is dereferenced unchecked.
    ItemData& item(uint64_t uid) const { return *items->getItemDataByUID(uid); }
    Uids order() const
    {
        Uids uids;
        for (const auto& item : items->getItemArray()) uids.push_back(item->itemUID);
        return uids;
    }

    // Of 1, 3, 4, 5 and 5 stars.
    static constexpr uint16_t knife = 101, bow = 107, starBlade = 114, skySword = 117, blade = 121;
    static constexpr uint16_t drum = 503, tally = 507, memorial = 510; // treasures of 2, 3, 4 stars
    ItemManager* items;
};

TEST_F(Items, GrowByLevelAndRank)
{
    comes(1, blade, 11, 9);
    EXPECT_EQ(item(1).realName(), "青龙偃月刀 +9");
    // Both factors are one plus a tenth for each level or rank: 1 + 1.1 for level 11 and 1 + 0.9
    // for rank 9.
    EXPECT_EQ(items->getItemCostByUID(1), 79800u); // 20000 * 2.1 * 1.9
    // Each level above the first adds a tenth of 160, so level 11 doubles it; the 4 belongs to
    // rank 10.
    EXPECT_FLOAT_EQ(item(1).templete()->getAtrribute(ItemTemplete::Attack, 11, 10), 160 * 2 * 4);
    comes(2, blade, 35, 3);
    // 20000 * 4.5 * 1.3. A product cut off just below the whole number would give 116999.
    EXPECT_EQ(items->getItemCostByUID(2), 117000u) << "no silver is lost on the way";
    // The same uid comes again as another kind, and item(2) has to answer as the drum from here
    // on. The 3 and the 2 below are its rank and its stars.
    comes(2, drum, 1, 3);
    EXPECT_EQ(attributesOf(item(2)).at(0).value, items->getTresureOtherAttributeValue(7, 3, 2));
    EXPECT_EQ(item(2).progress().text(), "--/--");

    comes(3, blade, 1);
    const ItemTemplete& kind = *item(3).templete();
    // The second level raises the attack by a tenth of 160. What doesn't change is listed without
    // an arrow.
    EXPECT_EQ(attributesRising(item(3), kind, 2, 0), (Lines{"攻击：160→176", "暴击：80"}));
    EXPECT_EQ(items->getEnhanceItemCostByUID(3), 220u);
    // An unknown uid costs nothing instead of failing.
    EXPECT_EQ(items->getEnhanceItemCostByUID(99), 0u);
}

TEST_F(Items, ReachTheLastOfTheLevelsThatTheServerNames)
{
    comes(1, blade, 10);
    // Called for its effect: the store has to exist before the packet with its task is heard.
    ZR_TaskManager::getInstance();
    hear(Request(13602).u16(1).u16(5).u16(0)); // the task to do so three times
    const auto risen = make<Said<ItemRisen>>();
    items->cs_item_max_reinforce(1);
    hear(Request(10623).u8(1).u64(1).u16(3).u16(11).u16(12).u16(14));
    ASSERT_EQ(risen->all.size(), 1u);
    EXPECT_EQ(risen->all[0].levels, (std::vector<uint16_t>{11, 12, 14}));
    // Three levels gained by one request count once for the task.
    EXPECT_EQ(ZR_TaskManager::getInstance()->tasks.at(0).done, 1);
    EXPECT_EQ(item(1).itemLevel, 14);
    items->cs_item_max_reinforce(1);
    // A yes without levels leaves the piece at 14.
    hear(Request(10623).u8(1).u64(1).u16(0));
    EXPECT_EQ(item(1).itemLevel, 14);
    items->cs_item_reinforce(1);
    hear(Request(10621).u8(2));
    EXPECT_EQ(item(1).itemLevel, 14);
    EXPECT_EQ(asked.back(), "box 强化失败|银两不足，不妨先去招财。");
}

TEST_F(Items, AreRefinedWithASpareCopy)
{
    isWorn(1, bow, 5, 1, 3);
    isWorn(2, bow, 6, 1);
    comes(3, bow, 7, 2);
    comes(4, bow);
    // Piece 2 is worn and piece 3 has a level and a rank to lose, which leaves 4.
    EXPECT_EQ(spareCopyOf(item(1))->itemUID, 4u);
    const Refining high(item(1), &item(3)), fresh(item(1), nullptr);
    EXPECT_EQ(high.rank, 5); // the highest for three stars
    EXPECT_EQ(high.level, 7);
    EXPECT_EQ(high.silver, 42000 - 12000 - 4800);
    // Without a material the rank rises by one, from 3 to 4.
    EXPECT_EQ(fresh.rank, 4);
    EXPECT_EQ(fresh.silver, 12000);

    const auto refine = [this](uint64_t material, const Request& reply) {
        items->cs_item_up_rank(1, material);
        hear(reply);
    };
    // Code 2 comes twice in this test. Here the piece is at rank 3 of 5, so the text names the two
    // ranks left; at rank 5 the same code says that the highest is reached.
    refine(3, Request(10626).u8(2).u64(1).u64(3));
    EXPECT_EQ(asked.back(), "box |材料的品阶过高，这件装备最多还能提升2阶。");
    EXPECT_EQ(order(), (Uids{1, 2, 3, 4}));
    refine(3, Request(10626).u8(1).u64(1).u64(3).u8(7).u8(5));
    EXPECT_EQ(order(), (Uids{1, 2, 4}));
    EXPECT_EQ(item(1).itemRank, 5);
    refine(4, Request(10626).u8(2).u64(1).u64(4));
    EXPECT_EQ(asked.back(), "box |装备已经达到最高品阶。");
}

// The old piece stays with its general until the server has made the new one.
TEST_F(Items, AreForgedInTheHandsOfTheirWearer)
{
    isWorn(1, starBlade, 5, 1, 9);
    EXPECT_EQ(items->getItemForgeTempleteByID(item(1).templete()->breakthroughID).size(), 4u);
    // No material piece is named, hence the 0: this is forging and not refining with a copy.
    items->cs_item_up_rank(1, 0);
    hear(Request(10626).u8(9).u64(1).u64(0));
    EXPECT_EQ(item(1).itemGerID, 5u);
    EXPECT_EQ(asked.back(), "box |锻造需要的材料不足。");

    // The yes, the new piece and the old one's end come in any order; until the new one is there nothing can be pressed.
    constexpr int yes = 0, oldGoes = 1, newComes = 2;
    uint64_t old = 1;
    for (const auto order :
         {std::array{newComes, yes, oldGoes}, {oldGoes, newComes, yes}, {yes, oldGoes, newComes}}) {
        const uint64_t forged = old + 1;
        items->cs_item_up_rank(old, 0);
        // The new piece is first heard of as a loose one. Packet 10627 then puts it in the place
        // of the old one.
        comes(forged, skySword, 1, 1);
        for (const int what : order) {
            EXPECT_TRUE(upstairs::isWheelTurning() || item(forged).itemGerID) << what;
            if (what == yes) hear(Request(10626).u8(12).u64(old).u64(0));
            if (what == oldGoes) hear(Request(10619).u16(1).u64(old));
            if (what == newComes) hear(Request(10627).u64(old).u64(forged));
        }
        EXPECT_FALSE(upstairs::isWheelTurning());
        // The loop variable hides the method of the same name, hence this->.
        EXPECT_EQ(this->order(), Uids{forged});
        EXPECT_EQ(item(forged).itemGerID, 5u);
        EXPECT_EQ(item(forged).itemPos, 1);
        old = forged;
    }
}

TEST_F(Items, TreasuresLearnFromWhatIsFedToThem)
{
    comes(1, tally);
    comes(2, drum, 1, 1, 40);
    comes(3, memorial); // more stars than the eater
    comes(4, tally, 1, 0, 590);
    isWorn(5, drum, 9, 5);
    comes(6, drum);
    EXPECT_EQ(item(1).progress().text(), "0/60");

    TreasureMeal meal;
    meal.fill(item(1)); // neither what has a rank nor what is worn
    // The memorial stays out for its stars, piece 2 for its rank and piece 5 for being worn.
    EXPECT_EQ(meal.things(), (Uids{6, 4}));
    // The plain drum gives 8; the tally gives 10 for itself and the 590 it has learned.
    EXPECT_EQ(meal.expFor(item(1)), 8 + 600);
    EXPECT_EQ(meal.rankOf(item(1)), 4);
    meal.add(2);
    // For a drum as eater, 6 is the eater itself and 4 has more stars. Piece 2 stays despite its
    // rank, since it was added by hand.
    meal.keepWhatSuits(item(6));
    EXPECT_EQ(meal.things(), Uids{2});

    items->cs_item_eat(1, {6, 4});
    hear(Request(10634).u8(6));
    EXPECT_EQ(order().size(), 6u);
    items->cs_item_eat(1, {6, 4});
    hear(Request(10634).u8(1).u64(1).u8(4).u16(608));
    // Worn pieces come first, then those with more stars.
    EXPECT_EQ(order(), (Uids{5, 3, 1, 2}));
    // Of the 608, the way to rank 4 has taken 600.
    EXPECT_EQ(item(1).progress().text(), "8/300");
}
