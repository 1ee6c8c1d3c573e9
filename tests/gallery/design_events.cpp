#include "Gallery.h"
#include "Sample.h"

#include "engine/Director.h"
#include "engine/nodes/Action.h"
#include "engine/nodes/View.h"
#include "generals/ZR_CallGeneralMainView.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "items/widgets/RankRow.h"
#include "items/widgets/Reward.h"

#include <fmt/format.h>

#include <map>

// The layouts of events and rewards, filled as in play.
namespace {

using Rewards = std::vector<RewardTempleteValue>;
constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;
const Rewards coins{{item, 21100, 5000}, {item, 21101, 50}};
const Rewards three{{item, 21100, 8000}, {item, 21102, 200}, {item, 601, 2}};
const Rewards four{{item, 21101, 300}, {general, 4, 1}, {item, 22118, 10}, {item, 802, 3}};

using Rows = std::vector<std::function<Ref<Node>()>>;

void fill(Sample& sample, const std::string& list, Rows rows)
{
    sample.list(list).show(std::move(rows), [](auto& make, int) { return make(); });
}

Ref<Node> button(const std::string& file, bool chosen, int badge = 0)
{
    Sample button(file);
    if (chosen) button.select("m_pMenuItem");
    if (file == "obj_event_btn") button.text("m_pName", "累充大礼");
    if (badge) button.show({"m_pNodeTre"}), button.text("m_pTreNumber", std::to_string(badge));
    return button.root();
}

// A page as it lies in the events' window.
Ref<Node> hub(const Ref<Node>& page, size_t chosen)
{
    Sample hub("gui_main_event_0", {{"m_pCoin", "128万"}, {"m_pGold", "3560"}, {"m_pReputation", "8.6万"}});
    const std::vector<std::pair<const char*, int>> buttons{{"_6", 3},  {"_5", 0},  {"_3", 0},  {"_4", 12},
                                                           {"_2", 0},  {"_9", 0},  {"_12", 0}, {"", 0},
                                                           {"_13", 0}, {"_10", 0}, {"_11", 0}};
    Rows rows;
    for (size_t i = 0; i < buttons.size(); ++i)
        rows.push_back([i, chosen, each = buttons[i]] {
            return button(std::string("obj_event_btn") + each.first, i == chosen, each.second);
        });
    fill(hub, "m_pNodeNaveigation", rows);
    hub.at<List>("m_pNodeNaveigation").scrollTo(static_cast<int>(chosen));
    hub.at<ScrollView>("m_pNodeScroller").container()->add(page);
    return aboveCommands(hub.root());
}

Ref<Node> place(int i)
{
    static const Rewards things{{item, 21100, 5000}, {item, 802, 1},  {item, 22118, 20}, {item, 601, 1},
                                {item, 21101, 20},   {general, 8, 1}, {item, 121, 1}};
    Sample place("obj_treasurehouse_effect");
    const bool isSpecial = i % 4 == 3;
    place["special_box"].setVisible(isSpecial), place["normal_box"].setVisible(!isSpecial);
    const auto& thing = things[static_cast<size_t>(i) % things.size()];
    place["box1"].setContent(rewardIcon(thing));
    place.text("num", thing.number > 1 ? std::to_string(thing.number) : "");
    return place.root();
}

Ref<Node> treasure(int stage)
{
    Sample page("obj_event_storehouse", {{"stopTime", "探宝时间:03天12时40分22秒"},
                                         {"SearchValue", "1280"},
                                         {"currentRank", "12"},
                                         {"free_times", "3次"},
                                         {"oneTime_needGold", "20"},
                                         {"tenTimes_needGold", "200"},
                                         {"refresh_needCoin", "5000"}});
    for (int i = 1; i <= 16; ++i) page["box" + std::to_string(i)].setContent(place(i));
    page["box6"].add(Sample("obj_treasurehouse_effect2").root());
    page.hide({"FreeNode", "ExpendNode", "HonoreeNode", "pass_node"});
    page.show({stage == 0   ? "FreeNode"
               : stage == 1 ? "ExpendNode"
               : stage == 2 ? "HonoreeNode"
                            : "pass_node"});
    for (int i = 1; i <= 6; ++i)
        page["closenode" + std::to_string(i)].setVisible(i > 3),
            page["opennode" + std::to_string(i)].setVisible(i <= 3);
    for (int i = 1; i <= 5; ++i) {
        const auto n = std::to_string(i);
        page["closebox" + n].setVisible(i > 2), page["openbox" + n].setVisible(i <= 2),
            page["openedbox" + n].setVisible(i == 1);
        page.text("box" + n + "value", std::to_string(i * i * 100));
    }
    page.percent("prograss_bar", 52);
    return hub(page.root(), 0);
}

Ref<Node> energy()
{
    Sample page("obj_event_en1",
                {{"m_pRecoveryEnerger", "50"}, {"m_pTime1", "中午:12～14点"}, {"m_pTime2", "下午:18～20点"}});
    page.at<Button>("m_pBtEvening").setEnabled(false);
    page.at<Button>("m_pBtEvening").setTitle("未开始", Button::Disabled);
    return hub(page.root(), 2);
}

Ref<Node> chestOfCourt(const char* timeline);

Ref<Node> emperor()
{
    Sample page("obj_event_king1", {{"m_pRoleName", "刘玄德"}});
    for (int i = 0; i < 3; ++i) page["m_pNode" + std::to_string(i)].setContent(Sample("obj_king_ev1").root());
    page["m_pNodeBox"].setContent(chestOfCourt("open"));
    return hub(page.root(), 1);
}

Ref<Node> coin(bool isOver)
{
    Sample page("obj_event_bm1", {{"m_pCanGetMoney", "12800"},
                                  {"m_pLeftTime", "12/20"},
                                  {"m_pNeedGold", "20"},
                                  {"m_pCanGetMoney10", "12.8万"},
                                  {"m_pNeedGold10", "320"}});
    if (isOver)
        page.hide({"m_pNodeChange", "m_pNodeChange10"}), page.show({"m_pNodeTimeOver"}),
            page.text("m_pLeftTime", "0/20");
    return hub(page.root(), 3);
}

Ref<Node> offer(const std::string& file, const std::string& text, const Rewards& rewards, bool can,
                const std::string& count = "1/1")
{
    Sample row(file, {{"m_pMutilCollect", text}, {"m_pCancollect", count}});
    row.put("m_pRewards", rewardRow(rewards));
    row.at<Button>("m_pCollectBt").setEnabled(can);
    return row.root();
}

Ref<Node> exchange(const std::string& file, const Rewards& price, const Rewards& rewards)
{
    Sample row(file, {{"m_pMutilCollect", "集齐可兑换"}, {"m_pCancollect", "3/5"}});
    row.put("m_pPrice", priceRow(price));
    row.put("m_pRewards", rewardRow(rewards));
    return row.root();
}

Ref<Node> about(const std::string& text, const std::string& detail)
{
    return Sample("obj_event_unit_0",
                  {{"m_pDiscription", text}, {"m_pDetail", detail}, {"m_pTimeCount", "3天08时25分10秒"}})
        .root();
}

Ref<Node> activity()
{
    Sample page("obj_event_1", {{"m_pEventName", "累充大礼"}});
    fill(page, "m_pNodeScroller",
         {[] {
              return about("活动期间累计充值达到数额，即可领取对应好礼，每档一次。",
                           "活动期间，已经累计充值328元");
          },
          [] { return offer("obj_event_unit_2", "累计充值100元", three, true); },
          [] { return offer("obj_event_unit_2", "累计充值300元", four, true); },
          [] { return offer("obj_event_unit_2", "累计充值1000元", four, false, "无限"); }});
    return hub(page.root(), 7);
}

Ref<Node> exchanges()
{
    Sample page("obj_event_1", {{"m_pEventName", "以旧换新"}});
    fill(page, "m_pNodeScroller",
         {[] { return about("收集活动道具，换取稀有武将与装备。", ""); },
          [] {
              return exchange("obj_event_unit_1", three, {{general, 4, 1}});
          },
          [] {
              return exchange("obj_event_unit_1_2", {{item, 22118, 5}}, three);
          }});
    return hub(page.root(), 7);
}

Ref<Node> rebate()
{
    Sample page("obj_event_1", {{"m_pEventName", "返利大典"}});
    const auto row = [](const char* name, const char* status, bool can, const Rewards& rewards) {
        Sample row("obj_event_unit_6", {{"activity_name", name}, {"status", status}});
        row.put("m_pRewards", rewardRow(rewards)), row.at<Button>("get_gift_btn").setEnabled(can);
        return row.root();
    };
    fill(page, "m_pNodeScroller",
         {[] { return about("活动期间充值与消费的元宝，按比例返还。", "最高返还50%"); },
          [row] { return row("充值返利", "可领取", true, coins); },
          [row] {
              return row("消费返利", "统计中", false, {{item, 21101, 320}});
          }});
    return hub(page.root(), 8);
}

Ref<Node> race()
{
    Sample page("obj_event_lvmatch", {{"m_pTimeCount", "2天05时31分"}});
    Rows rows;
    for (int i = 1; i <= 8; ++i)
        rows.push_back([i] {
            return rankRow(i, i == 2 ? "???" : "常山赵子龙", fmt::format("等级：{} (35%)", 62 - i), coins);
        });
    fill(page, "m_pNodeScroller", rows);
    return hub(page.root(), 5);
}

Ref<Node> firecracker(bool isRewardTime)
{
    Sample page("obj_event_fire1", {{"label_time_left", "01天06时12分45秒"},
                                    {"label_server_setoff_times", "2680"},
                                    {"self_setoff_times", "36"},
                                    {"return_gold", "120"},
                                    {"label_original_price", "20/次"},
                                    {"label_current_price", "16/次"}});
    for (int i = 1; i <= 3; ++i) {
        const auto n = std::to_string(i);
        page.text("discount_" + n, fmt::format("{}折", 10 - i)),
            page.text("count_" + n, fmt::format("{}次", i * i * 1000));
        page["close" + n].setVisible(i > 1), page["open" + n].setVisible(i <= 1);
    }
    page.percent("progress_bar", 50);
    if (isRewardTime)
        page.hide({"price_cost_node", "sprite_firecracker"}), page.show({"node_get_reward"}),
            page.text("time_desc", "距离领奖结束时间还有");
    return hub(page.root(), 6);
}

Ref<Node> monthCard()
{
    Sample page("obj_event_mcard", {{"m_pTextDayLeft", "0"},
                                    {"m_pTextGetName", "元宝100"},
                                    {"m_pTextBagName", "青铜宝箱"},
                                    {"m_pTextBagBuy", "50"},
                                    {"m_pTextBuyTip1", "今日累计充值300元宝可购买"},
                                    {"m_pTextHasBuy1", "100"},
                                    {"m_pTextBuy", "300"}});
    page.hide({"m_pNodeBuyOn"});
    page["m_pPosisionGet"].setContent(rewardIcon({item, 21101, 1}));
    page["m_pPositionBuy"].setContent(rewardIcon({item, 601, 1}));
    return hub(page.root(), 9);
}

Ref<Node> chest()
{
    Sample box("gui_kingstroe_boxinfo");
    box.put("m_pRewards1", rewardRow(three)), box.put("m_pRewards2", rewardRow(coins));
    box.hide({"OkBtn"});
    return box.root();
}

Ref<Node> ranks()
{
    Sample window("gui_main_Kingstorehouse");
    Rows rows;
    for (int i = 1; i <= 10; ++i)
        rows.push_back(
            [i] { return rankRow(i, i == 3 ? "???" : "赵子龙传", std::to_string(9800 - i * 350), three); });
    fill(window, "m_pScoller", rows);
    window["selfranknode"].setContent(rankRow(36, "刘玄德", "1280", coins));
    return window.root();
}

Ref<Node> tenFirecrackers()
{
    Sample window("gui_reward_ten4");
    Rows rows;
    for (int i = 1; i <= 10; ++i)
        rows.push_back([i] {
            Sample row("obj_reward_fire", {{"bless_times", fmt::format("第{}次祈福", i)}});
            row.put("m_pRewards", rewardRow(i % 3 ? three : four));
            return row.root();
        });
    fill(window, "node_scrollview", rows);
    return window.root();
}

// In the middle of its animation.
class Moving : public View
{
public:
    Moving(const std::string& file, const std::string& timeline, std::initializer_list<const char*> clicks,
           std::initializer_list<const char*> hidden = {})
    {
        std::map<std::string, Ref<Node>> nodes;
        for (const auto* name : clicks) click(name, [] {});
        for (const auto* name : hidden) bind(name, nodes[name]);
        open("ccbfiles/" + file);
        for (const auto& [name, node] : nodes) node->setVisible(false);
        run(wait(0.2f) + call([this, timeline] { play(timeline); }));
    }
};

Ref<Node> chestOfCourt(const char* timeline)
{
    return make<Moving>("obj_kingup_box", timeline, std::initializer_list<const char*>{"clickActive"});
}

Ref<Node> callGenerals()
{
    Sample page("obj_event_general");
    page["m_pBoard"].setContent(make<ZR_CallGeneralMainView>(false));
    return hub(page.root(), 4);
}

const Exhibits events{
    {"events treasure", [] { return treasure(0); }},
    {"events treasure paid", [] { return treasure(1); }},
    {"events treasure prize", [] { return treasure(2); }},
    {"events treasure running", [] { return treasure(3); }},
    {"events energy", energy},
    {"events emperor", emperor},
    {"events coin", [] { return coin(false); }},
    {"events coin over", [] { return coin(true); }},
    {"events activity", activity},
    {"events exchange", exchanges},
    {"events rebate", rebate},
    {"events race", race},
    {"events firecracker", [] { return firecracker(false); }},
    {"events firecracker prize", [] { return firecracker(true); }},
    {"events card", monthCard},
    {"events general", callGenerals, "lord12", [] { ZR_CallGeneralData::getInstance()->cs_card_get_list(); }},
    {"events chest", chest},
    {"events ranks", ranks},
    {"events ten", tenFirecrackers},
    {"events rules", [] { return layoutFile("ccbfiles/gui_fire_help"); }},
};

}
