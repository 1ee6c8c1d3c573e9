/*
 * Plays the friends' window: talking, searching, requests, gifts of energy and invitations. The
 * fixture logs in and opens the list of messages, where each test begins. Words and changes from
 * the other side come from scripts, and rows are found by the friend's name together with the
 * button in them.
 */
#include "Player.h"

class Friends : public PlayerTest
{
protected:
    Friends()
    {
        startAtHome();
        tap("好友");
        see("消息");
    }
};

TEST_F(Friends, TalkWithEachOther)
{
    tapIn("诸葛村夫", "查阅");
    see("明日午时，虎牢关前见，主公可别来迟了。", Match::Whole);
    type(0, "一言为定！");
    tap("发送");
    see("一言为定！", Match::Whole);
    see("秒");
    // Comes while the conversation is open, and has to appear there without another look at the
    // list.
    server.run("send_word(uid 2024, text \"不见不散\")");
    see("不见不散");
}

TEST_F(Friends, ArentToldAgainWhatTheyHaveHeardLate)
{
    // The answer is held back for 12 seconds, and the test lives through 15, so it comes late but
    // does come. The second press finds an empty field: the words were sent and aren't offered
    // again.
    server.answer(11713, "ask u32 friend, str text\nafter 12 reply 11714: u8 1");
    tapIn("诸葛村夫", "查阅");
    type(0, "明日见");
    tap("发送");
    live(15);
    see("明日见");
    tap("发送");
    see("请先说点什么");
}

TEST_F(Friends, AreFoundMadeAndLeft)
{
    tap("添加");
    type(0, "常山赵子龙");
    tap("寻找");
    tap("加好友");
    see("已申请");
    tap("消息");
    see("hi,我们已经是"); // he has agreed
    tapIn("关山月", "拒绝");
    see("拒绝对方为好友");
    EXPECT_FALSE(isShown("关山月"));

    tapIn("常山赵子龙", "查阅");
    see("快来和我一起聊天吧");
    // Only the server knows that he is gone; the client finds out when its message is refused.
    server.run("for friend in friends where friend.uid = 2001 remove friend");
    type(0, "人呢？");
    tap("发送");
    see("对方不是您的好友不能发送消息");
}

TEST_F(Friends, AreFoundAmongAllWhoAreThere)
{
    tap("添加");
    // Nothing has been typed, and an empty search lists those who are online.
    tap("寻找");
    see("常山赵子龙");
    EXPECT_TRUE(isShown("卧龙先生")) << "he is online, too";
}

// He has written, and then gone.
TEST_F(Friends, LeaveLastWords)
{
    server.run("send_word(uid 2010, text \"后会有期，愿主公武运昌隆！\")");
    tapIn("云中鹤", "查阅");
    see("后会有期，愿主公武运昌隆！", Match::Whole);
    tap("确定");
    EXPECT_FALSE(isShown("云中鹤"));
}

TEST_F(Friends, SayNoOneByOne)
{
    // Both messages carry the same number 0, so deleting by that number alone would take the other
    // one along.
    server.run("push 11711: u16 2, u8 4, u64 0, u32 now, u32 2010, str \"云中鹤\", str \"\", "
               "u8 4, u64 0, u32 now, u32 2001, str \"常山赵子龙\", str \"\"");
    tapIn("云中鹤", "删除");
    pass(0.2f);
    EXPECT_FALSE(isShown("云中鹤"));
    EXPECT_TRUE(isShown("常山赵子龙"));
}

TEST_F(Friends, SendEnergy)
{
    tap("体力");
    tapIn("乱世枭雄", "领取");
    see("已领取", Match::Whole);
    see("19/20");
    see("剩余领取次数:9");
    tap("全部领取并回赠");
    see("20/20");
    EXPECT_FALSE(isShown("洛神赋"));
}

TEST_F(Friends, ComeByInvitation)
{
    tap("首页");
    tap("设置");
    tapIn("邀请好友", "查看");
    tap("输入");
    // A wrong code must leave the way open for a second try with the right one.
    type(0, "000000");
    tap("确定");
    see("邀请码错误");
    tap("输入");
    type(0, "jlgqzz");
    tap("确定");
    see("见面礼已随信送到");
    see("常山赵子龙");

    tap("名单");
    tapIn("桃园三弟", "写信");
    see("桃园三弟");

    goTo(page::mail);
    tapIn("见面礼", "领取");
}
