/*
 * Goes through the mailbox as a player does, from the hall that startAtHome() opens: tapIn() picks
 * a letter by a text in it and presses the button next to that text. The scrolling test sends
 * touches itself, and the last one puts the list on the scene without a way through the menus.
 */
#include "Player.h"

#include "engine/Director.h"
#include "social/mail/ZR_MailList.h"

class Mail : public PlayerTest
{
protected:
    Mail() { startAtHome(); }
};

TEST_F(Mail, LettersAreReadTakenAndAnswered)
{
    tap("邮件");
    tapIn("演武争霸赏赐", "领取");
    see("银两 ×2万");
    pass(1);
    tap("确定");
    // isShown() looks once and doesn't wait, so the list needs this time to drop the row.
    pass(1);
    EXPECT_FALSE(isShown("演武争霸赏赐"));
    tapIn("告天下书", "删除");
    see("信件已删除");
    tap("确定");
    EXPECT_FALSE(isShown("告天下书"));

    tap("来信");
    tapIn("诸葛村夫", "回信");
    see("诸葛村夫", Match::Whole);
    tap("寄 出");
    see("信中还一字未写");
    type(1, "虎牢关前见。");
    tap("寄 出");
    see("信已寄出");
    tapIn("铜雀春深", "同意"); // he is back among his letters
    see("已结为好友");
    tap("确定");
    server.pass(12);
    pass(0.5f);
    tap("来信");
    see("来信收悉");

    tap("写信");
    type(0, "无名氏");
    type(1, "可在？");
    tap("寄 出");
    see("没有这位主公");
    EXPECT_TRUE(isShown("可在？")) << "the letter is still there";
}

TEST_F(Mail, AWishIsAnsweredOnce)
{
    // The friends' page is opened before the wish is answered, so that on the second visit it must
    // not show what it knew then.
    tap("好友");
    see("请求加好友");
    tap("首页");
    tap("邮件");
    tap("来信");
    tapIn("关山月", "同意");
    tap("确定");
    tap("好友");
    see("hi,我们已经是");
    EXPECT_FALSE(isShown("请求加好友"));
}

TEST_F(Mail, ALongOneScrollsWithItsList)
{
    server.run("for n in 1..8 write_letter(text "
               "\"维护公告：亲爱的主公，为了给您带来更好的游戏体验，服务器将于今晚十二点"
               "至次日凌晨四点进行停机维护，届时将无法登录游戏，请提前做好准备。\")\nring(box 1)");
    tap("邮件");
    see("维护公告");
    pass(0.5f); // it has come to rest
    Label* text = see("维护公告");
    const Point from = middleOf(*text);
    touches::began(0, from);
    // Twenty moves of 5 make 100, and the label has to follow the finger by that much, give or
    // take 10.
    for (int i = 1; i <= 20; ++i) touches::moved(0, from + Point{0, float(i * 5)});
    EXPECT_NEAR(middleOf(*text).y, from.y + 100, 10);
    touches::ended(0, from + Point{0, 100});
}

TEST_F(Mail, AFightCanBeSeenAgain)
{
    // Keeps the old scene alive, so that its address can't be given to the new one and spoil the
    // comparison below.
    const Ref<Scene> home(director::runningScene());
    home->add(make<ZR_MailList>(kmMailsPvp), 10);
    ZR_MailData::getInstance()->cs_hist_get_list(kmMailsPvp);
    tapIn("西凉锦马超", "回放");
    pass(0.5f);
    EXPECT_NE(director::runningScene(), home.get());
}
