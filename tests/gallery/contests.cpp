/*
 * Shows the contests between lords in chosen states: ladder, treasure robbery, king, emperor and
 * the duels on the page of ones. Functions that return a Request write one answer by hand, and
 * some first ask or set data so that the client is ready for it. told plays such an answer shortly
 * after the page opens, and ledTo then opens a further window on top of that. States that must be
 * there before the page go in as an exhibit's preparation instead.
 */
#include "Gallery.h"

#include "contests/ZR_LayerEmperorBet.h"
#include "contests/ZR_LayerEmperorGuess.h"
#include "contests/ZR_LayerEmperorReplay.h"
#include "contests/ZR_LayerKingRank.h"
#include "contests/ZR_LayerOnesReport.h"
#include "contests/ZR_LayerOnesSupport.h"
#include "contests/ZR_TreasureRobEnemyPanel.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_OnesData.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "player/data/ZR_ServerList.h"

#include "core/net/SocketClient.h"
#include "engine/Director.h"

namespace {

// The page, and what the server tells a moment later: it has been asked, and this answer is the first. Each message
// takes some frames to be heard.
std::function<Ref<Node>()> told(Page page, std::function<Request()> message)
{
    return [=] {
        const Ref<Node> window = onPage(page)();
        // The message is built when it is due, so times in it count from then, and requests it
        // sends go out with the page already there.
        window->after(0.05f, [message] { hear(message()); });
        return window;
    };
}

// The same, and the window to which that leads.
template <class Window>
std::function<Ref<Node>()> ledTo(Page page, std::function<Request()> message, bool replaces = true)
{
    return [=] {
        const auto scene = told(page, message)();
        // By now the message of 0.05 seconds has been heard. The callback hangs on the scene, so
        // it takes a bare pointer: with a Ref the scene would hold itself.
        scene->after(0.3f, [scene = scene.get(), replaces] {
            // The page lies two levels down: first the hub, then the hub's own layer. The new
            // window is either pushed in the page's place or opened over it.
            auto* hub = static_cast<ZR_LayerWindow*>(scene)->getSubLayer();
            ZR_LayerWindow* page = hub->getSubLayer();
            replaces ? page->pushLayer(make<Window>()) : page->openOver(make<Window>());
        });
        return scene;
    };
}

// The answers below take their lords from here by index, so none may go beyond 7.
constexpr const char* names[] = {
    "常山赵子龙", "燕赵慷慨悲歌千古第一勇士", "卧龙先生", "江东小霸王", "孙尚香", "西凉锦马超", "曹孟德传",
    "凤雏先生"};

Request strongRivals()
{
    Request reply(10802);
    // The second number announces how many entries follow and has to match the loop, as in the
    // other lists.
    reply.u16(14).u16(8);
    for (uint16_t i = 0; i < 8; ++i)
        reply.u32(2001u + i)
            .u8(i % 2)
            .u8(150)
            .u8(uint8_t(10 - i))
            .text(names[i])
            .u64(987654321 >> i)
            .u16(uint16_t(i + 6));
    return reply;
}

Request strongVictims()
{
    // The request goes first, and the answer by hand is heard before the server's own can arrive.
    ZR_TreasureScrambleManager::getInstance()->cs_plunder_tarlist(7);
    Request reply(10905);
    reply.u8(1).u16(4);
    for (uint32_t i = 0; i < 4; ++i)
        reply.u32(2001 + i).u8(1).u16(150).text(names[i]).u8(9).u32(987654321 >> i).u16(0);
    return reply;
}

Request longRanking()
{
    auto* contest = ZR_KingDataManager::getInstance();
    // Asks for the last period, then answers in the server's place. The first number of each entry
    // halves: 12345, 6172, 3086 and so on.
    contest->cs_king_rank(contest->lastPeriodId);
    Request reply(12161);
    reply.u8(1).u16(8);
    for (uint32_t i = 0; i < 8; ++i)
        reply.u32(12345 >> i).u16(3).u16(4321).u16(4012).u16(4012).text(names[i]);
    return reply;
}

Request nobody()
{
    ZR_TreasureScrambleManager::getInstance()->cs_plunder_tarlist(7);
    return Request(10905).u8(1).u16(0);
}

Request king(bool isJoined)
{
    // 5 hours, 42 minutes and 17 seconds from now.
    const uint32_t inHours = SocketClient::getInstance()->getServerTime() + 20537;
    Request reply(12102);
    reply.u32(inHours).u8(2).u8(2).u16(128).u32(12).text("常山赵子龙").u16(9).u8(3).u8(isJoined).u16(37);
    return reply;
}

Request fights()
{
    auto* contest = ZR_KingDataManager::getInstance();
    // The state and three fights go straight into the data; the returned message then tells of one
    // more.
    contest->state = ZR_KingDataManager::Fighting;
    for (const auto& [first, second] :
         {std::pair("常山赵子龙", "曹孟德传"), {"孙尚香", "貂蝉拜月"}, {"卧龙先生", "凤雏先生"}})
        addFight(contest->fights, {first, second, true, 1}, "8进4");
    return Request(12130).text("孙尚香").text("常山赵子龙").u8(2).u64(2);
}

constexpr int reached[] = {4, 1, 1, 2, 2, 1, 1, 3}; // the stage of each

// The tournament at a given stage. Nobody is told to be further than that: at stage 2 the lords
// have reached 2, 1, 1, 2, 2, 1, 1 and 2. Only stage 4 names 2001 in the field that is 0 before,
// and its next moment is 300000 seconds away instead of 2537. The default for now is taken anew at
// each call.
Request emperor(int stage, int game, int bet, uint32_t now = SocketClient::getInstance()->getServerTime())
{
    Request reply(12804);
    reply.u8(1).u8(3).u8(uint8_t(stage)).u8(uint8_t(game)).u16(uint16_t(bet)).u32(50000).u32(2004);
    reply.u32(stage == 4 ? 2001 : 0).u16(8);
    for (uint32_t i = 0; i < 8; ++i)
        reply.u32(2001 + i)
            .text(names[i])
            .u8(uint8_t(10 - i / 2))
            .u8(uint8_t(std::min(reached[i], stage)))
            .u8(1);
    return reply.u64(now + (stage == 4 ? 300000 : 2537));
}

// On Thursdays the first duels take bets, and it is Wednesday.
Request thursday()
{
    const uint32_t tomorrow = SocketClient::getInstance()->getServerTime() + 86400;
    // This runs 0.05 seconds after the page opens, so the clock moves at about 0.65, within the
    // second that a Showing settles.
    director::runningScene()->after(0.6f, [tomorrow] { hear(Request(10014).u32(tomorrow)); });
    return emperor(1, 0, 2, tomorrow); // before the clock moves: a moment that is over would be asked about
}

Request emperorFight()
{
    // Two games with four pairs each: the third pair goes to its second lord, the others to their
    // first. They are heard at once, before the message that is returned.
    for (uint8_t game = 1; game < 3; ++game)
        for (int i = 0; i < 8; i += 2)
            hear(Request(12806)
                     .text(names[i])
                     .text(names[i + 1])
                     .u8(i != 4)
                     .u8(uint8_t(1 + i / 2))
                     .u8(game)
                     .u64(9));
    return Request(12820);
}

Request emperorReplays()
{
    ZR_EmperorDataManager::getInstance()->cs_emperor_replay(1);
    Request reply(12808);
    reply.u16(3);
    for (const uint8_t won : {1, 0, 1}) reply.text(names[0]).text(names[1]).u8(won).u64(9);
    return reply;
}

Request bets()
{
    ZR_EmperorDataManager::getInstance()->isBet = 1;
    ZR_EmperorDataManager::getInstance()->cs_emperor_get_bet_info();
    Request reply(12811);
    reply.u8(1).u16(3);
    // The result also picks the names: 3 sets names 3 against 4, with the bet on 3.
    for (const uint8_t result : {3, 1, 2})
        reply.text(names[result]).text(names[result + 1]).text(names[result]).u32(50000).u8(result);
    return reply;
}

Request bet()
{
    // The tournament is heard first, so that the client knows lords 2001 and 2002 from the answer
    // below.
    hear(emperor(1, 0, 2));
    ZR_EmperorDataManager::getInstance()->cs_emperor_bet_info(1);
    return Request(12816)
        .u8(1)
        .u8(1)
        .u32(10000)
        .u8(2)
        .u32(50000)
        .u8(3)
        .u32(200000)
        .u32(2001)
        .u32(12800000)
        .u32(2002)
        .u32(9650000);
}

// A duel of three games, which one of them wins.
void addDuel(Request& reply, int round, size_t first, size_t second, bool isFirst)
{
    // Both lists of three have their count in front. The three games go alike, so a duel ends 3 to
    // 0 or 0 to 3. Ids are 2001 plus the index in names.
    reply.text(names[first]).text(names[second]).u16(3).u64(1).u64(2).u64(3);
    reply.u32(uint32_t(2001 + first))
        .u32(uint32_t(2001 + second))
        .u64(98200000)
        .u64(72140000)
        .u8(uint8_t(round));
    reply.u8(1).u8(1).u8(10).u8(9).u16(1).u16(2);
    reply.u16(3).u8(isFirst).u8(isFirst).u8(isFirst);
}

Request ones(int status, bool isPreOver = false)
{
    ZR_ServerList::getInstance()->servers = {{1, "赤壁之战", 1, ""}, {1, "官渡之战", 2, ""}};
    Request reply(12921);
    reply.u8(uint8_t(status)).u32(SocketClient::getInstance()->getServerTime() + 4837).u16(5).u8(status == 3);
    // Eight, four and two duels make 14; the last one, told only after the final, makes 15.
    reply.u16(status > ZR_OnesData::Final ? 15 : 14);
    // The first wins each of these eight, and each name is first once, so all go on. The next
    // round leaves 0, 3, 4 and 6, the one after it 0 and 6, and the last duel goes to 0.
    for (size_t i = 0; i < 8; ++i) addDuel(reply, 4, i, 7 - i, true);
    for (size_t i = 0; i < 8; i += 2) addDuel(reply, 3, i, i + 1, i != 2);
    addDuel(reply, 2, 0, 3, true), addDuel(reply, 2, 4, 6, false);
    if (status > ZR_OnesData::Final) addDuel(reply, 1, 0, 6, true);
    // Without support the name is empty and both numbers are 0; otherwise 100000 stand on
    // names[2].
    const bool supports = status != ZR_OnesData::FindsEight;
    reply.text(supports ? names[2] : "").u32(supports * 100000).u32(supports).u8(0).u8(isPreOver).u8(1);
    for (int list = 0; list < 2; ++list) {
        // Two lists of seven names, or just two counts of 0.
        reply.u16(isPreOver ? 7 : 0);
        for (int i = 0; isPreOver && i < 7; ++i) reply.text(names[i]);
    }
    return reply;
}

Request firstFight()
{
    hear(ones(4));
    for (size_t i = 0; i < 8; i += 2) {
        Request push(12901);
        addDuel(push, 5, i, i + 1, i != 2);
        hear(push);
    }
    // The fights are heard by now. This only repeats the current time, since told needs a message
    // to play.
    return Request(10014).u32(SocketClient::getInstance()->getServerTime());
}

std::function<Request()> duels(uint8_t kind)
{
    return [kind] {
        ZR_OnesData::getInstance()->cs_cross_history(kind);
        Request reply(12904);
        reply.u8(kind).u16(8);
        // Kind 0 spreads the duels over rounds 5 and 6, four each; another kind keeps them in
        // round 4. The first loses where i is 0, 3 or 6.
        for (size_t i = 0; i < 8; ++i) addDuel(reply, kind ? 4 : 5 + int(i / 4), i, 7 - i, i % 3);
        return reply;
    };
}

Request candidates()
{
    // Asked before the answer is written, as with the rankings. The figures then fall from one
    // candidate to the next: 98, 97, 96 and so on.
    ZR_OnesData::getInstance()->cs_cross_price_list();
    Request reply(12933);
    reply.u16(8);
    for (uint32_t i = 0; i < 8; ++i)
        reply.u32(2001 + i)
            .text(names[i])
            .u8(1)
            .u16(uint16_t(98 - i))
            .u64(98200000 >> i)
            .u64(150000000 >> i)
            .u8(9)
            .u16(1 + i % 2);
    return reply.u32(0);
}

// Used as preparations: the status is heard before the page opens, while told changes it under an
// open page.
void finals() { hear(ones(11)); }
void overs() { hear(ones(13)); }
void findsEight() { hear(ones(5)); }

const auto ladder = onPage(page::ladder), treasures = onPage(page::robbery), throne = onPage(page::king),
           between = onPage(page::ones);

// Taps come after a second of settling, so told and ledTo are done by then. A later tap is looked
// for in what the earlier one has opened, as "夺宝" after "三星".
const Exhibits contests{
    {"ZR_PvpTable", ladder},
    {"ZR_PvpTable high", ladder, "lord60"},
    {"ZR_PvpTable strong", told(page::ladder, strongRivals), "lord60"},
    {"ZR_PvpTable newcomer", ladder, "newcomer"},
    {"ZR_PvpTable reports", ladder, "lord12", {}, {"战报"}},
    {"ZR_PvpTable best", ladder, "lord12", {}, {"巅峰对决"}},

    {"ZR_TreasureRobTable", treasures, "lord60"},
    {"ZR_TreasureRobTable three", treasures, "lord60", {}, {"三星"}},
    {"ZR_TreasureRobTable four", treasures, "lord60", {}, {"四星"}},
    {"ZR_TreasureRobTable reports", treasures, "lord60", {}, {"战报"}},
    {"ZR_TreasureRobEnemyPanel nobody", ledTo<ZR_TreasureRobEnemyPanel>(page::robbery, nobody), "lord60"},
    {"ZR_TreasureRobEnemyPanel strong", ledTo<ZR_TreasureRobEnemyPanel>(page::robbery, strongVictims),
     "lord60"},
    {"ZR_TreasureRobEnemyPanel", treasures, "lord60", {}, {"三星", "夺宝"}},

    {"ZR_LayerKing", throne, "lord60"},
    {"ZR_LayerKing poor", throne, "newcomer"},
    {"ZR_LayerKing joined", told(page::king, [] { return king(true); }), "lord60"},
    {"ZR_LayerKing late", told(page::king, [] { return king(false); }), "lord60"},
    {"ZR_LayerKing fights", told(page::king, fights), "lord60"},
    {"ZR_LayerKingAddBuffer", throne, "lord60", {}, {"报 名", "激 励"}},
    {"ZR_LayerKingHelp", throne, "lord60", {}, {"规则"}},
    {"ZR_LayerKingRank", ledTo<ZR_LayerKingRank>(page::king, longRanking), "lord60"},
    {"ZR_LayerKingRank undecided", throne, "lord60", {}, {"本届排名"}},
    {"ZR_LayerKingReport", throne, "lord60", {}, {"上届战报"}},

    {"ZR_LayerEmperor", told(page::emperor, thursday), "lord60"},
    {"ZR_LayerEmperor semi", told(page::emperor, [] { return emperor(2, 1, 1); }), "lord60"},
    {"ZR_LayerEmperor over", told(page::emperor, [] { return emperor(4, 3, 1); }), "lord60"},
    {"ZR_LayerEmperor live", told(page::emperor, emperorFight), "lord60"},
    {"ZR_LayerEmperorBet", ledTo<ZR_LayerEmperorBet>(page::emperor, bet, false), "lord60"},
    {"ZR_LayerEmperorGuess", ledTo<ZR_LayerEmperorGuess>(page::emperor, bets), "lord60"},
    {"ZR_LayerEmperorReplay", ledTo<ZR_LayerEmperorReplay>(page::emperor, emperorReplays), "lord60"},
    {"ZR_LayerEmperorHelp", onPage(page::emperor), "lord60", {}, {"规则"}},

    {"ZR_LayerOnesJonin", between, "lord60"},
    {"ZR_LayerOnesJonin signed", told(page::ones, [] { return ones(3); }), "lord60"},
    {"ZR_LayerOnesJonin fights", told(page::ones, firstFight), "lord60"},
    {"ZR_LayerOnesJonin lists", told(page::ones, [] { return ones(4, true); }), "lord60"},
    {"ZR_LayerOnesRankList", between, "lord60", {}, {"天榜"}},
    {"ZR_LayerOnesHelp", between, "lord60", {}, {"规则"}},
    {"ZR_LayerOnesFight", between, "lord60", finals},
    {"ZR_LayerOnesFight early", between, "lord60", findsEight},
    {"ZR_LayerOnesFight over", between, "lord60", overs},
    {"ZR_LayerOnesReport", ledTo<ZR_LayerOnesReport>(page::ones, duels(0)), "lord60", finals},
    {"ZR_LayerOnesReport eight", ledTo<ZR_LayerOnesReport>(page::ones, duels(1)), "lord60", finals},
    {"ZR_LayerOnesReplay", between, "lord60", finals, {"战报"}},
    {"ZR_LayerOnesSupport", ledTo<ZR_LayerOnesSupport>(page::ones, candidates), "lord60", findsEight},
};

}
