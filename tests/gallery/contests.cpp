#include "Gallery.h"

#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_TreasureScrambleManager.h"

#include "core/net/SocketClient.h"

namespace {

void tell(const Request& message) { SocketClient::getInstance()->receive(message.frame()); }

// The page, and what the server tells a moment later. Each message takes some frames to be heard.
std::function<Ref<Node>()> told(Page page, std::function<Request()> message)
{
    return [=] {
        const Ref<Node> window = onPage(page)();
        window->after(0.05f, [message] { tell(message()); });
        return window;
    };
}

Request nobody()
{
    ZR_TreasureScrambleManager::getInstance()->currentRobMaterial = 7;
    return Request(10905).u8(1).u16(0);
}

Request king(bool isJoined)
{
    const uint32_t inHours = SocketClient::getInstance()->getServerTime() + 20537;
    Request reply(12102);
    reply.u32(inHours).u8(2).u8(2).u16(128).u32(12).text("常山赵子龙").u16(9).u8(3).u8(isJoined).u16(37);
    return reply;
}

Request fights()
{
    auto* contest = ZR_KingDataManager::getInstance();
    contest->state = ZR_KingDataManager::Fighting;
    for (const auto& [first, second] :
         {std::pair("常山赵子龙", "曹孟德传"), {"孙尚香", "貂蝉拜月"}, {"卧龙先生", "凤雏先生"}})
        addFight(contest->fights, {first, second, true}, "8进4");
    return Request(12130).text("孙尚香").text("常山赵子龙").u8(2).u64(1);
}

const auto ladder = onPage(page::ladder), treasures = onPage(page::robbery), throne = onPage(page::king);

const Exhibits contests{
    {"ZR_PvpTable", ladder},
    {"ZR_PvpTable high", ladder, "lord60"},
    {"ZR_PvpTable newcomer", ladder, "newcomer"},
    {"ZR_PvpTable reports", ladder, "lord12", {}, {"战报"}},
    {"ZR_PvpTable best", ladder, "lord12", {}, {"巅峰对决"}},

    {"ZR_TreasureRobTable", treasures, "lord60"},
    {"ZR_TreasureRobTable three", treasures, "lord60", {}, {"三星"}},
    {"ZR_TreasureRobTable four", treasures, "lord60", {}, {"四星"}},
    {"ZR_TreasureRobTable reports", treasures, "lord60", {}, {"战报"}},
    {"ZR_TreasureRobTable nobody", told(page::robbery, nobody), "lord60"},
    {"ZR_TreasureRobEnemyPanel", treasures, "lord60", {}, {"三星", "夺宝"}},

    {"ZR_LayerKing", throne, "lord60"},
    {"ZR_LayerKing poor", throne, "newcomer"},
    {"ZR_LayerKing joined", told(page::king, [] { return king(true); }), "lord60"},
    {"ZR_LayerKing late", told(page::king, [] { return king(false); }), "lord60"},
    {"ZR_LayerKing fights", told(page::king, fights), "lord60"},
    {"ZR_LayerKingAddBuffer", throne, "lord60", {}, {"报 名", "激 励"}},
    {"ZR_LayerKingHelp", throne, "lord60", {}, {"规则"}},
    {"ZR_LayerKingRank", throne, "lord60", {}, {"上届排名"}},
    {"ZR_LayerKingReport", throne, "lord60", {}, {"上届战报"}},
};

}
