#include "Player.h"

#include "core/RewardTempleteValue.h"
#include "engine/Director.h"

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
    EXPECT_EQ(m_read, 0);
    tap("确定");
    EXPECT_EQ(m_read, 1);
    EXPECT_FALSE(isShown("恭喜"));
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
