/*
 * Builds the panels and rows for daily, title, guild, level and newcomer rewards out of what
 * DailyRewards holds. The type picks the layout file, the wording and the way the list is filled.
 * RewardNow shows the present reward, RewardStep one entry of a list, and newcomers have a panel
 * and rows of their own. A view binds its names first, then opens its file, and only then fills
 * the nodes.
 */
#include "events/rewards/RewardRows.h"

#include "events/data/DailyRewards.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_TitleManager.h"

#include "core/text/Text.h"

#include "engine/nodes/View.h"

#include <algorithm>
#include <ranges>

namespace {

using Kind = DailyRewardValue;

// The layouts of a kind: now for the panel alone, today for the panel that leads on to the list,
// step for a row of that list.
struct Files {
    int type;
    const char *now, *today, *step;
};
constexpr Files files[] = {
    {Kind::Daily, "obj_reward_dailyunit", "obj_reward_dailyunit01", "obj_reward_dailyunit_2"},
    {Kind::Title, "obj_reward_titleunit", "obj_reward_dailyunit02", "obj_reward_titleunit_2"},
    {Kind::Guild, "obj_reward_familyunit", "obj_reward_dailyunit03", "obj_reward_familyunit_2"},
    {Kind::Level, "obj_reward_lvupunit", nullptr, "obj_reward_lvupunit_2"},
};
// The type must be in the table, for the result of the search is used as it is. Newcomer isn't, so
// the callers turn it aside first.
const Files& filesOf(int type) { return *std::ranges::find(files, type, &Files::type); }
std::string path(const char* name) { return fillIn("ccbfiles/%s.ccbi", name); }

constexpr size_t room = 3; // in a row, for rewards

std::string titleName(int id)
{
    const auto* title = ZR_TitleManager::getInstance()->getTitleByID(id);
    return title ? title->name : "";
}

std::string nameOf(const DailyRewardValue& reward)
{
    switch (reward.type) {
    case Kind::Daily: return fillIn("第%d天", reward.value);
    case Kind::Title: return titleName(reward.value);
    case Kind::Guild: return fillIn("lv.%d", reward.value);
    default: return fillIn("%d级", reward.value);
    }
}

// With a way to all of its kind it is one of today's rows: ZR_LayerDailyRewardUnit, ZR_LayerDailyPVPUnit or
// ZR_LayerDailyGuildUnit.
class RewardNow : public View
{
public:
    // An empty showAll means the plain panel. With one, the nodes for what comes next are bound as
    // well, and only the today layouts are used. Level has no such layout, so it can't be shown
    // that way.
    RewardNow(int type, std::function<void()> showAll)
    {
        const auto* rewards = DailyRewards::getInstance();
        const DailyRewardValue now = rewards->now(type);
        Ref<Label> curName;
        Ref<Node> m_pRewards, nodeGetAlready;
        Ref<Button> btGet;
        BIND(curName, m_pRewards, btGet, nodeGetAlready);
        click("onCommitClicked", [type] { DailyRewards::getInstance()->cs_daily_draw(uint8_t(type)); });
        if (showAll) {
            BIND(m_pNodeNext, m_pHighLevel, m_pNext);
            click("onDetailClicked", showAll);
        }
        open(path(showAll ? filesOf(type).today : filesOf(type).now));

        curName->setText(nameOf(now));
        btGet->setEnabled(now.isGet == Kind::Waits);
        // There are three cases: a waiting reward has a live button, a taken one has the sign
        // instead, and in any other state the button is there but disabled.
        btGet->setVisible(now.isGet != Kind::Taken);
        nodeGetAlready->setVisible(now.isGet == Kind::Taken);
        // A value without a reward, such as that of a lord who has no title yet, leaves the place
        // empty.
        if (const auto* reward = rewards->find(type, now.value))
            m_pRewards->setContent(rewardRow(reward->rewards, room));
        if (showAll) showNext(type, rewards->next(type));
    }

private:
    void showNext(int type, const RewardTemplete* next)
    {
        if (!next && type == Kind::Title) m_pHighLevel->setText("主公已达到最高官阶");
        // At the highest title the node stays visible, as it carries the words set above; the
        // other kinds hide it when nothing follows.
        m_pNodeNext->setVisible(next || type == Kind::Title);
        std::string text;
        if (next)
            for (const auto& reward : next->rewards | std::views::take(room))
                text += RewardLook(reward).text() + "  ";
        m_pNext->setText(text);
    }

    Ref<Node> m_pNodeNext;
    Ref<Label> m_pHighLevel, m_pNext;
};

// ZR_LayerDailyRewardUnitWill, ZR_LayerTitleRewardUnit, ZR_LayerDailyGuildItem or ZR_LayerLevelRewardUnit
class RewardStep : public View
{
public:
    using Texts = std::vector<std::pair<const char*, std::string>>;

    // The first half of each pair in texts is the name of a label in the layout, the second what
    // it shall say.
    RewardStep(int type, const RewardTemplete& reward, const Texts& texts)
    {
        Ref<Node> m_pRewards, m_pTaken;
        // Sized in full beforehand, so that no label moves after it has been bound.
        std::vector<Ref<Label>> labels(texts.size());
        BIND(m_pRewards);
        for (size_t i = 0; i < texts.size(); ++i) bind(texts[i].first, labels[i]);
        // Only level rows have this sign. For the others it stays null, and the test below skips
        // them.
        if (type == Kind::Level) BIND(m_pTaken);
        open(path(filesOf(type).step));
        for (size_t i = 0; i < texts.size(); ++i) labels[i]->setText(texts[i].second);
        m_pRewards->setContent(rewardRow(reward.rewards, room));
        if (m_pTaken && DailyRewards::getInstance()->isTaken(reward.id)) {
            m_pTaken->setVisible(true);
            m_pRewards->setOpacity(110);
        }
    }
};

RewardStep::Texts textsOf(int type, int id)
{
    switch (type) {
    case Kind::Title: {
        const auto* title = ZR_TitleManager::getInstance()->getTitleByID(id);
        // All three names are returned even without a title, so the labels are still bound and are
        // emptied.
        if (!title) return {{"name", ""}, {"level", ""}, {"rank", ""}};
        // A rankNeed of 0 means that no rank is asked for, and its label stays blank.
        return {{"name", title->name},
                {"level", fillIn("主公等级:%d", title->levelNeed)},
                {"rank", title->rankNeed > 0 ? fillIn("争霸排位:%d以前", title->rankNeed) : ""}};
    }
    case Kind::Guild: return {{"unit2day", fillIn("等级:%d级", id)}};
    default: return {{"level", fillIn("%d级", id)}};
    }
}

// One of a newcomer's ten days, with a button of its own: what he has missed is gone.
class ZR_LayerNewHandRewardItem : public View
{
public:
    explicit ZR_LayerNewHandRewardItem(const RewardTemplete& reward)
    {
        const DailyRewardValue now = DailyRewards::getInstance()->now(Kind::Newcomer);
        const bool waits = reward.id == now.value && now.isGet == Kind::Waits;
        // If today is day 4 and its reward waits, days 1 to 3 are over, day 4 has a live button,
        // and later days show a disabled one. Once day 4 is taken, it is over too.
        const bool isOver = reward.id <= now.value && !waits;
        Ref<Label> m_pDayLabel;
        Ref<Node> m_pRewards, nodeGetDaily, nodeGetAlreadyDaily;
        Ref<Button> m_pBtGet;
        BIND(m_pDayLabel, m_pRewards, nodeGetDaily, nodeGetAlreadyDaily, m_pBtGet);
        click("onCommitClicked", [] { DailyRewards::getInstance()->cs_daily_draw(Kind::Newcomer); });
        open("ccbfiles/obj_reward_newhand.ccbi");

        m_pDayLabel->setText(fillIn("第%d天", reward.id));
        m_pRewards->setContent(rewardRow(reward.rewards, room));
        nodeGetDaily->setVisible(!isOver);
        m_pBtGet->setEnabled(waits);
        nodeGetAlreadyDaily->setVisible(isOver);
    }
};

}

Ref<Node> rewardNow(int type)
{
    if (type == Kind::Newcomer) return layout::read("ccbfiles/obj_reward_newhandunit.ccbi").root;
    return make<RewardNow>(type, nullptr);
}

Ref<Node> rewardToday(int type, std::function<void()> showAll)
{
    return make<RewardNow>(type, std::move(showAll));
}

// Gives the place in the list that showRewardSteps fills, for scrolling there. The daily list
// begins with tomorrow, so its place is always 0; elsewhere a value that matches no step also
// gives 0.
int rewardStepNow(int type)
{
    if (type == Kind::Daily) return 0;
    const auto* rewards = DailyRewards::getInstance();
    const auto& steps = rewards->all(type);
    const auto step = std::ranges::find(steps, rewards->now(type).value, &RewardTemplete::id);
    return step == steps.end() ? 0 : int(step - steps.begin());
}

void showRewardSteps(List& list, int type)
{
    const auto* rewards = DailyRewards::getInstance();
    if (type == Kind::Newcomer)
        return list.show(rewards->all(type),
                         [](auto& day, int) { return make<ZR_LayerNewHandRewardItem>(day); });
    if (type != Kind::Daily)
        return list.show(rewards->all(type), [type](auto& reward, int) {
            return make<RewardStep>(type, reward, textsOf(type, reward.id));
        });

    constexpr int days = 29;
    const int today = rewards->now(type).value;
    // Without any daily rewards the list stays empty. Otherwise row i is the day today + 1 + i: if
    // today is 5, the rows run from day 6 to day 34.
    list.showRows(rewards->all(type).empty() ? 0 : days, [type, today](int i) {
        const auto* reward = DailyRewards::getInstance()->find(type, today + 1 + i);
        // The label counts today as the first day, so the row after tomorrow, i = 1, reads 3.
        return make<RewardStep>(type, *reward,
                                RewardStep::Texts{{"unit2day", i == 0 ? "明日" : fillIn("%d日", i + 2)}});
    });
}
