/*
 * Builds screens of events and rewards from layouts, fixed texts and a few reward lists. An event
 * builder fills its page and hands it to hub() with the index of its button; hub() makes the row
 * of buttons, marks and scrolls to that one and places the page beside it. Lists are given as
 * functions that each make one row, and fill() runs them. The ten blessings and the rules stand
 * alone, without the hub.
 */
#include "Gallery.h"
#include "Sample.h"

#include "engine/Director.h"
#include "items/widgets/RankRow.h"
#include "items/widgets/Reward.h"

#include <fmt/format.h>

#include <map>

// The layouts of events and rewards, filled as in play.
namespace {

using Rewards = std::vector<RewardTempleteValue>;
constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;
// Each entry gives the kind of reward, its id and the amount. The lists are shared by several
// screens, so a change here shows in all that use them.
const Rewards coins{{item, 21100, 5000}, {item, 21101, 50}};
const Rewards three{{item, 21100, 8000}, {item, 21102, 200}, {item, 601, 2}};
const Rewards four{{item, 21101, 300}, {general, 4, 1}, {item, 22118, 10}, {item, 802, 3}};

using Rows = std::vector<std::function<Ref<Node>()>>;

// The rows are functions, so a node is made when the list asks for it. Inside the lambda, make is
// the row's function and hides the template of that name.
void fill(Sample& sample, const std::string& list, Rows rows)
{
    sample.list(list).show(std::move(rows), [](auto& make, int) { return make(); });
}

// A badge of 0 adds none, and the node stays as the layout has it. Only the plain obj_event_btn
// gets its name from here.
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
    // Suffix of the button's layout and its badge, in the order shown. Callers choose by position:
    // rebate passes 8 for "_13", race 5 for "_9", firecracker 6 for "_12" and the month card 9 for
    // "_10". Moving an entry means changing those numbers.
    const std::vector<std::pair<const char*, int>> buttons{{"_6", 3},  {"_5", 0},  {"_3", 0},  {"_4", 12},
                                                           {"_2", 0},  {"_9", 0},  {"_12", 0}, {"", 0},
                                                           {"_13", 0}, {"_10", 0}, {"_11", 0}};
    Rows rows;
    for (size_t i = 0; i < buttons.size(); ++i)
        rows.push_back([i, chosen, each = buttons[i]] {
            return button(std::string("obj_event_btn") + each.first, i == chosen, each.second);
        });
    fill(hub, "m_pNodeNaveigation", rows);
    // Comes after fill(), since there is no row to scroll to before.
    hub.at<List>("m_pNodeNaveigation").scrollTo(static_cast<int>(chosen));
    hub["m_pNodeScroller"].add(page);
    return aboveCommands(hub.root());
}

Ref<Node> about(const std::string& text, const std::string& detail)
{
    return Sample("obj_event_unit_0",
                  {{"m_pDiscription", text}, {"m_pDetail", detail}, {"m_pTimeCount", "3天08时25分10秒"}})
        .root();
}

Ref<Node> rebate()
{
    Sample page("obj_event_1", {{"m_pEventName", "返利大典"}});
    // Lets the two rebates differ in one place: can decides whether the gift button may be
    // pressed. The lambda captures nothing, so the rows below can copy it freely.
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
    // The discounts are 9, 8 and 7 tenths of the price, reached at 1000, 4000 and 9000
    // firecrackers. With 2680 set off on the server just the first is reached, so open1 is shown
    // and close2 and close3 cover the others. Changing that total means changing the test on i.
    for (int i = 1; i <= 3; ++i) {
        const auto n = std::to_string(i);
        page.text("discount_" + n, fmt::format("{}折", 10 - i)),
            page.text("count_" + n, fmt::format("{}次", i * i * 1000));
        page["close" + n].setVisible(i > 1), page["open" + n].setVisible(i <= 1);
    }
    page.percent("progress_bar", 50);
    // The prize state is the normal page with the buying parts hidden and the countdown's text
    // replaced, so it must follow the filling above. The commas keep all three calls under the
    // condition.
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
    // Shows the card as not yet bought, in line with the 0 days left above.
    page.hide({"m_pNodeBuyOn"});
    page["m_pPosisionGet"].setContent(rewardIcon({item, 21101, 1}));
    page["m_pPositionBuy"].setContent(rewardIcon({item, 601, 1}));
    return hub(page.root(), 9);
}

Ref<Node> tenFirecrackers()
{
    Sample window("gui_reward_ten4");
    Rows rows;
    for (int i = 1; i <= 10; ++i)
        rows.push_back([i] {
            Sample row("obj_reward_fire", {{"bless_times", fmt::format("第{}次祈福", i)}});
            // Blessings 3, 6 and 9 bring four rewards, the others three, so rows of both lengths
            // stand side by side.
            row.put("m_pRewards", rewardRow(i % 3 ? three : four));
            return row.root();
        });
    fill(window, "node_scrollview", rows);
    return window.root();
}

// In the middle of its animation.
const Exhibits events{
    {"events rebate", rebate},
    {"events race", race},
    {"events firecracker", [] { return firecracker(false); }},
    {"events firecracker prize", [] { return firecracker(true); }},
    {"events card", monthCard},
    {"events ten", tenFirecrackers},
    {"events rules", [] { return layoutFile("ccbfiles/gui_fire_help"); }},
};

}
