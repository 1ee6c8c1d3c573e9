/*
 * Lists the exhibits for the raids, the road of Huarong, the challenge of the gods and Changban.
 * State reaches a page in two ways. Some of it is written into the managers before the page is
 * built, through the onPage with two arguments or a preparing step. The rest comes after a short
 * delay, so that an open page has to react to it. The long reports and rankings are filled by hand
 * and opened without a page.
 */
#include "Gallery.h"

#include "core/net/SocketClient.h"
#include "raids/RaidReport.h"
#include "raids/data/Changban.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "team/data/ZR_TeamData.h"

namespace {

// A page when something has happened that the lord hasn't been told yet.
std::function<Ref<Node>()> onPage(Page page, std::function<void()> happens)
{
    // Runs the event each time the exhibit is opened, and before the page is built. The inner call
    // has one argument, so it is the plain onPage and not this one again.
    return [page, happens = std::move(happens)] {
        happens();
        return onPage(page)();
    };
}

// The lord has struck, and his army rests.
Ref<Node> afterStrike()
{
    const auto page = onPage(page::huLao)();
    page->after(0.5f, [] {
        // Reckoned when the message goes out and not when the page opens, so the rest lasts the
        // full 42 seconds from then.
        const uint32_t until = SocketClient::getInstance()->getServerTime() + 42;
        hear(Request(11203).u32(20640000).u32(1280000).u32(7).u32(until));
    });
    return page;
}

// Everybody strikes at once.
Ref<Node> underHits()
{
    const auto page = onPage(page::huLao)();
    page->after(0.4f, [] {
        Request push(11221);
        // The number of hits, which must equal the rounds of the loop below.
        push.u16(20);
        // The long name comes at every third hit from the first, seven times in all. The shift is
        // worked out as (i % 4) * 4, so the harm goes through 987654321, 61728395, 3858024 and
        // 241126 and shows numbers of different lengths.
        for (uint32_t i = 0; i < 20; ++i)
            push.text(i % 3 ? "孙尚香" : "燕赵慷慨悲歌千古第一勇士").u32(987654321 >> i % 4 * 4);
        hear(push);
    });
    return page;
}

void strongGenerals()
{
    // Works on the team that is loaded already, and skips places without a general.
    for (auto& slot : ZR_TeamData::getInstance()->slots)
        if (slot.ger) slot.ger->gerLevel = 150, slot.ger->gerQuality = 20;
}

// The raid before has brought nothing.
Ref<Node> heldOut()
{
    ZR_EventManager::getInstance()->nanman.lastReport = {86, 300, 42000000, {}, {}};
    // The argument points out which raid of the manager to report on, so one class serves nanman
    // here and hulao in greatVictory.
    return make<ZR_NodeHuLaoPreReport>(&ZR_EventManager::nanman);
}

// All have long names, and have done much.
std::vector<ZR_EventHarm> greatHarms()
{
    // Round brackets are needed here: they ask for 12 copies of the one entry.
    return std::vector<ZR_EventHarm>(12, {"燕赵慷慨悲歌千古第一勇士", 987654321});
}

Ref<Node> greatVictory()
{
    auto& report = ZR_EventManager::getInstance()->hulao.lastReport;
    // 4000000000 is beyond a signed 32-bit number but still fits an unsigned one.
    report = {86, 300, 4000000000, greatHarms(), {"燕赵慷慨悲歌千古第一勇士", "孙尚香"}};
    return make<ZR_NodeHuLaoPreReport>(&ZR_EventManager::hulao);
}

Ref<Node> greatRanking()
{
    auto& raid = ZR_EventManager::getInstance()->hulao;
    raid.maxHp = 4000000000;
    // The same twelve harms as in the report, but for the raid that is going on, and set before
    // the window is made.
    raid.harms = greatHarms();
    return make<ZR_NodeHuLaoReport>(&ZR_EventManager::hulao);
}

constexpr auto item = RewardTempleteValue::Item;
// On the road, after a fight that he hasn't watched.
std::function<Ref<Node>()> afterQuickFight(bool isWon)
{
    // Both lambdas copy isWon, because they run after this function has returned.
    return [isWon] {
        const auto page = onPage(page::huaRong)();
        page->after(1.3f, [isWon] {
            p_reward reward;
            // After a defeat the reward stays empty.
            if (isWon) reward.drops = {{item, 602, 1}, {item, currency::silver, 5000}};
            ZR_EventData2::getInstance()->quickFight = {isWon, 12, {reward, 4}};
            // Comes after the result is stored, so that whoever is told of the change finds the
            // new fight.
            ZR_EventData2::getInstance()->changed();
        });
        return page;
    };
}

// Only half of his generals may fight.
Ref<Node> theLastFight()
{
    const auto page = onPage(page::changBan)();
    // Sent after a delay of 0.3, when the page is open. The fields have to keep this order and
    // these widths.
    page->after(0.3f, [] { hear(Request(13404).u8(1).u8(3).u8(0).u8(0).u16(12).u16(50).u8(4)); });
    return page;
}

// The page over Hulao and the one over Huarong write their ending before the page opens, while the
// quick fights bring their result while it is shown.
const Exhibits raids{
    {"ZR_NodeHuLao", onPage(page::huLao)},
    {"ZR_NodeHuLao resting", afterStrike},
    {"ZR_NodeHuLao hits", underHits},
    {"ZR_NodeHuLao waiting", onPage(page::huLao), "lord60"},
    {"ZR_NodeHuLao drums", onPage(page::huLao), "lord12", {}, {"击鼓助威"}},
    {"ZR_NodeHuLaoReport", onPage(page::huLao), "lord12", {}, {"累计伤害"}},
    {"ZR_NodeHuLaoReport long", greatRanking},
    {"ZR_NodeHuLaoPreReport", onPage(page::huLao), "lord60", {}, {"前回战报"}},
    {"ZR_NodeHuLaoPreReport long", greatVictory},
    {"ZR_NodeHuLaoPreReport lost", heldOut},
    {"ZR_NodeHuLao over",
     onPage(page::huLao,
            [] {
                ZR_EventManager::getInstance()->hulao.ending = {true, 2864000, 62280, 163};
            })},
    {"ZR_NodeNanMan", onPage(page::nanMan), "lord60"},
    {"ZR_NodeNanMan help", onPage(page::nanMan), "lord60", {}, {"请求援军"}},

    {"ZR_LayerHuaRong", onPage(page::huaRong)},
    {"ZR_LayerHuaRong over", onPage(page::huaRong,
                                    [] {
                                        auto& road = *ZR_EventData2::getInstance();
                                        road.isBeaten = true;
                                        road.curDungeonNum = 13;
                                        road.bestScore = 17;
                                        road.rank = 9;
                                    })},
    {"ZR_LayerHuaRongDetail", onPage(page::huaRong), "lord12", {}, {"说明"}},
    {"HuaRongRank", onPage(page::huaRong), "lord12", {}, {"排行"}},
    {"ZR_NodeHuaRong", onPage(page::huaRong), "lord12", {}, {"追 击"}},
    {"ZR_NodeHuaRong cheers", onPage(page::huaRong), "lord12", {}, {"追 击", "鼓舞"}},
    {"ZR_LayerHuarongReward", onPage(page::huaRong), "lord60", {}, {"追 击"}},
    {"ZR_LayerHuarongReward turned", onPage(page::huaRong), "lord60", {}, {"追 击", "点击翻开"}},
    {"ZR_LayerResultHuaRong2 won", afterQuickFight(true), "lord12", {}, {"追 击"}},
    {"ZR_LayerResultHuaRong2 lost", afterQuickFight(false), "lord12", {}, {"追 击"}},

    {"ZR_ChallengeGodMain", onPage(page::challengeGod)},
    {"ZR_LayerGodReady", onPage(page::challengeGod), "lord60", {}, {"天神赵云"}},
    {"ZR_LayerGodReady strong", onPage(page::challengeGod), "lord60", strongGenerals, {"天神赵云"}},
    {"ZR_LayerChallengeGodSweep", onPage(page::challengeGod), "lord60", {}, {"天神赵云", "连战十次"}},

    {"ZR_LayerChangban", onPage(page::changBan)},
    {"ZR_LayerChangban full", onPage(page::changBan), "lord60", strongGenerals, {"助阵"}},
    {"ZR_LayerChangban last", theLastFight, "lord60", {}, {"26", "55"}},
    {"ZR_LayerChangbanReward",
     onPage(page::changBan,
            [] {
                // Replaces the list, so that just these three rewards are there to be shown.
                Changban::getInstance()->passRewards = {
                    {item, currency::silver, 80000}, {item, currency::gold, 100}, {item, 803, 1}};
            }),
     "lord60"},
};

}
