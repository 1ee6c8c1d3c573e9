/*
 * Talks in the chat window and lets others talk through the scripted server, then checks who is
 * heard, where, and when the button at home lights up. Messages reach the client as answers to its
 * questions or as pushes, and gagged names are kept in the chat's data manager. Every test starts
 * at home, since the button and the window are reached from there.
 */
#include "Player.h"

#include "engine/Director.h"
#include "social/chat/ZR_LayerChatList.h"

class Chat : public PlayerTest
{
protected:
    Chat() { startAtHome(); }
};

TEST_F(Chat, TheWorldHearsWhatThePlayerSays)
{
    tap("聊");
    see("新人报到");
    type(0, std::string(1000, 'x')); // pasted
    see("写不下更多的字了");
    type(0, "诸位安好");
    tap("发送");
    see("刘玄德", Match::Part);
    see("诸位安好");
    see("秒"); // of the server's time, until he may speak again
    tap("新人报到");
    tap("屏蔽");
    pass(0.5f);
    EXPECT_FALSE(isShown("新人报到"));
    tap("屏蔽");
    tapIn("桃园三弟", "解除");
    see("四海之内皆兄弟");
}

TEST_F(Chat, ItsButtonHasADotWhenSomebodyHasSpokenWhomHeWantsToHear)
{
    const auto hasDot = [this] {
        // Relies on the button's make-up: the label's grandparent is the button, and the dot is
        // its last child.
        const auto& button = *see("聊", Match::Whole)->parent()->parent();
        return button.children().back()->visible();
    };
    ZR_ChatDataManager::getInstance()->cs_gag_one("桃园三弟");
    // The gagged one has to speak first: a dot lit by 张飞 could still be there and be taken for
    // his.
    for (const auto& [name, isHeard] : {std::pair("桃园三弟", false), {"张飞", true}}) {
        server.run(std::string("push 12603: u8 1, str \"") + name +
                   "\", str \"卖号\", u8 0, u64 now, u32 2, u8 0");
        pass(1);
        EXPECT_EQ(hasDot(), isHeard) << name;
    }
}

TEST_F(Chat, ANewMemberHearsWhatHisGuildHasSaid)
{
    tap("聊");
    tap("联盟", Match::Whole);
    see("加入联盟，便可与盟友在此畅谈");
    server.run("for each in guilds where each.uid = 3 set each.asked = 1\ntaken_in(number 3)");
    see("煮酒论英雄");
}

TEST_F(Chat, OnASlowLineTheGuildsTalkComesAfterTheWorlds)
{
    server.run("for each in guilds where each.uid = 3 set each.asked = 1\ntaken_in(number 3)");
    pass(1);
    // Only the guild's channel gets an answer. The world's is held back until the push below, so
    // the two arrive in the opposite order.
    server.answer(12608, "ask u8 channel\nwhen channel = 3 reply 12609: u8 3, u16 [ { u8 3, str \"张飞\", "
                         "str \"煮酒论英雄\", u8 0, u64 1, u32 2, u8 0 } ]");
    tap("聊");
    pass(4);
    tap("联盟", Match::Whole);
    server.run("push 12609: u8 1, u16 0");
    see("煮酒论英雄");
}

TEST_F(Chat, GoesOnWithoutEndButIsntRememberedSo)
{
    server.run("for n in 1..3000 speak(by 2008, text \"哪位有多余的青龙偃月刀碎片？\")");
    tap("聊");
    see("哪位有多余的青龙偃月刀碎片？");
}

TEST_F(Chat, AllOfTheButtonAnswers)
{
    const Rect button = see("聊")->parent()->worldBox();
    // Two opposite corners of the box. The touches are sent straight to these points, as a tap on
    // the label would only try its middle.
    for (const Point corner : {Point{button.right(), button.top()}, {button.x, button.y}}) {
        pass(0.5f);
        touches::began(0, corner);
        touches::ended(0, corner);
        see("聊 天");
        // Without this the window would still be there at the second corner, and would be seen
        // whether or not the button had answered.
        director::runningScene()->removeChildren(ZR_LayerChatList::kTag);
    }
}

TEST_F(Chat, ALetterGoesToWhoeverHasSpoken)
{
    tap("聊");
    tap("新人报到");
    tap("写信");
    see("写 信");
    // The letter is addressed to the speaker, while his message and the list it stood in are gone.
    EXPECT_TRUE(isShown("桃园三弟"));
    EXPECT_FALSE(isShown("新人报到"));
    type(1, "欢迎！");
    tap("寄 出");
    see("麾 下 六 将");
}
