/*
 * Fights and sweeps through the campaign and checks what is told when a level is gained on the
 * way. The server's answers are replaced so that a fight or a sweep raises the level at a chosen
 * moment. The win helper then clears away whatever windows the end of a fight brings, until the
 * expected page is back. Replaced answers stay in force until the next replacement, so their order
 * in a test matters.
 */
#include "Player.h"

#include "battle/ZR_SceneGame.h"
#include "campaign/widgets/ZR_LayerDropShow.h"
#include "player/data/Pages.h"

// A lord of level 12 whose generals win easily.
class Chapters : public PlayerTest
{
protected:
    // Through a fight, and past all that its end tells.
    void win(const std::string& comesBackTo)
    {
        // Up to five seconds for the fight to begin, then up to a minute for it to end and be
        // left.
        for (int i = 0; i < 50 && !ZR_SceneGame::running(); ++i) pass(0.1f);
        for (int i = 0; i < 200 && !isShown(comesBackTo); ++i) {
            pass(0.3f);
            // The page is looked for before each button, because a tap may have brought it back
            // within this round, and a 确定 of its own must not be pressed.
            for (const char* button : {"跳过", "确定", "继 续"})
                if (!isShown(comesBackTo) && isShown(button)) tap(button);
        }
        pass(0.5f);
    }

    // Has no line break at its end, unlike rise: what is added to it must begin with one.
    const std::string strong = "set energy = 100\n"
                               "for each in generals set each.level = 60\n"
                               "train_generals";
    const std::string rise = "set level = 15\npush 10107: u16 15\n";
};

TEST_F(Chapters, WhatANewLevelOpensIsToldOnceWhereverItWasReached)
{
    server.run(strong);
    startAtHome();
    // The level rises before the fight is answered, so its news arrives while he is still in
    // battle.
    server.answer(10206, "ask u16 id\n" + rise + "attack(id)");
    show_drop_items_info({RewardTempleteValue::Item, 103, 1});
    tapIn("阳城追击", "前往");
    tap("挑 战");
    win("今日次数");
    see("新功能开启");
    tap("稍后");
    tap("扫荡"); // there as in the chapter's list
    see("这一关今日可战");
    tap("取消");

    goTo(page::campaign);
    tap("黄巾之乱");
    tap("稍后");
    const std::string swept =
        "reply 10215: u8 1, u8 0, u16 1, u32 100, u32 5000, u16 [], u32 0, u16 [], u16 []\n";
    server.answer(10214, swept + "set level = 20\npush 10107: u16 20\n");
    tap("扫荡");
    tap("确定");
    tap("确 定");
    tap("确定");
    see("新功能开启");
    tap("稍后");
    // The plain answer is back: this fight raises nothing, so any news after it would be the old
    // one told again.
    server.answer(10206, "ask u16 id\nattack(id)");
    tapIn("涿郡募兵", "再战");
    win("三星通关之礼");
    see("完美通关");
    EXPECT_FALSE(isShown("新功能开启"));
}

TEST_F(Chapters, ALevelThatASweepBringsGivesNewStrength)
{
    // He has little energy but is close to the next level, which must refill it before the window
    // judges what he has left.
    server.run("set energy = 3\nset exp = 16800");
    startAtHome();
    goTo(page::campaign);
    tap("讨伐董卓");
    tapIn("洛阳大火", "扫荡");
    tap("确定");
    see("扫荡完毕");
    EXPECT_FALSE(isShown("体力不足"));
}

TEST_F(Chapters, WhoseLevelIsTooLowForTheNextHearsWhenItOpens)
{
    // The last battle of the chapter is made unwon, so that winning it brings him to the next
    // chapter at too low a level.
    server.run(strong + "\nset level = 5\nset exp = 0\n"
                        "for line in lines where line.number = 0\n"
                        "    set line.dungeon = 8\n"
                        "    set line.chapter = 1\n"
                        "for battle in battles where battle.id = 8 set battle.stars = 0");
    startAtHome();
    goTo(page::campaign);
    EXPECT_FALSE(isShown("级开启"));
    tap("黄巾之乱");
    tap("稍后");
    tap("天公将军");
    win("三星通关之礼");
    tap("稍后");
    see("6级开启");
    tap("确定");
    goTo(page::campaign);
    see("6级开启");
}
