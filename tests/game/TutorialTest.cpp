/*
 * Plays a new lord's first hours: he presses where the guide's ring is, and the tests check what
 * the guide says and what the server is told of his progress. begin names him and takes him home,
 * with a server script on the way that can set the guide to a later state. followTheHand does one
 * step of the guide, while master and train carry him through battles on his own. isTold reads the
 * server's requests, where a line such as "10155 state 2, channel 0" reports how far he has come.
 */
#include "Player.h"

#include "core/GameApplication.h"
#include "engine/Director.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/ScrollView.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_TutorialManager.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

// Searches a node before its children and gives back the first that carries the ring's picture, or
// null when no hand is on the stage.
static Node* findRing(Node& node)
{
    const auto* frame = dynamic_cast<ScaleNine*>(&node);
    if (frame && frame->picture() && frame->picture()->name() == "ring.png") return &node;
    for (const auto& child : node.children())
        if (Node* ring = findRing(*child)) return ring;
    return nullptr;
}

// A lord who has just been named, and goes where the hand points.
class Newcomer : public PlayerTest
{
protected:
    // `before`: what he has done already, in the server's words.
    void begin(const std::string& before = "")
    {
        showLogin();
        logIn("桃园结义");
        see("就此出山");
        type(0, "赵云");
        tap("就此出山");
        hearOut("请选择追随您的义军主将");
        // What he has done already must be on the server before he picks his first general and
        // comes home, where the guide begins to speak.
        server.run(before);
        tap("选为首将");
        tap("是 的");
        comeHome();
    }

    void followTheHand(const std::string& words)
    {
        see(words);
        // The hand gets half a second to settle before its place is read.
        pass(0.5f);
        const Node* ring = findRing(*director::runningScene());
        // A missing ring ends this step but not the test, so the words are told along with the
        // failure.
        ASSERT_TRUE(ring) << words;
        touches::began(0, ring->position());
        // The second finger comes and goes while the first still presses, and the step must count
        // all the same.
        touches::began(1, {5, 5}); // the ball of the hand
        touches::ended(1, {5, 5});
        touches::ended(0, ring->position());
        pass(0.1f);
    }

    // Past all that its end tells, back to the battles of the chapter.
    void comeBackFromFight()
    {
        // A round in which the chapter isn't in sight or a button was tapped sets the count to 0,
        // which the loop makes 1. So one quiet half second is enough after a busy round, but two
        // are needed from the start, as the fight may not have opened yet.
        for (int quiet = 0; quiet < 2; ++quiet) {
            pass(0.5f);
            if (!isShown("三星通关之礼")) quiet = 0;
            for (const char* button : {"跳过", "确定", "确 定", "继 续", "稍后", "继续本章节"})
                if (isShown(button)) tap(button), quiet = 0;
        }
    }

    void callToArms()
    {
        tap("添加武将");
        tap("上阵");
        see("麾 下 六 将");
    }

    void openChapter(const std::string& name)
    {
        tap("戰");
        tap("黄巾未平");
        tap(name);
    }

    // Fights until none of his men falls any more.
    void master(const std::string& battle)
    {
        // Climbs from the battle's name to the nearest node that also holds a button to fight. It
        // is looked up anew each time, because the list may have been redrawn since. The battle
        // must be on the screen, or there is no row to search.
        const auto row = [&] {
            Node* node = see(battle);
            while (node && !findText(*node, "挑战") && !findText(*node, "再战")) node = node->parent();
            return node;
        };
        // The button that sweeps a battle appears once it is mastered, so one that is mastered
        // already costs no fight. After twenty fights without it the test fails.
        for (int fights = 0; !findText(*row(), "扫荡"); ++fights) {
            ASSERT_LT(fights, 20) << battle;
            tapIn(battle, findText(*row(), "再战") ? "再战" : "挑战");
            comeBackFromFight();
            server.pass(600);
        }
    }

    // For the rest of the evening.
    void train(const std::string& battle)
    {
        tapIn(battle, "扫荡");
        tap("确定");
        see("扫荡完毕");
        comeBackFromFight();
        // The time passes on the server alone; the short wait after it lets the game catch up.
        server.pass(6000);
        pass(0.1f);
    }

    // True if the line came exactly once, so twice is as wrong as never. It waits for up to a
    // thousand polls and stops at the first sight of the line, but where false is hoped for, all
    // of them go by.
    bool isTold(const std::string& line)
    {
        for (int i = 0; i < 1000 && !std::ranges::count(server.requests(), line); ++i) server.poll(1);
        return std::ranges::count(server.requests(), line) == 1;
    }
};

TEST_F(Newcomer, SendsHisFirstGeneralIntoTheLineup)
{
    begin();
    tap("主公，您");
    EXPECT_TRUE(isShown("▼")) << "the first tap only ends the speech";
    tap("主公，您");
    see("阵中尚有空位");
    // These two taps fall beside the hand, and the guide must still stand at the same step.
    tap("背包");
    tap("设置");
    EXPECT_TRUE(isShown("阵中尚有空位")) << "nothing else listens";

    ZR_Message::box("", "天色已晚");
    pass(0.1f);
    EXPECT_FALSE(isShown("阵中尚有空位")) << "a box comes first";
    tap("确定");

    followTheHand("阵中尚有空位");
    followTheHand("请他上阵");
    see("出征的时候到了");
    EXPECT_TRUE(isTold("10407 place 2, uid 1"));
    EXPECT_TRUE(isTold("10155 state 2, channel 0"));
}

// The second tap comes down where the next step's hand has just appeared, over a page that he hasn't seen.
TEST_F(Newcomer, DoesOneStepWithADoubleTap)
{
    begin();
    hearOut("主公，您");
    for (const char* words : {"阵中尚有空位", "请他上阵", "出征的时候到了"}) followTheHand(words);
    see("先去平定黄巾之乱");
    live(0.6f);
    // Read once and kept, since both taps must fall on the same spot although the first one moves
    // the hand on.
    const Point where = findRing(*director::runningScene())->position();
    for (int taps = 0; taps < 2; ++taps) {
        touches::began(0, where);
        touches::ended(0, where);
        live(0.1f);
    }
    EXPECT_TRUE(isTold("10155 state 5, channel 0"));
    // State 5 is told and 6 isn't: the second tap may not do the step that has just appeared.
    EXPECT_FALSE(isTold("10155 state 6, channel 0"));
    see("贼兵就盘踞在此地");
}

// From the hall through his first fight, weapon, lesson and recruit, where the hand points. Then he pacifies the first
// chapter alone, and trains on, evening after evening, until the ladder opens and he wins his first place there.
TEST_F(Newcomer, LearnsAllThereIsAndWinsHisFirstRank)
{
    begin();
    tap("主公，您");
    tap("主公，您");
    for (const char* words :
         {"阵中尚有空位", "请他上阵", "出征的时候到了", "先去平定黄巾之乱", "贼兵就盘踞在此地", "擂鼓进军"})
        followTheHand(words);
    comeBackFromFight();
    tap("旗开得胜");
    tap("旗开得胜");
    for (const char* words : {"更换兵器", "还没有兵器", "正合用", "提升他的等级", "先选出愿意传授", "升级吧",
                              "招募名将", "慕名而来"})
        followTheHand(words);
    tap("确定");
    followTheHand("带他回府");
    tap("主公天资过人");
    tap("主公天资过人");
    EXPECT_TRUE(isTold("10155 state 99, channel 0"));

    callToArms();
    openChapter("黄巾之乱");
    // Mastering opens the next battle, and training brings experience before it is tried.
    for (const char* battle : {"大兴山", "青州解围", "广宗城外", "火烧长社"}) master(battle), train(battle);
    tap("府");
    callToArms(); // the fourth place has opened
    openChapter("黄巾之乱");
    for (const char* battle : {"阳城追击", "曲阳之战", "天公将军"}) master(battle), train(battle);
    tap("领取"); // all their stars are his
    see("银两 ×5000");
    tap("确定");

    openChapter("讨伐董卓");
    for (const char* battle : {"汜水关", "温酒斩将"}) master(battle), train(battle);
    server.pass(24 * 3600);
    openChapter("讨伐董卓");
    train("温酒斩将");
    // The shorter tests of the ladder set this level by script; here he has to earn it.
    see("10级");
    tap("府");
    tap("演武");
    followTheHand("一较高下");
    // He climbs from place 3500 to 2829. The second number must still stand there when he comes
    // back to the page.
    see("3500", Match::Whole);
    see("2829", Match::Whole);
    tap("继续");
    tap("府");
    tap("赵云");
    see("官爵：亭长");
    tap("关闭");
    tap("演武");
    see("2829", Match::Whole);
    see("赵云");
    EXPECT_TRUE(isTold("10155 state 209, channel 1"));

    // Another lord logs in within the same run, so nothing of the first one may be left in the
    // managers or on the stage.
    ZR_SDKManager::getInstance()->logout(); // on the platform's own page
    logIn("官渡之战");
    comeHome();
    see("刘玄德");
    pass(1);
    for (const char* his : {"赵云", "孙权", "跳过"}) EXPECT_FALSE(isShown(his)) << his;
}

TEST_F(Newcomer, IsLedToHisFirstFightUntilItIsWon)
{
    begin("for part in guide where part.channel = 0 set part.state = 6"); // interrupted before it
    // With this answer in place of the server's own no fight is won. That is why the last words
    // stand twice in the list: the hand must come back to the same button.
    server.answer(10206, "reply 10207: u8 9");
    for (const char* words :
         {"出征的时候到了", "先去平定黄巾之乱", "贼兵就盘踞在此地", "擂鼓进军", "擂鼓进军"})
        followTheHand(words);
    EXPECT_FALSE(isShown("旗开得胜"));
}

TEST_F(Newcomer, SeesTheNextBattleOpenBeforeTheAdviserSpeaks)
{
    begin("for part in guide where part.channel = 0 set part.state = 6");
    for (const char* words : {"出征的时候到了", "先去平定黄巾之乱", "贼兵就盘踞在此地", "擂鼓进军"})
        followTheHand(words);
    for (pass(0.5f); !isShown("三星通关之礼"); pass(0.1f))
        for (const char* button : {"确定", "继 续"})
            if (isShown(button)) tap(button);
    // The adviser is still silent after 1.2 seconds, and see then waits until he speaks.
    pass(1.2f);
    EXPECT_FALSE(isShown("旗开得胜"));
    see("旗开得胜");
}

TEST_F(Newcomer, IsComfortedWhenHeHasSeenHisFirstDefeatOnTheLadder)
{
    // State 100 ends the guide of channel 0; it is also what the button to skip reports. What
    // speaks from here on belongs to other channels.
    begin("set level = 10\nfor part in guide where part.channel = 0 set part.state = 100");
    tap("演武");
    followTheHand("一较高下");
    see("不变");
    pass(1);
    EXPECT_FALSE(isShown("主公切莫灰心"));
    see("主公切莫灰心");
}

TEST_F(Newcomer, HearsOfTheAdventureAndIsStillLedToTheLadder)
{
    begin("set level = 10\nfor part in guide where part.channel = 0 set part.state = 100");
    tap("奇遇");
    // These speeches come between him and the ladder, and may not use up the hand that is due
    // there.
    for (const char* words : {"有趣的奇遇开启了", "可以开启隐藏的珍品铺", "奖励哗哗的"}) hearOut(words);
    tap("府");
    tap("演武");
    see("一较高下");
}

TEST_F(Newcomer, FindsWhatHasScrolledAwayAndWaitsForWhatHasLeft)
{
    std::vector<Ref<Node>> parts;
    // Thirty buttons of 100 by 50 cover 150000, the view only 320 by 300, or 96000. So they can't
    // all be in sight, and the one that the guide looks for is the last.
    for (int i = 0; i < 30; ++i) {
        parts.push_back(make<Button>());
        parts.back()->setSize({100, 50});
    }
    parts.back()->tutorial = 3;
    const auto view = make<ScrollView>();
    view->setSize({320, 300});
    view->show(parts);
    const auto scene = make<Scene>();
    scene->add(view);
    director::runScene(scene);
    ZR_TutorialManager::getInstance()->change_tutorial_cannel(0, 2);
    see("出征的时候到了");
    // The test's own reference keeps the view alive off the stage, so that the same button can
    // return. The guide has to wait for it meanwhile, without words, and without giving up the
    // step.
    view->removeFromParent();
    pass(0.1f);
    EXPECT_FALSE(isShown("出征的时候到了"));
    scene->add(view);
    see("出征的时候到了");
}

TEST_F(Newcomer, IsLeftAloneWhenTheServerSaysThatHeHasLearntAll)
{
    begin("for part in guide where part.channel = 0 set part.state = 1");
    see("阵中尚有空位");
    // The server's word outweighs the step that is on the screen, and the hand goes without a tap.
    server.run("push 10154: u16 100, u8 1, u8 0");
    pass(1);
    EXPECT_FALSE(isShown("阵中尚有空位"));
}

TEST_F(Newcomer, MayWalkAlone)
{
    begin("for part in guide where part.channel = 0 set part.state = 1");
    see("阵中尚有空位");
    tap("跳过");
    EXPECT_TRUE(isTold("10155 state 100, channel 0"));
    tap("添加武将");
    see("上阵");
    pass(1);
    EXPECT_FALSE(isShown("请他上阵"));
}
