/*
 * Does one deed after another to a single general and checks that the lineup's strength changes
 * and that each page shows the new number. The script clears his household and lays out what the
 * deeds use up. The deeds go through the managers, not the buttons, and build on one another, so
 * their order matters.
 */
#include "Player.h"

#include "generals/data/ZR_GerManager.h"
#include "generals/data/ZR_StarGerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Pages.h"
#include "team/data/ZR_TeamData.h"

// Zhang Fei fights alone, so that his strength is the lineup's, too. All that the deeds take lies ready.
static constexpr const char* alone =
    "set level = 40\nset silver = 9000000\nset reputation = 9000\n"
    "clear generals\nclear lineup\nclear items\n"
    "add generals(uid 1, type 8, rank 3)\nadd generals(uid 2, type 8)\nadd generals(uid 3, type 29, exp "
    "2000)\n"
    "add lineup(place 1, general 1)\n"
    "add items(uid 1, type 114, rank 8)\nadd items(uid 2, type 114)\n"
    "for recipe in table \"xml/item/item_rank_god.xml\" where recipe.id = 117\n"
    "    for each in recipe.parts where each.typeid != 21100 add items(uid 1000 + each.typeid, type "
    "each.typeid, number each.num)\n"
    "for recipe in table \"xml/ger_rank_god.xml\" where recipe.id = 42\n"
    "    for each in recipe.parts where each.typeid != 21100 add items(uid 2000 + each.typeid, type "
    "each.typeid, number each.num)\n";

// The second general and the second sword share the type of the first, and are what rank deeds
// with a 2 at the end name. Those that end with 0 name none and draw on the recipe parts.
TEST_F(PlayerTest, WhatChangesAGeneralsStrengthShowsAtOnceOnAllPages)
{
    server.run(alone);
    startAtHome();
    auto* generals = ZR_GerManager::getInstance();
    auto* items = ItemManager::getInstance();
    const struct {
        const char* name;
        std::function<void()> run;
    } deeds[] = {
        {"he takes a sword", [=] { items->cs_item_up_equip(1, 1, *items->getItemDataByUID(1)); }},
        {"it is hammered", [=] { items->cs_item_reinforce(1); }},
        {"it is refined", [=] { items->cs_item_up_rank(1, 2); }},
        {"it is forged", [=] { items->cs_item_up_rank(1, 0); }},
        {"he devours", [=] { generals->cs_ger_eat(1, {generals->getGerDataByUID(3)}); }},
        {"he rises in rank", [=] { generals->cs_ger_up_rank(1, 2); }},
        {"he enters a tier", [=] { generals->cs_ger_up_rank(1, 0); }},
        {"a star opens", [] { ZR_StarGerManager::getInstance()->cs_gerstar_openone(1, 1); }},
    };
    const auto power = [] { return ZR_TeamData::getInstance()->getFightPower(); };
    for (const auto& deed : deeds) {
        SCOPED_TRACE(deed.name);
        const uint64_t before = power();
        deed.run();
        pass(1);
        EXPECT_NE(power(), before);
        // Looks before it goes on, so the page on which the deed was done is checked without being
        // left. That is home for the first deed and the general's page for those after it.
        for (const Page page : {page::general, page::lineup, page::home, page::general}) {
            see(std::to_string(power()), Match::Whole);
            goTo(page);
        }
    }
}
