/*
 * Checks how rewards are shown: many in pages, one as a card, several lists one after another.
 * show() passes a callback that counts in m_read, so a test can tell a window that is merely open
 * from one that has been read. The early tests need only an empty scene; the last two go home and
 * let requests to the server bring the rewards, which must be told even if the lord has stopped
 * waiting or left the page.
 */
#include "Player.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "core/RewardTempleteValue.h"
#include "engine/Director.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "items/widgets/Reward.h"

class Rewards : public PlayerTest
{
protected:
    Rewards() { director::runScene(make<Scene>()); }

    static constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;
    int m_read = 0;

    void show(std::vector<RewardTempleteValue> rewards)
    {
        showRewards(std::move(rewards), "恭喜", [this] { ++m_read; });
    }
};

TEST_F(Rewards, ManyComeTwelveAtATime)
{
    std::vector<RewardTempleteValue> many{{item, 60000, 1}, {general, 4, 1}}; // the first is unknown
    // Fourteen entries, of which the unknown one takes no place. The first window holds the
    // general and the numbers 2 to 12, twelve in all, which leaves 13 alone for the second.
    for (uint32_t number = 2; number <= 13; ++number) many.push_back({item, 601, number});
    show(many);
    pass(1);
    EXPECT_TRUE(isShown("关羽"));
    EXPECT_TRUE(isShown("×12"));
    EXPECT_FALSE(isShown("×13"));
    tap("确定");
    pass(1);
    EXPECT_TRUE(isShown("×13"));
    EXPECT_FALSE(isShown("关羽"));
    // The callback waits for the last window, not for the first that is confirmed.
    EXPECT_EQ(m_read, 0);
    tap("确定");
    EXPECT_EQ(m_read, 1);
    EXPECT_FALSE(isShown("恭喜"));
}

TEST_F(Rewards, NothingDoesntLookLikeOnePiece)
{
    const auto look = [](uint32_t number) {
        const RewardTempleteValue silver[] = {{item, currency::silver, number}};
        return texts(*rewardRow(silver));
    };
    EXPECT_NE(look(0), look(1));
}

TEST_F(Rewards, OneComesAsACard)
{
    for (const auto& [reward, name] :
         {std::pair(RewardTempleteValue{item, 21101, 50}, "元宝 ×50"), {{general, 4, 1}, "关羽"}}) {
        m_read = 0;
        show({reward});
        pass(0.1f);
        EXPECT_FALSE(touches::enabled()); // until the card lies
        pass(1);
        EXPECT_EQ(m_read, 0);
        EXPECT_TRUE(isShown(name));
        tap("确定");
        EXPECT_EQ(m_read, 1);
        EXPECT_FALSE(isShown("恭喜"));
    }
    // An empty list opens no window but still calls back at once: m_read was 1 after the last card
    // and is now 2.
    show({});
    EXPECT_EQ(m_read, 2);
    showRewards({}); // nothing to tell, and nobody waits
    showRewards({{item, 21101, 50}});
    pass(1);
    tap("确定");
    EXPECT_FALSE(isShown("元宝"));
}

TEST_F(Rewards, ThoseThatComeTogetherWaitForOneAnother)
{
    // Three lists are handed over at once. Each must wait until the one before it is confirmed,
    // and each calls back for itself, so m_read ends at 3.
    show({{item, 21101, 50}});
    show({{item, 21100, 500}, {item, 802, 2}});
    show({{general, 4, 1}});
    for (const char* name : {"元宝 ×50", "银两 ×500", "关羽"}) {
        pass(2);
        for (const char* other : {"元宝 ×50", "银两 ×500", "关羽"})
            EXPECT_EQ(isShown(other), std::string_view(other) == name) << other;
        tap("确定");
    }
    EXPECT_EQ(m_read, 3);
    pass(1);
    EXPECT_FALSE(isShown("恭喜"));
}

// His train drives through a tunnel. By the time of the answers he has stopped waiting, and is at home.
TEST_F(Rewards, WhatLateAnswersHaveBroughtIsToldEverywhere)
{
    // Nothing is missing from chapter 1 any more, ready for the request for its reward below.
    server.run("for chapter in chapters where chapter.id = 1 set chapter.missing = 0");
    startAtHome();
    auto* deal = ZR_CallGeneralData::getInstance();
    deal->cs_card_get_list();
    pass(1);
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"a battle", [] { ZR_ChapterManager::getInstance()->cs_battle_challenge(1); }},
        {"a chapter's reward", [] { ZR_ChapterManager::getInstance()->cs_battle_perfect_reward(1); }},
        {"a step of the adventure", [] { ZR_ExplorerManager::getInstance()->cs_explore_one(); }},
        {"a card", [deal] { deal->cs_card_draw(1); }},
        {"all cards", [deal] { deal->cs_card_onekey(); }},
    };
    for (const auto& [what, ask] : deeds) {
        SCOPED_TRACE(what);
        ask();
        // 620 frames of 0.1 seconds are 62 seconds for the client alone. The answer is taken in
        // only afterwards, by the see that follows, and must still bring its window.
        for (int i = 0; i < 620; ++i) director::frame(0.1f); // neither side hears the other
        EXPECT_FALSE(isShown("获得奖励"));
        see("获得奖励");
        pass(1);
        tap("确定");
        pass(1);
    }
}

// He goes home as soon as he has the answer, while the page still sets out to show it.
TEST_F(Rewards, WhoseShowHeLeavesAreToldAtHome)
{
    server.run("set level = 60\nset vip = 10\nset explores = 35");
    startAtHome();
    // Each road is a list of texts to tap in turn, the last being the deed that earns something.
    // The second goes on with the cards that the first has shuffled, so their order matters.
    const std::vector<const char*> roads[] = {
        {"活动", "神兵天将", "洗 牌", "神兵符 ×1"},
        {"活动", "神兵天将", "继续洗牌", "一键全开"},
        {"奇遇", "探索"},
        {"背包", "装备", "化无用之物", "放入装备", "分解"},
    };
    for (const auto& road : roads) {
        SCOPED_TRACE(road.back());
        for (const char* text : road) {
            // The pause comes before each tap, not after it, so the way home is taken right after
            // the deed, before the page has shown what it brought.
            pass(2);
            tap(text);
        }
        EXPECT_FALSE(isShown("获得奖励"));
        tap("首页");
        see("获得奖励");
        tap("确定");
    }
}
