#include "Gallery.h"
#include "Sample.h"

#include "engine/Director.h"
#include "engine/nodes/Action.h"
#include "engine/nodes/View.h"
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
    hub["m_pNodeScroller"].add(page);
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

Ref<Node> task(int id, const std::string& name, const std::string& text, int done, int of,
               const std::string& reward, Color color)
{
    Sample row("obj_mission_unit", {{"m_pTaskName", name},
                                    {"m_pTaskDes", text},
                                    {"m_pTaskReward", reward},
                                    {"m_pTaskTimes", fmt::format("{}/{}", done, of)}});
    row["m_pTaskReward"].setColor(color);
    row["m_pNodeGo"].setVisible(done < of), row["m_pNodeFinish"].setVisible(done >= of);
    row["node_icon"].setContent(rewardIcon({item, static_cast<uint16_t>(id), 1}));
    row.percent("m_pTaskBar", 100.f * static_cast<float>(done) / static_cast<float>(of));
    return row.root();
}

Ref<Node> tasks(bool some)
{
    Sample window("gui_main_mission");
    if (!some) fill(window, "m_pNode", {});
    static constexpr Color green{134, 205, 138}, gold{242, 182, 60}, blue{125, 180, 238};
    if (some)
        fill(window, "m_pNode",
             {[] { return task(21103, "征讨四方", "通关任意副本", 5, 5, "银两*5000", green); },
              [] { return task(121, "聚宝招财", "兑换一次银两", 1, 1, "元宝*10", gold); },
              [] { return task(22118, "演武争雄", "在演武场挑战对手", 2, 5, "体力丹*2", blue); },
              [] { return task(601, "探险寻踪", "完成探险", 3, 10, "青铜宝箱*1", green); },
              [] { return task(802, "锻造神兵", "强化任意装备", 0, 3, "银两*8000", green); },
              [] { return task(21102, "虎牢会战", "参加虎牢关之战", 0, 1, "声望*200", blue); }});
    return inGame(window.root());
}

Ref<Node> achievement(const std::string& name, const std::string& text, const std::string& progress,
                      float percent, int state, uint16_t reward)
{
    Sample icon("obj_achieve_icon", {{"m_pNumber", "50"}});
    icon.picture("m_pItemIcon", RewardLook({item, reward, 1}).icon);
    icon["m_pFinishIcon"].setVisible(state == 1);
    Sample row("obj_achieve_unit2",
               {{"m_pTitle", name}, {"m_pDescription", text}, {"m_pProgressText", progress}});
    row["m_pNodeRewardIcon"].setContent(icon.root());
    row.percent("m_pProgressFront", percent);
    row["m_pFinished"].setVisible(state == 3);
    return row.root();
}

Ref<Node> achievements()
{
    Sample window("gui_main_achievement");
    window.select("btn1");
    window.show({"m_pTipNode1", "m_pTipNode3"});
    window.text("m_pTipText1", "2"), window.text("m_pTipText3", "2");
    fill(window, "m_pTableContainer",
         {[] { return achievement("初露锋芒", "通关黄巾之乱", "10/10", 100, 1, 21101); },
          [] { return achievement("百战百胜", "在演武场获胜一百次", "100/100", 100, 1, 601); },
          [] { return achievement("富甲一方", "累计获得银两", "350万/1000万", 35, 0, 21100); },
          [] { return achievement("五虎齐聚", "集齐蜀国五虎上将", "3/5", 60, 0, 22118); },
          [] { return achievement("招贤纳士", "拥有二十名武将", "20/20", 100, 3, 21102); },
          [] { return achievement("名震天下", "主公达到六十级", "42/60", 70, 0, 802); }});
    return inGame(window.root());
}

Ref<Node> achieved()
{
    const auto row = achievement("初露锋芒", "通关黄巾之乱", "10/10", 100, 3, 21101);
    const Size stage = director::designSize();
    row->setPosition((stage.width - row->size().width) / 2, (stage.height - row->size().height) / 2);
    return row;
}

Ref<Node> step(const std::string& file, const std::map<std::string, std::string>& texts,
               const Rewards& rewards)
{
    Sample row(file, texts);
    row.put("m_pRewards", rewardRow(rewards));
    return row.root();
}

Ref<Node> centre(int tab)
{
    Sample window("gui_main_rewardall");
    static const char* const tabs[] = {"m_pDaily", "m_pPVP", "m_pNewHandReward", "m_pRoleLevelUp"};
    static const char* const panels[] = {"obj_reward_dailyunit", "obj_reward_titleunit",
                                         "obj_reward_newhandunit", "obj_reward_lvupunit"};
    window.select(tabs[tab]);
    window.show({"m_pNodeDaily"}), window.text("m_pDailyNumber", "1");
    Rows rows;
    for (int i = 1; i <= 10; ++i)
        rows.push_back([i, tab]() -> Ref<Node> {
            const auto& rewards = i % 3 ? three : coins;
            if (tab == 0)
                return step("obj_reward_dailyunit_2", {{"unit2day", std::to_string(7 + i)}}, rewards);
            if (tab == 1)
                return step("obj_reward_titleunit_2",
                            {{"name", "骁骑校尉"}, {"level", "等级20"}, {"rank", "排名500"}}, rewards);
            if (tab == 3) return step("obj_reward_lvupunit_2", {{"level", std::to_string(i * 5)}}, rewards);
            Sample row("obj_reward_newhand", {{"m_pDayLabel", std::to_string(i)}});
            row.put("m_pRewards", rewardRow(coins));
            row["nodeGetDaily"].setVisible(i > 2), row["nodeGetAlreadyDaily"].setVisible(i <= 2),
                row.at<Button>("m_pBtGet").setEnabled(i == 3);
            return row.root();
        });
    fill(window, "m_pNodescroll", rows);
    window.root();
    Sample panel(panels[tab]);
    if (tab != 2) panel.put("m_pRewards", rewardRow(three));
    if (tab == 1) panel.text("curName", "骁骑校尉");
    if (tab == 3) panel.text("curLevel", "20级");
    const auto top = panel.root();
    window["m_pNodeGet"].add(top);
    return inGame(window.root());
}

Ref<Node> today()
{
    Sample window("gui_reward_daily");
    fill(window, "container",
         {[] {
              Sample row("obj_reward_dailyunit01", {{"m_pNext", "银两*8000  元宝*20"}});
              row.put("m_pRewards", rewardRow(three));
              return row.root();
          },
          [] {
              Sample row("obj_reward_dailyunit02",
                         {{"m_pNext", "银两*9000  声望*200"}, {"curName", "骁骑校尉"}});
              row.put("m_pRewards", rewardRow(coins));
              row.hide({"node2Get"}), row.show({"node2GetAlready"});
              return row.root();
          },
          [] {
              Sample row("obj_reward_dailyunit03", {{"m_pNext", "银两*12000  元宝*10"}, {"curName", "lv.5"}});
              row.put("m_pRewards", rewardRow(coins));
              return row.root();
          }});
    return inGame(window.root());
}

Ref<Node> list(const std::string& file, const std::string& row,
               const std::map<std::string, std::string>& texts)
{
    Sample window(file);
    if (file == "gui_reward_lvup") {
        Sample level("obj_reward_lvupunit", {{"curLevel", "20级"}});
        level.put("m_pRewards", rewardRow(three));
        window["curNode"].add(level.root());
    }
    fill(window, "m_pContainer", Rows(9, [row, texts] { return step(row, texts, three); }));
    return inGame(window.root());
}

Ref<Node> divining(bool pending)
{
    Sample page("gui_main_divine", {{"m_pStarGerNum", "1280"},
                                    {"m_pGetStarGerNum", "36"},
                                    {"m_pDiveTime", "(3/5)"},
                                    {"m_pChangeCost", "改命需20元宝"}});
    if (pending)
        page.hide({"m_pNodeDivine"});
    else
        page.hide({"m_pNodeChange", "m_pNodeCollect"});
    return inGame(page.root());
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

Ref<Node> divined()
{
    return make<Moving>(
        "gui_main_divine", "start",
        std::initializer_list<const char*>{"onDetailClicked", "onCloseClick", "onDivineClick",
                                           "onChaneLifeClick", "onCollectClick"},
        std::initializer_list<const char*>{"m_pNodeChange", "m_pNodeCollect", "m_pNodeDivine"});
}

const Exhibits events{
    {"events treasure", [] { return treasure(0); }},
    {"events treasure paid", [] { return treasure(1); }},
    {"events treasure prize", [] { return treasure(2); }},
    {"events treasure running", [] { return treasure(3); }},
    {"events chest", chest},
    {"events ranks", ranks},
};

}
