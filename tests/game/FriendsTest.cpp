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
    server.run("send_word(uid 2024, text \"不见不散\")");
    see("不见不散");
}
