#include "Player.h"

#include "core/GameApplication.h"
#include "engine/Director.h"
#include "player/data/Pages.h"
#include "player/data/ZR_SDKManager.h"
#include "player/home/ZR_SceneMain.h"
#include "team/data/ZR_TeamData.h"

using localserver::Misbehaviour;

// They go on while we look. So do the guild, whose members want their mines guarded, and the wait for the reward for
// staying: the last buttons of the home screen.
static std::string withoutClocks(std::string text)
{
    text.resize(std::min(text.size(), text.find("\"礦")));
    for (size_t colon = text.find(':'); colon != text.npos; colon = text.find(':', colon + 1)) {
        for (size_t i = colon; i > 0 && std::isdigit(uint8_t(text[i - 1])); --i) text[i - 1] = '-';
        for (size_t i = colon + 1; i < text.size() && std::isdigit(uint8_t(text[i])); ++i) text[i] = '-';
    }
    return text;
}

// A whole evening, through all that belongs to it, and another lord's after it on the same machine. The server is near
// or far away, or leaves each question open once, or so long that nobody waits any more.
class Roads : public PlayerTest, public testing::WithParamInterface<Misbehaviour>
{
protected:
    Roads() { showLogin(); }

    void enter(const std::string& world)
    {
        moveAway(GetParam() == Misbehaviour::Far ? Misbehaviour::Far : Misbehaviour::None);
        logIn(world);
        comeHome();
        pass(1);
        moveAway(GetParam());
    }
    void leave()
    {
        begin(page::home);
        tap("设置");
        ZR_SDKManager::getInstance()->logout(); // on the platform's own page
        see("进入游戏");
    }

    // Until he has enough pieces of a treasure: not every victory brings one.
    void rob(const std::string& stars, const std::string& treasure, const std::string& enough)
    {
        const auto look = [&] {
            begin(page::robbery);
            tap(stars);
            see(treasure);
        };
        look();
        for (int times = 0; times < 15 && !isShown(enough); ++times, look()) {
            tapIn(treasure, "夺宝");
            see("胜利后有机会获得" + treasure + "碎片");
            tapIn("云中鹤", "抢夺");
            tap("跳过");
            pass(3);
            if (isShown("获得奖励")) tap("确定");
            tap("继续");
            see("夺 宝");
        }
        see(enough);
    }

    // What the lord finds on the pages that show most of what he has; clocks don't count. The second look is the true
    // one: some news count as read once he has been there, and what was left open has been answered.
    std::vector<std::string> belongings()
    {
        look();
        if (isForgetful()) live(62);
        return look();
    }
    std::vector<std::string> look()
    {
        std::vector<std::string> all;
        for (const Page page :
             {page::mail,         page::generals,   page::equipment, page::treasures, page::bag,
              page::friends,      page::campaign,   page::ladder,    page::robbery,   page::general,
              page::lineup,       page::boxes,      page::ingots,    page::points,    page::charge,
              page::achievements, page::challenges, page::adventure, page::handbook,  page::settings,
              page::home}) {
            goTo(page);
            pass(isFar() ? 5 : 1);
            all.push_back(withoutClocks(texts(*ZR_SceneMain::running()->getSubLayer())));
        }
        return all;
    }
};

INSTANTIATE_TEST_SUITE_P(All, Roads,
                         testing::Values(Misbehaviour::None, Misbehaviour::Far, Misbehaviour::Silent,
                                         Misbehaviour::Tardy),
                         [](auto& server) {
                             return server.param == Misbehaviour::None     ? "Near"
                                    : server.param == Misbehaviour::Far    ? "Far"
                                    : server.param == Misbehaviour::Silent ? "Silent"
                                                                           : "Tardy";
                         });

TEST_P(Roads, ThroughABeginnersEveningWhichLeavesNothingToTheNextLord)
{
    // His guild's members ask him for nothing meanwhile.
    server.answer(13217, "new_day\nwhen guild = 0 reply 13218: u8 1\nelse reply 13218: u8 0, guild_record");
    enter("赤壁之战");
    const auto before = belongings();
    leave();

    enter("官渡之战");
    begin(page::home);
    tap("邮件");
    tapIn("演武争霸赏赐", "领取");
    see("银两 ×2万");
    tap("确定");

    begin(page::home);
    tap("军务");
    tapIn("征讨四方", "领取");
    see("银两 ×5000");
    tap("确定");

    begin(page::home);
    tap("奖励");
    tapIn("第5天", "领取");
    see("获得奖励");
    tap("确定");

    begin(page::home);
    tap("战役");
    tap("黄巾之乱");
    see("完美通关");
    tap("领取");
    tap("确定");

    begin(page::home);
    tap("战役");
    tap("黄巾之乱");
    tapIn("大兴山", "扫荡");
    tap("确定");
    see("扫荡完毕");
    tap("确 定");

    begin(page::home);
    tap("演武");
    tapIn("五丈原", "挑战");
    tap("继续");
    see("14/15");
    for (const char* deed : {"11406 ", "13603 ", "11005", "10208 ", "10214 "}) // each reward, and the sweep
        EXPECT_EQ(
            std::ranges::count_if(server.requests(), [&](auto& line) { return line.starts_with(deed); }), 1)
            << deed;

    leave();
    enter("赤壁之战");
    const auto after = belongings();
    for (size_t i = 0; i < before.size(); ++i)
        EXPECT_TRUE(after[i] == before[i]) << before[i] << "\n" << after[i];
}

TEST_P(Roads, OfALordWhoHasEverything)
{
    enter("赤壁之战");
    if (!isForgetful()) { // else the lists are closed before he has got through
        begin(page::king);
        tap("报 名");
        see("报名成功");
    }

    begin(page::home);
    tap("联盟");
    see("盟战将至，诸位勿缺席");
    tap("成员");
    see("曹孟德");

    begin(page::robbery);
    tapIn("护心镜", "合成");
    see("获得奖励");
    tap("确定");

    server.answer(10904, // the same lord has a piece each time, however often he has to look
                  "reply 10905: u8 1, u16 [ for lord in lords where lord.name = \"云中鹤\" "
                  "{ u32 lord.uid, u8 1, u16 lord.level, str lord.name, u8 1, u32 lord.power, u16 0 } ]");
    rob("三星", "太公六韬", "4/4");
    tapIn("太公六韬", "合成");
    see("获得奖励");
    tap("确定");

    server.run(
        "for raid in raids where raid.kind = 1 set raid.since = now - 600 * raid.round"); // has just begun
    begin(page::challenges);
    tap("虎牢關");
    see("战力");
    tap("击鼓助威");
    tap("重击");
    see("+5%");

    begin(page::mining);
    tap("3/3");
    tap("掠 夺");
    tap("跳过");
    tap("继 续");
    see("还可掠夺2次");
    begin(page::mining);
    tap("我的矿山");
    tap("开 采");
    see("开采开始");
    leave();

    enter("官渡之战");
    begin(page::home);
    tap("联盟");
    see("创建联盟"); // he has none
    EXPECT_FALSE(isShown("曹孟德"));
}

// What one page changes, the others show at once.
TEST_P(Roads, MeetInTheHallWhereAllNewsAreSeen)
{
    enter("官渡之战");
    const std::string power = std::to_string(ZR_TeamData::getInstance()->getFightPower());
    see(power);
    server.run("for general in generals where general.uid = 1\n    set general.rank = 8\n    "
               "general_changed(general)");
    for (int i = 0; i < 50 && isShown(power); ++i) pass(0.2f); // from a server that is far
    EXPECT_FALSE(isShown(power));
    goTo(page::home);
    see("关羽+8");
    goTo(page::general);
    see("8阶");
}
