/*
 * Tests who fights, who helps, what they wear and how strong that makes them. The tests act
 * through the pages or call the requests of ZR_TeamData and ItemManager directly, then compare the
 * client's data with the server's. Strength is reckoned in several ways, and they must agree: the
 * general's own values, a sum made here from its parts, the comparison with other lords and the
 * record of a fight. The server's script runs before the login in the fixture. Later changes need
 * a moment to pass before they are read.
 */
#include "Player.h"

#include "battle/data/FightRecord.h"
#include "generals/data/ZR_DestinyManager.h"
#include "generals/data/ZR_GerManager.h"
#include "generals/data/ZR_StarGerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "team/data/OtherLineup.h"
#include "team/widgets/ZR_NodeGerAid.h"

#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/nodes/List.h"

#include <algorithm>

// A lord of level 45: Guan Yu with the only helmet, Zhang Fei and Lü Bu fight, and Cao Cao helps from the first of two
// places that are open.
class Lineup : public PlayerTest
{
protected:
    Lineup()
    {
        // Runs before he logs in, so the client gets all of this with its first data and needs no
        // push.
        server.run("set level = 45\n"
                   "add aides(place 1, general 5)\n"
                   "add aides(place 2)\n"
                   "for item in items where item.uid = 116\n"
                   "    set item.general = 1\n"
                   "    set item.place = 4\n");
        startAtHome();
    }

    void drag(const std::string& from, const std::string& to)
    {
        // Both ends are measured before the finger goes down. The short first step makes it a
        // drag, and the wait at the end leaves time for the server's reply.
        const Point start = middle(from), end = middle(to);
        touches::began(0, start);
        touches::moved(0, {start.x, start.y + 20});
        touches::moved(0, end);
        touches::ended(0, end);
        pass(0.5f);
    }

    // Chooses the helmet for the general whose page is open, and ends when that page is back. It
    // doesn't ask whether the server agreed, so it serves for refusals, too.
    void takeHelmet()
    {
        tap("头盔");
        const Point button = middle(see("装备", Match::Whole));
        pass(0.5f);
        touches::began(0, button);
        touches::ended(0, button);
        see("布阵");
    }

    static Point middle(Label* label)
    {
        const Rect box = label->worldBox();
        return {box.x + box.width / 2, box.y + box.height / 2};
    }
    Point middle(const std::string& text) { return middle(see(text)); }

    // Gives the general who wears the item, or 0 if nobody does. The item must exist, since the
    // result of the search is used at once.
    static uint64_t wearer(uint64_t item)
    {
        return ItemManager::getInstance()->getItemDataByUID(item)->itemGerID;
    }
};

TEST_F(Lineup, AGeneralTakesAnothersHelmet)
{
    tap("张飞");
    see("布阵");
    const auto* team = ZR_TeamData::getInstance();
    const uint64_t before = team->slots[1].ger->gerFightPower, lender = team->slots[0].ger->gerFightPower;
    takeHelmet();
    pass(0.5f);
    // One request does both: it names the general who gets the helmet and the wearer who loses it.
    EXPECT_EQ(std::ranges::count(server.requests(), "10611 general 2, place 4, uid 116, wearer 1"), 1);
    EXPECT_EQ(wearer(116), 2u);
    EXPECT_GT(team->slots[1].ger->gerFightPower, before);
    EXPECT_LT(team->slots[0].ger->gerFightPower, lender);

    ItemManager::getInstance()->cs_item_down_equip(2, 4);
    pass(0.5f);
    EXPECT_EQ(wearer(116), 0u);
    // Exactly the old value, so nothing of the helmet's strength is left behind.
    EXPECT_EQ(team->slots[1].ger->gerFightPower, before);
}

TEST_F(Lineup, WhoTakesAPlaceIsShownInTheOthersArms)
{
    tap("关羽");
    tap("更换");
    tapIn("孙权", "上阵");
    see("孙权", Match::Whole);
    see("青龙偃月刀");
    // What Guan Yu wore has gone to the one who took his place.
    EXPECT_EQ(wearer(101), 4u);
}

TEST_F(Lineup, TheStripOfPortraitsStaysWhereItWasTurned)
{
    const auto strip = make<List>();
    strip->setDirection(Direction::Horizontal);
    strip->setSize({240, 56});
    director::runningScene()->add(strip);
    // Fills the strip again with nine portraits, as a page does when it is shown anew, and tells
    // how far it is turned.
    const auto show = [&](int chosen) {
        showStrip(*strip, 9, chosen, [](int) { return make<Node>(); });
        pass(0.3f);
        return strip->offset().x;
    };
    show(0);
    turnStrip(*strip, 1);
    pass(0.5f);
    const float turned = strip->offset().x;
    EXPECT_LT(turned, -100);
    // The same choice leaves the strip alone, although the chosen one may be out of sight. A new
    // choice to the left of what is seen turns it back, and the offset grows towards 0.
    EXPECT_EQ(show(0), turned);
    EXPECT_GT(show(1), turned) << "who is chosen comes into sight";
}

TEST_F(Lineup, AnotherLordsBareArmsAreSeen)
{
    // Stands in for the server with a lord who has a single general with a single weapon and
    // nothing else, so that the page has to do with empty lists.
    server.answer(10442, "ask u32 other, u16 server\n"
                         "reply 10443: u32 other, str \"x\", u16 50, u64 1,\n"
                         "    u16 [ { u64 7, u16 4, u16 0, u16 10, u32 5, u32 5, u64 1, u64 1 } ],\n"
                         "    u16 [ { u64 0, u16 121, u8 0, u8 0, u64 7, u8 1, u32 0, u16 0 } ],\n"
                         "    u16 [ { u64 7, u8 1 } ], u16 0, u16 0, u16 []");
    ZR_ServerList::getInstance()->servers = {{2, "官渡之战", 3, "h:1"}};
    ZR_TeamData::getInstance()->cs_ger_view_other(2003, 3);
    see("阵容对比");
    tap("鲁肃");
    see("青龙偃月刀");
    EXPECT_TRUE(isShown("官渡之战")) << "where he is from";
}

TEST_F(Lineup, SwornBrothersStrengthenEachOther)
{
    auto* team = ZR_TeamData::getInstance();
    const uint64_t before = team->slots[0].ger->gerFightPower;
    server.run("gain_general(type 1)"); // Liu Bei, the third of them
    pass(0.1f);
    // The general just gained has number 12, and goes to the fourth place.
    team->cs_ger_standup(4, 12);
    pass(0.1f);
    EXPECT_GT(team->slots[0].ger->gerFightPower, before);

    server.run("gain_general(type 1)");
    pass(0.1f);
    // Another general, number 13, but of the same kind as the one who already fights: that is what
    // is refused.
    team->cs_ger_standup(5, 13);
    see("同名武将不能同时出战");
}

// Liu Bei, with his sword, helps his brothers from a place that was drilled for him; Zhuge Liang and Diao Chan, whom Lü Bu
// would like beside him, help from others.
TEST_F(Lineup, DestiniesStrengthenWhereTheirPagesSaySo)
{
    using enum ZR_TeamData::DestinyState;
    auto* team = ZR_TeamData::getInstance();
    auto* items = ItemManager::getInstance();
    const auto* generals = ZR_GerManager::getInstance();
    server.run("add aides(place 3)\n"
               "for aide in aides where aide.place = 1 set aide.special = 1001\n"
               "tell_aides\n"
               "gain_general(type 1)\n"
               "gain_general(type 5)\n"
               "gain_general(type 88)");
    pass(0.1f);
    // The three generals gained above are numbered 12, 13 and 14 in their order, and go to places
    // 1, 2 and 3. The first of them takes the place of the one who helped there.
    for (const int place : {1, 2, 3}) team->cs_ger_lieu_standup(place, uint64_t(11 + place));
    items->cs_item_up_equip(12, 1, *items->getItemDataByUID(111));
    pass(0.2f);

    // The destinies of a general's kind, in the order of its list. Numbers without data are left
    // out.
    const auto destinies = [](const GerData& general) {
        std::vector<const ZR_DestinyData*> destinies;
        for (const int id : general.templete()->destinyIDs)
            if (const auto* destiny = ZR_DestinyManager::getInstance()->getDestinyDataByID(id))
                destinies.push_back(destiny);
        return destinies;
    };
    std::vector<std::string> held;
    // Reckons the attack from its parts and compares it with the general's own. It also notes each
    // destiny in force, so the order of the calls below decides the order in the list.
    const auto check = [&](const GerData& general) {
        const auto bare = general.strengthAt(general.gerLevel, general.gerQuality);
        float attack = float(bare.attack), percent = 100;
        for (const auto& item : items->getItemArray())
            if (item->itemGerID == general.gerID)
                attack +=
                    item->templete()->getAtrribute(ItemTemplete::Attack, item->itemLevel, item->itemRank);
        for (const auto* destiny : destinies(general)) {
            if (team->IsUnLockDestiny(*destiny, &general) == Inactive) continue;
            held.push_back(destiny->destinyName);
            // The values are hundredths of a percent, and they add up before they multiply: two of
            // 1000 make 120 percent, and an attack of 500 becomes 600.
            for (const auto& bonus : destiny->attributes)
                if (bonus.type == 17) percent += bonus.value / 100;
        }
        // Leaves room for the rounding of the single parts.
        EXPECT_NEAR(general.gerAttack, attack * percent / 100, 3) << general.templete()->gerName;
    };
    for (size_t place = 0; place < 3; ++place) check(*team->slots[place].ger);
    for (size_t place = 0; place < 3; ++place) check(*team->aides[place].ger);
    // First the destinies of the fighters, then of the helpers. A name comes twice when two
    // generals hold it.
    const std::vector<std::string> expected{"武圣神兵", "千里追风", "立马横矛", "辕门射戟",
                                            "雌雄双剑", "桃园结义", "如鱼得水", "如鱼得水"};
    EXPECT_EQ(held, expected);

    // Stays 0 if the answer never comes. Without the check at the end, comparisons that weren't
    // made would pass for good ones.
    size_t compared = 0;
    team->cs_ger_view_other_dtl(ZR_RoleData::getInstance()->uid, 0, [&](const LineupDetail& lineup) {
        for (const auto& place : lineup.places)
            for (const auto* destiny : destinies(*place.ger))
                EXPECT_EQ(lineup.stateOf(*destiny, place),
                          team->IsUnLockDestiny(*destiny, generals->getGerDataByUID(place.ger->gerID)))
                    << destiny->destinyName;
        compared = lineup.places.size();
    });
    pass(0.2f);
    EXPECT_EQ(compared, 3u);
}

// On the ladder, and in the guilds' war. Jiang Gan's number is that of his kind, too.
TEST_F(Lineup, AnotherLordsGeneralsFightAsTheyAreCompared)
{
    // A number for the test's own use: the script pushes the record of a fight under it, and the
    // handler below reads it into fight.
    constexpr uint16_t record = 9999;
    std::optional<sc_fight> fight;
    const auto ear = make<Node>();
    registerResponseObject(record, ear, [&fight](SerBuffer& reply) { fight = sc_fight::read(reply); });
    server.run("begin_war\n"
               "add generals(uid 60, type 60)\n"
               "add lineup(place 4, general 60)");
    // The same check for both lists, each with one of its lords. The foes of the war are there
    // because begin_war has run.
    for (const auto& [uid, list] : {std::pair{2003u, "lords"}, {5001u, "war_foes"}}) {
        LineupDetail lineup;
        ZR_TeamData::getInstance()->cs_ger_view_other_dtl(uid, 0,
                                                          [&](LineupDetail his) { lineup = std::move(his); });
        // For the first lord the script reads: for foe in lords where foe.uid = 2003, and the
        // record goes out as 9999.
        server.run(fillIn("for foe in %s where foe.uid = %d\n"
                          "    let battle = fight(lord foe)\n"
                          "    push %d: raw battle.record",
                          list, uid, record));
        pass(0.2f);
        // The places are used by their index below, so all six have to be there.
        ASSERT_EQ(lineup.places.size(), 6u);
        EXPECT_GT(lineup.aidHp, 0);
        ASSERT_TRUE(fight);
        for (const auto& fighter : fight->fighters) {
            EXPECT_FALSE(fighter.isMonster()) << "his name lacks his tier";
            // Only the other lord's side is compared. His positions run below zero: -1 is the
            // first place, with index 0, and -6 the sixth, with index 5.
            if (fighter.position > 0) continue;
            const GerData& compared = *lineup.places[size_t(-fighter.position) - 1].ger;
            EXPECT_EQ(fighter.gerTypeID, compared.gerTypeID);
            // The help counts in parts of ten thousand: with 8000 health and an aidHp of 500 he
            // has 8400 in the fight.
            EXPECT_NEAR(fighter.hpMax, double(compared.gerHpMax) * (10000 + lineup.aidHp) / 10000, 1);
        }
    }
}

TEST_F(Lineup, NobodyWearsWhatTheSmithCantMake)
{
    for (uint32_t uid = 2001; uid <= 2030; ++uid) {
        ZR_TeamData::getInstance()->cs_ger_view_other_dtl(uid, 0, [](const LineupDetail& lineup) {
            for (const auto& place : lineup.places)
                for (const auto& item : place.items)
                    EXPECT_TRUE(!item || item->itemRank <= item->templete()->highestRank()) << item->itemID;
        });
        pass(0.1f);
    }
}

TEST_F(Lineup, TheFirstStarOfFateOpensByItself)
{
    tap("关羽");
    tap("命星");
    see("命 星");
    // Nobody has pressed anything on the page: opening it was enough for the first star.
    EXPECT_EQ(ZR_StarGerManager::getInstance()->stars.size(), 1u);
}

TEST_F(Lineup, ARefusalLeavesEverythingWhereItIs)
{
    tap("张飞");
    // The server says no, so the helmet must stay with general 1, while the page returns as it
    // does after a success.
    server.answer(10611, "reply 10612: u8 7");
    takeHelmet();
    see("该武将未出战");
    EXPECT_EQ(wearer(116), 1u);

    tap("布阵");
    see("前 排");
    pass(0.5f);
    server.answer(10409, "reply 10410: u8 2");
    const float before = middle("关羽").x;
    drag("关羽", "吕布");
    // Exactly where it was: the refused card has gone all the way back.
    EXPECT_EQ(middle("关羽").x, before);
}

TEST_F(Lineup, TheFormationMovesFightersAndThoseWhoHelp)
{
    goTo(page::lineup);
    see("前 排");
    pass(0.5f);
    drag("关羽", "吕布");
    // The slots count from 0, so this is the third place, where Lü Bu stood.
    EXPECT_EQ(ZR_TeamData::getInstance()->slots[2].ger->gerID, 1u);
    EXPECT_GT(middle("关羽").x, middle("吕布").x);

    // The card has no text to find it by, so its place is taken from the heading: 35 below it,
    // with the next one 50 to the right.
    const Point helper = middle("副将助阵") + Point{0, -35}, free = helper + Point{50, 0};
    touches::began(0, helper);
    // A first step to the side makes it a drag, as the same touch without it opens the helper's
    // page below.
    touches::moved(0, {helper.x + 20, helper.y});
    touches::moved(0, free);
    touches::ended(0, free);
    pass(0.5f);
    EXPECT_FALSE(ZR_TeamData::getInstance()->aides[0].ger);
    EXPECT_EQ(ZR_TeamData::getInstance()->aides[1].ger->gerID, 5u);
    touches::began(0, free);
    touches::ended(0, free);
    see("操练"); // his page
}
