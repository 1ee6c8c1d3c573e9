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
    tapIn("演武场赏赐", "领取");
    see("银两 ×2万");
    pass(1);
    tap("确定");
    pass(1);
    EXPECT_FALSE(isShown("演武场赏赐"));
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

TEST_F(Mail, AFightCanBeSeenAgain)
{
    const Ref<Scene> home(director::runningScene());
    home->add(make<ZR_MailList>(kmMailsPvp), 10);
    ZR_MailData::getInstance()->cs_hist_get_list(kmMailsPvp);
    tapIn("西凉锦马超", "回放");
    pass(0.5f);
    EXPECT_NE(director::runningScene(), home.get());
}
