/*
 * Checks how the lord's own data follows the server's messages, and what the player is told when
 * he lacks level, gold or purchases. The fixture sends one complete description of the lord, and
 * tests send it again whenever they need him back in that state. Dialogs and toasts are read from
 * asked as plain lines, and press stands for the player's tap on the box that was opened last.
 * Payments, gifts, invitations and broadcasts have stores of their own, which are fetched before
 * their messages are heard.
 */
#include "Upstairs.h"
#include "player/data/Broadcast.h"
#include "player/data/Charge.h"
#include "player/data/Purchases.h"
#include "player/data/ReviewGift.h"
#include "social/data/Invitation.h"

#include "engine/files/Settings.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

// A lord with the game's own tables: level 12, VIP 3, 18 of 20 energy and 150 gold.
class Role : public TablesTest
{
protected:
    // The store must exist before the two messages come. Whatever they made the game say is
    // cleared, so that a test finds just its own lines in asked.
    Role()
    {
        role = ZR_RoleData::getInstance();
        hear(Request(10186).u8(20).u8(35).u8(20).u8(2).u8(35).u8(3));
        hear(roleInfo());
        asked.clear();
    }

    // The reader takes these fields by position, so one left out or of another width would shift
    // all that follow. The last line is a counted list, two numbers, which become the paid offers
    // 1 and 5.
    static Request roleInfo()
    {
        Request reply(10102);
        reply.u32(7).text("刘玄德").u8(1).text("").u32(0).u16(12).u64(15800).u32(5000).u32(90).u32(100).u32(
            50);
        reply.u32(30).u8(3).u32(2000).u16(18).u16(0).u32(0).u8(9).u32(0).u8(15).u8(4).u8(0).u8(0).u8(3).u8(0);
        reply.u8(1).u8(0).u16(1).u16(2).u16(3).u16(4).u8(0).u32(0).u32(0).u16(0).u16(0).u32(0);
        return reply.u16(2).u32(1).u32(5);
    }

    ZR_RoleData* role;
};

TEST_F(Role, FollowsTheServer)
{
    EXPECT_EQ(role->name, "刘玄德");
    EXPECT_EQ(role->plunder.left, 4);
    EXPECT_EQ(role->coinPurchase.buyTimes, 4);
    EXPECT_EQ(Charge::getInstance()->paidOffers, (std::set<uint32_t>{1, 5}));
    EXPECT_NEAR(role->progress().percent(), 70.6f, 0.1f);

    hear(Request(10114).u16(19)); // cut short: the next moment is missing
    // The 19 did arrive, but a message that ends early isn't half applied, so the 18 from roleInfo
    // stays.
    EXPECT_EQ(role->energy.left, 18);

    Invitation::getInstance();
    hear(Request(11802).u8(1).u8(0).u16(3)); // nobody has invited him
    EXPECT_TRUE(Invitation::getInstance()->state.isBindWeibo);
    EXPECT_EQ(Invitation::getInstance()->state.invited, 3);

    hear(Request(14202).u16(2).u8(1).u32(40).u8(2).u32(9));
    hear(Request(14204).u8(1).u32(70));
    // 14204 brings the new amount and not a gain: 40 becomes 70, not 110.
    EXPECT_EQ(role->getCurrency(kmCurrency_WarMerit), 70);
}

TEST_F(Role, InheritsNoHabitsOfTheLastPlayer)
{
    for (const char* habit : {"musicOff", "autohulao"}) settings::set(habit, true);
    // The fixture has already heard this name, so the lord counts as the same player and the
    // habits stay.
    hear(roleInfo());
    EXPECT_TRUE(settings::getBool("autohulao")) << "they are his own";

    // roleInfo says 刘玄德, so another stored name makes him a new player, whose settings start
    // afresh.
    settings::set("UserName", "曹孟德");
    hear(roleInfo());
    EXPECT_FALSE(settings::getBool("autohulao"));
    EXPECT_FALSE(settings::getBool("musicOff"));
}

TEST_F(Role, MeetsClosedDoors)
{
    EXPECT_TRUE(role->admits(Feature::Pvp));
    EXPECT_FALSE(role->admits(Feature::Plunder));
    // One line for two questions: an open feature is admitted silently, and a closed one tells its
    // level by itself.
    EXPECT_EQ(asked, Lines{"toast 主公，此功能20级开放"});
}

TEST_F(Role, BuysWhatHeHasUsedUp)
{
    // given changes the fresh lord, does acts, and sees is everything that may be told. An empty
    // thenPresses means that no button is tried.
    struct Case {
        const char* story;
        std::function<void(ZR_RoleData&)> given;
        std::function<void()> does;
        std::string sees, thenPresses;
    };
    const auto fights = [] { offerTimes(kBuyTimesPvp); };
    // The third purchase costs 40, so in the second case 0 gold and 39 goldBoune are one short;
    // both kinds are added up. offerTimes asks before it buys, while buyTimes goes ahead without
    // asking.
    const Case cases[] = {
        {"the next purchase has its price", [](auto&) {}, fights,
         "box 购买争霸次数|主公，您是否需要花费 40 元宝，购买 5 "
         "次争霸次数?\n这是今日的第3次购买，当前VIP等级每日购买的"
         "次数上限是4次",
         ""},
        {"gold is short", [](auto& role) { role.gold = 0, role.goldBoune = 39; },
         [] { buyTimes(kBuyTimesPvp); }, "box 购买争霸次数|您的元宝不足，是否要立即进行充值？", "goTo 5 31"},
        {"a higher VIP could buy more", [](auto& role) { role.pvp.buyTimes = 99; }, fights,
         "box "
         "购买次数达到上限|"
         "主公，您的争霸次数不足了，并且今日的争霸次数回复的次数已经使用完毕，充值成为更高级的VIP，"
         "可以立马增加回复次数",
         "goTo 5 31"},
        {"the highest VIP can't", [](auto& role) { role.pvp.buyTimes = 99, role.vipLevel = 15; }, fights,
         "toast 今日的争霸次数已经达到上限", ""},
        {"nobody needs more energy than he can hold", [](auto& role) { role.energy.left = 20; }, buyEenergy,
         "box 体力充足|主公精力充沛，无须恢复体力。", ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.story);
        // Undoes what the case before has changed, such as 99 purchases or VIP 15.
        hear(roleInfo());
        test.given(*role);
        asked.clear();
        test.does();
        EXPECT_EQ(asked, Lines{test.sees});
        if (test.thenPresses.empty()) continue;
        upstairs::press();
        EXPECT_EQ(asked.back(), test.thenPresses);
    }

    hear(roleInfo());
    buyTimes(kBuyTimesPvp);
    EXPECT_TRUE(upstairs::isWheelTurning());
    hear(Request(10106).u8(2).u8(0)); // a refusal that names no goods
    EXPECT_EQ(asked.back(), "box 购买失败|您的元宝不足，是否要立即进行充值？");
    buyTimes(kBuyTimesPvp);
    // A code without a text of its own gets the general one.
    hear(Request(10106).u8(99));
    EXPECT_EQ(asked.back(), "toast 服务器繁忙，请稍后再试。");
    buyTimes(kBuyTimesPvp);
    hear(Request(10106).u8(1).u8(kBuyTimesPvp).u16(9).u16(4));
    // Both numbers are taken from the answer as they stand, 9 left and 4 bought, and not counted
    // up here.
    EXPECT_EQ(role->pvp.left, 9);
    EXPECT_EQ(role->pvp.buyTimes, 4);
}

TEST_F(Role, PaymentsAndGiftsAreTold)
{
    // Clearing first makes sure that the line returned belongs to this reply. The reply has to say
    // something, as back needs a list that isn't empty.
    const auto answer = [](const Request& reply) {
        asked.clear();
        hear(reply);
        return asked.back();
    };
    Charge::getInstance()->cs_role_pay_ios("receipt", "order");
    EXPECT_EQ(answer(Request(10191).u8(1).text("receipt").u32(60).u8(0)), "box |购买成功！");
    EXPECT_EQ(ZR_RoleData::getInstance()->goldPay, 60);
    upstairs::press(); // else it is told again
    Charge::getInstance()->cs_role_pay_ios("receipt", "order");
    EXPECT_EQ(answer(Request(10191).u8(4).text("receipt")), "box |充值收据非法。");
    EXPECT_EQ(answer(Request(10196).u8(3)), "toast 订单重复");

    auto* gift = ReviewGift::getInstance();
    hear(Request(12204).u8(1).u8(1));
    EXPECT_EQ(gift->drawn, 1);
    gift->cs_gift_comment_draw();
    hear(Request(12206).u8(1).u32(0).u32(0).u32(0).u32(0).u32(30).u16(0).u16(0));
    // The granted gift moves the state from 1 to 2, which is also kept in the settings.
    EXPECT_EQ(gift->drawn, 2);
    EXPECT_EQ(settings::getInt("m_is_draw_sb"), 2);
}

TEST_F(Role, ReadsTheNews)
{
    Broadcasts::getInstance();
    const auto strip = make<Said<Broadcast>>();
    // Writes a broadcast as one line: each part ends with a bar, and a star marks a part that has
    // a colour.
    const auto read = [&strip](const Request& push) {
        strip->all.clear();
        hear(push);
        std::string line;
        for (const auto& news : strip->all)
            for (const auto& part : news) line += (part.color ? "*" : "") + part.text + "|";
        return line;
    };
    // A highlighted name, and a thing in the colour of its grade or one that this client doesn't know.
    EXPECT_EQ(read(Request(10308).u16(10).u16(2).u8(246).text("孙伯符").u8(99).u8(9)),
              "恭喜|*孙伯符|合成了|，羡煞旁人！|");
    EXPECT_EQ(
        read(
            Request(10308).u16(10).u16(2).u8(246).text("孙伯符").u8(41).u8(120).u16(205).u8(1).u8(12).u16(1)),
        "恭喜|*孙伯符|合成了|*藤甲 +2|，羡煞旁人！|");
    EXPECT_EQ(read(Request(10307).u16(99)), "");
    EXPECT_EQ(read(Request(10212).text("孙伯符").u32(205).u8(1).u16(2).u16(77)), "");
}
