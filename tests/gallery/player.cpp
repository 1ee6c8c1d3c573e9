/*
 * Lists the exhibits for the home page in several states, the challenges page and the main unit.
 * The helpers change the shared managers first and call home last, so the page is built from the
 * changed state.
 */
#include "Gallery.h"

#include "engine/Director.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TutorialManager.h"
#include "player/home/ZR_LayerMainUnit.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/ZR_TeamData.h"

static const auto home = onPage(page::home);

// Free energy at noon, and the reward for staying can be taken.
static Ref<Node> homeWithGifts()
{
    // The span runs from 0 to the largest unsigned number, so the gift is open whatever the hour.
    ZR_MoneyEevntManager::getInstance()->energyGifts[0] = {0, ~0u, 20, 1, 1};
    ZR_OnlineRewardData::getInstance()->readyTime = 0;
    return home();
}

// A lord with the longest name, the most of everything, and all doors that there are.
static Ref<Node> homeOfPlenty()
{
    auto* role = ZR_RoleData::getInstance();
    role->name = "齐天大圣孙悟空到此一游";
    role->level = 250;
    role->vipLevel = 15;
    // The largest signed 32-bit number, which is the longest that such a field can show.
    role->gold = role->coin = role->reputation = 2'147'483'647;
    role->energy = {.left = 9999, .max = 255};
    // Empty places have no general and are skipped. The comma joins both assignments into one
    // statement, so the check covers the two.
    for (const auto& slot : ZR_TeamData::getInstance()->slots)
        if (slot.ger) slot.ger->gerFightPower = 16'000'000, slot.ger->gerLevel = 250;
    role->goldPay = 0;
    hear(Request(13719).u8(1));
    hear(Request(11531).u8(kmMailsSystem).u16(300));
    // Runs a frame after both messages, so that anything they leave for the next one is done
    // before the page is built.
    director::frame(0, false);
    return home();
}

// For the newcomer the comma operator ends the tutorial first and then returns the home page.
static const Exhibits player{
    {"ZR_LayerMain", home},
    {"ZR_LayerMain newcomer", [] { return ZR_TutorialManager::getInstance()->skipTutorial(), home(); },
     "newcomer"},
    {"ZR_LayerMain gifts", homeWithGifts},
    {"ZR_LayerMain lord60", home, "lord60"},
    {"ZR_LayerMain plenty", homeOfPlenty, "lord60"},
    {"ZR_LayerDugeonAll", onPage(page::challenges), "lord60"},
    {"ZR_LayerDugeonAll lord12", onPage(page::challenges), "lord12"},
    {"ZR_LayerMainUnit", [] { return make<ZR_LayerMainUnit>(); }},
};
