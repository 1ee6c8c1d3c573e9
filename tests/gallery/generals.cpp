/*
 * Shows the windows about generals: their cards and skills, training, stars, recruiting and the
 * handbook. An entry's preparing function requests the player's data or feeds in made-up messages
 * through hear, and its opener builds a window from what the managers then hold. Where an opener
 * names a general by uid, that general must exist in the data of the entry's player. together lays
 * small widgets side by side; showGeneral and its like put up their own window, so their openers
 * return null.
 */
#include "Gallery.h"

#include "generals/ZR_CallGeneralMainView.h"
#include "generals/ZR_LayerGerEnhance.h"
#include "generals/ZR_LayerGerEnhanceSpecial.h"
#include "generals/ZR_LayerGerUnion.h"
#include "generals/ZR_LayerGerUpdate.h"
#include "generals/ZR_LayerShowPic.h"
#include "generals/ZR_LayerStarGer.h"
#include "generals/ZR_NodeGerList.h"
#include "generals/ZR_NodeUpdateGerList.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_StarGerManager.h"
#include "generals/widgets/ZR_LayerGeneralinfo.h"
#include "generals/widgets/ZR_NodeGer.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "generals/widgets/ZR_NodeGerSkillDetail.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include "engine/Director.h"

// Requests what the windows read: the lord, his generals, the lineup, the cards and the items.
// Some openers below dereference a general found by uid, which needs these answers to have
// arrived.
static void loadGenerals()
{
    ZR_RoleData::getInstance()->cs_role_info();
    ZR_GerManager::getInstance()->cs_ger_info();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    ZR_CallGeneralData::getInstance()->cs_card_get_list();
    ItemManager::getInstance()->cs_item_bag();
    ItemManager::getInstance()->cs_item_equip();
}

// A general as strong as can be, of a lord who is so, too; and whom he may devour.
constexpr uint64_t strongest = 10000;
// Rank and level are template arguments so that each instance is a plain function the table can
// hold. The strongest gets uid 10000 and the eight others 10001 to 10008, all of kind 29, rank 0
// and level 250.
template <uint16_t rank, uint16_t level>
static void hearOfTheStrongest()
{
    const auto comes = [](uint64_t uid, uint16_t type, uint16_t quality, uint16_t atLevel) {
        // Experience is looked up for the level before: getExpByLevel(249) for a general of level
        // 250.
        const uint64_t exp = ZR_GerManager::getInstance()->getExpByLevel(atLevel - 1);
        // Written as if it came from the server, so the order and width of the fields have to fit
        // what the handler of 10406 reads.
        hear(Request(10406).u64(uid).u16(type).u16(quality).u16(atLevel).u32(0).u32(0).u64(0).u64(exp));
    };
    comes(strongest, 4, rank, level);
    for (uint64_t food = 1; food <= 8; ++food) comes(strongest + food, 29, 0, 250);
}
template <class Window>
static Ref<Node> aboutTheStrongest()
{
    // Raises the lord to 250 before the window is made, whoever the player is; that includes
    // newcomer, whose entry shows a general of level 240.
    ZR_RoleData::getInstance()->level = 250;
    return make<Window>(strongest, GerCarousel::Everybody);
}

// Two cards of six are taken.
static void hearOfDearCards()
{
    Request deal(11102);
    // Two taken cards, each led by an extra byte, 0 and 1; then a count of 4 and four cards of a
    // byte and a 32-bit number. The counts must match the entries that follow them, or the reader
    // loses its place.
    deal.u16(2).u8(0).u8(4).u32(400000000).u8(1).u8(2).u32(22118);
    deal.u16(4).u8(1).u32(4).u8(2).u32(25215).u8(3).u32(9999999).u8(5).u32(88888888);
    hear(deal);
}

static void loadHandbook()
{
    for (const auto kind : {ZR_DataShowPic::Generals, ZR_DataShowPic::Items})
        ZR_DataShowPic::getInstance()->cs_gather_get_list(kind);
}

// Several small nodes side by side, as they fit.
static Ref<Node> together(const std::vector<Ref<Node>>& nodes)
{
    const auto board = make<Layer>();
    // The upper left corner of the next node, with y counted upwards, which is why a node's height
    // is taken off to get its position.
    Point at{8, board->size().height - 8};
    for (const auto& node : nodes) {
        const Size size = node->size();
        // Starts a new row when the right margin of 8 would be crossed. On a board 640 wide, nodes
        // of 200 stand at 8, 216 and 424; a fourth would reach from 632 to 832. The drop uses the
        // new node's height, so the gap is 8 where the rows are equally high.
        if (at.x + size.width > board->size().width - 8) at = {8, at.y - size.height - 8};
        node->setPosition(at.x, at.y - size.height);
        at.x += size.width + 8;
        board->add(node);
    }
    return board;
}

static const Exhibits generals{
    {"ZR_NodeGer",
     [] {
         return together({
             make<ZR_NodeGer>(1),
             make<ZR_NodeGer>(4, true),
             make<ZR_NodeGer>(GerLook(2, 12, 250)),
             make<ZR_NodeGer>(GerLook(3, 19, 7), true),
             make<ZR_NodeGer>(GerLook(90, 20, 1)),
             make<ZR_NodeGer>(*ZR_GerManager::getInstance()->getGerDataByUID(1)),
         });
     },
     "lord12", loadGenerals},
    {"ZR_NodeGerCard",
     [] {
         return together({
             make<ZR_NodeGerCard>(4),
             make<ZR_NodeGerCard>(GerLook(3, 2)),
             make<ZR_NodeGerCard>(GerLook(87, 12)),
             make<ZR_NodeGerCard>(GerLook(6, 19)),
             make<ZR_NodeGerCard>(GerLook(4, 20)),
             make<ZR_NodeGerCard>(*ZR_GerManager::getInstance()->getGerDataByUID(2)),
         });
     },
     "lord12", loadGenerals},
    {"ZR_NodeGerSkillDetail",
     [] {
         std::vector<Ref<Node>> skills;
         // Slots 0 to 6 are read from this kind, so it must have seven skill ids.
         const auto* kind = ZR_GerManager::getInstance()->getGerTempleteByID(4);
         for (size_t slot = 0; slot < 7; ++slot)
             skills.push_back(make<ZR_NodeGerSkillDetail>(slot, kind->skillIDs[slot], 9));
         return together(skills);
     }},
    {"ZR_LayerGeneralinfo", [] { return showGeneral(1), nullptr; }, "lord12", loadGenerals},
    {"ZR_LayerGeneralinfo kind", [] { return showGeneralKind(87), nullptr; }, "lord12", loadGenerals},
    {"ZR_LayerGerUnion", [] { return make<ZR_LayerGerUnion>(); }, "lord12", loadGenerals},
    {"ZR_LayerGerUnion many", [] { return make<ZR_LayerGerUnion>(); }, "lord60", loadGenerals},
    {"ZR_LayerGerUnion pieces", [] { return make<ZR_LayerGerUnion>(ZR_LayerGerUnion::Pieces); }, "lord12",
     loadGenerals},
    {"ZR_NodeGerList for the lineup", [] { return make<ZR_NodeGerList>(ZR_NodeGerList::Fights, 0); },
     "lord12", loadGenerals},
    {"ZR_LayerGerEnhance", [] { return make<ZR_LayerGerEnhance>(2, GerCarousel::Lineup); }, "lord12",
     loadGenerals},
    {"ZR_LayerGerEnhance to a tier", [] { return make<ZR_LayerGerEnhance>(4, GerCarousel::Lineup); },
     "lord60", loadGenerals},
    {"ZR_LayerGerEnhanceSpecial", [] { return make<ZR_LayerGerEnhanceSpecial>(4, GerCarousel::Lineup); },
     "lord60", loadGenerals},
    {"ZR_LayerGerEnhanceSpecial risen",
     [] {
         const auto window = make<ZR_LayerGerEnhanceSpecial>(4, GerCarousel::Lineup);
         // Requested 0.6 s after the window was made, so the window is already there when the
         // general rises.
         window->after(0.6f, [] { ZR_GerManager::getInstance()->cs_ger_up_rank(4, 0); });
         return window;
     },
     "lord60", loadGenerals},
    {"ZR_LayerGerEnhance risen",
     [] { return make<ZR_LayerGerEnhance>(1, GerCarousel::Everybody); },
     "lord60",
     loadGenerals,
     {"进 阶"}},
    {"ZR_LayerGerEnhance strong", aboutTheStrongest<ZR_LayerGerEnhance>, "lord60",
     hearOfTheStrongest<17, 250>},
    {"ZR_LayerGerEnhanceSpecial strong", aboutTheStrongest<ZR_LayerGerEnhanceSpecial>, "lord60",
     hearOfTheStrongest<19, 250>},
    {"ZR_LayerGerUpdate strong",
     aboutTheStrongest<ZR_LayerGerUpdate>,
     "newcomer",
     hearOfTheStrongest<19, 240>,
     {"自动添加"}},
    {"ZR_LayerGerUpdate", [] { return make<ZR_LayerGerUpdate>(2, GerCarousel::Everybody); }, "lord12",
     loadGenerals},
    {"ZR_LayerGerUpdate meal",
     [] { return make<ZR_LayerGerUpdate>(34, GerCarousel::Everybody); },
     "lord60",
     loadGenerals,
     {"自动添加"}},
    {"ZR_LayerGerUpdate risen",
     [] { return make<ZR_LayerGerUpdate>(34, GerCarousel::Everybody); },
     "lord60",
     loadGenerals,
     {"自动添加", "升 级"}},
    {"ZR_NodeUpdateGerList", [] { return make<ZR_NodeUpdateGerList>(make<GerMeal>(), 4); }, "lord60",
     loadGenerals},
    {"ZR_CallGeneralMainView drawn",
     [] {
         // Set in the opener, before the view is built, so that the view finds it true from the
         // start.
         ZR_CallGeneralData::getInstance()->canCallGeneral = true;
         return together({make<ZR_CallGeneralMainView>(true)});
     },
     "lord12",
     loadGenerals,
     {"神兵符 ×1"}},
    {"ZR_CallGeneralMainView shuffled",
     [] {
         ZR_CallGeneralData::getInstance()->canCallGeneral = true;
         return onPage(page::recruiting)();
     }},
    {"ZR_CallGeneralMainView dear", [] { return together({make<ZR_CallGeneralMainView>(false)}); }, "lord12",
     hearOfDearCards},
    {"ZR_LayerStarGer poor", onPage(page::general), "lord12", {}, {"命星"}},
    {"ZR_LayerStarGer", [] { return make<ZR_LayerStarGer>(4); }, "lord60",
     [] {
         loadGenerals();
         // The order counts: opened, then made active, then refreshed once for each of the numbers
         // 1 to 4. Note that the general, 4, is the second argument of the first two calls but the
         // first of the last.
         ZR_StarGerManager::getInstance()->cs_gerstar_openone(1, 4);
         ZR_StarGerManager::getInstance()->cs_gerstar_active(1, 4);
         for (int star = 1; star < 5; ++star)
             ZR_StarGerManager::getInstance()->cs_gerstar_refresh_once(4, star);
     }},
    {"ZR_LayerStarGer lit",
     [] { return make<ZR_LayerStarGer>(4); },
     "lord60",
     [] {
         loadGenerals();
         // Only opened, not made active, so the tapped button meets it in that state.
         ZR_StarGerManager::getInstance()->cs_gerstar_openone(1, 4);
     },
     {"占 星"}},
    {"ZR_LayerShowPic", [] { return make<ZR_LayerShowPic>(); }, "lord12", loadHandbook},
    {"ZR_LayerShowPic treasures",
     [] { return make<ZR_LayerShowPic>(); },
     "lord60",
     loadHandbook,
     {"宝物", "五星"}},
    {"ZR_LayerItemDetail", [] { return showItemKind(121), nullptr; }, "lord12", loadGenerals},
};
